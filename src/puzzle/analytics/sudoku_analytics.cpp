/*
 * Turns the state of a board into the events of a level, from its start through pauses, hints and
 * tools to quitting, losing or finishing. Events that open with the level's id and difficulty
 * begin in LevelEvent; where another parameter comes first, AddLevel puts the pair in later, and
 * math levels, which have no board model here, use MathEvent. Counts and times are read from the
 * model at the moment of the call, so they show what the model holds by then. Quitting and
 * continuing are tied together by a time kept in the data provider: SendQuitGame writes it and
 * SendContinueGame reads it.
 */
#include "puzzle/analytics/sudoku_analytics.h"

#include <algorithm>

#include "board/contract/fast_mode.h"
#include "core/storage/data_provider.h"
#include "core/util/text_extensions.h"
#include "engine/base/clock.h"
#include "puzzle/model/board_model.h"
#include "puzzle/progress/diff_progress_controller.h"
#include "puzzle/progress/difficulty_name.h"
#include "puzzle/session/autocomplete_manager.h"

// The events of a level.

namespace puzzle {
namespace {

using services::OrvaneAnalytics;

// Adds which level it is.
OrvaneAnalytics& AddLevel(OrvaneAnalytics& event, const LevelConfig& config, GameType gameType) {
  // Hands back the event it was given, so that the caller can go on adding. The difficulty carries
  // the prefix of the game type, as in "dc_" followed by the lower-case name.
  return event.AddParam("levelId", config.LevelId)
      .AddParam("difficulty",
                SudokuAnalytics::GetDifficultyWithPrefix(gameType, config.Difficulty));
}

OrvaneAnalytics LevelEvent(const char* name, const IBoardModel& model, GameType gameType) {
  OrvaneAnalytics event = OrvaneAnalytics::Create(name);
  // AddLevel returns a reference to the local event, while this function returns a value, so the
  // event is copied out before the local one ends. Returning a reference here would leave it
  // dangling.
  return AddLevel(event, model.Config(), gameType);
}

// Math levels count from zero inside the game and from one in the events: level 0 of field size 5
// is sent as levelId 1 with "math_5x5". The event names are shared with the other levels, so it is
// the "math_" in the difficulty that tells them apart.
OrvaneAnalytics MathEvent(const char* name, int fieldSize, int levelId) {
  const std::string size = std::to_string(fieldSize);
  OrvaneAnalytics event = OrvaneAnalytics::Create(name);
  return event.AddParam("levelId", levelId + 1).AddParam("difficulty", "math_" + size + "x" + size);
}

// When a level was left.
std::string QuitKey(const IBoardModel& model) {
  // Level 12 gives "g_game_quit12". Both the writer and the reader build the key here; changing it
  // would leave times already stored where they are no longer found.
  return "g_game_quit" + std::to_string(model.Config().LevelId);
}

}  // namespace

// Game types not named here, Default among them, have no prefix, so their difficulty stands bare.
std::string SudokuAnalytics::GetDifficultyPrefix(GameType gameType) {
  return gameType == GameType::LiveOps          ? "se_"
         : gameType == GameType::DailyChallenge ? "dc_"
         : gameType == GameType::SecretLevel    ? "secret_"
                                                : "";
}

std::string SudokuAnalytics::GetDifficultyWithPrefix(GameType gameType,
                                                     LevelDifficulty difficulty) {
  return GetDifficultyPrefix(gameType) + LowerCaseName(difficulty);
}

// The names of the enumerators keep their own capitals here, unlike the difficulty in the level
// events, which is in small letters.
std::string SudokuAnalytics::GetGameId(const LevelConfig& config, GameType gameType) {
  return std::to_string(config.LevelId) + "_" + engine::EnumName(config.Difficulty) + "_" +
         engine::EnumName(config.Mode) + "_" + engine::EnumName(gameType);
}

void SudokuAnalytics::SetGameId(const LevelConfig& config, GameType gameType) {
  OrvaneAnalytics::SetCommonParam("game_id", GetGameId(config, gameType));
}

void SudokuAnalytics::SendStartAnyGame(const IBoardModel& model, GameType gameType,
                                       const std::string& calledFromWindow, bool mistakeState,
                                       bool checkState) {
  LevelEvent("g_start_anyGame", model, gameType)
      .AddParam("from", calledFromWindow)
      .AddParam("mistake_status", mistakeState)
      .AddParam("check_status", checkState)
      .Send();
}

void SudokuAnalytics::SendContinueGame(const IBoardModel& model,
                                       const std::string& calledFromWindow, GameType gameType,
                                       const core::IDataProvider& dataProvider) {
  // Sent as text in both cases, so a level with no stored quit time says "null" rather than a
  // number that looks like a real absence.
  std::string away = "null";
  if (dataProvider.HasKey(QuitKey(model))) {
    // The stored time is read but not removed; it stays until the next quit of this level replaces
    // it.
    const auto quitAt = dataProvider.GetValue<engine::DateTime>(QuitKey(model));
    const double seconds = engine::Clock::Get().Now().SecondsSince(quitAt);
    // The cast cuts off the fraction: 59.9 seconds away are sent as "59".
    away = std::to_string(static_cast<std::int64_t>(seconds));
  }
  // "placement" comes before the level's pair, which is why this does not begin with LevelEvent.
  OrvaneAnalytics event = OrvaneAnalytics::Create("g_game_continue");
  event.AddParam("placement", calledFromWindow);
  AddLevel(event, model.Config(), gameType)
      .AddParam("time_1s", away)
      .AddParam("count_mistakes", model.Data().Statistics.AllMistakes)
      .Send();
}

void SudokuAnalytics::SendFinishAnyGame(const IBoardModel& model, GameType gameType,
                                        const std::string& trendId,
                                        const stats::TrendParameter& trendParam,
                                        bool isStartMessageShown, bool mistakeState,
                                        bool checkState) {
  const LevelStatistics& statistics = model.Data().Statistics;
  const LevelAnalytics& counted = model.Data().Analytics;
  OrvaneAnalytics event = LevelEvent("g_finish_anyGame", model, gameType);
  // Points count for default games alone; for the other types a zero is sent, so the parameter is
  // there in either case.
  event.AddParam("time_1s", statistics.Time1S())
      .AddParam("undos", counted.Undos())
      .AddParam("erases", counted.Erases())
      .AddParam("hints", counted.HintsUsed())
      .AddParam("notesFilled", counted.NotesFilled())
      .AddParam("points", gameType == GameType::Default ? statistics.Score : 0)
      .AddParam("trends", trendId);
  // Adds the variant's value with the type it really holds, between "trends" and "count_mistakes".
  std::visit([&](const auto& value) { event.AddParam("trends_param", value); }, trendParam);
  event.AddParam("count_mistakes", statistics.AllMistakes)
      .AddParam("pregame_wr", isStartMessageShown ? "yes" : "no")
      .AddParam("smart_hints", counted.HintsSmartUsed())
      .AddParam("mistake_status", mistakeState)
      .AddParam("check_status", checkState);
  // The three blocks from here on add their parameters just when the feature is on. When it is off
  // they are missing, not zero, so a zero means the feature was there and went unused.
  if (AutocompleteManager::IsEnabled())
    event.AddParam("streak", counted.AutocompleteStreaks)
        .AddParam("autocomplete_error_corr", counted.AutocompleteCorrections)
        .AddParam("autocomplete_digits", counted.AutocompleteFills);
  // These values come from shared static fields and not from the model, so they have to be brought
  // up to date for this level before the event is sent.
  if (DiffProgressController::IsEnabled())
    event.AddParam("stars", DiffProgressAnalytics::LastLevelStars)
        .AddParam("stars_sum", DiffProgressAnalytics::DiffStars)
        .AddParam("ab_diffprogress_new_games", DiffProgressAnalytics::DiffProgress)
        .AddParam("level_progress", DiffProgressAnalytics::DiffLevel)
        .AddParam("streak_series", DiffProgressAnalytics::Streak);
  if (board::FastModeHelper::IsEnabled()) event.AddParam("fast_mode", counted.FastModeCellFilled());
  event.Send();
}

void SudokuAnalytics::SendQuitGame(const IBoardModel& model, GameType gameType,
                                   core::IDataProvider& dataProvider) {
  // Replaces any earlier time for this level. SendContinueGame subtracts it from the same
  // Clock::Now, and the two must stay on one clock for the difference to be the time away.
  dataProvider.SetValue(QuitKey(model), engine::Clock::Get().Now());
  LevelEvent("g_game_quit", model, gameType)
      .AddParam("count_mistakes", model.Data().Statistics.AllMistakes)
      .Send();
}

void SudokuAnalytics::SendLoseGame(const IBoardModel& model, GameType gameType) {
  // The mistakes come ahead of the level's pair in this event, so the pair is added by AddLevel in
  // the middle.
  OrvaneAnalytics event = OrvaneAnalytics::Create("g_show_game_over");
  event.AddParam("count_mistakes", model.Data().Statistics.AllMistakes);
  AddLevel(event, model.Config(), gameType)
      .AddParam("time_1s", model.Data().Statistics.Time1S())
      .Send();
}

void SudokuAnalytics::SendPauseOnAnyGame(const IBoardModel& model, GameType gameType) {
  LevelEvent("g_pause_anyGame", model, gameType).Send();
}

void SudokuAnalytics::SendPauseOffAnyGame(const IBoardModel& model, GameType gameType,
                                          bool interShown, const std::string& type) {
  LevelEvent("g_pause_off_anyGame", model, gameType)
      .AddParam("shown_inter", interShown)
      .AddParam("type", type)
      .Send();
}

// A cell holding 0 is counted as still to be filled: with 81 cells, 50 of them filled,
// "cells_left" is 31. The difficulty is sent, but no level id.
void SudokuAnalytics::SendSecondChanceTap(const IBoardModel& model, GameType gameType) {
  OrvaneAnalytics::Create("second_chance_tap")
      .AddParam("cells_left", static_cast<int>(std::ranges::count(model.Data().Cells, 0)))
      .AddParam("difficulty", GetDifficultyWithPrefix(gameType, model.Config().Difficulty))
      .Send();
}

void SudokuAnalytics::SendHintRequest(const IBoardModel& model, GameType gameType) {
  OrvaneAnalytics event = OrvaneAnalytics::Create("g_hint_needed");
  event.AddParam("hint_count", model.Data().HintsCount());
  AddLevel(event, model.Config(), gameType).Send();
}

// The reason has two values: "ad" when forAds is true and "no_fill" in the other case.
void SudokuAnalytics::SendHintAdd(const IBoardModel& model, GameType gameType, bool forAds) {
  OrvaneAnalytics event = OrvaneAnalytics::Create("g_hint_add");
  event.AddParam("reason", forAds ? "ad" : "no_fill");
  AddLevel(event, model.Config(), gameType).Send();
}

void SudokuAnalytics::SendHintUse(const IBoardModel& model, GameType gameType,
                                  const std::string& hintType) {
  LevelEvent("g_hint_use", model, gameType)
      .AddParam("type", hintType)
      .AddParam("turn", model.Data().Statistics.Turns)
      .AddParam("time_1s", model.Data().Statistics.Time1S())
      .Send();
}

// The key is itself the name of the event. The type and the turn come before the difficulty, and
// the difficulty before the level id, an order that neither LevelEvent nor AddLevel would give.
void SudokuAnalytics::SendSmartHintNavi(const IBoardModel& model, GameType gameType,
                                        const std::string& key, const std::string& hintType) {
  OrvaneAnalytics::Create(key)
      .AddParam("type", hintType)
      .AddParam("turn", model.Data().Statistics.Turns)
      .AddParam("difficulty", GetDifficultyWithPrefix(gameType, model.Config().Difficulty))
      .AddParam("levelId", model.Config().LevelId)
      .AddParam("time_1s", model.Data().Statistics.Time1S())
      .Send();
}

// The level's id is called "id" here, not "levelId", and the win rate goes out as it was passed,
// neither rounded nor scaled.
void SudokuAnalytics::SendStartMessage(const IBoardModel& model, GameType gameType, float winRate) {
  OrvaneAnalytics::Create("g_start_message_show")
      .AddParam("id", model.Config().LevelId)
      .AddParam("difficulty", GetDifficultyWithPrefix(gameType, model.Config().Difficulty))
      .AddParam("wr", winRate)
      .Send();
}

// Type and reason are put into small letters here, so callers can pass them in any case. This
// event spells the id "level_id" and places it after the difficulty.
void SudokuAnalytics::SendBubbleShow(const IBoardModel& model, GameType gameType,
                                     const std::string& type, const std::string& reason) {
  OrvaneAnalytics::Create("g_bubble_show")
      .AddParam("difficulty", GetDifficultyWithPrefix(gameType, model.Config().Difficulty))
      .AddParam("level_id", model.Config().LevelId)
      .AddParam("type", core::ToLower(type))
      .AddParam("reason", core::ToLower(reason))
      .Send();
}

// "g_count" is the model's total so far, not a one for this press; the press is included if the
// model counted it before this call.
void SudokuAnalytics::SendToolbarUndo(const IBoardModel& model, GameType gameType) {
  LevelEvent("g_toolbar_undo", model, gameType)
      .AddParam("g_count", model.Data().Analytics.Undos())
      .Send();
}

void SudokuAnalytics::SendToolbarErase(const IBoardModel& model, GameType gameType) {
  LevelEvent("g_toolbar_erase", model, gameType)
      .AddParam("g_count", model.Data().Analytics.Erases())
      .Send();
}

// The name of the event and the counter are both chosen by isOn and have to be kept in step, or
// the count of one switch would be sent under the name of the other.
void SudokuAnalytics::SendToolbarPencil(const IBoardModel& model, GameType gameType, bool isOn) {
  const LevelAnalytics& counted = model.Data().Analytics;
  LevelEvent(isOn ? "g_toolbar_pencilOn" : "g_toolbar_pencilOff", model, gameType)
      .AddParam("g_count", isOn ? counted.PencilOnCount() : counted.PencilOffCount())
      .Send();
}

// Here the count is handed in by the caller, while the other toolbar events read theirs from the
// model.
void SudokuAnalytics::SendToolbarFastModeEvent(const IBoardModel& model, GameType gameType,
                                               int value) {
  OrvaneAnalytics event = OrvaneAnalytics::Create("g_toolbar_fast_mode");
  event.AddParam("g_count", value);
  AddLevel(event, model.Config(), gameType).Send();
}

// Works from plain values without a model or a game type, so the difficulty has no prefix, even
// for a daily level.
void SudokuAnalytics::SendAutocomplete(int levelId, LevelDifficulty levelDifficulty,
                                       AutocompleteType type, int count, int time) {
  OrvaneAnalytics::Create("g_autocomplete")
      .AddParam("levelId", levelId)
      .AddParam("difficulty", LowerCaseName(levelDifficulty))
      .AddParam("type", core::ToLower(engine::EnumName(type)))
      .AddParam("count", count)
      .AddParam("time_1s", time)
      .Send();
}

void SudokuAnalytics::SendMathStartAnyGame(int fieldSize, int levelId) {
  MathEvent("g_start_anyGame", fieldSize, levelId).Send();
}
void SudokuAnalytics::SendMathContinueGame(int fieldSize, int levelId) {
  MathEvent("g_game_continue", fieldSize, levelId).Send();
}
void SudokuAnalytics::SendMathQuitGame(int fieldSize, int levelId) {
  MathEvent("g_game_quit", fieldSize, levelId).Send();
}
// Of the four math events this one alone carries a time; it is added after the pair from
// MathEvent.
void SudokuAnalytics::SendMathFinishAnyGame(int fieldSize, int levelId, unsigned time1S) {
  MathEvent("g_finish_anyGame", fieldSize, levelId).AddParam("time_1s", time1S).Send();
}

}  // namespace puzzle
