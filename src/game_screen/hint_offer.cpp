#include "game_screen/hint_offer.h"

#include "core/container/project_context.h"
#include "game_screen/game_window_controller.h"
#include "puzzle/analytics/sudoku_analytics.h"

namespace game_screen {

using services::RewardedState;

void HintOffer::Begin() {
  _level = _window.LevelController()->Level();
  _isAdShown = _isEarned = false;
  _window.Interrupt();
  _window.SetBoardPaused(true);
  core::Service<services::IRewardedManager>().GetReward(
      services::AdsPlacements::GameHintRewarded,
      [self = engine::Ref(this)](RewardedState state, int count) {
        if (self) self->OnState(state, count);
      });
}

void HintOffer::OnState(RewardedState state, int count) {
  if (!_level) return;
  if (state == RewardedState::ShownAd) _isAdShown = true;
  if (state == RewardedState::CompletedAd) {
    _isEarned = true;
    puzzle::LevelData& data = *_level->Data;
    data.SetHintsCount(data.HintsCount() + count);
    if (!_window.LevelController())
      puzzle::LevelControllerBase::SaveCurrentState(*_level, core::Service<puzzle::ISaveManager>());
    puzzle::SudokuAnalytics::SendHintAdd(*_level->Model, ToGameType(_level->Meta.get()),
                                         _isAdShown);
  }
  if (state == RewardedState::FinallyDone || state == RewardedState::Error) End();
}

void HintOffer::End() {
  _level = nullptr;
  if (!_window.LevelController()) return;
  _window.GoOn();
  _window.SetBoardPaused(false);
  // What cost nothing but the tap is there with the same tap.
  if (_isEarned && !_isAdShown) _window.LevelController()->BoardController().GiveHint();
}

}  // namespace game_screen
