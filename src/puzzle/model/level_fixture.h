#pragma once
// For tests: a world with the player's settings, and killer levels to play.
#include <gtest/gtest.h>

#include <string>

#include "core/container/project_context.h"
#include "engine/base/clock.h"
#include "puzzle/model/killer_board_model.h"
#include "puzzle/model/level_data_builder.h"

namespace puzzle {

class LevelFixtureProject : public core::ProjectContext {
  void InitContainer() override { Bind<GlobalSettings>(std::make_unique<GlobalSettings>()); }
};

class LevelFixture : public testing::Test {
 protected:
  LevelFixture() {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
    engine::Clock::Get().NextFrame();
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<LevelFixtureProject>(); };
  }
  ~LevelFixture() override {
    core::ProjectContext::Make = {};
    engine::Clock::Get().Release();
  }

  GlobalSettings& Settings() { return core::Service<GlobalSettings>(); }

  void Frame(double seconds = 1.0 / 60) {
    engine::Clock::Get().Advance(seconds);
    engine::Clock::Get().NextFrame();
    world.Update();
    world.EndFrame();
  }

  // A full solution that is easy to remember: rows shift by three, bands by one.
  static std::vector<int> Solution() {
    std::vector<int> digits;
    for (int y = 0; y < 9; ++y)
      for (int x = 0; x < 9; ++x) digits.push_back((y * 3 + y / 3 + x) % 9 + 1);
    return digits;
  }

  // A 9 by 9 killer level without givens. What the cages leave of a row is one more cage.
  static KillerLevelConfig Killer(std::vector<std::vector<int>> cages = {}) {
    KillerLevelConfig config;
    config.Mode = GameMode::Killer;
    config.Difficulty = LevelDifficulty::Easy;
    config.MaxMistakesCount = 3;
    config.LevelId = 1;
    config.Width = config.Height = config.MaxNumber = 9;
    config.NonetWidth = config.NonetHeight = 3;
    config.CellsData = Solution();
    config.CellsVisibilityData.assign(81, 0);
    std::vector<bool> isCaged(81);
    for (const auto& cage : cages)
      for (const int cell : cage) isCaged[cell] = true;
    config.Groups = std::move(cages);
    for (int y = 0; y < 9; ++y) {
      std::vector<int> row;
      for (int cell = y * 9; cell < y * 9 + 9; ++cell)
        if (!isCaged[cell]) row.push_back(cell);
      if (!row.empty()) config.Groups.push_back(row);
    }
    return config;
  }

  template <class Data = KillerLevelData>
  std::unique_ptr<Data> NewData(const LevelConfig& config, const ILevelMetaInfo* meta = nullptr) {
    return LevelDataBuilder(Settings()).CreateLevelData<Data>(config, meta);
  }

  engine::World world;
};

}  // namespace puzzle
