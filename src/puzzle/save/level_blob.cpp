/*
 * Turns level data and level configs into bytes and back through one template for each direction,
 * where reading also accepts the class names of early versions and ends in an object that the
 * caller owns or in an exception.
 */
#include "puzzle/save/level_blob.h"

#include "core/storage/object_reader.h"
#include "core/storage/object_writer.h"
#include "core/storage/storage_errors.h"

namespace puzzle {
namespace {

// The writer finds the mode's own class through a pointer. This one owns nothing.
template <class T>
engine::Bytes Write(const T& object) {
  // The pointer shares an empty owner, so nothing is deleted when it goes; it is valid just as
  // long as the object is.
  return core::WriteObject(std::shared_ptr<T>(std::shared_ptr<void>(), const_cast<T*>(&object)));
}

// Early versions kept some classes in another place.
const engine::TypeInfo* BindToType(std::string_view /*library*/, std::string_view name) {
  if (name == "Sudoku.Game.Data.LocalLevelSettings") return &engine::TypeOf<LocalLevelSettings>();
  if (name == "Sudoku.Game.Data.LevelStatistics") return &engine::TypeOf<LevelStatistics>();
  if (name == "Sudoku.Game.Data.LevelAnalytics") return &engine::TypeOf<LevelAnalytics>();
  if (name == "Sudoku.Game.Data.BoardSnapshot") return &engine::TypeOf<BoardSnapshot>();
  // Names other than these four are looked up as they stand.
  return engine::FindType(name);
}

template <class T>
std::unique_ptr<T> Read(const engine::Bytes& blob) {
  auto object = core::ReadObject<std::unique_ptr<T>>(blob, BindToType);
  // A blob can be read and still yield null; thrown here, callers need no check.
  if (!object) throw core::SerializationError("The blob holds no object");
  return object;
}

}  // namespace

engine::Bytes SerializeToBytes(const LevelData& data) { return Write(data); }
engine::Bytes SerializeToBytes(const LevelConfig& level) { return Write(level); }

std::unique_ptr<LevelData> DeserializeLevelData(const engine::Bytes& blob) {
  return Read<LevelData>(blob);
}
std::unique_ptr<LevelConfig> DeserializeLevelConfig(const engine::Bytes& blob) {
  return Read<LevelConfig>(blob);
}

}  // namespace puzzle
