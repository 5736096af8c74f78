#include "core/storage/compress_data_provider.h"

#include <new>

#include "core/storage/storage_errors.h"
#include "core/util/gzip.h"

namespace core {
namespace {

// No value of the game comes near this; damaged or hostile data may claim to.
constexpr std::size_t LargestContent = 64u << 20;

}  // namespace

engine::Bytes GZipCompressDataProvider::Compress(const engine::Bytes& data) const {
  auto compressed = GzipCompress(data);
  if (!compressed) throw std::bad_alloc();
  return std::move(*compressed);
}

std::optional<engine::Bytes> GZipCompressDataProvider::Decompress(const engine::Bytes& data) const {
  if (data.empty()) return std::nullopt;
  auto content = GzipDecompress(data, LargestContent);
  if (!content) throw SerializationError("The compressed data is damaged");
  return content;
}

}  // namespace core
