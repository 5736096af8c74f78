/*
 * Tests the stored settings, the game's own settings file, the moving of old data files, and small
 * helpers for time and game modes. The settings tests go through the global preferences and the
 * path test through the global folders, so both put these back when they are done.
 */
#include <gtest/gtest.h>

#include <regex>

#include "engine/base/files.h"
#include "engine/device/folders.h"
#include "engine/device/preferences.h"
#include "engine/device/test_folder.h"
#include "puzzle/progress/data_path_provider.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/progress/global_settings.h"

namespace puzzle {
namespace {

class GlobalSettingsTest : public testing::Test {
 protected:
  // The preferences are shared by the whole process, so they are emptied before and after each
  // test.
  GlobalSettingsTest() { engine::Preferences::Get() = engine::Preferences(); }
  ~GlobalSettingsTest() override { engine::Preferences::Get() = engine::Preferences(); }

  static SOSettingsConfig Config() {
    SOSettingsConfig config;
    config.settingsItemsDictionary[SettingsItemType::Sound].startValue = "True";
    config.settingsItemsDictionary[SettingsItemType::Timer].startValue = "True";
    config.settingsItemsDictionary[SettingsItemType::Autocomplete].startValue = "True";
    // The one switch marked needUpdate. This is what makes a missing Autocomplete come back with
    // its start value, while a missing Timer reads as false.
    config.settingsItemsDictionary[SettingsItemType::Autocomplete].needUpdate = true;
    return config;
  }
  static std::string Stored() { return engine::Preferences::Get().GetText(PrefsConsts::Settings); }
  static void Store(const char* text) {
    engine::Preferences::Get().SetText(PrefsConsts::Settings, text);
  }
};

TEST_F(GlobalSettingsTest, StoredFormsOfEveryAgeAreUnderstood) {
  const struct {
    const char* Story;
    const char* Stored;
    bool Sound, Timer, Autocomplete;
  } cases[] = {
      {"first start", "", true, true, true},
      {"the present form, with one switch missing",
       R"({"Sound":{"value":"False","hideInSettingsPanel":false}})", false, false, true},
      {"a damaged value",
       R"({"Sound":{"value":"False"},"Timer":{"value":"True"},"Autocomplete":{"value":"?"}})",
       false, true, true},
      {"the earlier form", R"({"Sound":false,"Timer":true,"CellZoom":true})", false, true, true},
      {"damaged", R"({"Sound":)", true, true, true},
      {"no settings at all", "null", true, true, true},
  };
  for (const auto& [story, stored, sound, timer, autocomplete] : cases) {
    // Also replaces what the case before wrote back while loading.
    Store(stored);
    const auto settings = GlobalSettings::LoadOrDefault(Config());
    EXPECT_EQ(settings->GetValue(SettingsItemType::Sound), sound) << story;
    EXPECT_EQ(settings->GetValue(SettingsItemType::Timer), timer) << story;
    EXPECT_EQ(settings->GetValue(SettingsItemType::Autocomplete), autocomplete) << story;
  }
}

TEST_F(GlobalSettingsTest, EveryChangeIsStoredAndAnnounced) {
  const auto settings = GlobalSettings::LoadOrDefault(Config());
  EXPECT_EQ(Stored(), "") << "nothing is written before the player changes something";
  int told = 0;
  settings->Changed.Add(settings.get(), [&](SettingsItemType) { ++told; });
  // This switch is not in the config, so an item without a value is created. It is neither
  // announced nor stored until SetValue saves the whole map.
  settings->SetHideInSettingsPanelValue(SettingsItemType::KakuroCombinations, true);
  settings->SetValue(SettingsItemType::Sound, true);
  EXPECT_EQ(told, 1) << "also when the value stays the same";
  // The map sorts by the enum and not by insertion, so the newly created KakuroCombinations stands
  // before Autocomplete. Its unset value is written as null.
  EXPECT_EQ(Stored(), R"({"Sound":{"value":"True","hideInSettingsPanel":false},)"
                      R"("Timer":{"value":"True","hideInSettingsPanel":false},)"
                      R"("KakuroCombinations":{"value":null,"hideInSettingsPanel":true},)"
                      R"("Autocomplete":{"value":"True","hideInSettingsPanel":false}})");
}

TEST_F(GlobalSettingsTest, TheGamesOwnFileHoldsAllSwitches) {
  const SettingsConfigManager manager;
  const SOSettingsConfig& config = manager.CurrentSettingsConfig();
  // A switch added to the enum but not to the file makes the two counts differ.
  EXPECT_EQ(config.SettingsItemsKeys().size(), engine::EnumValues<SettingsItemType>().size());

  // Some rows are left out at times. Every group must keep its first and its last one.
  std::string rows;
  for (const auto& [type, item] : config.settingsItemsDictionary) {
    // Dropping these rows from the text means that none of them may open or close a group: the
    // rest has to form whole groups without them.
    const bool mayBeLeftOut = type == SettingsItemType::Vibration ||
                              type == SettingsItemType::NumberFirstInput ||
                              type == SettingsItemType::Autocomplete;
    // The state serves as an index: Single gives "?", GroupStart "[", GroupMiddle "-" and GroupEnd
    // "]". Reordering SettingsViewItemState would break this.
    if (!item.hide && !mayBeLeftOut) rows += "?[-]"[static_cast<int>(item.viewState)];
  }
  // One or more whole groups, each with a start, perhaps some middles, and an end. "[-][]" fits;
  // "[-" doesn't, nor does a visible single row, because of its "?".
  EXPECT_TRUE(std::regex_match(rows, std::regex(R"((\[-*\])+)"))) << rows;
}

TEST(DataPathProvider, OldFilesMoveWithTheirLatestChanges) {
  const engine::TestFolder folder;
  const engine::Folders before = engine::Folders::Get();
  engine::Folders::Get().Persistent = folder.Path;
  const auto old = folder.Path / "db.sqlite";
  // SQLite keeps recent changes in the "-wal" file beside the database, so moving the database
  // alone could lose them.
  for (const char* ending : {"", "-wal"}) engine::WriteWhole(old.string() + ending, "x");

  const DataPathProvider provider(folder.Path / "save");
  const auto present = folder.Path / "save/db.sqlite";
  // Asking for the path is what moves the files; the checks below rely on this call.
  EXPECT_EQ(provider.GetFilePath("db.sqlite"), present);
  EXPECT_TRUE(std::filesystem::exists(present.string() + "-wal"));
  EXPECT_FALSE(std::filesystem::exists(old));
  // Now the file exists at both places, and the old path is returned.
  engine::WriteWhole(old, "again");
  EXPECT_EQ(provider.GetFilePath("db.sqlite"), old) << "at two places: nothing is lost";
  engine::Folders::Get() = before;
}

TEST(GameHelpers, RoundTimesAsTheyAreShown) {
  using engine::DateTime;
  EXPECT_EQ(TimeUtil::RoundToSeconds(59.5f), 60);
  // Halves go to the even second: 59.5 up to 60, but 58.5 down to 58.
  EXPECT_EQ(TimeUtil::RoundToSeconds(58.5f), 58);
  const double quarter = 15 * 60;
  const auto at = [](int minute, int second) {
    return DateTime::FromParts(2026, 1, 1, 10, minute, second);
  };
  // A quarter has 900 seconds. 7:30 is 450 of them, exactly half, and goes down to 10:00; 8:00 is
  // 480 and goes up to 10:15.
  EXPECT_EQ(RoundToNearest(at(7, 30), quarter), at(0, 0)) << "exactly half goes down";
  EXPECT_EQ(RoundToNearest(at(8, 0), quarter), at(15, 0));
  // Just before the epoch the result is already -1, not 0.
  EXPECT_EQ(ToUnixTimestamp(DateTime{DateTime::UnixEpoch - 1, engine::DateTimeKind::Utc}), -1);
  EXPECT_EQ(EnumExtensions::AllLevelDifficulties().back(), LevelDifficulty::Undefined);
  EXPECT_EQ(GetGameMode(menus::TutorialType::EvenOddSudoku), GameMode::EvenOdd);
  // Math puzzles have neither a game mode for the tutorial nor a scene name here, and the two
  // lookups throw different exceptions.
  EXPECT_THROW(GetGameMode(menus::TutorialType::MathPuzzle), std::invalid_argument);
  EXPECT_EQ(Utils::GetSceneNameByGameMode(GameMode::Killer), "KillerGameScene");
  EXPECT_THROW(Utils::GetSceneNameByGameMode(GameMode::MathPuzzle), std::out_of_range);
}

}  // namespace
}  // namespace puzzle
