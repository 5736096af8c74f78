#include "tournaments/league/tournaments_controller.h"

#include "core/container/project_context.h"

namespace tournaments {

TournamentsController::TournamentsController(const TournamentsInitializationData& data)
    : Data(data),
      Resources(Data),
      Awards(*this),
      Backend(Data, TimeStamp),
      Events(*this),
      Ui(*this) {}

TournamentsController& TournamentsController::Instance() {
  return core::Service<TournamentsController>();
}

// The player may be logged in at once, so the others listen already.
void TournamentsController::Initialize() {
  Events.Initialize();
  Backend.Initialize();
}

}  // namespace tournaments
