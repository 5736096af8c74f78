#pragma once
#include <functional>

#include "engine/scene/node.h"
#include "engine/ui/canvas_group.h"
#include "puzzle/contract/puzzle_types.h"

namespace game_screen {

// What a player has just done when an advert may come: all places of a number, or a cell.
enum class GameInterTriggerType { None, Numbers, Cells };

struct GameInterSetting {
  std::function<void()> OnInAnimationComplete;
  std::function<void()> OnOutAnimationComplete;
};

// Leads from the game to an advert, and back.
class IGameInterAnimation : public engine::Component {
 public:
  virtual void Play() = 0;
  virtual void PlayBack() = 0;
  // All of the screen but the board, the board's own layer, and the middle of the board.
  virtual void Setup(GameInterSetting setting, engine::CanvasGroup& mainUi,
                     engine::CanvasGroup& gameArea, engine::Vec2 badgePosition) = 0;
  virtual void RepositionBadge(engine::Vec2 badgePosition) = 0;
};

// Decides whether an advert may interrupt a level now, and shows it. This class itself has none.
class IGameInterController : public engine::Trackable {
 public:
  virtual void ResetInterDelay() {}
  virtual bool IsInterstitialReady(GameInterTriggerType, puzzle::LevelDifficulty,
                                   int /*countEmptyCells*/) {
    return false;
  }
  // `onComplete` is called once, also when there was nothing to show.
  virtual void ShowInter(std::function<void()> onComplete) { onComplete(); }
  // A new one, on a node of its own in the parent. Null: there is none.
  virtual IGameInterAnimation* GetInterAnimation(engine::Node&) { return nullptr; }
};

}  // namespace game_screen
