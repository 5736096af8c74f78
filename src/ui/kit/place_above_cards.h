#pragma once
#include "ui/windows/device_specific_component.h"

namespace ui {

// A part of a result screen that has another place where several cards need room below it.
//
//   <PlaceAboveCards><value><phone .../></value><tight><phone .../></tight></PlaceAboveCards>
class PlaceAboveCards : public DeviceSpecificRectTransformComponent {
 public:
  void MakeRoom(bool isNeeded) {
    _isTight = isNeeded;
    OnOrientationChanged({});
  }
  void OnOrientationChanged(LumoScreenOrientation) override {
    (_isTight ? tight : Value).Apply(Owner());
  }

 private:
  DeviceSpecificRectTransform tight;
  bool _isTight = false;

 public:
  using Described = engine::Extends<DeviceSpecificRectTransformComponent, &PlaceAboveCards::tight>;
};
inline const bool PlaceAboveCardsKnown = engine::Know<PlaceAboveCards>();

}  // namespace ui
