#pragma once
#include "engine/scene/template_component.h"
#include "game_screen/interstitial/i_game_inter_controller.h"

namespace game_screen {

// The plain way to an advert: the screen fades away, first what stands around the board, then the
// board.
class GameInterAnimation : public IGameInterAnimation {
 public:
  void Play() override;
  void PlayBack() override;
  void Setup(GameInterSetting setting, engine::CanvasGroup& mainUi, engine::CanvasGroup& gameArea,
             engine::Vec2 badgePosition) override;
  void RepositionBadge(engine::Vec2) override {}
  void OnDestroy() override;

 private:
  void Begin(float mainUi, float gameArea);

  GameInterSetting _setting;
  engine::Ref<engine::CanvasGroup> _mainUi, _gameArea;
  engine::Sequence _sequence;

 public:
  using Described = engine::Fields<>;
};
inline const bool GameInterAnimationKnown = engine::Know<GameInterAnimation>();

}  // namespace game_screen
