#pragma once
#include "engine/base/event.h"
#include "engine/ui/controls/selectable.h"

namespace engine {

// Chooses a number by sliding: the finger's place along the node is the value.
//
//   <Slider min="12" max="30" isWhole="true" fill="bar" handle="knob"/>
class Slider : public Selectable, public DragListener {
 public:
  Event<float> Changed;

  float Value() const { return value; }
  void SetValue(float number) { Set(number, true); }
  void SetValueSilently(float number) { Set(number, false); }  // tells nobody
  void SetRange(float least, float most);

  void OnEnable() override;
  void OnPointerDown(Pointer& pointer) override;
  void OnBeginDrag(Pointer&) override {}
  void OnDrag(Pointer& pointer) override { Follow(pointer); }
  void OnEndDrag(Pointer&) override {}
  bool OnKey(const KeyPress& key) override;

 private:
  void Follow(const Pointer& pointer);
  void Set(float number, bool isTold);
  void Show();

  float min = 0;
  float max = 1;
  float value = 0;
  bool isWhole = false;      // whole numbers only
  OptionalRef<Node> _fill;   // reaches from its left anchor to the value
  OptionalRef<Node> _handle; // stands at the value

 public:
  using Described = Extends<Selectable, &Slider::min, &Slider::max, &Slider::value,
                            &Slider::isWhole, &Slider::_fill, &Slider::_handle>;
};
inline const bool SliderKnown = Know<Slider>();

}  // namespace engine
