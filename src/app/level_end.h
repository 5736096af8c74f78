#pragma once
#include <functional>

#include "engine/base/ref.h"
#include "game_screen/game_window_settings.h"
#include "menus/contract/win_screen.h"
#include "services/ads/i_rewarded_manager.h"
#include "services/ads/lumo_ads_provider.h"

namespace app {

// What follows the end of a level. Won: the solved board is seen for a moment, then perhaps an
// advert, then the win screen, and over it whatever else there is to say. Lost: perhaps a second
// chance, else another level, or the same again. Whatever is still to come ends with it.
class LevelEnd : public engine::Trackable {
 public:
  ~LevelEnd() override;

  void Won(menus::WinScreenSettings win, std::function<engine::Rect()> closeBoard);
  void Lost(game_screen::GameOverSettings lost);

 private:
  void ShowInterstitial();
  void OnInterstitialState(services::AdState state);
  void OpenWinScreen();

  void OfferSecondChance();
  void OnOfferState(services::RewardedState state);
  void OfferAnotherLevel();

  menus::WinScreenSettings _win;
  std::function<engine::Rect()> _closeBoard;
  game_screen::GameOverSettings _lost;
  enum class Offer { None, Open, Taken } _offer = Offer::None;
};

}  // namespace app
