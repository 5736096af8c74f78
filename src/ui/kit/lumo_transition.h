#pragma once
#include "engine/scene/template_component.h"
#include "ui/kit/window_motion.h"

namespace ui {

enum class LumoTransitionDirection { FromLeftToRight, FromRightToLeft, UpToDown, DownToUp };

// The new window slides in from a side of the screen, or the old one slides out as it came:
//
//   using enum ui::LumoTransitionType;
//   using enum ui::LumoTransitionDirection;
//   _manager->Open<AwardsWindow>(std::make_shared<ui::LumoTransition>(Forward, DownToUp));
//   _manager->Back(std::make_shared<ui::LumoTransition>(Back, UpToDown));
class LumoTransition : public IWindowTransition {
 public:
  LumoTransition(LumoTransitionType type, LumoTransitionDirection direction,
                 float seconds = window_motion::AnimationDuration)
      : _type(type), _seconds(seconds), _direction(direction) {}
  void Transition(engine::Node* oldWindow, engine::Node* newWindow, Action onComplete) override;

 protected:
  const LumoTransitionType _type;
  const float _seconds;

 private:
  const LumoTransitionDirection _direction;
};

// The same, and the window underneath is dark as long as it is covered, if its template lets it be:
// see TransitionWindowBehaviour. For windows that are pushed in from the right, FromRightToLeft,
// and go FromLeftToRight.
class LumoTransitionWithFading : public LumoTransition {
 public:
  using LumoTransition::LumoTransition;
  void Transition(engine::Node* oldWindow, engine::Node* newWindow, Action onComplete) override;
};

// Nothing moves: the old window stays a while behind the new one, which comes by itself.
class HideLaterTransition : public IWindowTransition {
 public:
  explicit HideLaterTransition(float seconds) : _animationDuration(seconds) {}
  void Transition(engine::Node* oldWindow, engine::Node* newWindow, Action onComplete) override;

 private:
  const float _animationDuration;
};

// Stands on the root of a window, and says what of it slides and gets dark. The template
// "kit/window" has all of it:
//
//   <use template="kit/window"><RulesWindow/><set id="_content"> ... </set></use>
class TransitionWindowBehaviour : public engine::Component {
 public:
  engine::Node& Content() const { return *_contentRect; }
  engine::Graphic& Blackout() const { return *_contentBlackout; }

  // It may come back before it has gone all the way.
  void OnDisable() override {
    engine::CompleteAll(_contentRect.Get());
    engine::CompleteAll(_contentBlackout.Get());
  }

 private:
  engine::Ref<engine::Node> _contentRect;
  engine::Ref<engine::Graphic> _contentBlackout;  // as dark as its colour

 public:
  using Described = engine::Fields<&TransitionWindowBehaviour::_contentRect,
                                   &TransitionWindowBehaviour::_contentBlackout>;
};
inline const bool TransitionWindowBehaviourKnown = engine::Know<TransitionWindowBehaviour>();

}  // namespace ui
