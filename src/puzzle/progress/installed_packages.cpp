/*
 * Brings packages from the game's own content into a directory on the device and reads text
 * resources from them there. The constructor settles that directory once, and the other methods
 * build their paths on it. CopyFile merely starts the copying, so GetResourceString may still find
 * no package right afterwards; it then logs an error and returns empty text. Packages are opened
 * anew on each read.
 */
#include "puzzle/progress/installed_packages.h"

#include <algorithm>

#include "core/packages/qpk_package_parser.h"
#include "core/util/download.h"
#include "core/util/routine_manager.h"
#include "daily_challenge/contract/path_resolver.h"
#include "engine/base/log.h"
#include "puzzle/progress/data_path_provider.h"

namespace puzzle {

namespace fs = std::filesystem;

InstalledPackages::InstalledPackages(const std::string& folder)
    : _folder(folder), _directoryFullPath(ResourcesDataPathProvider().GetDirectoryPath(folder)) {}

void InstalledPackages::CopyFile(const std::string& packaged, const std::string& installed) const {
  const fs::path target = GetFilePath(installed);
  std::error_code error;
  // A file that is there is not compared with the packaged one. Changed content therefore needs a
  // new installed name, and DeleteOthers can then remove the old file.
  if (fs::exists(target, error)) return;
  const std::string source = daily_challenge::PathResolver().GetPath(
      _folder + "/" + packaged, daily_challenge::DownloadSource::StreamingAssetDataWebRequest);
  core::DownloadCallbacks callbacks;
  // The target is captured by value because the callback outlives this call.
  callbacks.OnComplete = [target](engine::HttpRequest& request) {
    engine::WriteWhole(target, request.Body());
  };
  core::Download(core::RoutineManager::Instance(), source, 0, std::move(callbacks));
}

void InstalledPackages::DeleteOthers(const std::string& subfolder,
                                     const std::vector<std::string>& installed) const {
  std::error_code error;
  // Names to keep are relative to the package folder, not to the sub-folder: for "a", list
  // "a/x.qpk" and not "x.qpk". Directories inside are left alone, and a missing folder gives an
  // empty loop.
  for (const auto& entry : fs::directory_iterator(GetFilePath(subfolder), error)) {
    const auto isEntry = [&](const std::string& name) { return GetFilePath(name) == entry.path(); };
    if (entry.is_regular_file(error) && std::ranges::none_of(installed, isEntry))
      fs::remove(entry.path(), error);
  }
}

std::string InstalledPackages::GetResourceString(const std::string& installed,
                                                 const std::string& resource) const {
  const fs::path file = GetFilePath(installed);
  core::QPKPackageParser package;
  std::error_code missing;
  if (!fs::exists(file, missing)) {
    engine::LogError("[QPKResourceManager] File not exists: " + file.string());
    return {};
  }
  if (!package.Initialize(file)) {
    engine::LogError("[QPKResourceManager] Cant create parser for path: " + file.string());
    return {};
  }
  std::string error;
  const auto bytes = package.ResourceBytes(resource, &error);
  if (!error.empty()) engine::LogError("[QPKResourceManager] " + file.string() + ": " + error);
  // A resource that is really empty looks the same to the caller as a missing one.
  return bytes ? std::string(bytes->begin(), bytes->end()) : std::string();
}

}  // namespace puzzle
