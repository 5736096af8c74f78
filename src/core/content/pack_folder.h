#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/files.h"

namespace core {

// Downloaded packages, each a file with a name of its own. A newer one may lie beside the one that
// is in use, as "name_version", until it takes its place. Which versions they are is in the records
// of whoever keeps them, and names in there may say anything: one that leads out of the folder
// stands for no file.
class PackFolder {
 public:
  explicit PackFolder(std::filesystem::path folder) : _folder(std::move(folder)) {}

  std::optional<std::filesystem::path> PathOf(std::string_view name) const;
  bool Has(std::string_view name) const;

  // The whole file or nothing of it. False when it is not on the disk now.
  bool Save(std::string_view name, const engine::Bytes& pack) const;
  static std::string Staged(const std::string& name, std::string version) {
    return name + "_" + ForFileName(std::move(version));
  }
  // A text from outside as part of a file's name.
  static std::string ForFileName(std::string text);
  // Puts what was staged in the place of the old file. False, and a line in the log, when it can't.
  bool Replace(std::string_view name, std::string_view staged) const;
  bool Remove(std::string_view name) const;

  // Whether every resource of a package can be read.
  bool IsSound(std::string_view name) const;
  // A resource out of a package, by the hash of its name.
  std::optional<engine::Bytes> Read(std::string_view name, std::uint32_t resource) const;
  std::optional<engine::Bytes> Read(std::string_view name, std::string_view resource) const;

 private:
  const std::filesystem::path _folder;
};

}  // namespace core
