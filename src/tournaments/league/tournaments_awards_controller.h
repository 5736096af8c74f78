#pragma once
#include <functional>

#include "engine/draw/pictures/sprite.h"
#include "tournaments/league/achievement_info.h"

namespace tournaments {

class TournamentsController;

// The player's trophies, and their pictures.
class TournamentsAwardsController : public engine::Trackable {
 public:
  explicit TournamentsAwardsController(TournamentsController& controller)
      : _controller(controller) {}

  // They are his from now on. One without a picture is none.
  void ApplyAchievements(const std::vector<AchievementInfo>& achievements);

  // The resource with the picture of a trophy; empty when there is none.
  std::string GetMedalResourceId(const std::string& tolmId, TrophyType medal,
                                 LeaderboardType type) const;
  std::string GetMedalResourceId(const AchievementInfo& achievement) const {
    return GetMedalResourceId(achievement.tolm_id, achievement.medal, achievement.type);
  }
  // Answers at once when it is there; not at all when it can't be had.
  void LoadMedalSprite(const std::string& resourceId,
                       std::function<void(const engine::Sprite&)> onLoaded);
  // Whoever has points may win: the pictures are there before he does.
  void TryLoadTrophyAssets(const TournamentResponse& tournament);

 private:
  TournamentsController& _controller;
};

}  // namespace tournaments
