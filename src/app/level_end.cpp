/*
 * Leads from the last move of a level to whatever the player sees next. A win runs through a
 * pause, an interstitial if there is one, and the win screen, which is handed a closure with the
 * one message still to be said; without a win screen the menu gets that closure. A loss runs
 * through a rewarded offer, whose states lead back to the board or on to another level. The pauses
 * are tweens bound to the object, and adverts answer with states that may repeat or come late.
 * Removing the handler and moving _offer on are what keep a step from happening twice.
 */
#include "app/level_end.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "engine/base/log.h"
#include "engine/scene/tween.h"
#include "engine/ui/input/input.h"
#include "menus/contract/select_difficulty_window.h"
#include "menus/sheets/cross_promo_controller.h"
#include "menus/sheets/cross_promo_popup_controller.h"
#include "menus/sheets/unlock_difficulty_popup_controller.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_profile_manager.h"
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "puzzle/session/start_level_controller.h"
#include "services/ads/ad_module_screen_provider.h"
#include "services/support/i_rate_us_controller.h"
#include "stats/game/i_cached_event_controller.h"
#include "ui/contract/i_screen.h"

namespace app {

using core::Service;
using menus::CrossPromoController;
using puzzle::GameType;
using puzzle::SudokuAnalytics;
using puzzle::UnlockDifficultyController;
namespace WindowsId = puzzle::WindowsId;
using services::AdState;
using services::IAdsSudokuManager;
using services::RewardedState;

namespace {

// Also passes when no advert was shown, since that way reports a closed one. Unlike the pauses
// before it, this delay is not Unscaled.
constexpr float SecondsAfterAdvert = 0.1f;

void LoadStartScreen(std::function<void()> onLoaded = {}) {
  // The menu is loaded only when the cover calls back. An empty onLoaded is handed on as it is.
  Service<ui::IScreen>().Cover([onLoaded = std::move(onLoaded)] {
    Service<puzzle::CrossSceneData>().From = WindowsId::GameWindow;
    core::SceneHelper::LoadScene(core::ProjectScenes::Menu, onLoaded);
  });
}

void ReportCount() {
  const int games = Service<puzzle::GameProfileManager>().Data().TotalFinishedLevels;
  // One win can send several reports: with steps of 5 and 10, game 20 would send both and game 15
  // just the first. A step must not be 0, as it is a divisor.
  for (const int step : SudokuAnalytics::EveryGameWonConfig)
    if (games % step == 0) SudokuAnalytics::SendEveryGamesWon(step);
  // Here the count has to be in the list itself; multiples do not matter.
  if (std::ranges::count(SudokuAnalytics::GameWonConfigConfig, games) > 0)
    SudokuAnalytics::SendGamesWon(games);
}

void AskForRating(GameType type) {
  using enum services::RateUsPlacement;
  // Default and SecretLevel share the placement core.
  Service<services::IRateUsController>().ShowRateDialog(type == GameType::LiveOps          ? liveops
                                                        : type == GameType::DailyChallenge ? dc
                                                                                           : core);
}

void TellOfUnlocked(puzzle::LevelDifficulty difficulty) {
  auto& difficulties = Service<UnlockDifficultyController>();
  // Noted before the window opens, so the same message is not due again however the window is
  // closed.
  difficulties.SaveUnlockPopupShown(difficulty);
  Service<ui::IWindowsManager>().Open<menus::UnlockDifficultyPopupController>(
      menus::UnlockDifficultySettings{difficulty, difficulties.GamesNeeded(difficulty)}, true);
}

void ShowCrossPromo(CrossPromoController::TriggerType trigger) {
  auto& promotion = Service<CrossPromoController>();
  // The trigger says which of the two counts has had its promotion, so the other can still come
  // due.
  promotion.SaveLevelsWinShown(trigger);
  promotion.OnShow();
  Service<ui::IWindowsManager>().Open<menus::CrossPromoPopupController>(true);
}

// What there is to say after a win: one thing at most. It waits until the next screen is seen.
std::function<void()> WordAfterWin(GameType type) {
  auto& difficulties = Service<UnlockDifficultyController>();
  const auto difficulty = difficulties.GetLastUnlockedDifficulty();
  // Wins in live events and daily challenges do not tell of a new difficulty. It stays due until a
  // win of one of these two kinds.
  const bool isUnlocked = (type == GameType::Default || type == GameType::SecretLevel) &&
                          difficulties.NeedShowUnlockPopup(difficulty);
  if (Service<services::IRateUsController>().NeedShowRateUs()) {
    // The rating takes the place of this message, which counts as told. Otherwise it would turn up
    // after some later win.
    if (isUnlocked) difficulties.SaveUnlockPopupShown(difficulty);
    return [type] { AskForRating(type); };
  }
  if (isUnlocked) return [difficulty] { TellOfUnlocked(difficulty); };

  using enum CrossPromoController::TriggerType;
  const auto& promotion = Service<CrossPromoController>();
  // Asked before LevelsWin because a killer win in a live event adds to both counts. If both are
  // due, the special one is shown and the general one stays due.
  if (type == GameType::LiveOps && promotion.NeedCrossPromoShowWin(KillerWin))
    return [] { ShowCrossPromo(KillerWin); };
  if (promotion.NeedCrossPromoShowWin(LevelsWin)) return [] { ShowCrossPromo(LevelsWin); };
  // An empty function means there is nothing to say. It is handed on unchecked, so whoever
  // receives it must test it before calling.
  return {};
}

const char* RewardKey(GameType type) {
  using namespace services::AdsPlacements;
  // Lost may be used for these four kinds only. For another kind this throws before a reward is
  // asked for, when the pause is already over.
  switch (type) {
    case GameType::Default:
      return GameOverRewarded;
    case GameType::LiveOps:
      return GameOverRewardedLiveOps;
    case GameType::DailyChallenge:
      return GameOverRewardedDc;
    case GameType::SecretLevel:
      return GameOverRewardedTdg;
    default:
      throw std::out_of_range("a level of this kind is not lost");
  }
}

}  // namespace

// Won turns input off and OpenWinScreen turns it on again. If the level is left in between, that
// step does not come, and the next screen would not react to the player.
LevelEnd::~LevelEnd() { engine::Input::Get().IsEnabled = true; }

// Won ---------------------------------------------------------------------------------------------

void LevelEnd::Won(menus::WinScreenSettings win, std::function<engine::Rect()> closeBoard) {
  // The argument is empty after this move, so the type and the mode are read from _win.
  _win = std::move(win);
  _closeBoard = std::move(closeBoard);
  const GameType type = ToGameType(_win.LevelMetaInfo.get());
  auto& promotion = Service<CrossPromoController>();
  // Counted before anything is shown, so that WordAfterWin already takes this win into account.
  promotion.SaveLevelsWin(CrossPromoController::TriggerType::LevelsWin, 1);
  if (type == GameType::LiveOps && _win.GameMode == puzzle::GameMode::Killer)
    promotion.SaveLevelsWin(CrossPromoController::TriggerType::KillerWin, 1);
  engine::Input::Get().IsEnabled = false;
  engine::Tween::Call(this, puzzle::AnimationConstants::PauseBeforeWin, [this] {
    // Even without an advert this just starts another tween, so the count is reported before the
    // win screen opens.
    ShowInterstitial();
    ReportCount();
  }).Unscaled();
}

// Whoever is asked for a rating has had enough to look at.
void LevelEnd::ShowInterstitial() {
  auto& ads = Service<IAdsSudokuManager>();
  // The rating is asked about first, so no advert is started when one is due. A false from
  // ShowInterstitial means that no state will follow; the closed state is then supplied by hand,
  // and both ways meet in one handler.
  if (!Service<services::IRateUsController>().NeedShowRateUs() &&
      ads.ShowInterstitial(services::AdsPlacements::GameEndInterstitial))
    ads.InterstitialStateChanged.Add<&LevelEnd::OnInterstitialState>(this);
  else
    OnInterstitialState(AdState::closed);
}

void LevelEnd::OnInterstitialState(AdState state) {
  if (state != AdState::closed && state != AdState::noads) return;
  // Removed before the tween starts: if noads is followed by closed, the win screen still opens
  // once. This also runs when no handler was added.
  Service<IAdsSudokuManager>().InterstitialStateChanged.Remove<&LevelEnd::OnInterstitialState>(
      this);
  engine::Tween::Call(this, SecondsAfterAdvert, [this] { OpenWinScreen(); });
}

void LevelEnd::OpenWinScreen() {
  // Comes first, so that the player can act whatever happens to the win screen below.
  engine::Input::Get().IsEnabled = true;
  _win.OnFinishAppear = WordAfterWin(ToGameType(_win.LevelMetaInfo.get()));
  auto& winScreen = Service<menus::IWinScreen>();
  const bool isOpen = winScreen.IsThere() && engine::Guard("opening the win screen", [&] {
                        // The board's place is fetched only now, because the window may have
                        // changed its size since the win. Without a win screen _closeBoard is not
                        // called at all.
                        _win.BoardPlace = _closeBoard();
                        winScreen.Open(_win);
                      });
  if (!isOpen) LoadStartScreen(_win.OnFinishAppear);
}

// Lost --------------------------------------------------------------------------------------------

void LevelEnd::Lost(game_screen::GameOverSettings lost) {
  // OnCancel below passes _lost itself. The parameter is a copy, so moving it back does not empty
  // what it came from.
  _lost = std::move(lost);
  engine::Tween::Call(this, puzzle::AnimationConstants::PauseBeforeLose, [this] {
    OfferSecondChance();
  }).Unscaled();
}

void LevelEnd::OfferSecondChance() {
  // Set before the request, so that an answer given at once already finds the offer open.
  _offer = Offer::Open;
  // The callback may outlive the level. The reference is then empty and the answer is dropped.
  const auto onState = [self = engine::Ref(this)](RewardedState state, const auto&) {
    if (self) self->OnOfferState(state);
  };
  const char* key = RewardKey(ToGameType(_lost.LevelMetaInfo.get()));
  Service<services::IRewardedManager>().GetReward(key, onState);
}

// A video that fails is not the player's fault: he has his chance, too.
void LevelEnd::OnOfferState(RewardedState state) {
  using enum RewardedState;
  if (state == PopupShown)
    Service<services::AdModuleScreenProvider>().SetActiveScreenToModule(WindowsId::GameOverWindow);
  if (_offer == Offer::Open && (state == CompletedAd || state == Error)) {
    // Changed before the callback, so a repeated CompletedAd or Error gives no second chance.
    _offer = Offer::Taken;
    SudokuAnalytics::SendScreenAction(WindowsId::GameOverWindow, "second_chance");
    _lost.OnSecondChance();
  }
  // Done while still Open means that no video was completed, so the offer was declined.
  // ClosedPopup alone does not decide that.
  if (_offer == Offer::Open && state == FinallyDone) return OfferAnotherLevel();
  // Not every offer has a pop-up that closes.
  if (_offer == Offer::Taken && (state == ClosedPopup || state == FinallyDone || state == Error)) {
    // After CompletedAd, ClosedPopup, FinallyDone the second state gets here and the third finds
    // None. A single Error takes the chance above and gets here in the same call.
    _offer = Offer::None;
    _lost.OnRewardedPopupClosed();
  }
}

void LevelEnd::OfferAnotherLevel() {
  _offer = Offer::None;
  auto& next = Service<puzzle::CrossSceneData>();
  SudokuAnalytics::SendScreenAction(WindowsId::GameOverWindow, puzzle::ScreenAction::new_game);
  // The loss is final now.
  const auto report = [] {
    // Kept as a closure because with a Default level the loss is reported only once the player has
    // chosen. Cancelling goes back to the offer with the event still cached.
    Service<stats::ICachedEventController>().SendCachedEventAndClearCache();
  };
  if (ToGameType(_lost.LevelMetaInfo.get()) != GameType::Default) {
    // Other kinds have no difficulty to choose, so the same level starts again straight away and
    // the loss is reported first.
    report();
    return Service<puzzle::StartLevelController>().StartLevelWithAds(
        services::AdsPlacements::GameRestartInterstitial, [&next] {
          // Without its saved data the level begins with an empty board, not where it was lost.
          next.Data = nullptr;
          next.From = "game_over_restart";
        });
  }
  // Holds a reference to the cross-scene data, which therefore has to live as long as the window
  // may call back.
  const auto onChosen = [&next, report] {
    report();
    next.StartingGameWindowId = WindowsId::SelectDifficultyWindow;
  };
  Service<menus::ISelectDifficultyWindow>().Open(
      {.GameMode = next.Config->Mode,
       .IsProgressExist = true,
       .RestartEnabled = true,
       .AdsInterstitialPlacement = services::AdsPlacements::GameStartInterstitial,
       .OnNewGame = [onChosen](puzzle::LevelDifficulty) { onChosen(); },
       .OnRestart = onChosen,
       .OnCancel = [this] { Lost(_lost); },  // back to the offer
       .IsTabletAnimation = true});
}

}  // namespace app
