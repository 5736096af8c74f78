/*
 * Gives the game one place from which its analytics events are sent, as static functions that need
 * no object. Events without parameters are sent right here through the private Send; those with
 * parameters are built in the source files, which fetch what they need from the board model, the
 * settings or the clock. Initialize comes before the first event and SetGameId at each new level,
 * as both set parameters that go along with later events. Functions return nothing about the
 * sending; those that return text give the names used in the parameters.
 */
#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/date_time.h"
#include "menus/contract/statistics_period.h"
#include "puzzle/contract/autocomplete_sequence.h"
#include "puzzle/contract/puzzle_types.h"
#include "services/analytics/orvane_analytics.h"
#include "stats/contract/trends.h"

namespace core {
// Declaring it is enough here, where it is passed by reference; a source file that calls its
// methods has to include the full header.
class IDataProvider;
}

namespace puzzle {

class GlobalSettings;
class IBoardModel;
struct LevelConfig;
// A scoped enum declared without a type is an int, so it can be passed by value before its
// enumerators are known. The full definition has to keep that type, or the two declarations will
// not agree.
enum class SettingsItemType;

// What windows report as done on them; the names are sent.
enum class ScreenAction {
  // The enumerators go out just as they are spelled, with no lower-casing on the way as
  // TutorialSource gets. That is why they are written in small letters with underscores, and why
  // renaming one changes the event.
  new_game,
  continue_game,
  dc_banner,
  lo_banner,
  dc_tab,
  statistics_tab,
  options,
  awards,
  play,
  main_tab
};

// The win screen's statistics, as they are sent.
struct GameResultStatisticModel {
  // The field has the name of its type and hides it inside the struct, so the type is written with
  // its namespace.
  puzzle::GameType GameType = puzzle::GameType::Default;
  // Stands until the caller fills it in; SendGameResultStatistic does not check for it.
  LevelDifficulty Difficulty = LevelDifficulty::Undefined;
  std::string TrendAnalyticsId;
  // A variant, sent as "trends_param" with the type it holds at that moment. It belongs with
  // TrendAnalyticsId, and the two should be set together.
  stats::TrendParameter TrendParameter;
};

// The game's own events, one function each. Whoever reads them counts on their names, the order of
// their parameters and their spelling.
class SudokuAnalytics {
 public:
  // Before the first event.
  static void Initialize() { services::OrvaneAnalytics::SetCommonParam("code_base", "engine"); }

  // How things are called ------------------------------------------------------------------------
  static std::string GetDifficultyPrefix(GameType gameType);  // "dc_"
  // The form used in level events: a secret level gives "secret_" and the lower-case name.
  // Statistics use GetDifficultySimple instead.
  static std::string GetDifficultyWithPrefix(GameType gameType, LevelDifficulty difficulty);
  static std::string GetGameId(const LevelConfig& config, GameType gameType);
  // Stands in every event until the next level.
  static void SetGameId(const LevelConfig& config, GameType gameType);

  // A level --------------------------------------------------------------------------------------
  // How many won games are worth an event: each time so many more, and once at so many.
  static constexpr int EveryGameWonConfig[] = {5, 10, 30, 50, 75, 100};
  // The numbers end up in event names: 10 stands in both tables and gives "every10game" from
  // SendEveryGamesWon and "solved10" from SendGamesWon.
  static constexpr int GameWonConfigConfig[] = {1, 2, 3, 5, 10, 20, 30, 50, 75, 100};

  // The two flags at the end are both bool, so swapping them compiles; the first is sent as
  // "mistake_status", the second as "check_status".
  static void SendStartAnyGame(const IBoardModel& model, GameType gameType,
                               const std::string& calledFromWindow, bool mistakeState,
                               bool checkState);
  // The window comes before the game type here, the other way round from SendStartAnyGame. The
  // provider is const because the quit time is read and not changed.
  static void SendContinueGame(const IBoardModel& model, const std::string& calledFromWindow,
                               GameType gameType, const core::IDataProvider& dataProvider);
  // The start message is sent as "yes" or "no", the other two flags as booleans.
  static void SendFinishAnyGame(const IBoardModel& model, GameType gameType,
                                const std::string& trendId, const stats::TrendParameter& trendParam,
                                bool isStartMessageShown, bool mistakeState, bool checkState);
  // Does more than send: it stores the time of quitting in the provider. Without this call the
  // next SendContinueGame finds no time, or an older one.
  static void SendQuitGame(const IBoardModel& model, GameType gameType,
                           core::IDataProvider& dataProvider);
  static void SendLoseGame(const IBoardModel& model, GameType gameType);
  static void SendPauseOnAnyGame(const IBoardModel& model, GameType gameType);
  // Closes the pause that SendPauseOnAnyGame reports; nothing here checks that the two come in
  // pairs.
  static void SendPauseOffAnyGame(const IBoardModel& model, GameType gameType, bool interShown,
                                  const std::string& type);
  static void SendSecondChanceTap(const IBoardModel& model, GameType gameType);
  static void SendHintRequest(const IBoardModel& model, GameType gameType);
  static void SendHintAdd(const IBoardModel& model, GameType gameType, bool forAds);
  // The hint type goes out as it is passed, without the lower-casing that SendBubbleShow applies
  // to its texts.
  static void SendHintUse(const IBoardModel& model, GameType gameType, const std::string& hintType);
  // "g_hint_next", "g_hint_back" or "g_hint_apply"
  static void SendSmartHintNavi(const IBoardModel& model, GameType gameType, const std::string& key,
                                const std::string& hintType);
  static void SendSmartHintPromo() { Send("g_smarthint_promo"); }
  static void SendStartMessage(const IBoardModel& model, GameType gameType, float winRate);
  static void SendBubbleShow(const IBoardModel& model, GameType gameType, const std::string& type,
                             const std::string& reason);
  static void SendToolbarUndo(const IBoardModel& model, GameType gameType);
  static void SendToolbarErase(const IBoardModel& model, GameType gameType);
  static void SendToolbarPencil(const IBoardModel& model, GameType gameType, bool isOn);
  // The value is the count to send, as the model is asked for nothing but the level.
  static void SendToolbarFastModeEvent(const IBoardModel& model, GameType gameType, int value);
  static void SendAutocomplete(int levelId, LevelDifficulty levelDifficulty, AutocompleteType type,
                               int count, int time);
  // The number is part of the name, so each number is an event of its own: 5 gives "every5game".
  // Whether the count has been reached is for the caller to decide.
  static void SendEveryGamesWon(int games) { Send("every" + std::to_string(games) + "game"); }
  static void SendGamesWon(int games) { Send("solved" + std::to_string(games)); }

  static void SendMathShowBannerFirst() { Send("math_show_banner_first"); }
  // For the math functions fieldSize is the length of one side, and levelId starts at zero; one is
  // added before sending.
  static void SendMathStartAnyGame(int fieldSize, int levelId);
  static void SendMathContinueGame(int fieldSize, int levelId);
  static void SendMathQuitGame(int fieldSize, int levelId);
  static void SendMathFinishAnyGame(int fieldSize, int levelId, unsigned time1S);

  // Screens and menus ----------------------------------------------------------------------------
  static void SendScreen(const std::string& screen, const std::string& from);
  static void SendScreenAction(const std::string& screen, const std::string& action);
  // Turns the enumerator into its name and goes on to the overload above, so ScreenAction::dc_tab
  // is sent as "dc_tab". Actions that are not in the enum can still be passed as text.
  static void SendScreenAction(const std::string& screen, ScreenAction action) {
    SendScreenAction(screen, engine::EnumName(action));
  }
  static void SendStartScreen();

  static void SendOptionsClick() { Send("app_settings_click"); }
  static void SendOptionsOpen(const std::string& placement);
  static void SendSettingsOpen() { Send("g_settings_display"); }
  static void SendAboutClick() { Send("app_settings_about_click"); }
  static void SendAboutOpen() { Send("g_about_display"); }
  static void SendRulesOpen() { Send("g_rules_display"); }
  static void SendMathPuzzleOpen() { Send("g_crossword_display"); }
  static void SendCrossPromoOpen() { Send("g_crosspromo_display"); }
  static void SendHowToPlayOpen() { Send("g_tutorial_main_display"); }
  static void SendHelpOpen() { Send("support_opened"); }
  static void SendSettingsAction(const std::string& action);
  // Not an event of its own but a "g_settings_action" with the action "about_license".
  static void SendLicensesOpen() { SendSettingsAction("about_license"); }
  static void SendOptionsBack() { Send("opt_screen_back"); }
  static void SendOptionsDone() { Send("opt_screen_done"); }
  // A switch of the settings; the name is one of ToggleName.
  static void SendToggleChanged(const std::string& toggleName, bool isOn);
  static std::string ToggleName(SettingsItemType item);  // "opt_timer"; empty for those without one

  static void SendCrossPromoPopupShow() { Send("cross_promo_show"); }
  static void SendCrossPromoPopupAccept() { Send("cross_promo_accept"); }
  static void SendCrossPromoPopupClose() { Send("cross_promo_close"); }
  static void SendCrossWordStart() { Send("more_screen_crossword_start"); }
  // The time is sent as "time_1s" without conversion, so it has to be in whole seconds already.
  // All three arguments are int, and the compiler will not notice a wrong order.
  static void SendCrossWordFinish(int levelId, int countMistakes, int time);
  static void SendUnlockShow(LevelDifficulty levelDifficulty);
  static void SendUnlockAction(LevelDifficulty levelDifficulty, const std::string& action);
  // The date is that of the daily level, not of the call; today is fetched inside. Both flags are
  // sent as they are, and no combination is ruled out.
  static void SendDailyScreen(const engine::DateTime& date, bool restart, bool continueGame);
  static void DeeplinkOpened(const std::string& deepLinkUrl);

  // The win screen, and the sheet of difficulties that it opens.
  static void SendWinNewGame() { Send("gameResult_screen_newGame"); }
  // The choices on the win screen differ by event name and not by a parameter, so a new button
  // needs a new function and a new name.
  static void SendWinDcContinue() { Send("gameResult_screenDC_continue"); }
  static void SendWinSelectEasy() { Send("gameResult_newGameMenu_easy"); }
  static void SendWinSelectMedium() { Send("gameResult_newGameMenu_medium"); }
  static void SendWinSelectFast() { Send("gameResult_newGameMenu_fast"); }
  static void SendWinSelectHard() { Send("gameResult_newGameMenu_hard"); }
  static void SendWinSelectExpert() { Send("gameResult_newGameMenu_expert"); }
  static void SendWinSelectGiant() { Send("gameResult_newGameMenu_giant"); }
  static void SendWinSelectCancel() { Send("gameResult_newGameMenu_cancel"); }
  static void SendWinSelectRestart() { Send("gameResult_newGameMenu_restart"); }
  static void SendGameResultStatistic(const GameResultStatisticModel& model);

  // Statistics. Daily levels have one difficulty there, "dc"; events have none, which is an error.
  static std::string GetDifficultySimple(GameType gameType, LevelDifficulty difficulty);
  static void SendEnterStatisticsTab() { Send("tab_stats"); }
  static void SendStatisticsChangeDifficulty(GameType gameType, LevelDifficulty difficulty,
                                             menus::StatisticsPeriod period);
  // Needs neither game type nor difficulty, since all daily levels are sent as "dc".
  static void SendStatisticsChangeDcDifficulty(menus::StatisticsPeriod period);
  static void SendStatisticsChangeTimePeriod(GameType gameType, LevelDifficulty difficulty,
                                             menus::StatisticsPeriod period);
  // Together with the two below this tells of a reset in two steps: the request, then the
  // confirmation or the cancelling. They report and do not touch the statistics themselves.
  static void SendStatisticsResetRequested(GameType gameType, LevelDifficulty difficulty);
  static void SendStatisticsResetConfirmed(GameType gameType, LevelDifficulty difficulty);
  static void SendStatisticsResetCancelled(GameType gameType, LevelDifficulty difficulty);

  // Tutorials; times are seconds.
  enum class TutorialSource { Install, HowToPlay };
  // The source comes first here and last or nearly last in the other tutorial functions. As
  // TutorialSource is a scoped enum, a swapped call does not compile.
  static void SendTutorialOpen(TutorialSource from, GameMode gameMode);
  // Time may have a fraction; it is rounded to whole seconds before it is sent.
  static void SendTutorialStep(GameMode gameMode, float time, TutorialSource from, int step);
  // Has no step, unlike skipping and going back, which tell where the player was.
  static void SendTutorialFinish(GameMode gameMode, float time, TutorialSource from);
  static void SendTutorialSkip(GameMode gameMode, float time, TutorialSource from, int step);
  static void SendTutorialBack(GameMode gameMode, float time, TutorialSource from, int step);

  // Themes, by their names in small letters.
  static void SendThemePopupOpenedEvent() { Send("theme_popup_opened"); }
  static void SendThemePopupClosedEvent() { Send("theme_popup_closed"); }
  static void SendThemePreviewEvent(const std::string& color);
  // The new color comes before the old one, and as both are strings a swap would go unnoticed. Of
  // currentTime the event keeps the time of day to the half hour, without the date.
  static void SendThemeChangedEvent(const std::string& newColor, const std::string& oldColor,
                                    const engine::DateTime& currentTime, std::int64_t usageTime);

  // Sessions and failures ------------------------------------------------------------------------
  static void SendDeviceInfo();
  static void SendSettingsConditions(const GlobalSettings& globalSettings);

  // Notes the time and the number of the step, from which SendMigrationEndEvent takes its
  // duration. It has to be called before that one, and one step has to end before the next begins.
  static void SendMigrationStartEvent(int step);
  // `issue` stays away where there is none.
  static void SendMigrationEndEvent(int stage, bool status, const std::string& issue = {});
  static void SendMigrationSkipped() { Send("migration_skipped"); }
  // The free space is 64 bits wide because an int of 32 bits ends at 2147483647, about 2 GB.
  static void SendMigrationFailEvent(int attempt, const std::string& deviceModel,
                                     const std::string& applicationVersion,
                                     std::int64_t availableDiskBytes);
  // One more step, reported from its start to its end. Whatever it throws goes no further.
  static void AdditionalMigrationStep(const std::function<void()>& migrationStep);
  static void SendDbCreateFailEvent(const std::string& deviceModel,
                                    const std::string& applicationVersion,
                                    std::int64_t availableDiskBytes);
  static void SendDcMigrationFailEvent(const std::string& dcDate);
  static void SendSDMigrationFailed(const std::string& error);

 private:
  // The one way out for events without parameters. The name is taken by value and moved on, so
  // literals and names put together on the spot are handled alike. Being private, it keeps the
  // spelling of event names inside this class.
  static void Send(std::string event) {
    services::OrvaneAnalytics::Create(std::move(event)).Send();
  }
};

}  // namespace puzzle
