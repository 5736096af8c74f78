#include "tournaments/league/tournaments_controller.h"

namespace tournaments {

TournamentsController::TournamentsController(const TournamentsInitializationData& data)
    : Data(data),
      Resources(Data),
      Awards(*this),
      Backend(Data, TimeStamp),
      Events(*this),
      Ui(*this) {}

// The player may be logged in at once, so the others listen already.
void TournamentsController::Initialize() {
  Events.Initialize();
  Backend.Initialize();
}

}  // namespace tournaments
