#pragma once
#include "engine/scene/template.h"
#include "stats/screens/win/stats_win_screen_widget.h"
#include "ui/windows/windows.h"

namespace stats {

// For developers: every sentence that the win screen can say, as it is seen there.
class StatsDebugWidgetsScreenVc : public ui::AbstractWindowViewController {
 public:
  std::string ScreenId() const override { return "stats_dev_win_screen"; }

 private:
  void AfterShow() override;
  void OnSubscribe() override { BackBy(_backButton); }

  engine::TemplateRef _widgetTemplate;
  engine::Ref<engine::Node> _cards;
  engine::Ref<engine::Button> _backButton;
  std::vector<StatsWinScreenWidget*> _widgets;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &StatsDebugWidgetsScreenVc::_widgetTemplate,
                      &StatsDebugWidgetsScreenVc::_cards, &StatsDebugWidgetsScreenVc::_backButton>;
};
inline const bool StatsDebugWidgetsScreenVcKnown = engine::Know<StatsDebugWidgetsScreenVc>();

}  // namespace stats
