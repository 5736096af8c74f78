/*
 * Points the global folders at a temporary data folder and the source tree's assets for the life
 * of a test, and puts them back afterwards. Tests open the database with OpenDb and play on a
 * Level, which owns a board's config and data together with the model over them.
 */
#pragma once
// For tests: a player's empty data folder, with the game's own tables in a save database.
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "puzzle/model/level_fixture.h"
#include "puzzle/save/save_manager.h"
#include "source_folder.h"

namespace puzzle {

class SaveFixture : public LevelFixture {
 protected:
  SaveFixture() {
    engine::Folders::Get().Persistent = _folder.Path / "data";
    engine::Folders::Get().Assets = CAGEGRID_ROOT "/assets";
  }
  ~SaveFixture() override { engine::Folders::Get() = _before; }

  static DbProvider OpenDb() {
    return DbProvider(SqliteMigrationTool(SqliteMigrationToolSettings::Load()));
  }
  static std::filesystem::path File() {
    return engine::Folders::Get().Persistent / "save" / "db.sqlite";
  }

  // A level that is being played.
  struct Level {
    std::unique_ptr<KillerLevelConfig> Config;
    std::unique_ptr<KillerLevelData> Data;
    // The model is built from the two pointers above, so it must be declared after them.
    KillerBoardModel Model{*Data, *Config};

    void Play(int cell) {
      Model.SetCell({cell % 9, cell / 9}, Config->CellsData[cell], false, false);
    }
  };
  Level NewLevel(int id = 1, LevelDifficulty difficulty = LevelDifficulty::Easy) {
    auto config = std::make_unique<KillerLevelConfig>(Killer());
    config->LevelId = id;
    config->Difficulty = difficulty;
    auto data = NewData(*config);
    return {std::move(config), std::move(data)};
  }

 private:
  engine::TestFolder _folder;
  // Copied before the constructor's body changes the folders, since members are initialised first.
  engine::Folders _before = engine::Folders::Get();
};

}  // namespace puzzle
