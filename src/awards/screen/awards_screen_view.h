/*
 * Declares the view of the awards screen with its tab buttons and its ring of months. The
 * controller reaches pages, buttons and toast through the view's accessors and tells it which tab
 * to show; the view passes that on to its parts. Parts held by an OptionalRef may be absent from a
 * layout and are checked before use.
 */
#pragma once
#include "awards/screen/awards_tab.h"
#include "awards/screen/awards_tabs_viewer.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/controls/base_window_view.h"
#include "ui/controls/stitch_ring.h"
#include "ui/kit/toast_controller.h"

namespace awards {

// Leads to a page. Its badge counts what the player has not looked at there.
class AwardsTabButton : public engine::Button {
 public:
  // Changes only the look: the mark, the paint and the weight of the label. The page itself is
  // changed by ShowTab.
  void SetChosen(bool isChosen);
  // A count of zero or less hides the badge.
  void SetBadge(int count);

 private:
  engine::Ref<engine::Node> _mark;
  engine::Ref<engine::Text> _label, _badge;
  engine::OptionalRef<engine::Graphic> _icon;

 public:
  using Described = engine::Extends<Button, &AwardsTabButton::_mark, &AwardsTabButton::_label,
                                    &AwardsTabButton::_badge, &AwardsTabButton::_icon>;
};
// Runs Know once as the program starts; an inline variable is one object however many sources
// include it.
inline const bool AwardsTabButtonKnown = engine::Know<AwardsTabButton>();

// The cups of a year: a stitch for each month, in the tint of the cup that was won.
class AwardsRing : public engine::Component {
 public:
  // Redraws all twelve stitches, so nothing is left of the year shown before. Only accepted cups
  // are coloured and counted.
  void Show(const std::vector<AwardChallenge>& cups);

 private:
  engine::Ref<ui::StitchRing> _ring;
  engine::Ref<engine::Text> _count;
  // A month beyond its end is neither coloured nor counted.
  std::vector<engine::Paint> tints;  // from January to December

 public:
  using Described = engine::Fields<&AwardsRing::_ring, &AwardsRing::_count, &AwardsRing::tints>;
};
inline const bool AwardsRingKnown = engine::Know<AwardsRing>();

class AwardsScreenView : public ui::BaseWindowView {
 public:
  void Init() override;
  // Virtual because the tablet's view sets its widths before this and the height of its island
  // after it.
  virtual void ShowTab(AwardsTabType tab, bool animated);
  // Hides both pages, since a pull may have brought out the second one.
  void HideTabs();
  void ShowBadges();

  AwardsTabAbstract& Page(AwardsTabType tab) const;
  AwardsTabButton& TabButton(AwardsTabType tab) const;
  // Null where pages can't be pulled.
  AwardsTabsViewer* Viewer() const {
    // ShowTab turns the viewer on or off, so the answer can change from one call of it to the
    // next.
    return _viewer && _viewer->IsEnabled() ? _viewer.Get() : nullptr;
  }
  AwardsTabChallenges& Challenges() const { return *_challengesPage; }
  ui::ToastController& Toast() const { return *_toast; }
  // Where there are both, one of them leads back.
  void ShowBackButton(bool isBackButtonType) const;
  engine::Button& BackButton() const { return *_backButton; }
  // Null in a layout without it.
  engine::Button* DoneButton() const { return _doneButton.Get(); }

 private:
  engine::Ref<engine::Button> _backButton;
  engine::OptionalRef<engine::Button> _doneButton;
  engine::Ref<engine::Node> _tabs;
  engine::Ref<AwardsTabButton> _challengesTab, _eventsTab;
  engine::Ref<AwardsTabChallenges> _challengesPage;
  engine::Ref<AwardsTabEvents> _eventsPage;
  // Without it ShowTab hides one page and shows the other.
  engine::OptionalRef<AwardsTabsViewer> _viewer;
  // Seen only beside the cups; ShowTab hides it for events.
  engine::OptionalRef<AwardsRing> _cupsRing;
  engine::Ref<ui::ToastController> _toast;

 public:
  using Described = engine::Extends<
      BaseWindowView, &AwardsScreenView::_backButton, &AwardsScreenView::_doneButton,
      &AwardsScreenView::_tabs, &AwardsScreenView::_challengesTab, &AwardsScreenView::_eventsTab,
      &AwardsScreenView::_challengesPage, &AwardsScreenView::_eventsPage,
      &AwardsScreenView::_viewer, &AwardsScreenView::_cupsRing, &AwardsScreenView::_toast>;
};
inline const bool AwardsScreenViewKnown = engine::Know<AwardsScreenView>();

}  // namespace awards
