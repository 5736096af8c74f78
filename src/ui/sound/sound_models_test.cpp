/*
 * Checks the shipped sound settings against the code and the list of recordings. Ids the game
 * needs are collected first and struck off as the settings define them; whatever remains has no
 * sound. Each clip must also name a listed recording.
 */
#include "ui/sound/sound_models.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "source_folder.h"

namespace {

using namespace ui;

std::string Read(const std::string& path) {
  return engine::ReadText(CAGEGRID_ROOT "/" + path).value_or("");
}

TEST(SoundTable, EverySoundOfTheGameHasARecording) {
  // These ids are not member names of the enum: the star sounds carry a number, so the bare
  // DiffProgressStar is skipped below.
  std::set<std::string> missing{"DiffProgressStar_1", "DiffProgressStar_2", "DiffProgressStar_3",
                                "stats_click"};
  for (const SoundType sound : engine::EnumValues<SoundType>())
    if (sound != SoundType::DiffProgressStar) missing.insert(engine::EnumName(sound));

  std::set<std::string> recordings;
  const auto content = engine::Json::Parse(Read("content/sounds/sounds.json"));
  ASSERT_TRUE(content && content->As<engine::Json::Array>());
  // The list has bare names, while clips include the folder: "digit" becomes "sounds/digit".
  for (const engine::Json& sound : *content->As<engine::Json::Array>())
    recordings.insert("sounds/" + *sound.Find("Name")->As<std::string>());

  const auto settings = engine::FromJson<SoundEngineSettings>(Read("assets/settings/sounds.json"));
  ASSERT_TRUE(settings);
  for (const SoundModel& sound : settings->SoundsModels) {
    missing.erase(sound.Id);
    EXPECT_FALSE(sound.AudioClipModels.empty()) << sound.Id;
    for (const AudioClipModel& clip : sound.AudioClipModels)
      EXPECT_TRUE(recordings.contains(clip.AudioClip)) << sound.Id << ": " << clip.AudioClip;
  }
  // Comparing sets, rather than testing for empty, prints the missing ids on failure.
  EXPECT_EQ(missing, std::set<std::string>());
}

}  // namespace
