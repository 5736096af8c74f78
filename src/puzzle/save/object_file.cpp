#include "puzzle/save/object_file.h"

#include <fstream>

namespace puzzle {

void WriteObjectFile(const std::filesystem::path& file, const engine::Bytes& object) {
  std::filesystem::create_directories(file.parent_path());
  std::filesystem::path fresh = file;
  fresh += ".new";
  std::ofstream stream(fresh, std::ios::binary);
  stream.exceptions(std::ios::failbit | std::ios::badbit);
  stream.write(reinterpret_cast<const char*>(object.data()),
               static_cast<std::streamsize>(object.size()));
  stream.close();
  std::filesystem::rename(fresh, file);
}

}  // namespace puzzle
