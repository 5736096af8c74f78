/*
 * Shows an InputModel on the controls and turns taps and keys into the model's events. Initialize
 * subscribes to the properties and shows their present values at once, so a view attached in
 * mid-level catches up. A tap changes nothing here by itself: it goes to the model, the controller
 * answers by setting properties, and these redraw the view. Number buttons and their pages are
 * created when first needed and reused from then on, also for another model. Uninitialize ends the
 * link and leaves the buttons in place.
 */
#include "board/input/input_view_base.h"

#include "board/board_number_formatter.h"
#include "core/container/project_context.h"
#include "engine/ui/input/input.h"
#include "services/ab/app_specific_ab_test_controller.h"

namespace board {
namespace {

constexpr float DisabledStateAlpha = 0.4f;

// Can be null, which MakeNumber allows for.
const services::AppSpecificAbTestController* Tests() {
  return core::FindService<services::AppSpecificAbTestController>();
}

}  // namespace

void InputViewBase::OnCreate() {
  // Remembered from the layout, so that a negative height can bring it back later.
  _defaultBannerHeight = BannerHeight();
  // A board of nine numbers is what most will see.
  if (!_model) ShowNumbersCount(9);
}

void InputViewBase::SetBannerHeight(float height) {
  const float bottom = height < 0 ? _defaultBannerHeight : height;
  // Moves the lower edge only; the left, right and top offsets stay.
  Owner().SetOffsets({Owner().OffsetMin().X, bottom}, Owner().OffsetMax());
}

// The model -------------------------------------------------------------------------------------

void InputViewBase::Initialize(InputModel& model) {
  _model = &model;
  // The listeners to this model and to the tools hang on this object, so dropping it removes them
  // together. They can't hang on the view itself, because the number buttons are subscribed to it
  // and must stay so.
  _subscription = std::make_unique<engine::Trackable>();
  // Calls it now, and after every change.
  const auto follow = [this](auto& property, auto show) {
    property.Changed.Add(_subscription.get(), show);
    show(property.Value());
  };
  const auto showNumbers = [this](const auto&) { ShowNumbers(); };
  const auto showActivity = [this](const auto&) { ShowActivity(); };
  // In a pause nobody may go on thinking.
  const auto showCombinations = [this](const auto&) {
    _combinations->SetCombinations(_model->Paused ? std::nullopt : _model->Combinations.Value());
  };

  // Comes first, so that the number buttons exist when the properties below are shown.
  follow(model.MaxNumber, [this](int count) { ShowNumbersCount(count); });
  follow(model.HintsCount, [this](int count) { _hintButton->SetHintsCount(count); });
  // Set silently, or the toggle would send the model's own change back as a wish of the player.
  follow(model.EditsMode, [this](bool isOn) { _editsToggle->SetOnSilently(isOn); });
  follow(model.EditsMode, showNumbers);
  follow(model.FastMode, [this](std::optional<bool> isOn) { ShowFastMode(isOn); });
  follow(model.NumericInputType, showNumbers);
  follow(model.NumberFirstInput, showNumbers);
  follow(model.IsSkipShown,
         [this](bool isShown) { _skipAutocompleteButton->Owner().SetActive(isShown); });
  follow(model.InactivityReason, showActivity);
  follow(model.Paused, showActivity);
  // The combinations depend on two properties, so they are shown again when either changes.
  follow(model.Paused, showCombinations);
  follow(model.Combinations, showCombinations);
  // Button n is at place n - 1. A number without a button is passed over; its state waits in the
  // model until a button is made and shown.
  model.NumberChanged.Add(_subscription.get(), [this](int number) {
    if (number <= static_cast<int>(_numberButtons.size())) ShowNumber(*_numberButtons[number - 1]);
  });
  model.NumberActivated.Add(_subscription.get(), [this](int number) {
    if (number <= static_cast<int>(_numberButtons.size()))
      _numberButtons[number - 1]->ScaleAnimation();
  });
  ListenToPlayer();
}

void InputViewBase::ListenToPlayer() {
  const auto tell = [this](auto& event, auto& wish) {
    // Passes on whatever values the event carries. The reference into the model is good for as
    // long as the subscription, which Uninitialize drops before the model.
    event.Add(_subscription.get(), [&wish](auto... values) { wish.Raise(values...); });
  };
  tell(_undoButton->Clicked, _model->UndoPressed);
  tell(_clearButton->Clicked, _model->ClearPressed);
  tell(_hintButton->Button().Clicked, _model->HintPressed);
  tell(_editsToggle->Changed, _model->EditsPressed);
  tell(_fastToggle->Changed, _model->FastPressed);
  // ShowActivity makes the button usable again when a pause or an inactivity reason is next set.
  _skipAutocompleteButton->Clicked.Add(_subscription.get(), [this] {
    // One tap is enough.
    _skipAutocompleteButton->SetInteractable(false);
    _model->AutocompletePressed.Raise();
  });
}

void InputViewBase::Uninitialize() {
  // The listeners go before the pointer, since they use _model without checking it.
  _subscription = nullptr;
  _model = nullptr;
}

// Tools -----------------------------------------------------------------------------------------

// A level with fast input has its switch where others have the eraser.
void InputViewBase::ShowFastMode(std::optional<bool> isOn) {
  _fastToggle->SetOnSilently(isOn.value_or(false));
  // No value hides the switch, while false shows it turned off.
  _fastToggle->Owner().SetActive(isOn.has_value());
  _clearButton->Owner().SetActive(!isOn.has_value());
}

void InputViewBase::ShowActivity() {
  // While the board fills itself, nothing but that can be stopped; the controls do not look dead.
  const bool isFilling =
      !_model->Paused && _model->InactivityReason == InactivityReason::Autocomplete;
  // Filling means that Autocomplete is the sole reason. With Common added the flags are 6 and not
  // 4, and the skip button is disabled as well.
  ShowUsable(IsUsable());
  _skipAutocompleteButton->SetInteractable(IsUsable() || isFilling);
  // While an animation rules the opacity, the last brightness is kept, even though the controls
  // are already disabled.
  if (!_model->PlayGameInter) _isBright = IsUsable() || isFilling;
  _buttonsCanvasGroup->SetAlpha(_isBright ? 1 : DisabledStateAlpha);
  // Comes last, because the tint of the numbers depends on _isBright.
  ShowNumbers();
}

bool InputViewBase::IsUsable() const { return !_model->Paused && _model->IsInteractable(); }

void InputViewBase::ShowUsable(bool isUsable) {
  // The skip button is missing here because it follows a rule of its own, in ShowActivity. Number
  // buttons learn it through ShowNumber.
  for (engine::Selectable* tool : std::initializer_list<engine::Selectable*>{
           _undoButton.Get(), _clearButton.Get(), _fastToggle.Get(), _editsToggle.Get(),
           &_hintButton->Button()})
    tool->SetInteractable(isUsable);
}

// Numbers ---------------------------------------------------------------------------------------

void InputViewBase::ShowNumbersCount(int count) {
  // With a count of 0 the pages stay as they were, and the loop below hides all the buttons.
  if (count > 0) LayOutNumbers(count);
  for (NumberButton* button : _numberButtons) button->Owner().SetActive(button->Number() <= count);
  // OnCreate can call this before there is a model, and ShowNumber needs one.
  if (_model) ShowNumbers();
}

int InputViewBase::FillChunks(int count, int chunkSize) {
  // Rounds up: 9 numbers in chunks of 5 need (9 + 4) / 5 = 2. The chunk size must not be 0.
  const int chunks = (count + chunkSize - 1) / chunkSize;
  while (static_cast<int>(_numberChunks.size()) < chunks)
    _numberChunks.push_back(_chunkTemplate.Get()->Instantiate<ChuckView>(_chunksContainer.Get()));
  for (int i = 0; i < static_cast<int>(_numberChunks.size()); ++i) {
    // Chunks left over from a larger board are hidden and kept for later.
    _numberChunks[i]->Owner().SetActive(i < chunks);
    _numberChunks[i]->Init(count, i);
  }
  while (static_cast<int>(_numberButtons.size()) < count) MakeNumber();
  for (int i = 0; i < count; ++i) {
    // With chunks of 5, the button for 6 has i = 5 and goes to chunk 1. Moving each one to the end
    // in turn keeps the numbers in order, even when the chunk size has changed.
    _numberButtons[i]->Owner().SetParent(&_numberChunks[i / chunkSize]->Owner());
    _numberButtons[i]->Owner().MoveLast();
  }
  return chunks;
}

void InputViewBase::MakeNumber() {
  auto* button = numberTemplate.Get()->Instantiate<NumberButton>(_chunksContainer.Get());
  _numberButtons.push_back(button);
  // The number is the button's place in the list, counted from 1. Lookups by number - 1 rely on
  // this, so the list must not be reordered.
  button->SetNumber(static_cast<int>(_numberButtons.size()));
  if (const auto* tests = Tests()) button->SetExitEnabled(tests->IsTouchOn());
  // The event is named by a member pointer and looked up in the present model when it happens,
  // since a button can outlive the model it was made under.
  const auto tell = [&](engine::Event<>& event, engine::Event<int> InputModel::*wish) {
    event.Add(this, [this, button, wish] {
      // A finger may still hold it when the pad is closed.
      if (_model && button->IsInteractable()) (_model.Get()->*wish).Raise(button->Number());
    });
  };
  tell(button->Pressed, &InputModel::NumberPressed);
  tell(button->LongPress, &InputModel::NumberLongPress);
  tell(button->Click, &InputModel::NumberClick);
}

void InputViewBase::ShowNumbers() {
  for (NumberButton* button : _numberButtons) ShowNumber(*button);
}

void InputViewBase::ShowNumber(NumberButton& button) {
  const InputModel::Number number = _model->GetNumber(button.Number());
  const std::optional<int> chosen = _model->NumberFirstInput.Value();
  const bool isFast = _model->NumericInputType == NumericInputType::FastMode;
  // With 5 chosen, all the others are tinted. In fast input with nothing chosen that holds for all
  // of them; with NumberFirstInput and nothing chosen, for none.
  const bool isOther = (chosen || isFast) && chosen != button.Number();
  button.SetLongPressEnabled(_model->NumericInputType == NumericInputType::NumberFirstInput);
  button.Show({.IsVisible = number.IsVisible,
               .IsAvailable = number.IsAvailable,
               .IsUsable = IsUsable(),
               .IsTinted = isOther || !_isBright || (isFast && !IsUsable()),
               .IsDotVisible = !isFast && chosen == button.Number(),
               .IsEditsMode = _model->EditsMode,
               .IsFastMode = isFast});
}

// Keys ------------------------------------------------------------------------------------------

void InputViewBase::OnEnable() { engine::Input::Get().KeyPressed.Add<&InputViewBase::OnKey>(this); }
void InputViewBase::OnDisable() {
  // Keys are heard only while the view is enabled.
  engine::Input::Get().KeyPressed.Remove<&InputViewBase::OnKey>(this);
}

bool InputViewBase::IsCovered() const {
  const engine::Node& tool = _undoButton->Owner();
  // The undo button stands for the whole panel: if a click on its centre would land on something
  // else, such as a window above it, keys are ignored.
  return engine::Input::Get().ClickTargetAt(tool.WorldBounds().Center()) != &tool;
}

void InputViewBase::OnKey(const engine::KeyPress& key) {
  if (key.IsRepeat || !_model || IsCovered()) return;
  if (key.Name == "Ctrl+Z") return _undoButton->Click();
  if (key.Name == "N") return _editsToggle->Flip();
  if (key.Name == "H") return _hintButton->Button().Click();
  // Also where there is no eraser.
  const bool isErasing = key.Name == "Backspace" || key.Name == "Delete";
  // Goes past the eraser, which is hidden in levels with fast input, so whether the controls are
  // usable has to be checked here.
  if (isErasing && IsUsable()) _model->ClearPressed.Raise();
  for (NumberButton* button : _numberButtons) {
    const std::string number = BoardNumberFormatter::ToString(button->Number());
    // A key counts if it has the name the formatter gives the number, alone or after "Keypad ".
    if (key.Name != number && key.Name != "Keypad " + number) continue;
    // In fast input a tap also selects another cell; whoever has chosen his by keys keeps it.
    const bool isFast = _model->NumericInputType == NumericInputType::FastMode;
    // NumberTyped leads to Activate and skips SaveSelectedCell, so the selection stays. As this
    // goes past the button, it has to check that the button is shown and usable.
    if (!isFast)
      button->Tap();
    else if (button->IsActive() && button->IsInteractable())
      _model->NumberTyped.Raise(button->Number());
  }
}

}  // namespace board
