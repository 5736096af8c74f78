#pragma once
#include <filesystem>
#include <optional>

#include "core/storage/object_reader.h"
#include "core/storage/object_writer.h"
#include "engine/base/log.h"

namespace puzzle {

// One object in a file of its own, in the binary object format.
//
// The file is replaced whole, and outlives the program from that moment. Unlike engine::WriteWhole
// this does not wait for the disk, so it may follow every move; a full disk is an exception and
// leaves the old file.
void WriteObjectFile(const std::filesystem::path& file, const engine::Bytes& object);

// Nothing when there is no file. One that does not hold a T is logged and set aside.
template <class T>
std::optional<T> ReadObjectFile(const std::filesystem::path& file) {
  const auto bytes = engine::ReadBytes(file);
  if (!bytes) return std::nullopt;
  std::optional<T> object;
  if (!engine::Guard(file.string(), [&] { object = core::ReadObject<T>(*bytes); }))
    engine::SetAside(file);
  return object;
}

}  // namespace puzzle
