#pragma once
#include <filesystem>
#include <stdexcept>
#include <string>

#include "engine/device/folders.h"

namespace daily_challenge {

// Where a file is fetched from.
enum class DownloadSource {
  LocalData,                     // the player's data folder
  LocalDataEngineWebRequest,     // the same, as an address
  StreamingAssetDataWebRequest,  // the packages that come with the game
  StreamingAssetData,
  WebData,
};

// Turns the name of a file into the place it is fetched from.
class PathResolver {
 public:
  explicit PathResolver(const engine::Folders& folders = engine::Folders::Get())
      : _persistent(folders.Persistent.string()), _packaged(folders.Content.string()) {}

  std::string GetPath(const std::string& url, DownloadSource source) const {
    switch (source) {
      case DownloadSource::LocalData:
        return _persistent + "/" + url;
      case DownloadSource::LocalDataEngineWebRequest:
        return "file://" + _persistent + "/" + url;
      case DownloadSource::StreamingAssetDataWebRequest:
      case DownloadSource::StreamingAssetData:
        return _packaged + "/" + url;
      default:
        throw std::out_of_range("source");
    }
  }

 private:
  std::string _persistent;
  std::string _packaged;
};

}  // namespace daily_challenge
