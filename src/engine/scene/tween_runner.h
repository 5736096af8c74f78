#pragma once
#include <memory>
#include <vector>

#include "engine/scene/tween.h"

namespace engine {

// Moves all tweens that no sequence has taken.
class TweenRunner {
 public:
  void Add(std::shared_ptr<Tween::State> tween) { _tweens.push_back(std::move(tween)); }
  void Step(float gameSeconds, float realSeconds);
  // Ends those whose owner is gone, before its memory is. True when there were any.
  bool EndLost();
  // How long none of them moves.
  double SecondsUntilDue() const;
  void KillAll(const void* target);
  void CompleteAll(const void* target);
  int Count() const { return static_cast<int>(_tweens.size()); }

  static TweenRunner& Get();  // the present world's

 private:
  std::vector<std::shared_ptr<Tween::State>> _tweens;
};

}  // namespace engine
