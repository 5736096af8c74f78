#pragma once
// For tests: a game with packages of its own, and a player who has none of them yet.
#include <gtest/gtest.h>

#include <thread>

#include "core/packages/qpk_package_writer.h"
#include "core/storage/data_folders.h"
#include "engine/base/clock.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/scene/world.h"

namespace puzzle {

class PackagesFixture : public testing::Test {
 protected:
  PackagesFixture() {
    engine::Folders::Get().Persistent = _folder.Path / "data";
    engine::Folders::Get().Content = _folder.Path / "content";
  }
  ~PackagesFixture() override { engine::Folders::Get() = _before; }

  // A package that comes with the game.
  static void Pack(const std::string& name, const std::string& resource, const std::string& text) {
    core::QPKPackageWriter package;
    EXPECT_TRUE(package.AddResource(resource, {text.begin(), text.end()}));
    engine::WriteWhole(engine::Folders::Get().Content / name, package.ToBytes());
  }
  static std::filesystem::path Installed(const std::string& name) {
    return core::GameResources() / name;
  }
  // Runs frames until the package is there.
  void WaitFor(const std::string& name) {
    for (int i = 0; i < 5000 && !std::filesystem::exists(Installed(name)); ++i) {
      engine::Clock::Get().NextFrame();
      world.Update();
      world.EndFrame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(std::filesystem::exists(Installed(name)));
  }

  engine::World world;

 private:
  engine::TestFolder _folder;
  engine::Folders _before = engine::Folders::Get();
};

}  // namespace puzzle
