/*
 * Plays the whole game with a content folder on the disk in place of a server, and checks that a
 * font is fetched once and then read from the cache.
 */
#include <thread>

#include "app/test_game.h"
#include "ui/localization/tmp_fonts_provider.h"

namespace app {
namespace {

TEST(ContentClient, BringsFontsFromTheGamesOwnContent) {
  TestGame game;
  game.Start("phone");
  const auto online = engine::Folders::Get().Content / "online/tolm";
  // The id "thai" leads to this answer, whose url names the file "thai-2" written next.
  engine::WriteWhole(online / "api/v1/content/thai", std::string_view(R"({"url":"thai-2"})"));
  engine::WriteWhole(online / "files/thai-2", std::string_view("letters"));

  auto& fonts = core::Service<ui::IFontResources>();
  int arrivals = 0;
  EXPECT_EQ(fonts.GetResourcePath("thai"), std::nullopt);
  fonts.GetResourcePathAsync("thai", [&] { ++arrivals; });
  // Its file is written meanwhile, in real time.
  for (int wait = 0; wait < 4000 && arrivals == 0; ++wait, game.Play("wait 0.001"))
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  // The loop stops at the first arrival; after 4000 rounds without one, this fails with 0.
  EXPECT_EQ(arrivals, 1);
  ASSERT_TRUE(fonts.IsResourceCached("thai"));
  EXPECT_EQ(engine::ReadText(*fonts.GetResourcePath("thai")), "letters");
}

}  // namespace
}  // namespace app
