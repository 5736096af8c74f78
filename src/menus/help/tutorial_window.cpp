/*
 * Takes the tutorial window from opening to leaving. Opening builds the content from one of two
 * templates, and subscribing connects its buttons; a turn of the screen builds it again and
 * carries the visit over. The player leaves by done, back or cancel, and the referer in the
 * settings decides which of the last two the escape key means.
 */
#include "menus/help/tutorial_window.h"

#include "core/container/scene_helper.h"
#include "game_screen/game_window_controller.h"
#include "menus/start/main_menu_window_controller.h"
#include "ui/kit/lumo_transition.h"
#include "ui/kit/modal_window_transition.h"

namespace menus {

using puzzle::SudokuAnalytics;

// Opening ----------------------------------------------------------------------------------------

void TutorialWindow::Open(TutorialWindowSettings settings) {
  // Comes first, since IsOpenedByPlayer reads the referer from here.
  _settings = std::move(settings);
  using enum SudokuAnalytics::TutorialSource;
  const auto from = IsOpenedByPlayer() ? HowToPlay : Install;
  MakeContent();
  _content->Open(IsAnimated(), from, _settings.GameMode, _settings.PageIndex);
  SudokuAnalytics::SendTutorialOpen(from, _settings.GameMode);
}

bool TutorialWindow::IsOpenedByPlayer() const {
  return _settings.RefererWindowId == puzzle::WindowsId::OptionsWindow ||
         _settings.RefererWindowId == puzzle::WindowsId::HowToPlay;
}

// Replaces the content, and with it the buttons that were connected. Whoever calls this while the
// window is subscribed has to call ConnectContent afterwards.
void TutorialWindow::MakeContent() {
  if (_content) _content->Owner().Destroy();
  // A phone gets the upright pages even when it is held sideways.
  const bool isLying = core::ScreenUtils::IsTablet() && core::ScreenUtils::IsLandscape();
  const engine::TemplateRef& pages = isLying ? lying : upright;
  _content = pages.Get()->Instantiate<TutorialContent>(_contentHolder.Get());
}

void TutorialWindow::OnSubscribe() {
  // The referer is looked at when the key is pressed, not when the handler is set.
  _manager->OnEscape = [this] {
    if (IsOpenedByPlayer())
      OnBackButtonClick();
    else
      OnCancelButtonClick();
  };
  ConnectContent();
}

void TutorialWindow::ConnectContent() {
  _content->CloseButton().Clicked.Add(WhileSubscribed(), [this] {
    OnDoneButtonClick();
    _content->StopAllAnimation();
  });
  _content->BackButton().Clicked.Add(WhileSubscribed(), [this] { OnBackButtonClick(); });
  _content->Subscribe(WhileSubscribed(), [this] { OnDoneButtonClick(); });
}

void TutorialWindow::OnUnsubscribe() { _content->Unsubscribe(); }

void TutorialWindow::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  AbstractWindowViewController::OnOrientationChanged(orientation);
  // The screen may turn before the window was ever opened.
  if (!_content) return;
  // Has to be taken before MakeContent destroys the content that it is read from.
  const TutorialContent::Visit visit = _content->GetVisit();
  MakeContent();
  _content->GoOn(IsAnimated(), visit);
  // Otherwise OnSubscribe connects the new content later.
  if (IsSubscribed()) ConnectContent();
}

// Leaving ----------------------------------------------------------------------------------------

void TutorialWindow::OnDoneButtonClick() {
  // Whoever hears of it may open the window again.
  const TutorialWindowSettings settings = _settings;
  // The window goes first and the callbacks come last, so they find it already left. Each of them
  // may be empty.
  Closed();
  _content->OnDone();
  if (settings.OnComplete) settings.OnComplete();
  if (settings.SendAnalyticsEvent) settings.SendAnalyticsEvent(ScreenId());
  if (settings.OnWindowClosed) settings.OnWindowClosed();
}

// To where the player was before looking for help.
void TutorialWindow::Closed() {
  // The main menu is looked for first, so it wins when the game window is open as well. With
  // neither open, it goes back a single step.
  const ui::WindowTransition transition = LastTransition(IsAnimated());
  if (_manager->IsOpened<MainMenuWindowController>())
    _manager->BackToSelectWindow<MainMenuWindowController>(transition);
  else if (_manager->IsOpened<game_screen::GameWindowController>())
    _manager->BackToSelectWindow<game_screen::GameWindowController>(transition);
  else
    _manager->Back(transition);
}

void TutorialWindow::OnBackButtonClick() {
  // The content is asked first. If it takes the press for itself, the window stays and makes no
  // sound.
  if (_content->OnEscape()) return;
  engine::Selectable::PlaySound("Button");
  if (core::SceneHelper::CurrentScene == core::ProjectScenes::Game)
    SudokuAnalytics::SendScreen(puzzle::WindowsId::OptionsWindow, ScreenId());
  _manager->Back(Transition(IsAnimated(), false));
  _content->OnBack();
}

// Leaves as far as the done button does and completes too, but sends no analytics event and
// doesn't call OnWindowClosed.
void TutorialWindow::OnCancelButtonClick() {
  if (_content->OnEscape()) return;
  engine::Selectable::PlaySound("Button");
  // Copied before leaving, for the same reason as the settings in OnDoneButtonClick.
  const ui::Action complete = _settings.OnComplete;
  Closed();
  _content->OnBack();
  if (complete) complete();
}

ui::WindowTransition TutorialWindow::Transition(bool isAnimated, bool isForward) {
  using enum ui::LumoTransitionDirection;
  const auto type = isForward ? ui::LumoTransitionType::Forward : ui::LumoTransitionType::Back;
  // Only the pages that stand still, on a tablet, come as a modal window; all other cases slide
  // sideways, forward from the right and back from the left.
  if (!isAnimated && core::ScreenUtils::IsTablet())
    return std::make_shared<ui::ModalWindowTransition>(type, ui::ModalOpenType::Change);
  return std::make_shared<ui::LumoTransitionWithFading>(
      type, isForward ? FromRightToLeft : FromLeftToRight);
}

ui::WindowTransition TutorialWindow::LastTransition(bool isAnimated) {
  using enum ui::LumoTransitionType;
  if (!isAnimated && core::ScreenUtils::IsTablet())
    return std::make_shared<ui::ModalWindowTransition>(Back, ui::ModalOpenType::New);
  return std::make_shared<ui::LumoTransition>(Back, ui::LumoTransitionDirection::UpToDown);
}

}  // namespace menus
