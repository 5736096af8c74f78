#pragma once
#include "awards/contract/award.h"
#include "tournaments/league/tournaments_awards_controller.h"
#include "tournaments/league/tournaments_backend_controller.h"
#include "tournaments/league/tournaments_event_controller.h"
#include "tournaments/league/tournaments_ui_controller.h"

namespace tournaments {

// Tournaments: the player wins games, the service tells his place among others, and after a week
// the first places win a trophy.
class TournamentsController : public engine::Trackable {
 public:
  explicit TournamentsController(const TournamentsInitializationData& data);
  static TournamentsController& Instance();  // for what is seen only while there is one
  void Initialize();  // once; whoever wants to hear of anything adds himself before

  engine::Event<> TournamentUpdated;  // to none, too
  engine::Event<> UserChanged;        // another player, or none
  engine::Event<const awards::AwardEvent&> ApplyReward;
  // By the tournament's id. The player has points in it; and then his place, from 0.
  engine::Event<const std::string&> OnBecameTournamentParticipant;
  engine::Event<const std::string&, int> OnTournamentFinished;

  TournamentEvent* CurrentTournament() const { return Events.CurrentTournament(); }  // or null

  const TournamentsInitializationData Data;
  TimeStampController TimeStamp;
  TournamentsResourceLoader Resources;
  TournamentsAwardsController Awards;
  TournamentsBackendController Backend;
  TournamentsEventController Events;
  TournamentsUiController Ui;
};

}  // namespace tournaments
