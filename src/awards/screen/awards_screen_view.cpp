/*
 * Shows one of two pages, cups or awards of events, and keeps the tab buttons, the badges and the
 * ring of the year in step with it. Where pages can be pulled, the viewer moves them and neither
 * is hidden; elsewhere ShowTab hides the other one. The ring follows the cups page: a new year
 * there fetches that year's cups and redraws the stitches.
 */
#include "awards/screen/awards_screen_view.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "ui/localization/localized.h"

namespace awards {

using engine::Paint;

void AwardsTabButton::SetChosen(bool isChosen) {
  _mark->SetActive(isChosen);
  const Paint paint = Paint::Named(isChosen ? "accent" : "inkSoft");
  _label->SetPaint(paint);
  _label->SetWeight(isChosen ? 800 : 600);
  if (_icon) _icon->SetPaint(paint);
}

void AwardsTabButton::SetBadge(int count) {
  _badge->SetText(ui::Localized(count));
  _badge->Owner().SetActive(count > 0);
}

void AwardsRing::Show(const std::vector<AwardChallenge>& cups) {
  // An accepted cup of March colours stitches[2]. A Month of 0 becomes a huge index in the cast
  // and is dropped by the check against tints, which must have no more than these 12 places.
  std::vector<Paint> stitches(12, Paint::Named("line"));
  int won = 0;
  for (const AwardChallenge& cup : cups)
    if (const auto month = static_cast<std::size_t>(cup.Month - 1);
        cup.state == AwardState::Accepted && month < tints.size()) {
      stitches[month] = tints[month];
      ++won;
    }
  _ring->SetStitches(std::move(stitches));
  _count->SetText(ui::Localized(won));
}

void AwardsScreenView::Init() {
  BaseWindowView::Init();
  // The ring is optional; the handler uses it unchecked because it is added only where there is
  // one.
  if (_cupsRing)
    _challengesPage->YearChanged.Add(
        this, [this](int year) { _cupsRing->Show(_challengesPage->CupsOf(year)); });
}

AwardsTabAbstract& AwardsScreenView::Page(AwardsTabType tab) const {
  if (tab == AwardsTabType::Events) return *_eventsPage;
  return *_challengesPage;
}

AwardsTabButton& AwardsScreenView::TabButton(AwardsTabType tab) const {
  return tab == AwardsTabType::Events ? *_eventsTab : *_challengesTab;
}

// Pages that are pulled stay where they are, beside the one that is seen.
void AwardsScreenView::ShowTab(AwardsTabType tab, bool animated) {
  const auto& manager = core::Service<AwardsManager>();
  const bool hasTabs = manager.GetAllTabs().size() > 1;
  _tabs->SetActive(hasTabs);
  // This has to come before Viewer() is asked, which gives null for a disabled viewer. With one
  // tab, or with swipes off, the pages are therefore swapped and not slid.
  if (_viewer) _viewer->SetEnabled(hasTabs && manager.Settings().EnabledSwipes);
  AwardsTabsViewer* viewer = Viewer();
  for (const auto other : {AwardsTabType::Challenges, AwardsTabType::Events}) {
    TabButton(other).SetChosen(other == tab);
    if (other != tab && !viewer) Page(other).OnHide();
  }
  // The page fades in only where no viewer slides it into place.
  Page(tab).OnShow(animated && !viewer);
  if (viewer) viewer->SetPage(tab == AwardsTabType::Events, animated);
  if (_cupsRing) _cupsRing->Owner().SetActive(tab == AwardsTabType::Challenges);
}

void AwardsScreenView::ShowBackButton(bool isBackButtonType) const {
  // Without "Done" the back button is the only way out here, so it is left as it is.
  if (!_doneButton) return;
  _backButton->Owner().SetActive(isBackButtonType);
  _doneButton->Owner().SetActive(!isBackButtonType);
}

void AwardsScreenView::HideTabs() {
  _challengesPage->OnHide();
  _eventsPage->OnHide();
}

void AwardsScreenView::ShowBadges() {
  const auto& manager = core::Service<AwardsManager>();
  for (const auto tab : {AwardsTabType::Challenges, AwardsTabType::Events})
    TabButton(tab).SetBadge(manager.GetUnwatchedCountByTab(tab));
}

}  // namespace awards
