#pragma once
#include <functional>

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "game_screen/smart_hint/explanation_step.h"

namespace board {
class IBoardViewHighlightable;
}

namespace game_screen {

// What shows a hint: words beside the board, marks on it, and buttons that go from page to page.
// Its node is active while there is a hint, and only then.
class ISmartHintView : public engine::Component {
 public:
  engine::Event<> OnClickBack, OnClickNext;      // who hears them also plays their sounds
  engine::Event<puzzle::GridPoint> OnClickCell;  // a tap on the board beneath

  // A hint of so many pages begins. Without `anim` it stands there at once: the window was turned.
  // The board may be one whose cells can't be coloured; then it is null.
  virtual void Configure(board::IBoardViewHighlightable* board, int stepsCount, bool anim) = 0;
  // One page in place of what was there. Its words come from the right for `dir` 1, from the left
  // for -1, and without motion for 0.
  virtual void ConfigureStep(const ExplanationStep& step, int dir) = 0;
  virtual void ConfigureNav(int slide, int count) = 0;  // the page's number, from 0
  virtual void Clear() = 0;                             // takes all marks off the board
  // Leaves with a motion; then, and not before, it says so. The controller switches it off.
  virtual void AnimateHide(std::function<void()> onFinish) = 0;

  // The bubble that invites to a hint. It is seen while there is none, so the node is off then.
  virtual bool CanShowTooltip() const = 0;  // no other bubble is there
  virtual void ShowBubble(bool anim) = 0;
  virtual void HideBubble() = 0;
};

}  // namespace game_screen
