/*
 * Collects resources in memory and puts a QPK package together from them. Adding a resource
 * compresses it if the type asks for that, notes hash, offset and length, and appends the bytes to
 * one block. ToBytes then writes header, tables and block in the order in which the parser reads
 * them, and changes nothing in the writer.
 */
#include "core/packages/qpk_package_writer.h"

#include <algorithm>
#include <limits>

#include "core/packages/hash_value.h"
#include "core/util/gzip.h"
#include "core/util/little_endian.h"

namespace core {

void QPKPackageWriter::AddCategory(std::string_view name, std::uint16_t count) {
  _categories.push_back({HashValue::Hash(name), count});
}

bool QPKPackageWriter::AddResource(std::string_view name, const engine::Bytes& content) {
  const std::uint32_t hash = HashValue::Hash(name);
  if (std::ranges::count(_resources, hash, &QPKResourceHeader::HashName) > 0) return false;
  if (content.size() > QPKResourceHeader::LongestLength) return false;
  // Tests where this resource would begin, because the table has 32 bits for an offset. The
  // content may reach past that limit.
  if (_data.size() > std::numeric_limits<std::uint32_t>::max()) return false;

  const auto stored = _type == QPKDataType::Compressed ? GzipCompress(content) : content;
  if (!stored) return false;
  // Must come before the insert: the block's size is still this resource's offset. The length is
  // that of the content before compression, which readers need for their buffer.
  _resources.push_back(
      {hash, static_cast<std::uint32_t>(_data.size()), static_cast<std::uint32_t>(content.size())});
  _data.insert(_data.end(), stored->begin(), stored->end());
  return true;
}

engine::Bytes QPKPackageWriter::ToBytes() const {
  engine::Bytes bytes;
  // Number by number, as the structs may have gaps in memory that the file must not have.
  AppendLittleEndian(bytes, QPKFileHeader::ResourceDefinition);
  AppendLittleEndian(bytes, QPKFileHeader::FormatVersion);
  bytes.push_back(static_cast<std::uint8_t>(_type));
  AppendLittleEndian(bytes, static_cast<std::uint32_t>(_categories.size()));
  AppendLittleEndian(bytes, static_cast<std::uint32_t>(_resources.size()));
  for (const QPKCategoryHeader& category : _categories) {
    AppendLittleEndian(bytes, category.HashName);
    AppendLittleEndian(bytes, category.Count);
  }
  const std::size_t resourceTable = bytes.size();
  for (const QPKResourceHeader& resource : _resources) {
    AppendLittleEndian(bytes, resource.HashName);
    AppendLittleEndian(bytes, resource.Offset);
    AppendLittleEndian(bytes, resource.Length);
  }
  bytes.insert(bytes.end(), _data.begin(), _data.end());

  // Readers want something to follow where the first resource's header ends, or would end.
  const std::size_t shortest = resourceTable + QPKResourceHeader::Size + 1;
  // An empty package grows from 13 bytes to 13 + 12 + 1 = 26, filled with zeros; a longer one
  // keeps its size.
  bytes.resize(std::max(bytes.size(), shortest));
  return bytes;
}

}  // namespace core
