/*
 * Replaces a file in two steps: the bytes go into a neighbour whose name ends in .new, which is
 * then renamed over the old one.
 */
#include "puzzle/save/object_file.h"

#include <fstream>
#include <stdexcept>

namespace puzzle {

void WriteObjectFile(const std::filesystem::path& file, const engine::Bytes& object) {
  std::filesystem::create_directories(file.parent_path());
  std::filesystem::path fresh = file;
  fresh += ".new";
  std::ofstream stream(fresh, std::ios::binary);
  stream.write(reinterpret_cast<const char*>(object.data()), std::ssize(object));
  // Closing flushes the buffer, so a failure that comes late still reaches the check.
  stream.close();
  if (!stream) throw std::runtime_error("Can't write " + fresh.string());
  std::filesystem::rename(fresh, file);
}

}  // namespace puzzle
