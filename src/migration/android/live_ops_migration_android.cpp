/*
 * Brings a player's standing in events over from the earlier edition's settings and from the
 * medals in the app's own database. Migrate, run through MigrateOnce, takes the id of the last
 * event begun, lets ReadCommon gather what was won or lost, and reads that event's levels as a
 * postcard or a map. All of it goes into one LiveOpsMigration. MigrateToLumoLiveOps comes last, so
 * levels that can't be read throw before it is reached.
 */
#include "migration/android/live_ops_migration_android.h"

#include <algorithm>

#include "engine/base/json.h"
#include "engine/device/system.h"
#include "liveops/content/live_ops_settings.h"
#include "liveops/events/live_ops_sync.h"
#include "liveops/game/sudoku_live_ops_progress_collection.h"
#include "migration/android/db_data_provider_old_android.h"
#include "migration/android/pref_utils.h"
#include "migration/db_data_provider.h"
#include "puzzle/progress/game_constants.h"

namespace migration {

using liveops::LiveOpsEventState, liveops::LiveOpsLevel, liveops::LiveOpsLevelState;

namespace {

constexpr int StartEventId = 1'000'000;  // of the event for new players
constexpr int None = -1;
constexpr const char* EventKey = "EVENT_STARTED";  // the last one that was begun

// The levels of a map, and those of a postcard.
struct OldMapLevel {
  std::string complexity;
  int id = 0;
  using Described = engine::Fields<&OldMapLevel::complexity, &OldMapLevel::id>;
};
struct PostcardLevel {
  std::string complexity;
  int id = 0;
  float progress = 0;  // percents
  using Described =
      engine::Fields<&PostcardLevel::complexity, &PostcardLevel::id, &PostcardLevel::progress>;
};
using LiveopsLevelsMap = std::vector<OldMapLevel>;
using PostcardsGrid = std::vector<std::vector<PostcardLevel>>;

// In these texts marks stand as in a page of the web.
template <class Levels>
Levels ReadLevels(const std::optional<std::string>& text) {
  // A text that is missing or empty is no error: the progress then has no levels.
  if (!text || text->empty()) return {};
  std::string json = *text;
  constexpr std::string_view mark = "&quot;";
  // [{&quot;id&quot;:5}] becomes [{"id":5}]. The search goes on just behind the mark put in.
  for (std::size_t at = 0; (at = json.find(mark, at)) != json.npos; ++at)
    json.replace(at, mark.size(), "\"");
  std::string error;
  auto levels = engine::FromJson<Levels>(json, &error);
  if (!levels) throw std::runtime_error("levels of an event: " + error);
  return std::move(*levels);
}

LiveOpsLevel ToLevel(int id, const std::string& complexity) {
  LiveOpsLevel level;
  level.LevelId = std::to_string(id);
  // Difficulties count from 1 here, so the enum's value 0 becomes 1.
  level.Difficulty = static_cast<int>(DbDataConvertersAndroid::GameComplexity(complexity)) + 1;
  return level;
}

liveops::LiveOpsPostcardLevelsProgress ToPostcards(const PostcardsGrid& grid) {
  liveops::LiveOpsPostcardLevelsProgress progress;
  // Rows are the stages, laid out one after another in a single list: rows of 2 and 3 levels give
  // the stages 0, 0, 1, 1, 1.
  for (std::size_t stage = 0; stage < grid.size(); ++stage)
    for (const PostcardLevel& old : grid[stage]) {
      LiveOpsLevel level = ToLevel(old.id, old.complexity);
      level.Stage = static_cast<int>(stage);
      // 45 percent gives 0.45, and 130 is held at 1.
      level.Progress = std::clamp(old.progress * 0.01f, 0.0f, 1.0f);
      progress.Levels.push_back(std::move(level));
    }
  return progress;
}

liveops::MapProgress ToMap(const LiveopsLevelsMap& map, int currentLevel) {
  liveops::MapProgress progress;
  for (const OldMapLevel& old : map) {
    LiveOpsLevel level = ToLevel(old.id, old.complexity);
    // Ids are compared, not places in the list: with a current level of 3, levels 1 and 2 are
    // complete, 3 is unlocked and 4 is locked. Where no current level was stored it is 0, which
    // locks all ids above 0.
    level.State = old.id < currentLevel    ? LiveOpsLevelState::Complete
                  : old.id == currentLevel ? LiveOpsLevelState::Unlocked
                                           : LiveOpsLevelState::Locked;
    progress.Levels.push_back(std::move(level));
  }
  return progress;
}

}  // namespace

void LiveOpsMigrationAndroid::MigrateOldLiveOpsData() {
  MigrateOnce(puzzle::PrefsConsts::LiveopsMigrationState, 15);
}

void LiveOpsMigrationAndroid::Migrate() {
  const PrefUtils old(_folder, PrefUtils::PreferencesFileName);
  const int event = old.GetInt(EventKey, None);
  const std::string id = std::to_string(event);
  // It stops only if no event was begun and the flag is true or absent. A flag stored as false
  // lets it go on with the id "-1", so that what ReadCommon gathers still comes over.
  if (old.GetBoolean("SHOW_POPUP_COMPLETE1000000", true) && event == None) {
    _issue = "liveops migration not needed";
    return;
  }

  liveops::LiveOpsMigration earlier;
  earlier.Common = ReadCommon(old);
  earlier.Event.emplace().EventId = id;
  // Any other type, or none, is read as a map.
  if (old.GetString("EVENT_STARTED_TYPE") == "POSTCARD")
    earlier.Postcards =
        ToPostcards(ReadLevels<PostcardsGrid>(old.GetString("POSTCARD_LEVEL_GRID_" + id)));
  else
    earlier.Map = ToMap(ReadLevels<LiveopsLevelsMap>(old.GetString("MAP_LEVELS_" + id)),
                        old.GetInt("CURRENT_LEVEL_" + id, 0));
  liveops::SudokuLiveOpsProgressCollection collection(_services.Data);
  earlier.MigrateToLumoLiveOps(_services.Data, collection);
}

// Which events he has seen.
liveops::LiveOpsCommonProgress LiveOpsMigrationAndroid::ReadCommon(const PrefUtils& old) const {
  auto common = liveops::LiveOpsCommonProgress::Begin(engine::system_info::AppVersion(),
                                                      liveops::LiveOpsSettings::Version,
                                                      _services.App.InstallDate());
  common.IsOldUser = true;
  // Lost holds until a gold medal of the start event shows otherwise.
  common.StartEventState = LiveOpsEventState::Lost;
  common.CurrentEventId = old.GetInt(EventKey, None);
  const auto medals = _services.Db.DoCommand(
      [](puzzle::DbConnection& db) { return DbDataProvider(db).GetMedals(); });
  for (const SeasonMedalNewDTO& medal : medals) {
    // A medal of any kind counts as an event won.
    common.FinishedEvents.push_back(
        {medal.seasonId, medal.receipt_time_unix, LiveOpsEventState::Won});
    if (medal.seasonId == StartEventId && medal.medal == "GOLD")
      common.StartEventState = LiveOpsEventState::Won;
  }
  // This has to stay behind the medals: it overrides a start event found as won, and the current
  // event set above.
  if (old.GetBoolean("EVENT_WITHOUT_AWARD1000000", false)) {
    common.StartEventState = LiveOpsEventState::Lost;
    common.CurrentEventId = StartEventId;
    common.FinishedEvents.push_back({StartEventId, 0, LiveOpsEventState::Lost});
  }
  return common;
}

}  // namespace migration
