/*
 * Checks LoadSettings against real files: it points the assets folder at a temporary one, writes
 * JSON there and compares both the record and the logged line. One good text is followed by a
 * wrong value, a mistyped name and a missing file.
 */
#include "engine/scene/settings.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"

namespace {

using namespace engine;

struct Bonus {
  std::string Name;
  int Score = 0;
  using Described = Fields<&Bonus::Name, &Bonus::Score>;
};
// A list, a map and an optional, so that the search for unknown names has to pass through each.
struct ScoreSettings {
  float Factor = 1;
  std::vector<Bonus> Bonuses;
  OrderedMap<std::string, std::optional<Bonus>> ByLevel;
  using Described =
      Fields<&ScoreSettings::Factor, &ScoreSettings::Bonuses, &ScoreSettings::ByLevel>;
};

TEST(Settings, AreReadOrTheLogSaysWhatIsWrong) {
  const std::filesystem::path usual = Folders::Get().Assets;
  // The process id keeps test runs at the same time out of each other's files.
  const auto folder =
      std::filesystem::temp_directory_path() / ("settings-" + std::to_string(getpid()));
  Folders::Get().Assets = folder;
  std::string log;
  // Keeps the latest line only.
  const int listener = AddLogListener([&](LogLevel, std::string_view line) { log = line; });
  const auto load = [&](std::string_view text) {
    EXPECT_TRUE(WriteWhole(folder / "score.json", text));
    return LoadSettings<ScoreSettings>("score.json");
  };

  const auto settings =
      load(R"({"Bonuses": [{"Name": "row", "Score": 5}], "ByLevel": {"Hard": {"Score": 7}}})");
  ASSERT_TRUE(settings);
  // The text leaves Factor out, so the default stays.
  EXPECT_EQ(settings->Factor, 1);
  EXPECT_EQ(settings->Bonuses.at(0).Score, 5);
  EXPECT_EQ(settings->ByLevel.At("Hard")->Score, 7);
  EXPECT_EQ(log, "");

  EXPECT_FALSE(load(R"({"Bonuses": [{"Score": "many"}]})"));
  EXPECT_EQ(log, "score.json: Bonuses.[0].Score: a whole number expected");
  // The value itself would fit; only the name is wrong, found through the map and the optional.
  EXPECT_FALSE(load(R"({"ByLevel": {"Hard": {"Scroe": 7}}})"));
  EXPECT_EQ(log, "score.json: Bonus has no field 'Scroe'");
  EXPECT_FALSE(LoadSettings<ScoreSettings>("scores.json"));
  EXPECT_EQ(log, "scores.json: is missing");

  RemoveLogListener(listener);
  Folders::Get().Assets = usual;
  std::filesystem::remove_all(folder);
}

}  // namespace
