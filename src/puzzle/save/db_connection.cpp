/*
 * Wraps SQLiteCpp so that callers meet only DbConnection, DbRows and DbError. Run carries a
 * statement out at once and returns the number of changed rows, while Ask hands a prepared one to
 * DbRows, which moves on with Next. Columns may be read only after Next has returned true, and the
 * rows must be gone before their connection closes. Library errors caught by Checked become a
 * DbError, whose code Trouble sorts into a few kinds.
 */
#include "puzzle/save/db_connection.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <sqlite3.h>

namespace puzzle {
namespace {

template <class Action>
auto Checked(Action action) {
  try {
    return action();
  } catch (const SQLite::Exception& error) {
    throw DbError(error.getErrorCode(), error.what());
  }
}

// SQLite counts parameters from 1, so the index is raised before its use. Texts and bytes are
// copied while binding, which Ask relies on: its statement runs after the caller's values may be
// gone. What matches no branch is bound as NULL.
void Bind(SQLite::Statement& statement, std::initializer_list<DbValue> values) {
  int index = 0;
  for (const DbValue& value : values) {
    ++index;
    if (const auto* number = std::get_if<std::int64_t>(&value))
      statement.bind(index, *number);
    else if (const auto* real = std::get_if<double>(&value))
      statement.bind(index, *real);
    else if (const auto* text = std::get_if<std::string_view>(&value))
      statement.bind(index, std::string(*text));
    else if (const auto* bytes = std::get_if<std::span<const std::uint8_t>>(&value))
      statement.bind(index, bytes->data(), static_cast<int>(bytes->size()));
    else
      statement.bind(index);
  }
}

std::unique_ptr<SQLite::Database> OpenFile(const std::filesystem::path& file,
                                           DbConnection::Access access) {
  // These connections use SQLite's locks and wait the usual patience for them.
  if (access != DbConnection::Access::ReadOnly)
    return std::make_unique<SQLite::Database>(file.string(),
                                              access == DbConnection::Access::Full
                                                  ? SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE
                                                  : SQLite::OPEN_READONLY,
                                              DbConnection::UsualPatience);
  // Only an address can carry the immutable option. With it SQLite takes no locks and does not
  // look for changes, so nobody may write the file meanwhile.
  std::string address = "file:";
  for (const char letter : file.string()) {
    // These three letters have a meaning in an address: "a?b" must become "a%3fb", or the name
    // would end at the question mark.
    if (letter == '%')
      address += "%25";
    else if (letter == '?')
      address += "%3f";
    else if (letter == '#')
      address += "%23";
    else
      address += letter;
  }
  return std::make_unique<SQLite::Database>(address + "?immutable=1",
                                            SQLite::OPEN_READONLY | SQLite::OPEN_URI);
}

}  // namespace

DbTrouble DbError::Trouble() const {
  // The cases are primary result codes; extended ones have other numbers and would end as None.
  switch (Code) {
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB:
    // A value above the length limit set by the constructor counts as damage, since the game
    // writes none that long.
    case SQLITE_TOOBIG:
      return DbTrouble::Damaged;
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
      return DbTrouble::InUse;
    case SQLITE_FULL:
      return DbTrouble::DiskFull;
    case SQLITE_IOERR:
    case SQLITE_READONLY:
    case SQLITE_CANTOPEN:
    case SQLITE_PERM:
      return DbTrouble::NotWritable;
    default:
      return DbTrouble::None;
  }
}

DbRows::DbRows(std::unique_ptr<SQLite::Statement> statement) : _statement(std::move(statement)) {}
DbRows::DbRows(DbRows&&) noexcept = default;
DbRows::~DbRows() = default;

bool DbRows::Next() {
  // The first call starts the query, so errors of its execution show up here and not in Ask.
  return Checked([&] { return _statement->executeStep(); });
}
bool DbRows::IsNull(int column) const { return _statement->isColumnNull(column); }
std::int64_t DbRows::Integer(int column) const { return _statement->getColumn(column).getInt64(); }
double DbRows::Real(int column) const { return _statement->getColumn(column).getDouble(); }
std::string DbRows::Text(int column) const { return _statement->getColumn(column).getString(); }
engine::Bytes DbRows::Blob(int column) const {
  // The bytes are copied because SQLite's pointer holds only until the next step. NULL gives an
  // empty result.
  const SQLite::Column blob = _statement->getColumn(column);
  const auto* bytes = static_cast<const std::uint8_t*>(blob.getBlob());
  return {bytes, bytes + blob.getBytes()};
}

DbConnection::DbConnection(const std::filesystem::path& file, Access access)
    : _database(Checked([&] { return OpenFile(file, access); })) {
  // A view runs whatever its maker wanted, and no value of the game is as long as this.
  constexpr int LongestValue = 64 << 20;
  // The view switch and the length limit belong to SQLite's C interface, so the raw handle is
  // needed. They hold for this connection only and must be set each time a file is opened.
  sqlite3* database = _database->getHandle();
  sqlite3_db_config(database, SQLITE_DBCONFIG_ENABLE_VIEW, 0, nullptr);
  sqlite3_limit(database, SQLITE_LIMIT_LENGTH, LongestValue);
  // With secure_delete all that a board leaves behind when it grows would be written once more.
  RunScript("PRAGMA trusted_schema=OFF; PRAGMA secure_delete=OFF");
}
DbConnection::~DbConnection() = default;

void DbConnection::SetPatience(int milliseconds) {
  Checked([&] { _database->setBusyTimeout(milliseconds); });
}

void DbConnection::RunScript(const std::string& statements) {
  // Takes several statements parted by semicolons, but no values, and result rows are dropped.
  Checked([&] { return _database->exec(statements); });
}
std::int64_t DbConnection::LastInsertedId() const { return _database->getLastInsertRowid(); }

int DbConnection::Run(const char* statement, std::initializer_list<DbValue> values) {
  return Checked([&] {
    // For statements without result rows; it is prepared anew at each call and released at the
    // end.
    SQLite::Statement prepared(*_database, statement);
    Bind(prepared, values);
    return prepared.exec();
  });
}

DbRows DbConnection::Ask(const char* statement, std::initializer_list<DbValue> values) {
  return Checked([&] {
    auto prepared = std::make_unique<SQLite::Statement>(*_database, statement);
    Bind(*prepared, values);
    return DbRows(std::move(prepared));
  });
}

}  // namespace puzzle
