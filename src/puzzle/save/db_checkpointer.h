#pragma once
#include <condition_variable>
#include <mutex>
#include <thread>

#include "puzzle/save/db_connection.h"

namespace puzzle {

// Keeps the waiting for the disk away from the game.
//
// What is saved goes to a log beside the database file. From that moment it outlives the program,
// but not a power cut. To bring it into the file takes some ten milliseconds, which are spent here,
// on a thread of its own: a few seconds after something was saved, sooner when the log grows fast.
// What is not urgent, such as a clock that runs on, wakes nobody: it goes with what comes next.
class DbCheckpointer {
 public:
  // The file must stay open elsewhere for as long as this lives.
  explicit DbCheckpointer(const std::filesystem::path& file);
  ~DbCheckpointer();

  // Something was saved.
  void OnCommit(bool isUrgent);

 private:
  void Run();
  void Checkpoint();

  std::filesystem::path _log;
  DbConnection _connection;
  std::mutex _mutex;
  std::condition_variable _changed;
  int _commits = 0;
  bool _isUrgent = false;  // one of them
  bool _isStopped = false;
  std::thread _thread;
};

}  // namespace puzzle
