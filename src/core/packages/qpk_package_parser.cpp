/*
 * Opens a QPK package from a file or from memory and unpacks single resources on request. Both
 * ways of opening set the length and then share ReadTables, which reads header, categories and
 * resources in file order while _dataOffset moves along; it ends where the resources begin. From
 * then on a lookup finds a table entry by hash, adds its offset to _dataOffset and reads there.
 * ReadAt alone knows whether the bytes come from the file or from memory.
 */
#include "core/packages/qpk_package_parser.h"

#include <zlib.h>

#include <algorithm>
#include <array>

#include "core/packages/hash_value.h"
#include "core/util/little_endian.h"
#include "engine/base/log.h"

namespace core {
namespace {

void LogFailure(std::string_view text) { engine::Log(engine::LogLevel::Exception, text); }

}  // namespace

bool QPKPackageParser::Initialize(const std::filesystem::path& file) {
  // Forgets an earlier package first: the tables are appended to, and reading starts at
  // _dataOffset, which must be zero again.
  Dispose();
  std::error_code error;
  // On Linux a stream can open a directory too, so the kind is asked first. With an error code a
  // missing path does not throw.
  if (std::filesystem::is_regular_file(file, error)) _file.open(file, std::ios::binary);
  if (!_file.is_open()) {
    LogFailure("Can't open the package " + file.string());
    return false;
  }
  _length = std::filesystem::file_size(file, error);
  return !error && ReadTables();
}

bool QPKPackageParser::Initialize(engine::Bytes package) {
  Dispose();
  _memory = std::move(package);
  _length = _memory.size();
  return ReadTables();
}

bool QPKPackageParser::ReadTables() {
  // The header is read as a table of one record, which moves _dataOffset to 13, where the
  // categories begin.
  const auto header = ReadTable(QPKFileHeader::Size, 1);
  if (!header) return false;
  if (ReadLittleEndian<std::uint16_t>(*header, 0) != QPKFileHeader::ResourceDefinition)
    return false;
  if (ReadLittleEndian<std::uint16_t>(*header, 2) != QPKFileHeader::FormatVersion) return false;
  _header.DataType = static_cast<QPKDataType>((*header)[4]);
  _header.CategoriesCount = ReadLittleEndian<std::uint32_t>(*header, 5);
  _header.ResourcesCount = ReadLittleEndian<std::uint32_t>(*header, 9);

  const auto categories = ReadTable(QPKCategoryHeader::Size, _header.CategoriesCount);
  if (!categories) return false;
  for (std::size_t at = 0; at < categories->size(); at += QPKCategoryHeader::Size)
    _categories.push_back({ReadLittleEndian<std::uint32_t>(*categories, at),
                           ReadLittleEndian<std::uint16_t>(*categories, at + 4)});

  const auto resources = ReadTable(QPKResourceHeader::Size, _header.ResourcesCount);
  if (!resources) return false;
  for (std::size_t at = 0; at < resources->size(); at += QPKResourceHeader::Size)
    _resources.push_back({ReadLittleEndian<std::uint32_t>(*resources, at),
                          ReadLittleEndian<std::uint32_t>(*resources, at + 4),
                          ReadLittleEndian<std::uint32_t>(*resources, at + 8)});
  return true;
}

// Reads the next table whole and steps over it, so the calls must follow the order of the file. An
// empty table gives empty bytes, not a failure.
std::optional<engine::Bytes> QPKPackageParser::ReadTable(std::uint64_t recordSize,
                                                         std::uint64_t count) {
  // Something must follow a table's first record, even where the table is empty.
  if (_dataOffset + recordSize >= _length) return std::nullopt;
  // The count comes from the file: it is measured before any memory is taken for it.
  const std::uint64_t size = recordSize * count;
  // With a count of 0xFFFFFFFF the categories would need 25,769,803,770 bytes. The table then
  // stays empty, and the difference in size is the failure. The product can't overflow, as 64 bits
  // hold any 32-bit count times 12.
  engine::Bytes table(size <= _length - _dataOffset ? size : 0);
  if (table.size() != size || ReadAt(_dataOffset, table) != size) {
    LogFailure("A package ends before its tables do");
    return std::nullopt;
  }
  // After the last table this is the base that resource offsets count from.
  _dataOffset += size;
  return table;
}

std::size_t QPKPackageParser::ReadAt(std::uint64_t position, std::span<std::uint8_t> target) {
  // Also keeps the subtraction below from wrapping around for a position behind the end.
  if (position >= _length) return 0;
  const std::size_t count = std::min<std::uint64_t>(target.size(), _length - position);
  if (!_file.is_open()) {
    std::copy_n(_memory.begin() + static_cast<std::ptrdiff_t>(position), count, target.begin());
    return count;
  }
  // A read that came up short, say because the file has shrunk since, leaves the stream failed,
  // and seekg would do nothing then.
  _file.clear();
  _file.seekg(static_cast<std::streamoff>(position));
  _file.read(reinterpret_cast<char*>(target.data()), static_cast<std::streamsize>(count));
  return static_cast<std::size_t>(_file.gcount());
}

std::optional<engine::Bytes> QPKPackageParser::ResourceBytes(std::string_view name,
                                                             std::string* error) {
  return ResourceBytes(HashValue::Hash(name), error);
}

std::optional<engine::Bytes> QPKPackageParser::ResourceBytes(std::uint32_t nameHash,
                                                             std::string* error) {
  const auto resource = std::ranges::find(_resources, nameHash, &QPKResourceHeader::HashName);
  // A missing resource is an ordinary answer, so nothing is logged.
  if (resource == _resources.end()) return std::nullopt;

  std::string failure;
  // Tested before memory is taken, since the length comes from the file.
  if (resource->Length > QPKResourceHeader::LongestLength) {
    failure = "too long to be true";
  } else {
    // Starts as zeros, and a short read leaves the rest so: four stored bytes with a length of 6
    // end in two zeros.
    engine::Bytes content(resource->Length);
    // Added in 64 bits, so that a huge offset lands behind the end, where ReadAt finds nothing,
    // and does not wrap around to the front.
    const std::uint64_t position = _dataOffset + resource->Offset;
    if (_header.DataType != QPKDataType::Compressed) {
      // How much was read is not looked at here; IsWhole does that.
      ReadAt(position, content);
      return content;
    }
    Decompress(position, content, failure);
    if (failure.empty()) return content;
  }
  failure = "Resource " + std::to_string(nameHash) + " of a package is damaged: " + failure;
  LogFailure(failure);
  if (error) *error = failure;
  return std::nullopt;
}

std::uint64_t QPKPackageParser::UnpackedSize() const {
  std::uint64_t size = 0;
  // Neither the table's length nor a single length exceeds 32 bits, so the sum fits into 64.
  for (const QPKResourceHeader& resource : _resources) size += resource.Length;
  return size;
}

bool QPKPackageParser::IsWhole() {
  // The length decides between equal offsets: in an uncompressed package an empty resource begins
  // where the next one does, and the longer of them reaches further.
  const auto last = std::ranges::max_element(_resources, {}, [](const auto& resource) {
    return std::pair(resource.Offset, resource.Length);
  });
  if (last == _resources.end()) return true;
  if (last->Length > QPKResourceHeader::LongestLength) return false;
  engine::Bytes content(last->Length);
  const std::uint64_t position = _dataOffset + last->Offset;
  std::string error;
  // Unlike ResourceBytes, this needs the count, as missing bytes alone set no error.
  const std::size_t count = _header.DataType == QPKDataType::Compressed
                                ? Decompress(position, content, error)
                                : ReadAt(position, content);
  return count == content.size() && error.empty();
}

// Unpacks one gzip stream into the target and returns how many bytes it wrote. The error is set
// for bad data, not for data that ends early.
std::size_t QPKPackageParser::Decompress(std::uint64_t position, std::span<std::uint8_t> target,
                                         std::string& error) {
  if (target.empty()) return 0;  // zlib takes no missing address, not even for nothing
  // The added 16 tells zlib to expect a gzip header and check sum instead of its own.
  constexpr int GzipWindow = 16 + MAX_WBITS;
  std::array<std::uint8_t, 16384> chunk;
  z_stream stream{};
  if (inflateInit2(&stream, GzipWindow) != Z_OK) throw std::bad_alloc();
  stream.next_out = target.data();
  stream.avail_out = static_cast<uInt>(target.size());

  // Ends with the gzip stream (its check sum is tested then), with the package, or when the target
  // is full and more would come. zlib calls the last two a lack of room, which is no failure here.
  int state = Z_OK;
  while (state == Z_OK) {
    if (stream.avail_in == 0) {
      stream.next_in = chunk.data();
      // The chunk may reach into the next resource, which does no harm: inflate stops at the end
      // of its own stream. At the end of the package it gets no input, makes no progress and
      // returns Z_BUF_ERROR, which ends the loop.
      stream.avail_in = static_cast<uInt>(ReadAt(position, chunk));
      position += stream.avail_in;
    }
    state = inflate(&stream, Z_NO_FLUSH);
  }
  // zlib may give no message. The error still must not be empty, because ResourceBytes takes an
  // empty one for success.
  if (state != Z_STREAM_END && state != Z_BUF_ERROR)
    error = stream.msg ? stream.msg : "no gzip data";
  inflateEnd(&stream);
  return target.size() - stream.avail_out;
}

bool QPKPackageParser::ContainsHash(std::uint32_t nameHash) const {
  return std::ranges::find(_resources, nameHash, &QPKResourceHeader::HashName) != _resources.end();
}

int QPKPackageParser::CategoryCount(std::uint32_t nameHash) const {
  const auto category = std::ranges::find(_categories, nameHash, &QPKCategoryHeader::HashName);
  // Stored counts have 16 bits and are never negative, so -1 can't be mistaken for one.
  return category == _categories.end() ? -1 : category->Count;
}

}  // namespace core
