#pragma once
#include <filesystem>
#include <string>

namespace puzzle {

// Finds a file or folder of the game where it lies now. Earlier editions kept everything directly
// in the player's data folder: what is still there moves to its new place when it is asked for.
class DataPathProvider {
 public:
  explicit DataPathProvider(std::filesystem::path target) : _target(std::move(target)) {}

  std::filesystem::path GetFilePath(const std::string& file) const;
  std::filesystem::path GetDirectoryPath(const std::string& folder) const;

 private:
  enum class Sort { File, Folder };
  std::filesystem::path GetPath(const std::string& path, Sort sort) const;

  std::filesystem::path _target;
};

// What belongs to the player: the "save" folder.
DataPathProvider SaveDataPathProvider();
// What came with the game or was downloaded.
DataPathProvider ResourcesDataPathProvider();

}  // namespace puzzle
