/*
 * Runs the options window: opens it to suit the device, shows the rows that have something behind
 * them, and takes each tap to another window, the support desk or a page outside the game. Open
 * stores the model, from which later steps read the game mode and the callbacks. ShowRows is
 * reached through SetZendeskMessagesCount, so the rows are worked out afresh when the window
 * shows, when focus returns and when a new count arrives. The rules, the small game and the cross
 * promotion share _leaving, so while one of them waits to open, a tap on another does nothing.
 */
#include "menus/settings/options_window_controller.h"

#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "core/util/screen_utils.h"
#include "core/util/text_extensions.h"
#include "engine/base/json.h"
#include "engine/device/http_client.h"
#include "engine/device/preferences.h"
#include "math_puzzle/i_math_puzzle_controller.h"
#include "menus/contract/tutorial_provider.h"
#include "menus/help/how_to_play_window.h"
#include "menus/settings/about_window_controller.h"
#include "menus/settings/settings_window_controller.h"
#include "menus/settings/ways.h"
#include "puzzle/analytics/error_handler.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/contract/level_meta_info.h"
#include "puzzle/progress/game_constants.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "services/device/external_utils.h"
#include "services/session/lumo_app_controller.h"
#include "services/support/lumo_zendesk.h"
#include "ui/kit/lumo_popup_controller.h"
#include "ui/kit/lumo_transition.h"
#include "ui/localization/localized.h"
#include "ui/windows/window_history_manager.h"

namespace menus {

using core::ScreenUtils;
using core::Service;
using puzzle::SudokuAnalytics;
using services::LumoZendesk;
namespace Texts = puzzle::LocalizationConstants;

namespace {

constexpr const char* KuidKey = "1002";  // the field of the support desk that takes the player's id
constexpr int MostMessages = 9;          // that the badge counts

bool HasMessages() {
  return engine::Preferences::Get().GetInteger(
             puzzle::PrefsConsts::IsZendeskMyTicketsButtonActiveKey) == 1;
}

void Report(const char* action) {
  SudokuAnalytics::SendScreenAction(puzzle::WindowsId::OptionsWindow, action);
}

}  // namespace

std::string OptionsWindowController::ScreenId() const { return puzzle::WindowsId::OptionsWindow; }

void OptionsWindow::Open(const OptionsWindowModel& model) {
  auto& windows = Service<ui::IWindowsManager>();
  if (ScreenUtils::IsTablet()) {
    windows.Open<OptionsWindowController>(model, true);
    return;
  }
  windows.Open<OptionsWindowController>(
      model, std::make_shared<ui::LumoTransition>(ui::LumoTransitionType::Forward,
                                                  ui::LumoTransitionDirection::DownToUp));
}

// The model is stored before the screen is reported, since From tells the report where the player
// came from.
void OptionsWindowController::Open(OptionsWindowModel model) {
  _windowModel = std::move(model);
  SudokuAnalytics::SendScreen(ScreenId(), _windowModel.From);
}

// What it shows ----------------------------------------------------------------------------------

void OptionsWindowController::ShowLogic(ui::Action onComplete) {
  // The rows are settled before the base class goes on with showing. In a HangingPanel the height
  // of the list depends on them.
  SetZendeskMessagesCount(Service<LumoZendesk>().MessagesCount);
  // Scrolling left over from the last visit would carry the list away from the position set next.
  _scrollRect->StopMovement();
  _scrollRect->SetNormalizedPosition({0, 1});
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

void OptionsWindowController::ShowRows() {
  const auto show = [](const auto& row, bool isThere) { row->Owner().SetActive(isThere); };
  show(_howToPlayButton, HasRules());
  show(_newMessageButton, HasMessages());
  show(_rulesButton, OutsidePage::Exists("rules"));
  // The row leads to the small game in the browser, so it is left out when the math puzzle is
  // enabled in the app itself.
  show(_mathPuzzleButton,
       OutsidePage::Exists("mini_game") &&
           !Service<services::AppSpecificAbTestController>().IsMathPuzzleEnabled());
  show(_crossPromoButton, OutsidePage::Exists("cross_promo"));

  // Both privacy rows need the EU region, but only the preferences also need a page. In the EU
  // without that page, the rights row stands alone.
  const bool isEu = Service<services::ILumoAppController>().IsEuRegion();
  show(_privacyPreferencesButton, isEu && OutsidePage::Exists("privacy_preferences"));
  show(_privacyRightsButton, isEu);
}

// Whoever has had an answer once finds the way to it from then on.
void OptionsWindowController::SetZendeskMessagesCount(int count) {
  // The flag is written before ShowRows reads it. A first count of 2 sets it and brings the row; a
  // later count of 0 changes the badge but leaves the flag, so the row stays.
  if (count > 0 && !HasMessages())
    engine::Preferences::Get().SetInteger(puzzle::PrefsConsts::IsZendeskMyTicketsButtonActiveKey,
                                          1);
  _newMessageButton->SetCount(count, MostMessages);
  ShowRows();
}

void OptionsWindowController::OnFocusChanged(bool hasFocus) {
  if (!hasFocus) return;
  auto& support = Service<LumoZendesk>();
  // The answer to the request comes through UpdateMessagesCount. Until then the count already
  // known is shown.
  support.RequestUnreadMessagesCount();
  SetZendeskMessagesCount(support.MessagesCount);
}

// Rows -------------------------------------------------------------------------------------------

void OptionsWindowController::OnSubscribe() {
  BackBy([this] { OnDoneButton(); }, _doneButton, _backgroundBackButton);
  BindRows();
  Service<services::ILumoAppController>().EngineFocusChanged.Add(
      WhileSubscribed(), [this](bool hasFocus) { OnFocusChanged(hasFocus); });
  auto& support = Service<LumoZendesk>();
  // The handler is added before the count is requested, so that even an answer given at once is
  // not missed.
  support.UpdateMessagesCount.Add(WhileSubscribed(),
                                  [this](int count) { SetZendeskMessagesCount(count); });
  support.RequestUnreadMessagesCount();
  SudokuAnalytics::SendOptionsOpen(Service<ui::WindowHistoryManager>().GetPrevWindowPlacement());
}

void OptionsWindowController::BindRows() {
  // The click handler copies the member pointer and this, and nothing else from here, since it
  // runs long after BindRows has returned.
  const auto bind = [this](const engine::Ref<engine::Button>& row,
                           void (OptionsWindowController::*action)()) {
    row->Clicked.Add(WhileSubscribed(), [this, action] { (this->*action)(); });
  };
  bind(_settingsButton, &OptionsWindowController::OnSettingsButton);
  bind(_aboutGameButton, &OptionsWindowController::OnAboutGameButton);
  bind(_howToPlayButton, &OptionsWindowController::OnHowToPlay);
  bind(_rulesButton, &OptionsWindowController::OnRulesButton);
  bind(_mathPuzzleButton, &OptionsWindowController::OnMathPuzzleButton);
  bind(_crossPromoButton, &OptionsWindowController::OnCrossPromoButton);
  bind(_privacyPreferencesButton, &OptionsWindowController::OnPrivacyPreferences);
  bind(_privacyRightsButton, &OptionsWindowController::OnPrivacyRights);
  // The support fields are set before the desk opens, so that the player's id is there when a
  // request is written. The same goes for the tickets below.
  _helpButton->Clicked.Add(WhileSubscribed(), [this] {
    SetSupportFields();
    Service<LumoZendesk>().ShowHelpCenter();
    SudokuAnalytics::SendHelpOpen();
  });
  _newMessageButton->Clicked.Add(WhileSubscribed(), [this] {
    SetSupportFields();
    Service<LumoZendesk>().ShowUserTickets();
  });
}

void OptionsWindowController::SetSupportFields() const {
  Service<LumoZendesk>().SetCustomParameter(KuidKey,
                                            Service<services::ILumoAppController>().Kuid());
}

// Works on a copy, so this window keeps its own From while the next one is told that it was opened
// from here. The game mode and the callbacks go along unchanged.
template <class Window>
void OptionsWindowController::OpenNext() {
  OptionsWindowModel next = _windowModel;
  next.From = ScreenId();
  _manager->Open<Window>(std::move(next), ways::Next());
}

void OptionsWindowController::OnSettingsButton() {
  Report("settings");
  OpenNext<SettingsWindowController>();
}

void OptionsWindowController::OnAboutGameButton() {
  SudokuAnalytics::SendAboutClick();
  OpenNext<AboutWindowController>();
}

// In a level its own rules are shown, where there is something to show of them; elsewhere there may
// be several games to choose from.
bool OptionsWindowController::HasRules() const {
  // The math puzzle has its tutorial in its own controller, so the provider is not asked about it.
  // For other modes the provider decides.
  const puzzle::GameMode mode =
      _windowModel.GameMode.value_or(puzzle::GameModeHelper::CurrentGameMode);
  return mode == puzzle::GameMode::MathPuzzle || Service<ITutorialProvider>().IsThere(mode);
}

void OptionsWindowController::OnHowToPlay() {
  using puzzle::GameMode, puzzle::GameModeHelper;
  // Without a mode in the model and with additional modes to choose from, the general window opens
  // instead of a single tutorial.
  if (!_windowModel.GameMode && !GameModeHelper::AdditionalGameModes().empty())
    return Service<IHowToPlayWindow>().Open({_windowModel.SendAnalyticsEvent});
  // The same fallback as in HasRules, so the tutorial opened is the one whose presence decided on
  // the row.
  const GameMode mode = _windowModel.GameMode.value_or(GameModeHelper::CurrentGameMode);
  if (mode == GameMode::MathPuzzle)
    return Service<math_puzzle::IMathPuzzleController>().OpenTutorial();
  Service<ITutorialProvider>().Open({.RefererWindowId = ScreenId(),
                                     .GameMode = mode,
                                     .OnWindowClosed = _windowModel.OnWindowClosed,
                                     .SendAnalyticsEvent = _windowModel.SendAnalyticsEvent});
}

void OptionsWindowController::OnRulesButton() {
  // The event is sent inside the delayed action, so a double tap is counted once.
  _leaving.Run(this, [] {
    SudokuAnalytics::SendRulesOpen();
    OutsidePage::Open("rules");
  });
}

void OptionsWindowController::OnCrossPromoButton() {
  auto& apps = Service<services::IExternalUtils>();
  const bool isInstalled = apps.IsApplicationInstalled(puzzle::CrossPromoConstants::KillerAppUrl);
  // An installed app can be opened without a network; only the way to the store needs one.
  if (!isInstalled && !engine::IsNetworkReachable()) return ShowNoInternet();
  // What was found at the tap is carried into the delayed action, so the network check and the
  // choice below rest on the same answer.
  _leaving.Run(this, [&apps, isInstalled] {
    SudokuAnalytics::SendCrossPromoOpen();
    const std::string store = OutsidePage::Address("cross_promo");
    if (isInstalled)
      apps.OpenApp(puzzle::CrossPromoConstants::KillerAppUrl, store);
    else
      apps.OpenAppInStore(store);
  });
}

void OptionsWindowController::OnPrivacyPreferences() {
  SudokuAnalytics::SendSettingsAction("privacy_preferences");
  Report("privacy_preferences");
  Service<services::ILumoAppController>().ShowPrivacyPreferences();
}

void OptionsWindowController::OnPrivacyRights() {
  SudokuAnalytics::SendSettingsAction("privacy_right");
  Report("privacy_right");
  Service<services::ILumoAppController>().ShowPrivacyRights();
}

void OptionsWindowController::OnDoneButton() {
  const bool isMenu = core::SceneHelper::CurrentScene == core::ProjectScenes::Menu;
  Report(isMenu ? "start_screen" : "game_screen");
  // The window goes back first, then the callbacks run, the analytics one before the one for
  // closing. Either may be empty, so each is checked.
  _manager->Back(ways::ToTheScreen());
  if (_windowModel.SendAnalyticsEvent) _windowModel.SendAnalyticsEvent(ScreenId());
  if (_windowModel.OnWindowClosed) _windowModel.OnWindowClosed();
}

// The small game in the browser ------------------------------------------------------------------

void OptionsWindowController::OnMathPuzzleButton() {
  _leaving.Run(this, [this] { ShowMiniGame(); });
}

void OptionsWindowController::ShowMiniGame() {
  // Sent before the network is checked, so attempts without a connection count too.
  SudokuAnalytics::SendMathPuzzleOpen();
  if (!engine::IsNetworkReachable()) return ShowNoInternet();
  // This handler is not tied to WhileSubscribed as the others are: it stays until the game reports
  // that it was completed or closed.
  auto& outside = Service<services::IExternalUtils>();
  // It may be opened again before it has told its end, which counts once.
  if (!outside.MiniGameCallbackAndroid.Has<&OptionsWindowController::OnMiniGameCallback>(this))
    outside.MiniGameCallbackAndroid.Add<&OptionsWindowController::OnMiniGameCallback>(this);
  // The texts are handed over already translated, while ShowNoInternet passes bare keys to its
  // popup.
  outside.MiniGameShow(
      OutsidePage::Address("mini_game"), ui::Localized(Texts::AlertNoInternetPlayableTitleKey),
      ui::Localized(Texts::AlertNoInternetKey), ui::Localized(Texts::AlertButtonKey));
}

// Checks the message step by step, and each failure is reported under its own object name: an
// empty string as no_data for minigame, " null " as parse_error for minigame_value. A failure
// returns before the handler is removed, so a later message can still be taken.
void OptionsWindowController::OnMiniGameCallback(const std::string&, const std::string& data) {
  using services::MiniGameState;
  const auto fail = [](puzzle::ReasonType reason, const char* object) {
    puzzle::ErrorHandler::Send({.SourceType = puzzle::SourceType::miniGameCallback,
                                .ReasonType = reason,
                                .ObjectName = object});
  };
  using enum puzzle::ReasonType;
  if (data.empty()) return fail(no_data, "minigame");
  // A bare null is valid JSON, so it is caught by its text before the parser sees it.
  if (core::WithoutBlanks(data) == "null") return fail(parse_error, "minigame_value");
  const auto game = engine::FromJson<services::MiniGameData>(data);
  if (!game) return fail(parse_error, "minigame_parse");
  const auto state = core::ParseToEnum<MiniGameState>(game->State);
  if (!state) return fail(parse_error, "minigame_result");

  if (*state == MiniGameState::started) SudokuAnalytics::SendCrossWordStart();
  // Any other state, such as started, leaves the handler in place to wait for the end.
  if (*state != MiniGameState::completed && *state != MiniGameState::closed) return;
  // Removed before the finish is reported, so a repeated end is not counted again.
  Service<services::IExternalUtils>()
      .MiniGameCallbackAndroid.Remove<&OptionsWindowController::OnMiniGameCallback>(this);
  constexpr int LevelId = 1;
  // A game that was closed early ends here too, but sends no finish.
  if (*state == MiniGameState::completed)
    SudokuAnalytics::SendCrossWordFinish(LevelId, game->Mistakes, game->Time_1s);
}

void OptionsWindowController::ShowNoInternet() {
  // The popup's button only goes back, which leaves the options as they were.
  _manager->Open<ui::LumoPopupController>(
      ui::LumoPopupData{Texts::AlertNoInternetPlayableTitleKey,
                        Texts::AlertNoInternetKey,
                        puzzle::WindowsId::NoInternetPopup,
                        {Texts::AlertButtonKey, [this] { _manager->Back(); }}},
      true);
}

}  // namespace menus
