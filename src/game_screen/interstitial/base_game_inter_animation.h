#pragma once
#include "engine/scene/template_component.h"
#include "game_screen/interstitial/i_game_inter_controller.h"

namespace game_screen {

// Leads to an advert with a badge of its own. The template is inactive; it is seen from Play to the
// end of PlayBack.
class BaseGameInterAnimation : public IGameInterAnimation {
 public:
  void Play() override;
  void PlayBack() override;
  void Setup(GameInterSetting setting, engine::CanvasGroup& mainUi, engine::CanvasGroup& gameArea,
             engine::Vec2 badgePosition) override;
  void RepositionBadge(engine::Vec2 badgePosition) override;
  void OnDestroy() override;

 protected:
  static constexpr int Seconds = 3;  // where countdowns begin

  // Sets everything to its beginning, and says what happens from there to the advert.
  virtual void Compose(engine::Sequence& sequence) = 0;

  engine::CanvasGroup& MainUi() const { return *_mainUi; }
  engine::Node& Badge() const { return _badge->Owner(); }
  engine::CanvasGroup& BadgeCanvasGroup() const { return *_badge; }

 private:
  void Finish();

  bool needToRepositionBadge = false;  // it stands over the middle of the board
  engine::Ref<engine::CanvasGroup> _badge;

  GameInterSetting _settings;
  engine::Ref<engine::CanvasGroup> _mainUi;
  engine::Sequence _sequence;

 public:
  using Described = engine::Fields<&BaseGameInterAnimation::needToRepositionBadge,
                                   &BaseGameInterAnimation::_badge>;
};

}  // namespace game_screen
