#pragma once
#include <optional>

#include "engine/base/files.h"

namespace core {

class ICompressDataProvider {
 public:
  virtual ~ICompressDataProvider() = default;
  virtual engine::Bytes Compress(const engine::Bytes& data) const = 0;
  // Nothing for no bytes; throws SerializationError when they are damaged.
  virtual std::optional<engine::Bytes> Decompress(const engine::Bytes& data) const = 0;
};

class GZipCompressDataProvider : public ICompressDataProvider {
 public:
  engine::Bytes Compress(const engine::Bytes& data) const override;
  std::optional<engine::Bytes> Decompress(const engine::Bytes& data) const override;
};

}  // namespace core
