#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/base/files.h"

namespace SQLite {
class Database;
class Statement;
}  // namespace SQLite

namespace puzzle {

// What stands in the way of a database, apart from wrong statements.
enum class DbTrouble {
  None,
  Damaged,  // the file is, or it is no database at all
  InUse,    // another program holds it
  DiskFull,
  NotWritable,  // the file or its folder is read-only, or the disk is out of order
};

// What a database refuses.
class DbError : public std::runtime_error {
 public:
  DbError(int code, const std::string& message)
      : DbError(code, message, "SQLite error " + std::to_string(code) + ": " + message) {}
  DbError(int code, std::string message, const std::string& text)
      : std::runtime_error(text), Code(code), Message(std::move(message)) {}

  int Code;
  std::string Message;
  DbTrouble Trouble() const;
};

// A value for a question mark in a statement. Numbers, members of enumerations, texts, bytes and
// optionals of them are accepted as they are.
using DbValue = std::variant<std::monostate, std::int64_t, double, std::string_view,
                             std::span<const std::uint8_t>>;

template <class T>
DbValue ToDbValue(const T& value) {
  if constexpr (std::is_enum_v<T> || std::is_integral_v<T>)
    return static_cast<std::int64_t>(value);
  else
    return value;
}
template <class T>
DbValue ToDbValue(const std::optional<T>& value) {
  return value ? ToDbValue(*value) : DbValue();
}

// The rows that a question finds. Columns count from 0; what is null reads as 0 or empty.
class DbRows {
 public:
  explicit DbRows(std::unique_ptr<SQLite::Statement> statement);
  DbRows(DbRows&&) noexcept;
  ~DbRows();

  // Goes to the first row, then to the next one; false when there is none.
  bool Next();
  bool IsNull(int column) const;
  std::int64_t Integer(int column) const;
  double Real(int column) const;
  std::string Text(int column) const;
  engine::Bytes Blob(int column) const;

 private:
  std::unique_ptr<SQLite::Statement> _statement;
};

// An open database file. It may come from a stranger: of what it holds only tables can be read.
//
//   connection.Execute("UPDATE cups SET receipt_time_unix = ? WHERE rowid = ?", time, row);
//   DbRows rows = connection.Select("SELECT id FROM started_levels WHERE mode = ?", mode);
//   while (rows.Next()) Use(rows.Integer(0));
//
// Every call may throw a DbError.
class DbConnection {
 public:
  // Opens the file, or makes an empty one. Reading changes nothing in it. ReadOnly is for a file
  // that can't be written, nor anything beside it: the latest changes may be missing.
  enum class Access { Full, Reading, ReadOnly };
  explicit DbConnection(const std::filesystem::path& file, Access access = Access::Full);
  ~DbConnection();

  // How long a call waits while another connection writes.
  static constexpr int UsualPatience = 1000;
  void SetPatience(int milliseconds);

  // How many rows were changed.
  template <class... Values>
  int Execute(const char* statement, const Values&... values) {
    return Run(statement, {ToDbValue(values)...});
  }
  template <class... Values>
  DbRows Select(const char* statement, const Values&... values) {
    return Ask(statement, {ToDbValue(values)...});
  }
  // The first column of the first row; nothing when there is no row, or a null.
  template <class... Values>
  std::optional<std::int64_t> Number(const char* statement, const Values&... values) {
    DbRows rows = Select(statement, values...);
    if (!rows.Next() || rows.IsNull(0)) return std::nullopt;
    return rows.Integer(0);
  }

  void RunScript(const std::string& statements);
  std::int64_t LastInsertedId() const;

 private:
  int Run(const char* statement, std::initializer_list<DbValue> values);
  DbRows Ask(const char* statement, std::initializer_list<DbValue> values);

  std::unique_ptr<SQLite::Database> _database;
};

}  // namespace puzzle
