#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/packages/qpk_format.h"
#include "engine/base/files.h"

namespace core {

// Builds a QPK package.
//
//   QPKPackageWriter package;
//   package.AddResource("Sudoku/Config", levels);
//   engine::WriteWhole(path, package.ToBytes());
class QPKPackageWriter {
 public:
  explicit QPKPackageWriter(QPKDataType type = QPKDataType::Compressed) : _type(type) {}

  void AddCategory(std::string_view name, std::uint16_t count);

  // False, and nothing is added, when another resource's name has the same hash, or when the
  // content is longer than readers accept.
  [[nodiscard]] bool AddResource(std::string_view name, const engine::Bytes& content);

  // The whole file. It can always be opened, even without any resource.
  engine::Bytes ToBytes() const;

 private:
  QPKDataType _type;
  std::vector<QPKCategoryHeader> _categories;
  std::vector<QPKResourceHeader> _resources;
  engine::Bytes _data;
};

}  // namespace core
