/*
 * A libFuzzer target that feeds arbitrary bytes to the generated container reader and checks that
 * whatever is accepted survives a round trip.
 */
#include <map>

#include "core/storage/generated_container.h"

// Reads any bytes as a container of LumoSerializer. What reads must write, and read the same again.

namespace {

struct Stars {
  int Id = 0;
  std::uint8_t Count = 0;
  using Serialized = core::LumoSerializerClass<2, core::LumoSerializerField<1, &Stars::Id>,
                                               core::LumoSerializerField<2, &Stars::Count>>;
};
// Covers a plain number, a nested class and a map of classes in one container.
struct Progress {
  std::int16_t Streak = 0;
  Stars Last;
  std::map<std::uint16_t, Stars> Levels;
  using Serialized =
      core::LumoSerializerContainer<1, 1, 1, core::LumoSerializerField<1, &Progress::Streak>,
                                    core::LumoSerializerField<2, &Progress::Last>,
                                    core::LumoSerializerField<3, &Progress::Levels>>;
};
using Container = core::GeneratedContainer<Progress>;

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  std::optional<Progress> read;
  try {
    read = Container::DeserializeContainer(engine::Bytes(data, data + size));
  } catch (const core::SerializationError&) {
  }
  if (!read) return 0;
  const engine::Bytes bytes = Container::SerializeContainer(*read);
  // Bytes are compared, not structs, and with the first rewriting instead of the input. This
  // second read is outside the try, so an exception here also ends the run.
  if (Container::SerializeContainer(*Container::DeserializeContainer(bytes)) != bytes)
    __builtin_trap();
  return 0;
}
