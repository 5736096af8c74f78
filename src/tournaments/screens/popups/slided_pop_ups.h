#pragma once
#include "tournaments/league/i_tournaments_windows.h"
#include "tournaments/league/tournaments_analytics.h"
#include "ui/kit/slided_pop_up_vc.h"

namespace tournaments {

struct TournamentWithStepsSettings : ui::PagesSettings, TournamentUISettings {
  std::vector<std::string> Medals;  // of pages with trophies: the resource with the picture of each
};

// Base of pop-ups that tell something of a tournament on several pages.
class TournamentsSlidedPopUpVcBase : public ui::SlidedPopUpVc<TournamentWithStepsSettings> {
 protected:
  void OnOpen() override;
  void ShowLogic(ui::Action onComplete) override;
  void SendOnBoardingStep(int stepNumber, int fromPage) override;
  void AfterHide() override;

  virtual TournamentsAnalytics::PopupType AnalyticsPopUpType() const = 0;
  void Report(TournamentsAnalytics::CloseAction action, std::optional<int> page = {}) const;
  const std::string& TournamentName() const { return _name; }

 private:
  std::string _name;  // of the tournament, in reports
  std::function<void()> _onClose;

 public:
  using Described = engine::Extends<SlidedPopUpVc>;
};

// How tournaments are played.
class TournamentsTutorialPopUpVc : public TournamentsSlidedPopUpVcBase {
 public:
  std::string ScreenId() const override { return "tournaments_tutorial_popup"; }

 private:
  void OnOpen() override;
  void SendOnBoardingStep(int stepNumber, int fromPage) override;
  void ClosePopUp() override;
  TournamentsAnalytics::PopupType AnalyticsPopUpType() const override {
    return TournamentsAnalytics::PopupType::tr_onboarding;
  }

 public:
  using Described = engine::Extends<TournamentsSlidedPopUpVcBase>;
};
inline const bool TournamentsTutorialPopUpVcKnown = engine::Know<TournamentsTutorialPopUpVc>();

// The tournament is over, and the player has won several trophies: a page for each.
class TournamentsFinishedWithAwards : public TournamentsSlidedPopUpVcBase {
 public:
  std::string ScreenId() const override { return "tournaments_finish_awards"; }

 private:
  void OnOpen() override;
  void ShowLogic(ui::Action onComplete) override;
  void ClosePopUp() override;
  void AfterHide() override;
  TournamentsAnalytics::PopupType AnalyticsPopUpType() const override {
    return TournamentsAnalytics::PopupType::tr_event_reward;
  }

 public:
  using Described = engine::Extends<TournamentsSlidedPopUpVcBase>;
};
inline const bool TournamentsFinishedWithAwardsKnown =
    engine::Know<TournamentsFinishedWithAwards>();

}  // namespace tournaments
