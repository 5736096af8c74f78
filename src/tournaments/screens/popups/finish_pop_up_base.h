#pragma once
#include "engine/ui/controls/button.h"
#include "tournaments/league/i_tournaments_windows.h"
#include "tournaments/league/tournaments_analytics.h"
#include "ui/windows/windows.h"

namespace tournaments {

struct TournamentAwardPopUpSettings : TournamentUISettings {
  std::string MedalId;  // the resource with the picture of a trophy, if it shows one
};

// Base of pop-ups that tell one thing of a tournament, with one button.
class FinishPopUpBase : public ui::AbstractWindowViewController,
                        public ui::IOpen<TournamentAwardPopUpSettings> {
 public:
  void Open(TournamentAwardPopUpSettings settings) override;

 protected:
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void AfterHide() override;

  virtual TournamentsAnalytics::PopupType AnalyticsPopUpType() const = 0;
  const TournamentAwardPopUpSettings& Settings() const { return _settings; }

 private:
  engine::Ref<engine::Button> _actionButton;
  TournamentAwardPopUpSettings _settings;
  std::string _name;  // of the tournament, in reports

 public:
  using Described = engine::Extends<AbstractWindowViewController, &FinishPopUpBase::_actionButton>;
};

// Whoever has opened a pop-up hears once that it has gone, when the windows have come to rest.
void TellClosed(std::function<void()>& onClose);

}  // namespace tournaments
