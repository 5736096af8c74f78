/*
 * Declares a pop-up that opens at a given page and hands its base class the pages to slide
 * through. Described names the page templates, and Open turns them into the list that Listed
 * returns.
 */
#pragma once
#include "ui/kit/slided_pop_up_vc.h"

namespace daily_challenge {

struct DailyChallengeTutorialSettings {
  // Counts from 0, as Open numbers the pages.
  int CurrentPage = 0;
};

// Tells what the calendar, its cages and its cups are about.
class DailyChallengeTutorialWindow : public ui::SlidedPopUp,
                                     public ui::IOpen<DailyChallengeTutorialSettings> {
 public:
  std::string ScreenId() const override { return "dc_tutorial"; }
  void Open(DailyChallengeTutorialSettings settings) override;
  static DailyChallengeTutorialSettings Example() { return {}; }

 private:
  // A reference to the member itself, so its contents change with the next Open.
  const ui::PagesSettings& Listed() const override { return _listed; }
  void ShowLogic(ui::Action onComplete) override;
  void OnFirstPageEscape() override { ClosePopUp(); }
  void RequestButtonSound() override;

  std::vector<engine::TemplateRef> pages;
  engine::TemplateRef starsPage;  // where months have stars
  // Derived by Open, and therefore not named in Described.
  ui::PagesSettings _listed;

 public:
  using Described = engine::Extends<SlidedPopUp, &DailyChallengeTutorialWindow::pages,
                                    &DailyChallengeTutorialWindow::starsPage>;
};
inline const bool DailyChallengeTutorialWindowKnown = engine::Know<DailyChallengeTutorialWindow>();

}  // namespace daily_challenge
