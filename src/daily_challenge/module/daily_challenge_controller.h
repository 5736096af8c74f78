#pragma once
#include <optional>

#include "daily_challenge/content/daily_challenge_cache_manager.h"
#include "daily_challenge/progress/daily_challenge_calendar_data_controller.h"
#include "daily_challenge/progress/i_daily_challenge_app_state_sender.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"
#include "engine/scene/template_component.h"
#include "ui/windows/windows_manager.h"

namespace daily_challenge {

// Holds the daily challenges together: what the game reports of a day's level becomes progress, and
// the game hears what became of the month. It knows when another day begins, and opens the module's
// windows. Stands on a node that outlives the scenes.
class DailyChallengeController : public engine::Component, public IDailyChallengeController {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    const DailyChallengeSettings& Settings;
    DailyChallengeDataController& Progress;
    DailyChallengeCalendarDataController& Calendar;
    const DailyChallengeCacheManager& Cache;
    IDailyChallengeAppStateSender& Game;
    ui::WindowsManager& Windows;  // the module's own
  };
  void Initialize(const Services& services);

  void OpenCalendar(ShowCalendarPlacement placement, bool resetSelectedMonth) override;
  void OpenCalendar(ShowCalendarPlacement placement, const engine::DateTime& openMonth) override;
  // After a win: the solved board lies there, and flies to its day.
  void OpenCalendar(const engine::Rect& quilt, ShowCalendarPlacement placement);
  void OpenTutorial(int page) override;
  void RequestLevelStart(const engine::DateTime& day, PlayClickSource source) override;
  // Days that have come and are yet to be solved; the first days of full months.
  int GetAvailableDays() const { return _services ? _services->Progress.GetAvailableDays() : 0; }
  std::vector<engine::DateTime> GetCompletedMonthsDates() const {
    return _services ? _services->Progress.GetCompletedMonthsDates()
                     : std::vector<engine::DateTime>();
  }
  void DisableAutorotation() override;
  void EnableAutorotation() override;

  void OnUpdate() override;
  double SecondsUntilDue() const override;

 private:
  void ListenToProgress();
  void ListenToGame();
  void OnQpkDownloaded(const std::string& monthKey);
  void OnLevelStarted(const engine::DateTime& day, float progress, PlayClickSource source);
  void OnProgress(const engine::DateTime& day, float progress);
  void ShowCalendar(ShowCalendarPlacement placement, std::optional<engine::Rect> quilt);
  void OnWindowOpened(ui::IWindowController* window);
  engine::Routine ShowTutorialOnce();

  std::optional<Services> _services;
  engine::DateTime _today;

 public:
  using Described = engine::Fields<>;
};
inline const bool DailyChallengeControllerKnown = engine::Know<DailyChallengeController>();

}  // namespace daily_challenge
