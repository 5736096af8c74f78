/*
 * Starts the whole game and checks that the install date, once asked for, stays the same when the
 * preference beneath it changes.
 */
#include "app/sudoku_app_controller.h"

#include <gtest/gtest.h>

#include "app/test_game.h"

namespace app {
namespace {

TEST(SudokuAppController, TheFirstInstallDateStays) {
  TestGame game;
  game.Start("phone");
  auto& app = core::Service<services::ILumoAppController>();
  const engine::DateTime first = app.InstallDate();
  EXPECT_GT(first, engine::DateTime::FromParts(2020, 1, 1));
  // Changes the date at its source; the answer must now come from the stored copy.
  engine::Preferences::Get().SetInteger("LumoUtilsPlugin.InstallDate", 1000);
  EXPECT_EQ(app.InstallDate(), first);
}

}  // namespace
}  // namespace app
