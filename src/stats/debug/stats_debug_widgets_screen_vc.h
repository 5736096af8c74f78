/*
 * A window for developers that lists sentences as cards. Its cards are made at run time from a
 * template below the _cards node, and the text of a trend goes straight into a card's text
 * element. The back button is tied to the window when it subscribes.
 */
#pragma once
#include "engine/scene/template.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/windows/windows.h"

namespace stats {

// A sentence as it stands below the title of the win screen.
class StatsWinScreenWidget : public engine::Component {
 public:
  void DebugSetup(const std::string& trend) { _trendText->SetText(trend); }

 private:
  engine::Ref<engine::Text> _trendText;

 public:
  using Described = engine::Fields<&StatsWinScreenWidget::_trendText>;
};
inline const bool StatsWinScreenWidgetKnown = engine::Know<StatsWinScreenWidget>();

// For developers: every sentence that the win screen can say.
class StatsDebugWidgetsScreenVc : public ui::AbstractWindowViewController {
 public:
  std::string ScreenId() const override { return "stats_dev_win_screen"; }

 private:
  void AfterShow() override;
  void OnSubscribe() override { BackBy(_backButton); }

  engine::TemplateRef _widgetTemplate;
  engine::Ref<engine::Node> _cards;
  engine::Ref<engine::Button> _backButton;
  // Plain pointers to cards made in AfterShow. They are left out of Described, as they come from
  // the template at run time.
  std::vector<StatsWinScreenWidget*> _widgets;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &StatsDebugWidgetsScreenVc::_widgetTemplate,
                      &StatsDebugWidgetsScreenVc::_cards, &StatsDebugWidgetsScreenVc::_backButton>;
};
inline const bool StatsDebugWidgetsScreenVcKnown = engine::Know<StatsDebugWidgetsScreenVc>();

}  // namespace stats
