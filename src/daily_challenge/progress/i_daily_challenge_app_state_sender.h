#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "daily_challenge/contract/dc_level_info.h"
#include "engine/base/event.h"
#include "ui/contract/global_signals.h"
#include "ui/contract/status_bar_style.h"
#include "ui/kit/lumo_popup_data.h"

namespace core {
class IFallbackData;
}
namespace ui {
class IWindowsManager;
}

namespace daily_challenge {

// What the daily challenges hear of the game, and ask of it. Progress is 0 to 1. This class itself
// is a game that does nothing.
class IDailyChallengeAppStateSender {
 public:
  virtual ~IDailyChallengeAppStateSender() = default;

  using Date = engine::DateTime;

  engine::Event<const Date&, float, PlayClickSource> LevelStarted;  // with its progress until then
  engine::Event<const Date&, float> LevelProgressChanged;
  engine::Event<const Date&, float> LevelComplete;
  engine::Event<const Date&, float> LevelFailed;  // the progress until then; it begins anew
  engine::Event<bool> AppPopupStateChanged;  // whether one of the game's lies over the calendar
  engine::Event<> SessionChanged;            // a new session of the player has begun
  engine::Event<> CloseDailyUI;              // the game needs the screen

  virtual int SessionNumber() const { return 0; }
  // For events.
  virtual std::string UserLevel() const { return ""; }
  virtual std::string LevelId() const { return ""; }

  // Begins the level of a day, or goes on with it. A local one comes with the game.
  virtual void RequestLevelStart(const Date&, float /*progress*/, PlayClickSource,
                                 bool /*isLocal*/) {}
  // There is no level to begin; the alert says why.
  virtual void RequestLevelStartError(const Date&, const ui::LumoPopupData&,
                                      const std::shared_ptr<const core::IFallbackData>&,
                                      ui::IWindowsManager&) {}
  virtual void ShowLoadingScreen(std::function<void()> /*onClosed*/) {}
  virtual void CloseLoadingScreen() {}

  virtual void OnMonthProgressChanged(const Date& /*day*/, int /*completedDays*/) {}
  virtual void OnCompletedMonth(const Date& /*day*/) {}

  // The calendar's place among the game's own windows.
  virtual void CloseProjectUI() {}
  virtual void SetStatusBarState(ui::StatusBarStyle, bool /*isShown*/) {}
  virtual std::vector<ui::TabBarButtonType> GetTabBarButtons() const { return {}; }
  virtual void OnTabBarClick(ui::TabBarButtonType) {}
  virtual void OnBackEscape() {}
};

}  // namespace daily_challenge
