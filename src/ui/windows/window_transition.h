#pragma once
#include <functional>
#include <memory>

namespace engine {
class Node;
}

namespace ui {

using Action = std::function<void()>;

// An animated change between two windows.
class IWindowTransition {
 public:
  virtual ~IWindowTransition() = default;

  // Both windows are shown when it begins; the old one is hidden after onComplete, which has to be
  // called once. Until then the transition stays alive.
  virtual void Transition(engine::Node* oldWindow, engine::Node* newWindow, Action onComplete) = 0;
};
using WindowTransition = std::shared_ptr<IWindowTransition>;

// For changes that should not be seen as such.
class EmptyTransition : public IWindowTransition {
 public:
  void Transition(engine::Node*, engine::Node*, Action onComplete) override {
    if (onComplete) onComplete();
  }
};

}  // namespace ui
