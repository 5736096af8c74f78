#pragma once
#include <functional>

#include "puzzle/save/db_checkpointer.h"
#include "puzzle/save/sqlite_migration_tool.h"

namespace puzzle {

// The save database, "db.sqlite" in the save folder. Main thread only.
//
//   const bool isCleared = provider.DoTransactionCommand([&](DbConnection& db) {
//     return db.Execute("DELETE FROM dc_saved_progress WHERE date = ?", day) > 0;
//   });
//
// The file is free for other connections whenever no command runs.
class DbProvider {
 public:
  // Opens the file. A missing one is made; a damaged one is set aside first, never deleted.
  explicit DbProvider(const SqliteMigrationTool& migrationTool);
  ~DbProvider() { Dispose(); }

  // Where not, the game runs without saving: nothing below but Vacuum and Dispose may be called.
  bool Initialized() const { return _connection != nullptr; }
  const std::filesystem::path& FilePath() const { return _filePath; }

  // Runs statements one by one. What fails is logged, and is an exception only where an answer is
  // expected.
  template <class Action>
  auto DoCommand(Action action) {
    return Answer(action, [this](const Function& run, bool hasAnswer) { Command(run, hasAnswer); });
  }

  // Runs statements that count all together or not at all. What the database refuses is a DbError;
  // any other failure is logged, and is an exception only where an answer is expected.
  template <class Action>
  auto DoTransactionCommand(Action action) {
    return Answer(action,
                  [this](const Function& run, bool hasAnswer) { Transact(run, hasAnswer); });
  }

  // Gives back the room of what was deleted.
  void Vacuum();
  void Dispose();

 private:
  using Function = std::function<void(DbConnection&)>;

  template <class Action, class Runner>
  static auto Answer(Action& action, const Runner& runner) {
    using Result = std::invoke_result_t<Action&, DbConnection&>;
    if constexpr (std::is_void_v<Result>) {
      runner(std::ref(action), false);
    } else {
      std::optional<Result> result;
      runner([&](DbConnection& connection) { result.emplace(action(connection)); }, true);
      return std::move(*result);
    }
  }
  void Command(const Function& action, bool hasAnswer);
  void Transact(const Function& action, bool hasAnswer);
  void Open(const SqliteMigrationTool& migrationTool);

  std::filesystem::path _filePath;
  std::unique_ptr<DbConnection> _connection;
  std::unique_ptr<DbCheckpointer> _checkpointer;
};

}  // namespace puzzle
