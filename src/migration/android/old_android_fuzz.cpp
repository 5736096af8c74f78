/*
 * Feeds arbitrary bytes to the readers of the old database, of a single board and of the XML
 * settings, and traps when a promise is broken. The first byte of an input picks the reader and
 * the rest is its text. All runs of a process share one player with one folder, where each input
 * overwrites the file of the run before. Games found in a database take the same way through
 * OpenBoard as a bare board does.
 */
#include "core/storage/json_provider.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "migration/android/old_level.h"
#include "migration/android/test_old_edition.h"
#include "migration/old_edition.h"
#include "puzzle/save/level_blob.h"

namespace migration {
namespace {

// A player whose earlier edition has left strange files.
struct Player {
  engine::TestFolder Folder;
  core::JsonProvider Json;
  core::PrefsDataProvider Data{&Json};
  // The members are made in the order they stand in: the path needs Folder, and Data needs the
  // address of Json.
  std::filesystem::path File = Folder.Path / "sudoku.db";
  Player() { engine::Folders::Get().Persistent = Folder.Path; }

  static Player& Get() {
    static Player player;
    return player;
  }
};

// It can be played and saved, or is nothing.
void OpenBoard(SudokuGameDTO game) {
  // The same cells are tried as both kinds, since a killer board also reads as a classic one,
  // whose parser drops the cages behind the last bracket.
  for (const char* type : {"killer", "classic"}) {
    game.type = type;
    const auto level = OldLevel::Of(game, 1);
    if (!level) continue;
    const auto config = puzzle::DeserializeLevelConfig(puzzle::SerializeToBytes(*level->Config));
    const auto data = puzzle::DeserializeLevelData(puzzle::SerializeToBytes(*level->Data));
    // A level that Of has let through must survive being saved and loaded, and must then still be
    // sound and fit its own puzzle. Refusing a board is fine, accepting a broken one is not.
    if (!puzzle::IsSound(*config) || !data->Fits(*config)) __builtin_trap();
  }
}

void ReadDatabase(const std::string& bytes) {
  Player& player = Player::Get();
  engine::WriteWhole(player.File, bytes);
  engine::Guard("", [&] {
    const OldFiles files("", player.Data);
    Import import;
    import.OldFile = player.File;
    import.Old = files.OpenDatabase();
    // This leaves only the lambda, so the comparison of the file below still takes place.
    if (!DbDataProviderOldAndroid::IsIn(*import.Old)) return;
    import.RescueOld(DbDataProviderOldAndroid::Tables);
    DbDataProviderOldAndroid reader(*import.Old);
    reader.GetCompletedLevelsCount();
    reader.ReadGames(engine::DateTime::FromParts(2026, 1, 1));
    for (const SudokuGameDTO& game : reader.GetLevelsInProgress()) OpenBoard(game);
    reader.GetAchievements();
  });
  // Reading must leave the old file as it was, byte for byte.
  if (engine::ReadText(player.File) != bytes) __builtin_trap();
}

void ReadSettings(const std::string& text) {
  const std::filesystem::path& folder = Player::Get().Folder.Path;
  engine::WriteWhole(folder / "settings.xml", text);
  const PrefUtils settings(folder, "settings");
  // With the seed below this finds 7, while GetString finds nothing, as the name is stored under
  // another kind.
  settings.GetInt("a", 0);
  settings.GetString("a");
}

}  // namespace
}  // namespace migration

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
  using migration::TestOldEdition;
  const std::filesystem::path inputs = (*arguments)[*count - 1];  // the folder is named last
  const engine::TestFolder folder;
  TestOldEdition old(folder.Path);
  // A new page size takes effect in an existing database only with VACUUM. Small pages keep the
  // seed short.
  old.Run("PRAGMA page_size=512; VACUUM");
  // One game is in progress with seven cells filled. The other gets the defaults of Add and so is
  // completed.
  old.Add({{.id = 1, .state = "PLAYING", .cells = TestOldEdition::Board(7)}, {.id = 2}});
  engine::WriteWhole(inputs / "database", "d" + *engine::ReadText(old.File));
  engine::WriteWhole(inputs / "board",
                     "b" + TestOldEdition::Solution() + "\n" + TestOldEdition::Board(7));
  engine::WriteWhole(inputs / "settings", "s<map><int name=\"a\" value=\"7\"/></map>");
  return 0;
}

// Reads any bytes as the earlier edition's database, "d", a board, "b", or settings, "s".
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  // Without a first byte there is no kind, and size - 1 would wrap around.
  if (size == 0) return 0;
  const std::string text(reinterpret_cast<const char*>(data) + 1, size - 1);
  if (*data == 'd') migration::ReadDatabase(text);
  if (*data == 's') migration::ReadSettings(text);
  if (*data != 'b') return 0;
  // Without a line break the whole text is the solution and the cells are empty.
  const std::size_t line = std::min(text.find('\n'), text.size());
  migration::OpenBoard({.id = 1,
                        .state = "PLAYING",
                        .cells = text.substr(line == text.size() ? line : line + 1),
                        .solution = text.substr(0, line)});
  return 0;
}
