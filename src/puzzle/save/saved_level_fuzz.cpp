/*
 * Feeds changed bytes to the loading of a saved level, for libFuzzer. One player, made at the
 * first use and shared by all inputs, holds a good puzzle and a good state; an input takes the
 * place of one of them while the other stays. Bytes that the loading refuses are a fine result,
 * but a level that loads has to be solvable through the board model, or the process traps.
 */
#include "puzzle/save/level_blob.h"
#include "puzzle/save/save_fixture.h"

namespace puzzle {
namespace {

// A level that is being played, and is saved.
struct Player : SaveFixture {
  void TestBody() override {}
  DbProvider Provider = OpenDb();
  SaveManager Saves{Provider};
  // Members are made in the order they stand in: the bytes of the puzzle are taken from this
  // level, so it comes first.
  Level Played = NewLevel();
  engine::Bytes Puzzle = SerializeToBytes(*Played.Config), State;
  Player() {
    for (int cell = 0; cell < 9; ++cell) Played.Play(cell);
    State = SerializeToBytes(*Played.Data);
    Saves.AddExcludedLevel(*Played.Config, GameType::Default);
    // The unchanged pair has to load, or no input could get past the half that it leaves alone.
    if (!Load(Puzzle, State)) __builtin_trap();
  }

  bool Load(const engine::Bytes& puzzle, const engine::Bytes& state) {
    Provider.DoCommand([&](DbConnection& db) {
      // Leaves the row of this input as the only one, so that no earlier input is loaded in its
      // place.
      db.RunScript("DELETE FROM saved_progress");
      db.Execute("INSERT INTO saved_progress(excluded_id, level, data) VALUES(1, ?, ?)", puzzle,
                 state);
    });
    const auto saved = Saves.LoadLevelProgress(GameMode::Killer);
    if (!saved) return false;
    KillerBoardModel model(dynamic_cast<KillerLevelData&>(*saved->Data),
                           dynamic_cast<KillerLevelConfig&>(*saved->Level));
    while (model.Undo()) {
    }
    // The moves take a column and a row: at width 9, cell 21 becomes {3, 2}.
    for (int cell = 0; cell < saved->Level->CellCount(); ++cell)
      if (model.IsCellMutable(cell))
        model.SetCell({cell % saved->Level->Width, cell / saved->Level->Width},
                      model.GetCellAnswer(cell), false, false);
    if (!model.IsResolved()) __builtin_trap();
    return true;
  }
};

Player& ThePlayer() {
  static Player player;
  return player;
}

}  // namespace
}  // namespace puzzle

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
  const std::filesystem::path inputs = (*arguments)[*count - 1];  // the folder is named last
  // The first byte tells TestOneInput which half the rest replaces.
  engine::WriteWhole(inputs / "puzzle", "p" + engine::ToText(puzzle::ThePlayer().Puzzle));
  engine::WriteWhole(inputs / "state", "s" + engine::ToText(puzzle::ThePlayer().State));
  return 0;
}

// Loads a saved level with any bytes in the place of its puzzle, "p", or of its state, and solves
// it.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  if (size == 0) return 0;
  puzzle::Player& player = puzzle::ThePlayer();
  // An input of one byte gives an empty half, which is tried as well.
  const engine::Bytes bytes(data + 1, data + size);
  if (*data == 'p')
    player.Load(bytes, player.State);
  else
    player.Load(player.Puzzle, bytes);
  return 0;
}
