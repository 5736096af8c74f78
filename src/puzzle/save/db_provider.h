#pragma once
#include <functional>

#include "engine/base/event.h"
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
  // Opens the file. A missing one is made. A damaged one is set aside, never deleted, and whatever
  // can be read of it goes into the new one. One that can't be written is read.
  explicit DbProvider(SqliteMigrationTool migrationTool);
  ~DbProvider() { Dispose(); }

  // Where not, the game runs without saving: nothing below but Vacuum and Dispose may be called.
  bool Initialized() const { return _connection != nullptr; }
  const std::filesystem::path& FilePath() const { return _filePath; }

  // Why nothing is saved at the moment.
  DbTrouble Trouble() const { return _trouble; }
  engine::Event<> TroubleChanged;
  // Whether the file was damaged when it was opened, and is a new one now.
  bool IsRescued() const { return _isRescued; }
  // Opens a file again that could not be opened as it should; at most every ten seconds.
  void TryAgain();
  // The same when nobody has anything to save: only writing shows whether the trouble is over.
  void LookAgain();

  // Runs statements one by one. What fails is logged, and is an exception only where an answer is
  // expected.
  template <class Action>
  auto DoCommand(Action action) {
    return Answer(action, [this](const Function& run, bool hasAnswer) { Command(run, hasAnswer); });
  }

  // Runs statements that count all together or not at all; with those of the transaction around it,
  // if there is one. What the database refuses is a DbError; any other failure is logged, and is an
  // exception only where an answer is expected.
  template <class Action>
  auto DoTransactionCommand(Action action) {
    return Answer(action,
                  [this](const Function& run, bool hasAnswer) { Transact(run, hasAnswer); });
  }

  // Answers a question that changes nothing, also while another program writes. When that fails it
  // is logged, and the answer is empty.
  template <class Action>
  auto Ask(Action action) {
    std::invoke_result_t<Action&, DbConnection&> answer{};
    Read([&](DbConnection& connection) { answer = action(connection); });
    return answer;
  }

  // Whether what is saved now should soon outlive a power cut, too. What is not, waits for more.
  bool IsUrgent = true;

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
  void Read(const Function& action);
  void RollBack();

  void Open();
  void OpenToWrite();
  void TakeRescued();
  void SetTrouble(DbTrouble trouble);
  // Nobody waits again and again for another program.
  int Patience() const { return _trouble == DbTrouble::InUse ? 50 : DbConnection::UsualPatience; }

  SqliteMigrationTool _migrationTool;
  std::filesystem::path _filePath;
  std::unique_ptr<DbConnection> _connection;
  std::unique_ptr<DbCheckpointer> _checkpointer;  // null while the file is only read

  bool _isInTransaction = false;

  DbTrouble _trouble = DbTrouble::None;
  bool _isRescued = false;
  double _openedAt = 0;  // in play time
};

}  // namespace puzzle
