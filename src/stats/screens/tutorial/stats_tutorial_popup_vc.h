/*
 * Declares the tutorial window and the settings that it opens with. The settings carry the pages
 * and the place that its reports name. _page and _amount are set anew at each opening and read by
 * the later steps.
 */
#pragma once
#include "stats/collector/stats_types.h"
#include "ui/kit/slided_pop_up_vc.h"

namespace stats {

struct StatsTutorialPopupSettings : ui::PagesSettings {
  // Of() replaces this with the place it is given.
  StatsTutorialPlacement Placement = StatsTutorialPlacement::statistics_main;

  static StatsTutorialPopupSettings Of(StatsTutorialPlacement placement);
};

// Tells on a few pages how the statistics are read.
class StatsTutorialPopupVc : public ui::SlidedPopUpVc<StatsTutorialPopupSettings> {
 public:
  static StatsTutorialPopupSettings Example() {
    return StatsTutorialPopupSettings::Of(StatsTutorialPlacement::statistics_main);
  }

 private:
  std::string ScreenId() const override { return "stats_tutorial"; }
  void OnOpen() override;
  void OnSubscribe() override;
  void RequestButtonSound() override { engine::Selectable::PlaySound("stats_click"); }
  void SendOnBoardingStep(int page, int before) override;
  void ClosePopUp() override;

  // Counts from 1, as the pages made by Of() do; the back key and the reports rely on that.
  int _page = 1;
  int _amount = 0;  // how often it was opened

 public:
  using Described = engine::Extends<SlidedPopUpVc>;
};
inline const bool StatsTutorialPopupVcKnown = engine::Know<StatsTutorialPopupVc>();

}  // namespace stats
