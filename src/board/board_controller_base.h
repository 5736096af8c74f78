#pragma once
#include "board/contract/board_controller.h"
#include "board/input/i_input_controller.h"
#include "engine/scene/template_component.h"
#include "engine/ui/input/pointer.h"
#include "game_screen/contract/game_window.h"
#include "puzzle/model/board_model.h"
#include "puzzle/model/level_data_builder.h"
#include "ui/sound/sound_models.h"

namespace board {

// The only place where a player's input becomes a move: taps on the board, the number pad, notes,
// undo, erase, hints. It also says why a move is refused, and which numbers the pad still offers.
// Arrow keys select the cell beside, Space puts the armed number into it.
class BoardControllerBase : public IBoardController {
 public:
  bool IsInteractive() const override { return _view->IsInteractive(); }
  void SetInteractive(bool isInteractive) override { _view->SetInteractive(isInteractive); }
  puzzle::IBoardModel& Model() override { return *_model; }
  IBoardView& View() override { return *_view; }

  void Initialize(std::shared_ptr<puzzle::PlayedLevel> level,
                  puzzle::ILevelDataBuilder& builder) override;
  void Uninitialize();

  void GiveHint() override;
  void Pause() override;
  void Resume() override;
  void MockPauseState(bool isPaused) override { _view->MockPauseState(isPaused); }
  void RefreshBoardSize(float zoom) override;
  void AnimateBoardAlpha(float boardAlpha, float cellAlpha, float time) override;
  void AnimateFullBoard(puzzle::GridPoint start) override { _view->AnimateFullBoard(start); }
  void SetSkipAutocompleteButton(bool isActive, std::function<void()> callback) override;
  void OnOrientationChange(bool) override { SetSoundsCooldown(); }

  void OnEnable() override;
  void OnDisable() override;
  void OnPause(bool isPaused) override;  // the program
  void OnDestroy() override;

 protected:
  // What a mode adds: its own records and rules. Both throw std::bad_cast for another mode's.
  virtual std::unique_ptr<puzzle::LevelData> CreateLevelData(
      puzzle::ILevelDataBuilder& builder, const puzzle::LevelConfig& config,
      const puzzle::ILevelMetaInfo* meta) = 0;
  virtual std::unique_ptr<puzzle::IBoardModel> CreateModel(puzzle::LevelData& data,
                                                           const puzzle::LevelConfig& config) = 0;

  virtual void OnCellClick(int x, int y);
  virtual void OnHintPressed(bool areHintsAvailable);
  virtual void TrySetValue(int x, int y, int number, bool editsMode);
  virtual void OnCellChanged(puzzle::CellChangedMeta& meta);
  virtual void UpdateNumberInput();
  void OfferNumbers(const std::vector<int>& allBut);

  // While a level is played.
  IInputController& InputController() const { return *_inputController; }
  game_screen::IGameWindow& LevelGui() const { return *_levelGui; }
  puzzle::LevelData& Data() const { return _model->Data(); }
  puzzle::GridPoint SelectedCell() const { return Data().SelectedCellPosition; }
  bool TakesDigits(puzzle::GridPoint cell) const {
    return _model->GetCellAnswer(_model->Index(cell)) != 0;
  }

 private:
  void Subscribe();

  void OnWindowPause(bool isPaused);
  void OnNumberPressed(int number);
  void OnNumberFirstInputChanged(std::optional<int> number);
  void OnEditsPressed(bool isOn);
  void OnFastModePressed(std::optional<bool> isOn);
  void OnUndoPressed();
  void OnClearPressed();
  void OnAutocompletePressed();
  void OnLocalSettingsChanged(puzzle::SettingsItemType item);
  void OnKey(const engine::KeyPress& key);
  void SelectNeighbour(int right, int down);

  void RevealCell(puzzle::GridPoint cell);
  void SpendHint(const std::string& type);
  void HideInputNumber();
  void HighlightAllMistakeCell(int number);
  void UpdateSquareZoomState();

  puzzle::GameType GameType() const { return ToGameType(_level->Meta.get()); }
  bool GetSetting(puzzle::SettingsItemType item) const;
  bool NeedShowPopup() const;  // whether a refusal is explained
  bool HoldsAnswer(puzzle::GridPoint cell) const;
  bool MayBeCleared(puzzle::GridPoint cell) const;
  bool IsFastModeMode() const { return Data().FastMode.value_or(false); }
  board::NumericInputType GetNumericInputType() const;

  void ShowInfoPopup(puzzle::GridPoint cell, bool isConst, game_screen::InfoReason reason);
  void PlaySound(ui::SoundType sound) const;
  void SetSoundsCooldown();

  engine::Ref<IBoardView> _view;

  engine::Ref<puzzle::GlobalSettings> _globalSettings;
  engine::Ref<game_screen::IGameWindow> _levelGui;
  engine::Ref<IInputController> _inputController;
  std::shared_ptr<puzzle::PlayedLevel> _level;
  puzzle::IBoardModel* _model = nullptr;  // the level's

  std::function<void()> _skipAutocompleteAction;
  double _soundsFreezeEnd = 0;  // until then numbers are armed without a sound; play seconds
  bool _isSquareZoomEnabled = false;

 public:
  using Described = engine::Fields<&BoardControllerBase::_view>;
};

}  // namespace board
