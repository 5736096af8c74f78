#pragma once
#include <functional>

#include "engine/scene/component.h"

namespace engine {
class Scene;
}

namespace puzzle {

// Keeps a save until the end of the frame's updates, so that a move which raises twenty events is
// saved once, and still before the player sees it; or for some seconds, when it is not worth a
// write of its own. The save manager has one; see ISaveManager::SaveSoon.
class PostponedSave : public engine::Component {
 public:
  static PostponedSave& Make();

  // Takes the place of an earlier one of the same owner, and is forgotten with the owner. It waits
  // no longer than the earlier one would have.
  void Set(engine::Trackable* owner, std::function<void()> save, double seconds);
  // Does it now. What it throws is logged: a full disk ends no game.
  void Flush();

  void OnCreate() override;
  void OnLateUpdate() override;
  void OnFocus(bool) override { Flush(); }
  double SecondsUntilDue() const override;
  void OnPause(bool) override { Flush(); }
  void OnQuit() override { Flush(); }

 private:
  void OnBeforeUnload(engine::Scene*) { Flush(); }

  engine::AnyRef _owner;
  std::function<void()> _save;
  double _due = 0;  // in play time
};

}  // namespace puzzle
