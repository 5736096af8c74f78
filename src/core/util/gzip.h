#pragma once
#include <cstddef>
#include <optional>

#include "engine/base/files.h"

namespace core {

// The bytes as one gzip member; nothing when there is no memory for it.
std::optional<engine::Bytes> GzipCompress(const engine::Bytes& bytes);

// What the first gzip member holds; whatever stands behind it is ignored. Nothing when it is
// damaged, cut short, or holds more than `limit` bytes.
std::optional<engine::Bytes> GzipDecompress(const engine::Bytes& bytes,
                                            std::size_t limit = 1u << 30);

}  // namespace core
