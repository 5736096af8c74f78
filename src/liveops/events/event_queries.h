#pragma once
#include <optional>
#include <utility>

#include "core/packages/qpk_package_parser.h"
#include "liveops/content/live_ops_resource_manager.h"
#include "liveops/events/live_ops_event.h"

namespace liveops {

// The package with the pictures of an event's awards.
struct QpkLiveOpsPack {
  std::filesystem::path QpkFilePath;
  std::string UpdatedAt;  // of the event
  int PackId = 0;
  std::map<int, std::uint32_t> InPackPaths;  // the hash of each award's picture, by the award's id
};

// What others ask of the present event. Where there is none, or not what is asked for, the answer
// is nothing, empty, null or -1.
class EventQueries {
 public:
  virtual ~EventQueries() = default;

  virtual LiveOpsEvent* CurrentEvent() const = 0;
  virtual const LiveOpsConfig& Config() const = 0;  // all events
  const LiveOpsEventConfig* CurrentEventConfig() const;
  const LiveOpsBundleData* CurrentEventBundleData() const;
  int CurrentEventId() const;
  std::string CurrentEventAnalyticsId() const;
  bool IsUniversalEvent() const;
  int CurrentSegment() const;  // 0 without an event

  // Its levels -----------------------------------------------------------------------------------
  int GetCountOfLevelsToPlay() const;  // -1 unless it goes on
  const LiveOpsLevel* GetLevel(const std::string& levelId) const;
  const LiveOpsLevel* GetLevel(int levelNumber) const;
  int GetLevelNumber(const std::string& levelId) const;
  int GetTotalLevelsCount() const;
  int GetLevelsCount(LiveOpsLevelState state) const;
  std::vector<LiveOpsLevel> GetAllLevels() const;
  std::vector<LiveOpsLevel> GetLevels(LiveOpsLevelState state) const;
  std::vector<LiveOpsLevel> GetStageLevels(const std::string& levelId) const;  // those beside it

  // Its package of levels ------------------------------------------------------------------------
  std::string GetLevelString(const std::string& name) const;
  std::optional<engine::Bytes> GetLevelBytes(const std::string& name) const;
  // A record that is called as its type.
  template <class T>
  std::optional<T> GetFromLevelsPack() const {
    return engine::FromJson<T>(GetLevelString(std::string(engine::TypeOf<T>().Name)));
  }
  std::optional<core::QPKPackageParser> GetCurrentLevelPackParser() const;
  engine::Sprite GetSpriteFromLevelsPack(const std::string& name) const;

  // What it looks like ---------------------------------------------------------------------------
  std::pair<engine::Color, engine::Color> GetMainColors() const;  // the upper one, the lower one
  engine::Sprite GetIcon(bool withBack) const;
  std::vector<QualityAward> GetCustomAwards() const;  // none before it can be played
  std::optional<QualityAward> GetBestAward() const;
  engine::Sprite GetCustomAward(int quality) const;
  std::vector<RewardFrameAsset> GetAllFrames() const;
  engine::Sprite GetFrame(int style) const;
  template <class T>
  const engine::Template* GetUiTemplate() const {
    const LiveOpsBundleData* look = CurrentEventBundleData();
    return look && look->UiScreenSettings ? look->UiScreenSettings->GetTemplate<T>(IsTablet())
                                          : nullptr;
  }

  // Any event ------------------------------------------------------------------------------------
  bool IsInternetConnection() const;  // whether it is worth asking for one
  engine::Sprite GetSprite(const std::string& name, const PackId& package,
                           core::QpkTextureType type) const;
  engine::Sprite GetSprite(const LiveOpsRewardItem& reward) const;
  // Of every type but a banner.
  std::optional<std::filesystem::path> GetPackFileByEventId(int eventId,
                                                            LiveOpsResourceType type) const;
  std::optional<std::filesystem::path> GetPackByPackId(const PackId& package) const;
  std::optional<QpkLiveOpsPack> GetCustomAwardsPack(int eventId) const;
  // What is remembered of an event; see LiveOpsEventProgress. Set is true when it was another one.
  std::optional<LiveOpsProgressKeyValue> GetCustomValue(int eventId, const std::string& key) const;
  bool SetCustomValue(int eventId, const std::string& key,
                      std::optional<std::string> value = std::nullopt);

 protected:
  // Both are null before the beginning.
  virtual LiveOpsResourceManager* Resources() const = 0;
  virtual ILiveOpsProgressCollection* Progress() const = 0;

 private:
  static bool IsTablet();
  PackId LevelsPack() const;
};

}  // namespace liveops
