#pragma once
#include <optional>

#include "ui/windows/device_specific_component.h"

namespace ui {

// A part of a result screen that may have another place where several cards need room below it, and
// one where there can't be any.
//
//   <PlaceAboveCards><value><phone .../></value><tight><phone .../></tight></PlaceAboveCards>
class PlaceAboveCards : public DeviceSpecificRectTransformComponent {
 public:
  void MakeRoom(std::optional<int> cards) {
    _cards = cards;
    OnOrientationChanged({});
  }
  void OnOrientationChanged(LumoScreenOrientation) override {
    const auto* place = !_cards ? &alone : _cards > 1 ? &tight : nullptr;
    (place && *place ? **place : Value).Apply(Owner());
  }

 private:
  std::optional<DeviceSpecificRectTransform> tight, alone;
  std::optional<int> _cards = 0;

 public:
  using Described = engine::Extends<DeviceSpecificRectTransformComponent, &PlaceAboveCards::tight,
                                    &PlaceAboveCards::alone>;
};
inline const bool PlaceAboveCardsKnown = engine::Know<PlaceAboveCards>();

}  // namespace ui
