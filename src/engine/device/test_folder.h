#pragma once
#include <cstdlib>
#include <filesystem>
#include <string>

namespace engine {

// For tests: an empty folder of their own, which goes when they end.
class TestFolder {
 public:
  TestFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "cagegrid-XXXXXX").string();
    if (mkdtemp(name.data())) Path = name;
  }
  ~TestFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(Path, ignored);
  }
  TestFolder(const TestFolder&) = delete;

  std::filesystem::path Path;
};

}  // namespace engine
