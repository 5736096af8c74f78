/*
 * Feeds bytes of the fuzzer to the import of the earlier iOS edition and ends the process when an
 * import that should have been stored was not. The first byte of an input chooses whether the rest
 * is a database, numbers for its tables, or a board file. One Importer serves all inputs; its Run
 * puts the save file and the data back to their beginning, takes the steps of the edition in
 * order, and then reads the result. Before the first input, samples of the three kinds are written
 * for the fuzzer to vary.
 */
#include <cstring>

#include "migration/ios/migration_manager_ios.h"
#include "migration/ios/test_old_ios_edition.h"
#include "puzzle/save/save_fixture.h"
#include "puzzle/session/test_levels.h"
#include "ui/themes/theme_manager.h"

namespace migration {
namespace {

// A player of this edition who brings strange files.
struct Importer : puzzle::SaveFixture {
  // The fixture's test body has to exist for an object to be made by hand; no test runs it.
  void TestBody() override {}
  // The order of the fields matters: Data takes the address of Json and Themes refers to
  // ModuleThemes, so each must be made after what it uses.
  core::JsonProvider Json;
  core::PrefsDataProvider Data{&Json};
  puzzle::GlobalSettings Settings;
  ui::themes::ThemeManager ModuleThemes;
  ui::ThemeManager Themes{ModuleThemes};
  puzzle::NineLevels Levels;
  std::filesystem::path SaveFile = File();
  std::string Empty;
  engine::TestFolder OldFolder;
  Importer() {
    { const puzzle::DbProvider made = OpenDb(); }
    // The provider above lives in a scope of its own, so it is gone before the file is read.
    Empty = *engine::ReadText(SaveFile);
  }

  // Whatever it is, the import comes to an end, and what it has stored can be read.
  void Run(std::unique_ptr<puzzle::DbConnection> old) {
    // Each run begins with the same save and no stored data; otherwise a save that an earlier
    // input had filled would decide how this one ends. Settings, themes and the old folder are not
    // put back here.
    engine::WriteWhole(SaveFile, Empty);
    Data.DeleteAll();
    Import import;
    import.SaveFile = SaveFile;
    import.Old = std::move(old);
    MigrationManagerIos edition(import, OldFolder.Path, {Data, Settings, Themes}, Levels);
    // Steps rely on those before them, so they run in the given order, and none runs once the file
    // has proved unreadable.
    for (const MigrationStep& step : edition.Steps())
      if (!import.IsUnreadable) engine::Guard("", step.Do);
    // Of a damaged file that has no games left nothing comes.
    if (import.IsUnreadable || (!import.IsOldWhole && !import.HasRead)) return;
    // The trap ends the process, which the fuzzer reports together with the input.
    if (!import.IsStored) __builtin_trap();
    puzzle::DbProvider provider = OpenDb();
    puzzle::SaveManager(provider).LoadLevelProgress(puzzle::GameMode::Classic);
  }
};

// Made at the first input and kept, so the empty save is built once, not for every input.
Importer& Player() {
  static Importer player;
  return player;
}

// Fills the tables with numbers: the first byte of each nine chooses one, the others are a value.
std::unique_ptr<puzzle::DbConnection> MakeDatabase(const std::string& bytes) {
  auto db = std::make_unique<puzzle::DbConnection>(":memory:");
  db->RunScript(DbDataProviderOldIos::Tables);
  // The number tells how many values a row gets. The INSERT below names no columns, so SQLite
  // refuses a row whose number differs from that of the table.
  constexpr std::pair<const char*, int> tables[] = {{"completed", 12},      {"started", 7},
                                                    {"dc_levels", 12},      {"dc_months", 3},
                                                    {"seasonal_awards", 4}, {"sessions", 2}};
  // The place in this list is the byte that chooses it: 0 is playing_level, 2 is difficulty. The
  // board input at the end of the file counts on these two places.
  constexpr const char* settings[] = {"playing_level",
                                      "start_game_mode_last",
                                      "difficulty",
                                      "game_over_mistakes",
                                      "score",
                                      "tips_counter",
                                      "season_id",
                                      "state",
                                      "level_id",
                                      "simple_levels_wins_easy",
                                      "trends_day_streak_last_win_date"};
  std::vector<std::string> values;
  // A rest of fewer than nine bytes is left out, so the copy of eight bytes stays inside the
  // input.
  for (std::size_t at = 0; at + 9 <= bytes.size(); at += 9) {
    std::int64_t value = 0;
    std::memcpy(&value, &bytes[at + 1], 8);
    // It is stored before any row is made, so there is at least one value and the remainder below
    // never divides by zero. Bytes from 11 to 127 do no more than this.
    values.push_back(std::to_string(value));
    const auto choice = static_cast<std::uint8_t>(bytes[at]);
    if (choice < std::size(settings)) {
      for (const char* table : {"settings", "seasonal_settings"})
        db->Execute(("INSERT INTO " + std::string(table) + " VALUES(?, ?)").c_str(),
                    std::string_view(settings[choice]), values.back());
    } else if (choice >= 128) {
      // The six tables share the bytes from 128 on: 128 % 6 is 2, which is dc_levels.
      const auto& [table, columns] = tables[choice % std::size(tables)];
      std::string row;
      for (int i = 0; i < columns; ++i)
        row += (i ? "," : "") +
               values[(values.size() * 7 + static_cast<std::size_t>(i)) % values.size()];
      engine::Guard(
          "", [&] { db->RunScript("INSERT INTO " + std::string(table) + " VALUES(" + row + ")"); });
    }
  }
  return db;
}

}  // namespace
}  // namespace migration

// libFuzzer calls this once, before any input. The folder must exist already, as the samples are
// written straight into it.
extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
  using migration::TestOldIosEdition;
  const std::filesystem::path inputs = (*arguments)[*count - 1];  // the folder is named last
  const engine::TestFolder folder;
  const TestOldIosEdition old(folder.Path);
  // SQLite gives an existing database another page size when VACUUM rebuilds it, so the two belong
  // together. Small pages make a small sample.
  old.Run("PRAGMA page_size=512; VACUUM");
  old.Win({{{.id = 1, .tl = 1'600'000'000, .difficulty = 20, .lid = 5, .type = 1}, 61, 1, 900}});
  old.AddDay({.date = engine::DateTime::FromParts(2022, 2, 28), .lid = 5, .difficulty = 20});
  old.Set({{"playing_level", "2"}, {"difficulty", "20"}});
  engine::WriteWhole(inputs / "database", "d" + *engine::ReadText(old.File));
  engine::WriteWhole(inputs / "board", "b" + engine::ToText(TestOldIosEdition::Board(7)));
  // 180 bytes are twenty groups of nine, and each 0x80 at the head of a group asks for a row of
  // dc_levels.
  engine::WriteWhole(inputs / "rows", "r" + std::string(180, '\x80'));
  return 0;
}

// Imports any bytes as the earlier edition's database, "d", or as numbers in it, "r", or reads them
// as a board, "b", which the next import finds.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  using namespace migration;
  // Without a first byte there is no kind to choose, and the size below would wrap around.
  if (size == 0) return 0;
  const std::string text(reinterpret_cast<const char*>(data) + 1, size - 1);
  Importer& player = Player();
  if (*data == 'd')
    ReadStrangeDatabase<DbDataProviderOldIos>(
        text, [&](std::unique_ptr<puzzle::DbConnection>& db) { player.Run(std::move(db)); });
  if (*data == 'r') player.Run(MakeDatabase(text));
  if (*data != 'b') return 0;
  // This is the name that GetProgressPath gives to the ordinary level, so the import looks for the
  // board there.
  engine::WriteWhole(player.OldFolder.Path / "save_st", text);
  // The lengths are given because the literals hold zero bytes, at which they would otherwise end.
  // The first nine set playing_level to 2, the others set difficulty to 0x14, which is 20.
  player.Run(
      MakeDatabase(std::string("\0\2\0\0\0\0\0\0\0", 9) + std::string("\2\x14\0\0\0\0\0\0\0", 9)));
  return 0;
}
