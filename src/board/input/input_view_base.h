#pragma once
#include "board/input/chuck_view.h"
#include "board/input/hint_button.h"
#include "board/input/input_model.h"
#include "board/input/kakuro_combinations_view.h"
#include "board/input/number_button.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas_group.h"
#include "ui/controls/toggle_button_with_text.h"

namespace board {

// The controls under or beside the board, in one layout of the screen: tools and number pad. They
// show what the model says, and tell it what the player does. Keys press the button that does the
// same: digits, on large boards letters, Backspace and Delete, Ctrl+Z to undo, N for notes, H for a
// hint.
class InputViewBase : public engine::Component {
 public:
  void Initialize(InputModel& model);
  void Uninitialize();

  // The room below for a banner. A height below 0 brings back the template's own.
  float BannerHeight() const { return Owner().OffsetMin().Y; }
  void SetBannerHeight(float height);

  // Something lies over them, as the themes do. Then no key means the game.
  bool IsCovered() const;

  // The switch of fast input.
  engine::Node& FastToggle() const { return _fastToggle->Owner(); }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  // Brings so many numbers into their places.
  virtual void LayOutNumbers(int count) = 0;
  // Puts them into pages or rows of equal length; returns how many there are.
  int FillChunks(int count, int chunkSize);
  virtual void ShowUsable(bool isUsable);

  const std::vector<NumberButton*>& NumberButtons() const { return _numberButtons; }  // 1 and up
  InputModel* Model() const { return _model.Get(); }

 private:
  void ListenToPlayer();
  void OnKey(const engine::KeyPress& key);
  void MakeNumber();
  void ShowNumbersCount(int count);
  void ShowNumbers();
  void ShowNumber(NumberButton& button);
  void ShowFastMode(std::optional<bool> isOn);
  void ShowActivity();
  bool IsUsable() const;

  engine::Ref<engine::Button> _undoButton, _clearButton, _skipAutocompleteButton;
  engine::Ref<ui::ToggleButtonWithText> _editsToggle, _fastToggle;
  engine::Ref<HintButton> _hintButton;
  engine::Ref<engine::CanvasGroup> _buttonsCanvasGroup;
  engine::Ref<KakuroCombinationsView> _combinations;
  engine::TemplateRef numberTemplate, _chunkTemplate;
  engine::Ref<engine::Node> _chunksContainer;

  engine::Ref<InputModel> _model;
  std::unique_ptr<engine::Trackable> _subscription;  // what listens for it ends with it
  std::vector<ChuckView*> _numberChunks;
  std::vector<NumberButton*> _numberButtons;
  bool _isBright = true;
  float _defaultBannerHeight = 0;

 public:
  using Described =
      engine::Fields<&InputViewBase::_undoButton, &InputViewBase::_clearButton,
                     &InputViewBase::_skipAutocompleteButton, &InputViewBase::_editsToggle,
                     &InputViewBase::_fastToggle, &InputViewBase::_hintButton,
                     &InputViewBase::_buttonsCanvasGroup, &InputViewBase::_combinations,
                     &InputViewBase::numberTemplate, &InputViewBase::_chunkTemplate,
                     &InputViewBase::_chunksContainer>;
};

}  // namespace board
