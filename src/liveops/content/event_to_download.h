#pragma once
#include <stdexcept>
#include <string>
#include <vector>

#include "core/container/failures.h"
#include "core/content/retries.h"
#include "liveops/content/live_ops_config.h"

namespace liveops {

// A package that is to be downloaded.
struct PackageData {
  LiveOpsResourceType ResourceType = LiveOpsResourceType::ResourcePack;
  LiveOpsConfigResource RequiredResource;
  bool IsUpdate = false;  // an older version is here
  engine::DateTime StartDownloadTime;
  core::Retries Tries{{30, 60, 120, 300}};

  liveops::PackId PackId() const { return {ResourceType, RequiredResource.id}; }
};

// A download of all that an event needs.
struct EventToDownload {
  enum class DownloadState { Progress = 1, Update, Complete };

  int Id = 0;  // of the event
  std::string AnalyticsId;
  std::vector<PackageData> Packages;  // still to come, the next one last
  int PackagesCount = 0;              // that it began with
  bool IsUpdate = false;              // all of them are there in older versions
  bool IsReadyToShow = false;         // the banner is here
  bool IsFailed = false;              // there have been enough tries for this session
  engine::DateTime StartDownloadTime;

  DownloadState State() const;
  void StartDownload();  // notes when it began, once

 private:
  bool _isStarted = false;
};

// The service names no host for packages.
struct CdnException : std::runtime_error {
  CdnException() : runtime_error("[liveops] no cdn url") {}
};

// A package could not be had.
struct PackageFallbackData : core::IFallbackData {
  int Time1s = 0;                                                   // how long that took
  std::shared_ptr<const core::IFallbackData> InternalFallBackData;  // why
  std::string Id;                                                   // "LevelsPack/17"

  int Code() const override { return 10101; }
  std::string ToString() const override;
};

}  // namespace liveops
