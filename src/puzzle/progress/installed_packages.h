#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/files.h"

namespace puzzle {

// Packages that come with the game and are copied, each once, to where downloaded content lies.
class InstalledPackages {
 public:
  // The folder's path is the same in both places, such as "Android/WinRate".
  explicit InstalledPackages(const std::string& folder);

  // Copies a package that is not there yet, in the next frames; both names are relative to the
  // folder. A failure leaves none, and the next start tries again.
  void CopyFile(const std::string& packaged, const std::string& installed) const;

  // Deletes what earlier versions of the game left in a sub-folder, or in the folder itself ("").
  void DeleteOthers(const std::string& subfolder, const std::vector<std::string>& installed) const;

  // A resource as text; empty when the package or the resource is missing or damaged.
  std::string GetResourceString(const std::string& installed, const std::string& resource) const;

  std::filesystem::path GetFilePath(const std::string& installed) const {
    return _directoryFullPath / installed;
  }

 private:
  std::string _folder;
  std::filesystem::path _directoryFullPath;
};

}  // namespace puzzle
