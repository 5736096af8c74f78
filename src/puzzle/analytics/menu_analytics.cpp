/*
 * Builds and sends the events for screens, settings, the crossword, the daily screen, the win
 * screen, statistics, tutorials and themes. The functions follow one path: create an event by its
 * name, add its parameters in a fixed order, send it. Families of events that share parameters go
 * through small local helpers, so a change in a helper reaches the whole family. Difficulty is
 * written in more than one form: with the prefix of the game type, as a bare lower-case name, or
 * as "dc" in statistics. Nothing is remembered here between calls.
 */
#include <stdexcept>

#include "core/util/text_extensions.h"
#include "engine/base/clock.h"
#include "engine/base/math.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/difficulty_name.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/progress/settings_item.h"

// The events of everything around a level.

namespace puzzle {
namespace {

using services::OrvaneAnalytics;

// The difficulty arrives as finished text, because the daily variant sends "dc" and has no
// LevelDifficulty to convert.
void SendStatistics(const char* name, const std::string& difficulty,
                    menus::StatisticsPeriod period) {
  OrvaneAnalytics::Create(name)
      .AddParam("difficulty", difficulty)
      .AddParam("time", ToAnalyticsString(period))
      .Send();
}

// The three reset events differ in nothing but their name. The difficulty is converted while the
// event is being built, so a game type that GetDifficultySimple rejects throws before Send is
// reached.
void SendReset(const char* name, GameType gameType, LevelDifficulty difficulty) {
  OrvaneAnalytics::Create(name)
      .AddParam("difficulty", SudokuAnalytics::GetDifficultySimple(gameType, difficulty))
      .Send();
}

// The animated tutorial is asked about first and wins over the mode: while it is on, any mode is
// reported as "new_killer". MathPuzzle is spelled out because lower-casing its enumerator would
// lose the underscore of "math_puzzle".
std::string TutorialName(GameMode mode) {
  if (TutorialUtil::IsTutorialAnimated()) return "new_killer";
  return mode == GameMode::MathPuzzle ? "math_puzzle" : core::ToLower(engine::EnumName(mode));
}

// Comes back unsent, so that a caller can still append "step" at the end; the finish event has no
// step and is sent as it is. Time becomes whole seconds with halves going to the even neighbour:
// 2.5 gives 2 and 3.5 gives 4.
OrvaneAnalytics TutorialEvent(const char* name, GameMode mode, float time,
                              SudokuAnalytics::TutorialSource from) {
  return OrvaneAnalytics::Create(name)
      .AddParam("type", TutorialName(mode))
      .AddParam("time_1s", static_cast<int>(engine::RoundHalfEven(time)))
      .AddParam("from", core::ToLower(engine::EnumName(from)));
}

const char* WhetherCurrent(bool isCurrent) { return isCurrent ? "current" : "past"; }

}  // namespace

void SudokuAnalytics::SendScreen(const std::string& screen, const std::string& from) {
  OrvaneAnalytics::Create("g_screen").AddParam("screen", screen).AddParam("from", from).Send();
}
void SudokuAnalytics::SendScreenAction(const std::string& screen, const std::string& action) {
  OrvaneAnalytics::Create("g_screen_action")
      .AddParam("screen", screen)
      .AddParam("action", action)
      .Send();
}
void SudokuAnalytics::SendStartScreen() {
  OrvaneAnalytics::Create("g_start_screen").AddParam("platform_version", "engine").Send();
}

void SudokuAnalytics::SendOptionsOpen(const std::string& placement) {
  OrvaneAnalytics::Create("g_options_display").AddParam("placement", placement).Send();
}
void SudokuAnalytics::SendSettingsAction(const std::string& action) {
  OrvaneAnalytics::Create("g_settings_action").AddParam("action", action).Send();
}

// The state is part of the event's name and not a parameter: "opt_timer" with isOn false goes out
// as "opt_timer_off". An empty name would leave a bare "_off", so items for which ToggleName is
// empty have no event to send here.
void SudokuAnalytics::SendToggleChanged(const std::string& toggleName, bool isOn) {
  Send(toggleName + (isOn ? "_on" : "_off"));
}

// The texts serve twice: as the stem of the event names in SendToggleChanged and as parameter
// names in SendSettingsConditions. Their mixed spelling, such as "opt_showConflicts" beside
// "opt_number_first", is part of what is sent, so evening it out would change both kinds of event.
// There is no default case, which lets a compiler that checks switches point out an enumerator
// without one.
std::string SudokuAnalytics::ToggleName(SettingsItemType item) {
  switch (item) {
    using enum SettingsItemType;
    case Sound:
      return "opt_sounds";
    case Timer:
      return "opt_timer";
    case Score:
      return "opt_score";
    case HighlightDuplicates:
      return "opt_showConflicts";
    case HighlightAreas:
      return "opt_highlightAreas";
    case HighlightIdenticalNumbers:
      return "opt_highlightIdenticalNumbers";
    case NumberFirstInput:
      return "opt_number_first";
    case MistakesLimit:
      return "opt_gameover";
    case AutoCheckMistakes:
      return "opt_autoCheck";
    case AutoRemoveNotes:
      return "opt_removeNotes";
    case DisableUsedNumbers:
      return "opt_used_numbers";
    case ScreenAutoLock:
      return "opt_screenAutoLock";
    case SmartHint:
      return "opt_smartHints";
    case Vibration:
      return "opt_vibration";
    case StartMessage:
      return "opt_startMessage";
    case Autocomplete:
      return "opt_autocomplete";
    // These two are listed although they have no name, so that the switch still covers them.
    case CellZoom:
    case KakuroCombinations:
      return "";
  }
  // Reached by a value that matches no case above. Without this line such a value would run off
  // the end of the function, which is undefined behaviour.
  return "";
}

// levelId goes out as it is passed in, without the shift by one that MathEvent applies to its own.
void SudokuAnalytics::SendCrossWordFinish(int levelId, int countMistakes, int time) {
  OrvaneAnalytics::Create("more_screen_crossword_finish")
      .AddParam("levelId", levelId)
      .AddParam("count_mistakes", countMistakes)
      .AddParam("time_1s", time)
      .Send();
}
// The unlock events carry the bare difficulty, with no prefix, since no game type is known here.
void SudokuAnalytics::SendUnlockShow(LevelDifficulty levelDifficulty) {
  OrvaneAnalytics::Create("g_unlock_show")
      .AddParam("difficulty", LowerCaseName(levelDifficulty))
      .Send();
}
void SudokuAnalytics::SendUnlockAction(LevelDifficulty levelDifficulty, const std::string& action) {
  OrvaneAnalytics::Create("g_unlock_action")
      .AddParam("difficulty", LowerCaseName(levelDifficulty))
      .AddParam("action", action)
      .Send();
}

// The date is the player's, and is compared with the day in UTC.
void SudokuAnalytics::SendDailyScreen(const engine::DateTime& date, bool restart,
                                      bool continueGame) {
  // The clock is read once, so that day and month are judged against the same moment even when
  // midnight passes during the call.
  const engine::DateTime today = engine::Clock::Get().UtcNow();
  // The year belongs to the test, or December of last year would count as the current month. The
  // day in turn needs isMonth: without it the 14th of March would be "current" on the 14th of
  // April.
  const bool isMonth = date.Year() == today.Year() && date.Month() == today.Month();
  OrvaneAnalytics::Create("daily_screen_play")
      .AddParam("day", WhetherCurrent(isMonth && date.Day() == today.Day()))
      .AddParam("month", WhetherCurrent(isMonth))
      .AddParam("restart", restart)
      .AddParam("continue", continueGame)
      .Send();
}
void SudokuAnalytics::DeeplinkOpened(const std::string& deepLinkUrl) {
  OrvaneAnalytics::Create("liveops_deeplink_opened").AddParam("link", deepLinkUrl).Send();
}

void SudokuAnalytics::SendGameResultStatistic(const GameResultStatisticModel& model) {
  // Kept in a variable and not chained to the end, because the visitor below has to add its
  // parameter to this same event.
  OrvaneAnalytics event = OrvaneAnalytics::Create("gameResult_Stats");
  event.AddParam("difficulty", GetDifficultyWithPrefix(model.GameType, model.Difficulty))
      .AddParam("trends", model.TrendAnalyticsId);
  // The parameter is a variant. The generic lambda is compiled for each alternative and hands
  // AddParam the type really held, so an alternative that AddParam cannot take stops the build
  // here.
  std::visit([&](const auto& value) { event.AddParam("trends_param", value); },
             model.TrendParameter);
  event.Send();
}

// Daily levels give "dc" whatever their difficulty. Default and secret levels share the bare name,
// so statistics do not tell them apart, while GetDifficultyWithPrefix would put "secret_" in
// front.
std::string SudokuAnalytics::GetDifficultySimple(GameType gameType, LevelDifficulty difficulty) {
  if (gameType == GameType::DailyChallenge) return "dc";
  if (gameType == GameType::Default || gameType == GameType::SecretLevel)
    return LowerCaseName(difficulty);
  // Nothing in this class catches this on the way through the statistics functions, so it reaches
  // whoever called them.
  throw std::invalid_argument("Game type " + engine::EnumName(gameType) + " not supported!");
}
void SudokuAnalytics::SendStatisticsChangeDifficulty(GameType gameType, LevelDifficulty difficulty,
                                                     menus::StatisticsPeriod period) {
  SendStatistics("stats_dif_change", GetDifficultySimple(gameType, difficulty), period);
}
void SudokuAnalytics::SendStatisticsChangeDcDifficulty(menus::StatisticsPeriod period) {
  // The same text that GetDifficultySimple gives for a daily challenge; the two have to change
  // together, or one difficulty would be sent under two names.
  SendStatistics("stats_dif_change", "dc", period);
}
void SudokuAnalytics::SendStatisticsChangeTimePeriod(GameType gameType, LevelDifficulty difficulty,
                                                     menus::StatisticsPeriod period) {
  SendStatistics("stats_time_change", GetDifficultySimple(gameType, difficulty), period);
}
void SudokuAnalytics::SendStatisticsResetRequested(GameType gameType, LevelDifficulty difficulty) {
  SendReset("stats_screen_reset", gameType, difficulty);
}
void SudokuAnalytics::SendStatisticsResetConfirmed(GameType gameType, LevelDifficulty difficulty) {
  SendReset("stats_screen_reset_confirm", gameType, difficulty);
}
void SudokuAnalytics::SendStatisticsResetCancelled(GameType gameType, LevelDifficulty difficulty) {
  SendReset("stats_screen_reset_cancel", gameType, difficulty);
}

// Does not use TutorialEvent, because that would put a "time_1s" between "type" and "from", and
// opening a tutorial has no time yet.
void SudokuAnalytics::SendTutorialOpen(TutorialSource from, GameMode gameMode) {
  OrvaneAnalytics::Create("g_tutorial_display")
      .AddParam("type", TutorialName(gameMode))
      .AddParam("from", core::ToLower(engine::EnumName(from)))
      .Send();
}
void SudokuAnalytics::SendTutorialStep(GameMode gameMode, float time, TutorialSource from,
                                       int step) {
  TutorialEvent("g_tutorial_step", gameMode, time, from).AddParam("step", step).Send();
}
void SudokuAnalytics::SendTutorialFinish(GameMode gameMode, float time, TutorialSource from) {
  TutorialEvent("g_tutorial_finish", gameMode, time, from).Send();
}
void SudokuAnalytics::SendTutorialSkip(GameMode gameMode, float time, TutorialSource from,
                                       int step) {
  TutorialEvent("g_tutorial_skip", gameMode, time, from).AddParam("step", step).Send();
}
void SudokuAnalytics::SendTutorialBack(GameMode gameMode, float time, TutorialSource from,
                                       int step) {
  TutorialEvent("g_tutorial_back", gameMode, time, from).AddParam("step", step).Send();
}

void SudokuAnalytics::SendThemePreviewEvent(const std::string& color) {
  OrvaneAnalytics::Create("theme_preview").AddParam("color", color).Send();
}

void SudokuAnalytics::SendThemeChangedEvent(const std::string& newColor,
                                            const std::string& oldColor,
                                            const engine::DateTime& currentTime,
                                            std::int64_t usageTime) {
  // Rounds to the half hour, 30 * 60 being 1800 seconds: 14:40 becomes 14:30 and 14:50 becomes
  // 15:00. Late in the evening this can move on to 00:00 of the next day, which does no harm to
  // the text, as the date is cut off below.
  const std::string time = RoundToNearest(currentTime, 30 * 60).ToText();  // "2026-12-23T14:30:00"
  // Of the rounded time, the five characters after the 'T' are sent: "2026-12-23T14:30:00" gives
  // "14:30". This relies on ToText putting a 'T' between date and time; with none, find returns
  // npos, adding one wraps to zero, and the first five characters would be taken instead.
  OrvaneAnalytics::Create("theme_changed")
      .AddParam("new_color", newColor)
      .AddParam("old_color", oldColor)
      .AddParam("usage_time", usageTime)
      .AddParam("time", time.substr(time.find('T') + 1, 5))
      .Send();
}

}  // namespace puzzle
