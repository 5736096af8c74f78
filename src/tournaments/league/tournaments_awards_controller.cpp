/*
 * Hands won trophies over as awards and finds the pictures for them. GetMedalResourceId decides
 * which picture belongs to a trophy, both for awards and for loading ahead, so the two agree.
 * Awards leave through the controller's ApplyReward event, and pictures come from its sprite
 * service.
 */
#include "tournaments/league/tournaments_awards_controller.h"

#include "awards/pictures/i_sprite_service.h"
#include "core/util/time_extensions.h"
#include "tournaments/league/tournaments_controller.h"

namespace tournaments {
namespace {

// The award is entered as accepted and collected, so it starts out as one the player already has.
awards::AwardEvent CreateAward(const AchievementInfo& achievement, const std::string& resourceId) {
  awards::AwardEvent award;
  award.id = achievement.id;
  award.award_type = awards::AwardType::Event;
  award.localization_key = "tournaments_award_key";
  award.received_timestamp = core::ToSecondsPrecision(achievement.claimed_date);
  award.state = awards::AwardState::Accepted;
  award.resource_id = resourceId;
  award.EventState = awards::AwardEventState::Collected;
  award.EventType = awards::AwardEventType::Tournaments;
  return award;
}

}  // namespace

void TournamentsAwardsController::ApplyAchievements(
    const std::vector<AchievementInfo>& achievements) {
  // A trophy is passed over if its medal is None or no resource is found for it; the others still
  // go through.
  for (const AchievementInfo& achievement : achievements)
    if (const std::string id = GetMedalResourceId(achievement);
        achievement.medal != TrophyType::None && !id.empty())
      _controller.ApplyReward.Raise(CreateAward(achievement, id));
}

std::string TournamentsAwardsController::GetMedalResourceId(const std::string& tolmId,
                                                            TrophyType medal,
                                                            LeaderboardType type) const {
  // An id that came with the trophy goes first; the settings are asked by medal and list only when
  // it is empty.
  return tolmId.empty() ? _controller.Data.Settings.GetAwardSpriteByType(medal, type) : tolmId;
}

void TournamentsAwardsController::LoadMedalSprite(
    const std::string& resourceId, std::function<void(const engine::Sprite&)> onLoaded) {
  _controller.Data.Sprites.ProvideTolmSprite(resourceId, std::move(onLoaded), {});
}

void TournamentsAwardsController::TryLoadTrophyAssets(const TournamentResponse& tournament) {
  // Pending scores count too: with 0 points at the service and 120 pending, loading starts. The
  // checks look at the current tournament, while the trophies come from the reply passed in.
  const TournamentEvent* current = _controller.CurrentTournament();
  if (!current || current->IsSilent() || current->LocalTotalScore() < 1 || !tournament.info ||
      !tournament.info->trophies)
    return;
  for (const TournamentTrophyResponse& trophy : *tournament.info->trophies)
    _controller.Data.Sprites.CacheTolmSprite(GetMedalResourceId(
        trophy.tolm, ParseTrophyType(trophy.medal), ParseLeaderboardType(trophy.type)));
}

}  // namespace tournaments
