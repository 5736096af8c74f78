/*
 * Declares the window that announces the statistics, and what it is given. Open() only keeps the
 * settings; their callback runs later, when the player taps the button that leads to the
 * statistics.
 */
#pragma once
#include "ui/windows/windows.h"

namespace stats {

struct StatsWhatsNewPopupSettings {
  // It may stay empty. What it captures must still be there when the button is tapped.
  std::function<void()> CallbackBeforeOpenStats = {};
};

// Tells a player that there are statistics, for whoever wants to announce them.
class StatsWhatsNewPopupVc : public ui::AbstractWindowViewController,
                             public ui::IOpen<StatsWhatsNewPopupSettings> {
 public:
  std::string ScreenId() const override { return "stats_whats_new"; }
  void Open(StatsWhatsNewPopupSettings settings) override { _settings = std::move(settings); }

 private:
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void OpenStats();

  StatsWhatsNewPopupSettings _settings;
  engine::Ref<engine::Button> _buttonStats, _buttonClose;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &StatsWhatsNewPopupVc::_buttonStats,
                      &StatsWhatsNewPopupVc::_buttonClose>;
};
inline const bool StatsWhatsNewPopupVcKnown = engine::Know<StatsWhatsNewPopupVc>();

}  // namespace stats
