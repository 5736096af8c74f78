/*
 * Tests the autocomplete mostly on a solved 9x9 board in which single cells are opened again. The
 * test plays the part of the animation player and writes the sequence it gets into a string,
 * leaving the board alone. What is compared is therefore the cells found and their order, not a
 * filled board.
 */
#include "puzzle/session/autocomplete_manager.h"

#include "engine/device/system.h"
#include "puzzle/model/level_fixture.h"
#include "services/config/config_controller.h"

namespace puzzle {
namespace {

// For other keys it returns false and leaves the value untouched.
class FixedConfig : public services::IConfigController {
  bool Read(std::string_view key, void* value, const engine::TypeInfo& type) const override {
    return key == "autocomplete_enabled" && type.SetInteger(value, 1);
  }
};

class AutocompleteProject : public core::ProjectContext {
  void InitContainer() override {
    Bind<GlobalSettings>(std::make_unique<GlobalSettings>());
    Bind<services::IConfigController>(std::make_unique<FixedConfig>());
  }
};

class AutocompleteManagerTest : public LevelFixture, protected board::IAutocompletePlayer {
 protected:
  AutocompleteManagerTest() {
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<AutocompleteProject>(); };
    Settings().SetValue(SettingsItemType::Autocomplete, true);
    Settings().SetValue(SettingsItemType::AutoCheckMistakes, true);
    config.Width = config.Height = config.MaxNumber = 9;
    config.NonetWidth = config.NonetHeight = 3;
    config.CellsData = Solution();
    config.CellsVisibilityData.assign(81, 0);
    data = NewData<ClassicLevelData>(config);
    // Full to begin with: a test sets to 0 just the cells it wants open.
    data->Cells = config.CellsData;
  }

  // Block10 means that the box led to the cell (1,0).
  void PlayAutocompleteAnimation(const AutocompleteSequence& sequence) override {
    for (const AutocompleteSequenceItem& item : sequence.Items())
      played += engine::EnumName(item.Type) + std::to_string(item.CellPosition.x) +
                std::to_string(item.CellPosition.y) + " ";
    if (sequence.IsLast) played += "last";
  }

  ClassicLevelConfig config;
  std::unique_ptr<ClassicLevelData> data;
  std::string played;
};

TEST_F(AutocompleteManagerTest, OneEntryFillsAllThatFollowsFromIt) {
  // Open: (0,0), (1,0) in the first row, (1,5) below the second, and a wrong digit beside that.
  for (const int cell : {0, 1, 46}) data->Cells[cell] = 0;
  // Cell 47 is (2,5), as cells are numbered y * 9 + x; a copy of its right neighbour is wrong
  // there. Cell 53 is (8,5).
  data->Cells[47] = data->Cells[48];
  data->Cells[53] = 0;
  ClassicBoardModel model(*data, config);
  AutocompleteManager manager;
  manager.Initialize(model, *this, false, "");
  model.SetCell({0, 0}, config.CellsData[0], false, false);
  // The entry leaves (1,0) alone in its box, then column 1 leaves (1,5), the box of that leaves
  // the wrong (2,5), and with it settled row 5 leaves (8,5). Of the four, one replaces a digit.
  EXPECT_EQ(played, "Block10 Column15 Block25 Row85 last");
  EXPECT_EQ(data->Analytics.AutocompleteCorrections, 1);
  EXPECT_EQ(data->Analytics.AutocompleteStreaks, 1);
  EXPECT_EQ(data->Analytics.AutocompleteFills, 4);

  played.clear();
  model.Undo();
  model.SetCell({0, 0}, 9, false, false);
  EXPECT_EQ(played, "") << "neither undoing nor a wrong digit starts it";
}

TEST_F(AutocompleteManagerTest, TheNextLevelTakesThePlaceOfTheOneBefore) {
  const auto nextData = NewData<ClassicLevelData>(config);
  nextData->Cells = data->Cells;
  // The second board has (1,0) open for a reason: if the first were still followed, its entry
  // would be checked against the second board and find that cell.
  data->Cells[0] = nextData->Cells[1] = 0;
  ClassicBoardModel model(*data, config), nextModel(*nextData, config);
  AutocompleteManager manager;
  manager.Initialize(model, *this, false, "");
  manager.Initialize(nextModel, *this, false, "");
  model.SetCell({0, 0}, config.CellsData[0], false, false);
  EXPECT_EQ(played, "");
}

TEST_F(AutocompleteManagerTest, OldSavesAndSpecialLevelsGoWithout) {
  const auto can = [](bool isContinue, const char* version, LevelDifficulty difficulty) {
    return AutocompleteManager::CanUseFeature(isContinue, version, difficulty);
  };
  EXPECT_TRUE(can(false, "", LevelDifficulty::Easy));
  EXPECT_FALSE(can(false, "", LevelDifficulty::Giant));
  EXPECT_FALSE(can(true, "5.7.9", LevelDifficulty::Easy));
  // A missing part counts as zero: 5.8 is as good as 5.8.0.
  EXPECT_TRUE(can(true, "5.8", LevelDifficulty::Easy));
  EXPECT_TRUE(can(true, engine::system_info::AppVersion().c_str(), LevelDifficulty::Easy));
  // Parts compare as numbers, so 5.10 is later than 5.8.
  EXPECT_TRUE(can(true, "5.10", LevelDifficulty::Easy));
  EXPECT_FALSE(can(true, "", LevelDifficulty::Easy));
}

}  // namespace
}  // namespace puzzle
