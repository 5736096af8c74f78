#pragma once
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/packages/qpk_format.h"
#include "engine/base/files.h"

namespace core {

// Reads resources out of a QPK package, each only when it is asked for.
//
//   QPKPackageParser package;
//   if (!package.Initialize(path)) return;
//   if (const auto config = package.ResourceBytes("Sudoku/Config")) Read(*config);
//
// Not for two threads at once: each opens its own.
class QPKPackageParser {
 public:
  // Opens a package and reads its tables. False when there is no file or it is no whole package.
  bool Initialize(const std::filesystem::path& file);
  bool Initialize(engine::Bytes package);

  // The bytes of a resource, by its name or the HashValue of it. Nothing when the package has none
  // of that name, or when it is damaged: then `error` says how, and is left alone otherwise. What
  // the package holds too little of is filled with zeros.
  std::optional<engine::Bytes> ResourceBytes(std::string_view name, std::string* error = nullptr);
  std::optional<engine::Bytes> ResourceBytes(std::uint32_t nameHash, std::string* error = nullptr);
  bool ContainsHash(std::uint32_t nameHash) const;

  // Whether the last resource is there to its end: a package that was cut short may open all the
  // same.
  bool IsWhole();
  // Of all resources together. A few bytes may stand for a great many.
  std::uint64_t UnpackedSize() const;

  // The count that is stored for a category; -1 when the package lacks it.
  int CategoryCount(std::uint32_t nameHash) const;

  // The tables as they are stored. Of two entries with the same hash the first one counts.
  const std::vector<QPKCategoryHeader>& Categories() const { return _categories; }
  const std::vector<QPKResourceHeader>& Resources() const { return _resources; }

  // Closes the package; the end of the parser does so too.
  void Dispose() { *this = QPKPackageParser(); }

 private:
  bool ReadTables();
  std::optional<engine::Bytes> ReadTable(std::uint64_t recordSize, std::uint64_t count);
  // Fills as much of the target as the package can supply and returns how much that was.
  std::size_t ReadAt(std::uint64_t position, std::span<std::uint8_t> target);
  std::size_t Decompress(std::uint64_t position, std::span<std::uint8_t> target,
                         std::string& error);

  std::ifstream _file;    // the package is in a file,
  engine::Bytes _memory;  // or here
  std::uint64_t _length = 0;
  std::uint64_t _dataOffset = 0;  // while the tables are read: where the next one begins
  QPKFileHeader _header;
  std::vector<QPKCategoryHeader> _categories;
  std::vector<QPKResourceHeader> _resources;
};

}  // namespace core
