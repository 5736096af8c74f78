/*
 * Gives three one-button pop-ups their screen id and report type, while FinishPopUpBase does the
 * opening, reporting and closing. The calibration one may change its description when it is
 * initialised, and the award one also drives a page with a trophy. The inline constants run
 * engine::Know once per class, however many sources include the header.
 */
#pragma once
#include "engine/ui/graphics/text.h"
#include "tournaments/screens/popups/finish_pop_up_base.h"
#include "tournaments/screens/popups/tournaments_award_page_view.h"

namespace tournaments {

// The player's place is known.
class TournamentsCalibrationFinishedPopUpVc : public FinishPopUpBase {
 public:
  std::string ScreenId() const override { return "tournaments_calibration_finished_pop_up"; }

 private:
  void OnInit() override;
  TournamentsAnalytics::PopupType AnalyticsPopUpType() const override {
    return TournamentsAnalytics::PopupType::tr_event_calibration;
  }

  // Without this text, or when CalibrationFinishKey is empty, OnInit sets no key.
  engine::OptionalRef<engine::Text> _description;

 public:
  using Described =
      engine::Extends<FinishPopUpBase, &TournamentsCalibrationFinishedPopUpVc::_description>;
};
inline const bool TournamentsCalibrationFinishedPopUpVcKnown =
    engine::Know<TournamentsCalibrationFinishedPopUpVc>();

// The tournament is over, and the player has no trophy.
class TournamentsNextTimePopUpVc : public FinishPopUpBase {
 public:
  std::string ScreenId() const override { return "tournaments_tournament_next_time_pop_up"; }

 private:
  TournamentsAnalytics::PopupType AnalyticsPopUpType() const override {
    return TournamentsAnalytics::PopupType::tr_event_next_time;
  }

 public:
  using Described = engine::Extends<FinishPopUpBase>;
};
inline const bool TournamentsNextTimePopUpVcKnown = engine::Know<TournamentsNextTimePopUpVc>();

// It is over, and he has won one.
class TournamentsFinishedWithAward : public FinishPopUpBase {
 public:
  std::string ScreenId() const override { return "tournaments_finish_award"; }

 private:
  void ShowLogic(ui::Action onComplete) override;
  // Clears medalView before the base passes on the callback, and only if the pop-up is no longer
  // shown.
  void AfterHide() override;
  // TournamentsFinishedWithAwards reports the same type, so the type alone does not tell one
  // trophy from several.
  TournamentsAnalytics::PopupType AnalyticsPopUpType() const override {
    return TournamentsAnalytics::PopupType::tr_event_reward;
  }

  engine::Ref<TournamentsAwardPageView> medalView;

 public:
  using Described = engine::Extends<FinishPopUpBase, &TournamentsFinishedWithAward::medalView>;
};
inline const bool TournamentsFinishedWithAwardKnown = engine::Know<TournamentsFinishedWithAward>();

}  // namespace tournaments
