/*
 * Joins the board's side of the controls, IInputController, to the view's side, InputModel. Most
 * simple setters write a property of the model, which tells the view, and the getters read it
 * back, so both sides see one state. The longer methods are those where one change leads to
 * another, such as a new input type that drops the armed number. The level, the view and the fast
 * input partner are held by reference, and the code copes with each of them being absent.
 */
#pragma once
#include "board/contract/i_fast_mode_controller.h"
#include "board/input/input_model.h"
#include "puzzle/model/level_data.h"

namespace board {

// Decides how a tap on a number is understood, and when the controls can be used. One for each game
// window:
//
//   InputController input(core::ProjectContext::GetInstance<IFastModeController>());
//   input.SetView(layout.InputView);
class InputController : public IInputController {
 public:
  // Null where the game does not offer fast input.
  explicit InputController(IFastModeController* fastMode = nullptr);
  ~InputController() override;

  // The same model that SetView hands to a view. An event raised on it is handled as if the player
  // had caused it.
  InputModel& Model() { return _model; }

  float BannerHeight() const override;
  InputViewBase* View() const override;
  void SetView(InputViewBase* view) override;

  // Looks at the inactivity reasons alone. A pause is kept apart, and the view puts the two
  // together.
  bool Interactable() const override { return _model.IsInteractable(); }
  std::optional<int> NumberFirstInput() const override { return _model.NumberFirstInput; }
  int MaxNumber() const override { return _model.MaxNumber; }
  void SetMaxNumber(int number) override { _model.MaxNumber = number; }
  board::NumericInputType NumericInputType() const override { return _model.NumericInputType; }
  void SetNumericInputType(board::NumericInputType type) override;
  bool Paused() const override { return _model.Paused; }
  void SetPaused(bool isPaused) override { _model.Paused = isPaused; }
  // A plain field and not a property: setting it redraws nothing, and it counts the next time the
  // view shows its activity.
  void SetPlayGameInter(bool isPlaying) override { _model.PlayGameInter = isPlaying; }
  // Asks the level and not the model, so it is 0 without a level even if the model still holds the
  // last count.
  int HintsCount() const override { return _data ? _data->HintsCount() : 0; }
  bool IsAutocompleteButtonActive() const override { return _model.IsSkipShown; }
  bool IsActiveFastMode() const override {
    return NumericInputType() == board::NumericInputType::FastMode;
  }

  void Initialize(puzzle::LevelData& data) override;
  void UnInitialize() override;
  void AddInactivityReason(InactivityReason reason) override;
  void RemoveInactivityReason(InactivityReason reason) override;
  void Reset() override;
  void SetNumberVisible(int number, bool isVisible) override;
  void SetNumberAvailable(int number, bool isAvailable) override;
  void SetSkipAutocompleteButtonActive(bool isActive) override { _model.IsSkipShown = isActive; }
  void SetBannerHeight(float height) override;
  void SetCombinations(const std::optional<RunCombinations>& runs) override {
    _model.Combinations = runs;
  }
  bool NumberIsActive(int number) const override;

 private:
  void SetEditsMode(bool isOn);
  void SetFastMode(std::optional<bool> isOn);
  // The handlers change the number through this one method, so the model and the listeners hear of
  // it together.
  void SetNumberFirstInput(std::optional<int> number);
  void OnHintsCountChanged(int count) { _model.HintsCount = count; }

  void OnUndoPressed() { UndoPressed.Raise(); }
  void OnClearPressed() { ClearPressed.Raise(); }
  void OnAutocompletePressed() { AutocompletePressed.Raise(); }
  // The count is read at the moment of the press; without a level it tells false.
  void OnHintPressed() { HintPressed.Raise(HintsCount() > 0); }
  void OnEditsPressed(bool isOn);
  void OnFastPressed(bool isOn);
  void OnNumberClick(int number);
  void OnNumberPressed(int number);
  void OnNumberLongPress(int number);

  void ActivateSelectedNumber();
  // Also called directly for a typed number, which therefore leaves the selected cell alone.
  void Activate(int number);
  void ActivateFirstAvailableNumber();
  void OnBoardUpdated(int value, int answer, BoardUpdateType type);

  // Views point into it, so the destructor detaches the view before it goes.
  InputModel _model;
  engine::Ref<InputViewBase> _view;
  engine::Ref<IFastModeController> _fastModeController;
  // Null before Initialize and after UnInitialize.
  engine::Ref<puzzle::LevelData> _data;
  // Set by a press while a number is armed; cleared by a long press or when the number is put
  // away.
  bool _skipNumberClick = false;  // the coming tap only disarms
};

}  // namespace board
