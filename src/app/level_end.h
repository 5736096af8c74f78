#pragma once
#include <functional>
#include <memory>

#include "engine/scene/tween.h"
#include "puzzle/contract/level_meta_info.h"
#include "services/ads/lumo_ads_provider.h"

namespace app {

// What follows the end of a level. Won: the solved board is seen for a moment, then perhaps an
// advert, and the start screen with whatever the win has opened. Lost: the player chooses another
// level, or the same again.
class LevelEnd : public engine::Trackable {
 public:
  LevelEnd();
  ~LevelEnd() { Stop(); }

  void Won(puzzle::GameType type, puzzle::LevelDifficulty difficulty);
  void Lost(std::shared_ptr<const puzzle::ILevelMetaInfo> level);

 private:
  void CountWin() const;
  void ShowInterstitial();
  void OnInterstitialState(services::AdState state);
  void OfferAnotherLevel(const std::shared_ptr<const puzzle::ILevelMetaInfo>& level);
  void Stop();  // whatever was to come, doesn't

  engine::Tween _next;
};

}  // namespace app
