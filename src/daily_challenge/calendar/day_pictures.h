#pragma once
#include <map>
#include <vector>

#include "daily_challenge/calendar/i_daily_challenge_level_preview_provider.h"
#include "engine/base/event.h"

namespace daily_challenge {

// The pictures of the solved days that are in sight. The game is asked for each as it comes, and
// it is let go when its day leaves.
class DayPictures : public engine::Trackable {
 public:
  explicit DayPictures(IDailyChallengeLevelPreviewProvider& game) : _game(game) {}

  engine::Event<> Arrived;  // one that was waited for

  void Show(const std::vector<engine::DateTime>& days);  // these, and no others
  // Empty as long as there is none.
  engine::Sprite Of(const engine::DateTime& day) const;
  IDailyChallengeLevelPreviewProvider& Game() const { return _game; }

 private:
  void Take(const engine::DateTime& day, const engine::Sprite& picture);

  IDailyChallengeLevelPreviewProvider& _game;
  std::map<engine::DateTime, engine::Sprite> _pictures;
};

}  // namespace daily_challenge
