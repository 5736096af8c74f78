/*
 * Shows the card with one of three looks: the goals, the secret level or the completed day. Show
 * and Hide begin and end the following of the provider and of the texts. A state goes through
 * SetWidgetState, which picks the look, restarts the countdown and raises OnShow. SetGoalsState
 * plays pending changes in one sequence, which leads on to the secret level when the last goal is
 * reached.
 */
#include "todays_goals/screens/todays_goals_widget_controller.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "engine/base/clock.h"
#include "ui/localization/localized.h"

namespace todays_goals {

using engine::Paint;
using State = TodaysGoalsWidgetState;

namespace {

// Several words stand in two lines of about the same length.
float WidthInTwoLines(const engine::Text& text) {
  constexpr float Bit = 0.5f;
  const std::string& words = text.GetText();
  float least = text.PreferredSize().X;
  // Each space is tried as the break, and the wider part counts: parts of 30 and 50 need 50, parts
  // of 45 and 35 need 45, so 45 is taken. A single word keeps its full width.
  for (std::size_t at = words.find(' '); at != words.npos; at = words.find(' ', at + 1))
    least = std::min(least, std::max(text.PreferredSizeOf(words.substr(0, at)).X,
                                     text.PreferredSizeOf(words.substr(at + 1)).X));
  return least + Bit;
}

}  // namespace

// Coming and going -------------------------------------------------------------------------------

void TodaysGoalsWidgetController::Init() {
  if (!_provider) _provider = core::ProjectContext::GetInstance<ITodaysGoalsUiDataProvider>();
  if (_provider && !_provider->IsInitialized())
    _provider->OnInitialized.Add<&TodaysGoalsWidgetController::OnInitialized>(this);
}

void TodaysGoalsWidgetController::OnInitialized() {
  // When the card is not on show, Follow is left to the next Show, so that it runs once for each
  // time.
  if (!_isShown) return;
  Follow();
  OnDataChanged();
}

void TodaysGoalsWidgetController::Show() {
  // Noted even when the provider is not ready, as OnInitialized goes on only if this is set.
  const bool isSecondTime = std::exchange(_isShown, true);
  if (!IsInitialized()) return;
  if (isSecondTime) return SetHiddenState();
  Follow();
  SetWidgetState(_provider->UpdateWidgetStateRequest(false), false);
}

void TodaysGoalsWidgetController::Follow() {
  _provider->DataChanged.Add<&TodaysGoalsWidgetController::OnDataChanged>(this);
  engine::text_table::Changed().Add<&TodaysGoalsWidgetController::OnTextsChanged>(this);
}

// In the next frame: texts also change when the game ends, and by then there are no goals.
engine::Routine TodaysGoalsWidgetController::WriteAnew() {
  co_await engine::NextFrame();
  SetWidgetState(_provider->UpdateWidgetStateRequest(false), false);
}

void TodaysGoalsWidgetController::Hide() {
  if (std::exchange(_isShown, false) && IsInitialized()) {
    _provider->DataChanged.Remove<&TodaysGoalsWidgetController::OnDataChanged>(this);
    engine::text_table::Changed().Remove<&TodaysGoalsWidgetController::OnTextsChanged>(this);
    // Changes not shown by now are dropped, and the next Show gives the new values at rest.
    for (TodaysGoalsUiGoalModel& goal : _provider->Data().Goals) goal.IsNeedAnimation = false;
  }
  SetHiddenState();
}

bool TodaysGoalsWidgetController::GetWidgetStateOnShow() const {
  // More than a question: unless the answer is Hidden, TodaysGoalsUiDataProvider counts the card
  // as shown with this call and may send the show event.
  return _provider && _provider->UpdateWidgetStateRequest(false) != State::Hidden;
}

void TodaysGoalsWidgetController::Subscribe() {
  // Subscribe may be called again without a second handler, which would start the level twice.
  if (!_buttonPlay->Clicked.Has<&TodaysGoalsWidgetController::OnPlayButtonClick>(this))
    _buttonPlay->Clicked.Add<&TodaysGoalsWidgetController::OnPlayButtonClick>(this);
}

void TodaysGoalsWidgetController::Unsubscribe() {
  _buttonPlay->Clicked.Remove<&TodaysGoalsWidgetController::OnPlayButtonClick>(this);
}

void TodaysGoalsWidgetController::OnPlayButtonClick() {
  if (_provider->State() == State::SecretLevel) _provider->OnPlayClick();
}

// What is seen -----------------------------------------------------------------------------------

void TodaysGoalsWidgetController::SetWidgetState(State state, bool isAnimated) {
  if (state == State::Hidden) return SetHiddenState();
  // Otherwise steps of the old sequence would go on changing the new look.
  _changes.Kill();
  const bool isNew = !Owner().IsActiveSelf();
  Owner().SetActive(true);
  if (isNew && isAnimated) Appear();

  // The last goal is seen being reached before the secret level takes the place of them all.
  if (state == State::Completed)
    SetCompletedState();
  else if (state == State::Goals ||
           std::ranges::any_of(_provider->Data().Goals, &TodaysGoalsUiGoalModel::IsNeedAnimation))
    SetGoalsState();
  else
    SetSecretLevelState();
  _countdown.Stop();
  _countdown = Start(CountDown());
  OnShow.Raise();
}

void TodaysGoalsWidgetController::SetHiddenState() {
  _changes.Kill();
  // Kill stops the changes where they are; Complete takes the arrival to its end, so the card is
  // not left small or half faded for the next time.
  _arrival.Complete();
  Owner().SetActive(false);
  OnHide.Raise();
}

void TodaysGoalsWidgetController::Appear() {
  constexpr float Seconds = 0.4f;
  engine::Sequence arrival(this);
  arrival.Append(
      ScaleTo(Owner(), 1, Seconds).From(engine::Vec2{0.7f, 0.7f}).Ease(engine::Ease::OutBack));
  arrival.Join(FadeTo(*Owner().Get<engine::CanvasGroup>(), 1, Seconds).From(0));
  _arrival = arrival;
}

void TodaysGoalsWidgetController::ShowLook(engine::CanvasGroup& look) {
  for (const auto& each : {_goals, _secretLevel, _completed})
    each->Owner().SetActive(each.Get() == &look);
  // AddUnlocking may have faded this look to 0.
  look.SetAlpha(1);
}

// Wakes the program only when another minute has begun.
engine::Routine TodaysGoalsWidgetController::CountDown() {
  constexpr int Minute = 60;
  while (true) {
    const engine::DateTime now = engine::Clock::Get().Now();
    const engine::DateTime end = now.Date().AddSeconds(_provider->EndTimeForGoals() * 3600);
    const double left = std::max(end.SecondsSince(now), 0.0);
    // With 7325 seconds left it is 122 minutes, shown as 2 and 2. The wait is 7325 - 7320 + 0.01 =
    // 5.01 seconds, and then 121 minutes are left. After the end it shows 0 and looks again once a
    // minute.
    const int minutes = static_cast<int>(left) / Minute;
    for (const auto& text : _timerText)
      if (minutes < Minute)
        text->SetKey("um_tg_banner_timer_minutes", minutes);
      else
        text->SetKey("um_tg_banner_timer", minutes / Minute, minutes % Minute);
    constexpr double Bit = 0.01;  // beyond the full minute, which still belongs to the one before
    co_await engine::RealSeconds(left > 0 ? left - minutes * Minute + Bit : Minute);
  }
}

// The goals --------------------------------------------------------------------------------------

void TodaysGoalsWidgetController::SetGoalsState() {
  ShowLook(*_goals);
  TodaysGoalsWidgetModel& data = _provider->Data();
  engine::Sequence changes(this);
  bool isChanging = false;
  for (std::size_t i = 0; i < _goal.size(); ++i) {
    const bool isThere = i < data.Goals.size();
    _goal[i]->Owner().SetActive(isThere);
    if (!isThere) continue;
    TodaysGoalsUiGoalModel& goal = data.Goals[i];
    // Show reads IsNeedAnimation and PreviousValue, so both are changed only after it. The mark
    // goes as soon as the change is in the sequence; if the state is set again before the end, the
    // goal appears at rest with its new value.
    _goal[i]->Show(goal);
    if (std::exchange(goal.IsNeedAnimation, false)) {
      _goal[i]->AddChange(changes, goal);
      isChanging = true;
    }
    goal.PreviousValue = goal.Value;
  }
  data.IsNeedAnimation = false;
  // With a change to play, the lock stays closed until AddUnlocking opens it. The names are set by
  // now, which FitNames needs.
  SetUnlocked(data.IsCompletedGoals && !isChanging);
  if (data.IsCompletedGoals && isChanging) AddUnlocking(changes);
  _changes = changes;
  HoldWhileLocked();
}

// The tween is taken by value, since the coroutine goes on after the caller has returned.
engine::Routine TodaysGoalsWidgetController::GoOnUnlocked(engine::Tween changes) {
  changes.Pause();
  const std::function<bool()> isUnlocked = [this] { return !IsAnimationLocked; };
  co_await engine::Until(isUnlocked);
  changes.Play();
}

void TodaysGoalsWidgetController::SetUnlocked(bool isUnlocked) {
  _lockIcon->SetActive(!isUnlocked);
  _unlockIcon->SetActive(isUnlocked);
  _unlockIcon->SetScale(1);
  _secretName->SetPaint(Paint::Named(isUnlocked ? "ink" : "inkSoft"));
  _secretName->SetWeight(isUnlocked ? 800 : 600);
  // Last, because the weight changes how wide the name is.
  FitNames();
}

// All take the smallest size that one of them needs.
void TodaysGoalsWidgetController::FitNames() {
  constexpr float Width = 76, Smallest = 8, Largest = 12.5f;
  std::vector<engine::Text*> names{_secretName.Get()};
  for (const auto& goal : _goal) names.push_back(&goal->Name());
  // First each name finds its size at full width, then all get the smallest: 12.5, 11 and 12.5
  // make 11. The final widths are measured only after that, as they depend on the size.
  float size = Largest;
  for (engine::Text* name : names) {
    name->Owner().SetWidth(Width);
    name->SetAutoSize(Smallest, Largest);
    size = std::min(size, name->FontSize());
  }
  for (engine::Text* name : names) {
    name->SetAutoSize(0, 0);
    name->SetSize(size);
    name->Owner().SetWidth(std::min(WidthInTwoLines(*name), Width));
  }
}

// Starts after the goals' own steps, which end at 1.6 seconds. The lock opens at 1.9 and swells
// there and back until 2.4, the goals fade out until 2.6, and the secret level fades in until 2.8.
void TodaysGoalsWidgetController::AddUnlocking(engine::Sequence& changes) {
  constexpr float Opens = 1.9f, SwellSeconds = 0.25f, FadeSeconds = 0.2f;
  constexpr float Leaves = Opens + 2 * SwellSeconds, Arrives = Leaves + FadeSeconds;
  changes.CallAt(Opens, [this] { SetUnlocked(true); });
  changes.Insert(Opens,
                 ScaleTo(*_unlockIcon, 1.15f, SwellSeconds).Loops(2, engine::Tween::Loop::YoYo));
  changes.CallAt(Leaves, [this] { HoldWhileLocked(); });
  changes.Insert(Leaves, FadeTo(*_goals, 0, FadeSeconds));
  changes.CallAt(Arrives, [this] {
    SetSecretLevelState();
    // ShowLook has just set it to 1, which could be seen for a moment before the fade begins.
    _secretLevel->SetAlpha(0);
  });
  changes.Insert(Arrives, FadeTo(*_secretLevel, 1, FadeSeconds).From(0));
  changes.Wait(0.8f);  // until something else may cover it
}

// The secret level -------------------------------------------------------------------------------

void TodaysGoalsWidgetController::SetSecretLevelState() {
  ShowLook(*_secretLevel);
  const int all = _provider->SecretLevelsPerDayCount();
  const int solved = _provider->GetCompletedLevelForToday();
  _secretLevelTitle->SetKey(TitleKey());
  _noProgressObject->SetActive(all <= 1);
  _progressBar->Owner().SetActive(all > 1);
  std::vector<Paint> stitches;
  // With 3 levels and 1 solved the stitches are accent, hero, line. When all are solved, none is
  // hero.
  for (int i = 0; i < all; ++i)
    stitches.push_back(Paint::Named(i < solved ? "accent" : i == solved ? "hero" : "line"));
  _progressBar->SetStitches(std::move(stitches));
  _progressBarText->SetText(ui::Localized(solved) + "/" + ui::Localized(all));
  _buttonPlayText->SetKey(_provider->GetProgressForToday() > 0 ? "um_tg_continue" : "um_tg_play");
}

void TodaysGoalsWidgetController::SetCompletedState() {
  ShowLook(*_completed);
  _secretLevelCompletedTitle->SetKey(TitleKey());
}

const char* TodaysGoalsWidgetController::TitleKey() const {
  return _provider->SecretLevelsPerDayCount() > 1 ? "um_tg_secret_levels" : "um_tg_secret_level";
}

}  // namespace todays_goals
