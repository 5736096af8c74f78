/*
 * Checks that a file in the player's folder overrides the shipped settings key by key, with a
 * temporary folder in place of the real one.
 */
#include "services/local/online_settings.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"

namespace services {
namespace {

TEST(OnlineSettings, ThePlayersFileGoesOverTheGamesKeyByKey) {
  const engine::TestFolder folder;
  // A copy, since the next line changes the shared folders themselves; the end of the test puts it
  // back.
  const engine::Folders before = engine::Folders::Get();
  engine::Folders::Get().Persistent = folder.Path;
  const auto remote = [](const OnlineSettings& settings, const char* key) {
    return settings.Remote.Find(key)->ToText();
  };
  const OnlineSettings shipped = OnlineSettings::Load();
  ASSERT_TRUE(shipped.Remote.Find("start_message"));
  EXPECT_TRUE(shipped.IsSwitch("adverts", "off"));

  engine::WriteWhole(folder.Path / "online.json",
                     R"({"remote": {"start_message": 5, "mine": 6}, // a note
                         "groups": {"ab_touch_new": "on"}, "switches": {"adverts": "on"}})");
  const OnlineSettings changed = OnlineSettings::Load();
  EXPECT_EQ(remote(changed, "start_message"), "5");
  EXPECT_EQ(remote(changed, "mine"), "6");
  // The player's file does not name this key, so the shipped value must come through unchanged, as
  // with the consent switch below.
  EXPECT_EQ(remote(changed, "app"), remote(shipped, "app"));
  EXPECT_EQ(changed.Groups.at("ab_touch_new"), "on");
  EXPECT_TRUE(changed.IsSwitch("adverts", "on"));
  EXPECT_TRUE(changed.IsSwitch("consent", "given"));

  // A file that cannot be parsed must leave just what was shipped.
  engine::WriteWhole(folder.Path / "online.json", "{damaged");
  EXPECT_EQ(OnlineSettings::Load().Remote.ToText(), shipped.Remote.ToText());
  engine::Folders::Get() = before;
}

}  // namespace
}  // namespace services
