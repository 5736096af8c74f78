#pragma once
#include <optional>

#include "engine/base/files.h"
#include "engine/base/type_info.h"

namespace core {

// Turns values into bytes and back: for the bodies of requests and for saved levels.
class IBinarySerializer {
 public:
  virtual ~IBinarySerializer() = default;

  // Nothing when the value can't be stored.
  template <class T>
  std::optional<engine::Bytes> Serialize(const T& data) const {
    return Serialize(&data, engine::TypeOf<T>());
  }
  // The value in the bytes, or `otherwise` when they are damaged or there are none. Sound bytes
  // that hold something else than a T are an exception.
  template <class T>
  T Deserialize(const engine::Bytes& bytes, T otherwise = T()) const {
    T value{};
    if (Deserialize(bytes, &value, engine::TypeOf<T>())) return value;
    return otherwise;
  }
  template <class T>
  T Deserialize(const std::optional<engine::Bytes>& bytes, T otherwise = T()) const {
    return bytes ? Deserialize<T>(*bytes, std::move(otherwise)) : std::move(otherwise);
  }

  virtual std::optional<engine::Bytes> Serialize(const void* data,
                                                 const engine::TypeInfo& type) const = 0;
  virtual bool Deserialize(const engine::Bytes& bytes, void* data,
                           const engine::TypeInfo& type) const = 0;
};

// Texts travel as UTF-8, everything else in the binary object format. Bytes are read as they are.
class BinarySerializer : public IBinarySerializer {
 public:
  using IBinarySerializer::Deserialize;
  using IBinarySerializer::Serialize;
  std::optional<engine::Bytes> Serialize(const void* data,
                                         const engine::TypeInfo& type) const override;
  bool Deserialize(const engine::Bytes& bytes, void* data,
                   const engine::TypeInfo& type) const override;
};

}  // namespace core
