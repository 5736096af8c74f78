#pragma once
#include <map>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "engine/base/type_info.h"
#include "liveops/events/live_ops_levels.h"

// What events hear of the game, and ask of it. They know nothing of sudoku.
namespace liveops {

// Levels are told by their ids, progress is 0 to 1.
class ILiveOpsAppStateSender {
 public:
  using Boosters = std::map<std::string, int>;
  virtual ~ILiveOpsAppStateSender() = default;

  engine::Event<const std::string&, int> LiveOpsLevelStarted;  // its stage
  engine::Event<const std::string&, float> LiveOpsLevelProgressChanged;
  // Its progress (1 when all of it is solved), seconds, what was used, and the stage.
  engine::Event<const std::string&, float, int, const Boosters&, int> LiveOpsLevelComplete;
  engine::Event<const std::string&, float, int, int> LiveOpsLevelFailed;  // seconds, stage
  engine::Event<> NotLiveOpsLevelComplete;                                // any other level
  engine::Event<> TutorialComplete;
  engine::Event<> SessionChanged;  // a new session of the player has begun

  virtual bool IsTutorialComplete() const = 0;
  virtual int SessionNumber() const = 0;
  virtual int LevelsComplete() const = 0;            // that are not of events
  virtual engine::DateTime InstallDate() const = 0;  // local

  virtual void RequestLevelStart(const PlayRequestData& request) = 0;
  virtual void RequestPlaySound(const std::string& clip) = 0;
  // Which of an event's sequences of levels suits the player.
  virtual int GetContentSegment() = 0;
  // Nothing when the levels can be played, or else why not.
  virtual std::optional<std::string> ValidateLevelPack() = 0;
  virtual std::string GetBannerType() const = 0;
};

enum class LiveOpsAlertPopupType { NoInternet, NoDiskSpace, SomethingWrong };

// The game's screens around those of events.
class ILiveOpsUiAdapter {
 public:
  virtual ~ILiveOpsUiAdapter() = default;

  engine::Event<> HideLiveOpsUi;             // the game needs the screen
  engine::Event<bool> AppPopupStateChanged;  // whether one of the game's lies over an event

  virtual void OpenStartScreen() = 0;
  virtual void CloseStartScreen() = 0;
  virtual void OpenLoadingScreen() = 0;
  virtual void ReadyToShowEvent() = 0;  // the present event can be played
  virtual void OpenAlertPopup(LiveOpsAlertPopupType type) = 0;
};

// Keeps a record of each type for every event. What was set is on the disk.
class ILiveOpsProgressCollection {
 public:
  using Id = std::variant<int, std::string>;  // events have numbers
  virtual ~ILiveOpsProgressCollection() = default;

  template <class T>
  std::optional<T> GetProgress(const Id& id) const {
    T record{};
    if (!Get(id, &record, engine::TypeOf<T>())) return std::nullopt;
    return record;
  }
  template <class T>
  std::vector<T> GetAll() const {
    std::vector<T> all;
    for (const Id& id : GetIds(engine::TypeOf<T>()))
      if (auto record = GetProgress<T>(id)) all.push_back(std::move(*record));
    return all;
  }
  template <class T>
  void SetProgress(const Id& id, const T& record) {
    Set(id, &record, engine::TypeOf<T>());
  }
  // False when there is none.
  template <class T>
  bool DeleteProgress(const Id& id) {
    return Delete({id}, engine::TypeOf<T>());
  }
  template <class T>
  bool DeleteAll() {
    return Delete(GetIds(engine::TypeOf<T>()), engine::TypeOf<T>());
  }

 protected:
  virtual bool Get(const Id& id, void* record, const engine::TypeInfo& type) const = 0;
  virtual std::vector<Id> GetIds(
      const engine::TypeInfo& type) const = 0;  // that have such a record
  virtual void Set(const Id& id, const void* record, const engine::TypeInfo& type) = 0;
  virtual bool Delete(const std::vector<Id>& ids, const engine::TypeInfo& type) = 0;
};

struct NotificationData {
  std::uint32_t Id = 0;
  std::string Title, Text;
  engine::DateTime TimeToShow;  // local
  int Priority = 0;
  bool Condition = true;  // it is wanted
};

class ILiveOpsNotificationAdapter {
 public:
  virtual ~ILiveOpsNotificationAdapter() = default;
  engine::Event<> NotificationsRequest;  // the player is leaving
  virtual void AddNotification(const std::vector<NotificationData>& notifications) = 0;
  void AddNotification(const NotificationData& one) { AddNotification(std::vector{one}); }
};

}  // namespace liveops
