#pragma once
#include "engine/base/event.h"
#include "engine/ui/controls/selectable.h"

namespace engine {

class ToggleGroup;

// Something to switch on and off. Below a ToggleGroup, at most one of its toggles is on. It sounds
// by itself when the player switches it; sound="" ends that.
//
//   <Toggle isOn="true" mark="tick"/>      a check box: the graphic "tick" is seen while it is on
//   <Toggle mark="track" knob="knob"/>     a switch: the knob also moves to the other side
class Toggle : public Selectable, public PointerClickListener {
 public:
  Event<bool> Changed;

  bool IsOn() const { return isOn; }
  void SetOn(bool on) { Set(on, true); }
  void SetOnSilently(bool on) { Set(on, false); }  // tells nobody
  // As if it was tapped: does nothing while it can't be used.
  void Flip();

  ToggleGroup* Group() const;

  void OnEnable() override;
  void OnPointerClick(Pointer&) override { Flip(); }
  bool OnKey(const KeyPress& key) override;

 protected:
  // Shows what it is now.
  virtual void Show(float seconds);

 private:
  friend class ToggleGroup;
  bool IsNeeded() const;
  void Set(bool on, bool isTold);
  void Take(bool on, bool isTold);

  bool isOn = false;
  std::string sound = "Button";
  float moveTime = 0.12f;
  OptionalRef<Graphic> _mark;
  OptionalRef<Node> _knob;  // stands left of the middle while it is off
  std::optional<float> _knobReach;  // from the middle to either side

 public:
  using Described =
      Extends<Selectable, &Toggle::isOn, &Toggle::sound, &Toggle::moveTime, &Toggle::_mark,
              &Toggle::_knob>;
};
inline const bool ToggleKnown = Know<Toggle>();

}  // namespace engine
