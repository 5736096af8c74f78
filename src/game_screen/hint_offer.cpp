/*
 * Stops the level, asks for a rewarded hint and lets the level go on when the reward has ended or
 * failed. The callback shares ownership of the played level, so hints can be credited even after
 * the window has left it.
 */
#include "game_screen/hint_offer.h"

#include "core/container/project_context.h"
#include "game_screen/game_window_controller.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "services/ads/i_rewarded_manager.h"

namespace game_screen {

using services::RewardedState;

// What one request remembers between the states that its callback is told of, one after the other.
struct HintOffer::Offer {
  std::shared_ptr<puzzle::PlayedLevel> Level;
  bool IsAdShown = false, IsFree = false;
};

void HintOffer::Begin() {
  _window.Interrupt();
  _window.SetBoardPaused(true);
  const auto onState = [self = engine::Ref(this),
                        offer = std::make_shared<Offer>(_window.LevelController()->Level())](
                           RewardedState state, const services::RewardedAdditionalData& data) {
    const bool isPlayed = self && self->_window.LevelController();
    if (state == RewardedState::ShownAd) offer->IsAdShown = true;
    if (state == RewardedState::CompletedAd) {
      offer->IsFree = data.IsFreeAfter;
      const puzzle::PlayedLevel& level = *offer->Level;
      // Credited to the level's own data, so 0 hints and a Count of 1 make 1. With no level in the
      // window, the new count is saved right here.
      level.Data->SetHintsCount(level.Data->HintsCount() + data.Count);
      if (!isPlayed)
        puzzle::LevelControllerBase::SaveCurrentState(level, core::Service<puzzle::ISaveManager>());
      puzzle::SudokuAnalytics::SendHintAdd(*level.Model, ToGameType(level.Meta.get()),
                                           offer->IsAdShown);
    }
    // An error ends it too, or the level would stay interrupted.
    const bool isOver = state == RewardedState::FinallyDone || state == RewardedState::Error;
    if (isOver && isPlayed) self->End(offer->IsFree);
  };
  core::Service<services::IRewardedManager>().GetReward(services::AdsPlacements::GameHintRewarded,
                                                        onState);
}

void HintOffer::End(bool isFree) {
  _window.GoOn();
  _window.SetBoardPaused(false);
  // What cost nothing but the tap is there with the same tap.
  if (isFree) _window.LevelController()->BoardController().GiveHint();
}

}  // namespace game_screen
