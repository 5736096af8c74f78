#include "puzzle/save/db_checkpointer.h"

#include <utility>

#include "engine/base/log.h"

namespace puzzle {
namespace {

constexpr std::chrono::seconds LongestWait{5};
constexpr int ManyCommits = 100;  // each takes some 10 KB
constexpr std::uintmax_t LargeLog = 4 << 20;

}  // namespace

DbCheckpointer::DbCheckpointer(const std::filesystem::path& file)
    : _log(file.string() + "-wal"), _connection(file) {
  _connection.RunScript(
      "PRAGMA synchronous=NORMAL; PRAGMA wal_autocheckpoint=0; PRAGMA journal_size_limit=1048576");
  _thread = std::thread([this] { Run(); });
}

DbCheckpointer::~DbCheckpointer() {
  {
    const std::lock_guard lock(_mutex);
    _isStopped = true;
  }
  _changed.notify_one();
  _thread.join();
}

void DbCheckpointer::OnCommit(bool isUrgent) {
  const std::lock_guard lock(_mutex);
  ++_commits;
  const bool isFirst = isUrgent && !std::exchange(_isUrgent, true);
  if (isFirst || _commits == ManyCommits) _changed.notify_one();
}

void DbCheckpointer::Run() {
  std::unique_lock lock(_mutex);
  const auto mustNotWait = [this] { return _isStopped || _commits >= ManyCommits; };
  while (true) {
    _changed.wait(lock, [&] { return _isUrgent || mustNotWait(); });
    _changed.wait_for(lock, LongestWait, mustNotWait);
    if (_isStopped) return;
    _commits = 0;
    _isUrgent = false;
    lock.unlock();
    engine::Guard("DbCheckpointer", [&] { Checkpoint(); });
    lock.lock();
  }
}

void DbCheckpointer::Checkpoint() {
  _connection.RunScript("PRAGMA wal_checkpoint(PASSIVE)");
  // While moves come without a pause the log never begins anew. Then they wait for it once, for the
  // little that has come since.
  std::error_code error;
  const std::uintmax_t size = std::filesystem::file_size(_log, error);
  if (!error && size > LargeLog) _connection.RunScript("PRAGMA wal_checkpoint(TRUNCATE)");
  // Whoever writes first after that begins the log anew, and waits for the disk once. Better this
  // thread than the player's next move: so it writes a number that is there already.
  _connection.RunScript("PRAGMA application_id=0");
}

}  // namespace puzzle
