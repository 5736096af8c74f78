#pragma once
#include "core/util/screen_utils.h"
#include "engine/base/fields.h"
#include "engine/base/math.h"

namespace ui {

// What a designer sets for a phone, and for a tablet as it is held. It is read from a settings
// file, or stands in a template:
//
//   <Header><height phone="44" tabletPortrait="56" tabletLandscape="48"/></Header>
template <class T>
struct DeviceSpecificValue {
  T _phoneValue{};
  T _tabletPortraitValue{};
  T _tabletLandscapeValue{};

  // The one for the device as it is now.
  const T& Value() const {
    if (!core::ScreenUtils::IsTablet()) return _phoneValue;
    return core::ScreenUtils::IsLandscape() ? _tabletLandscapeValue : _tabletPortraitValue;
  }
  // Puts settings into force on what they are for.
  template <class Target>
  void Apply(Target& target) const { Value().Apply(target); }

  using Described =
      engine::Fields<engine::Named<&DeviceSpecificValue::_phoneValue, "phone">,
                     engine::Named<&DeviceSpecificValue::_tabletPortraitValue, "tabletPortrait">,
                     engine::Named<&DeviceSpecificValue::_tabletLandscapeValue, "tabletLandscape">>;
};

using DeviceSpecificFloat = DeviceSpecificValue<float>;
using DeviceSpecificInt = DeviceSpecificValue<int>;
using DeviceSpecificVector2 = DeviceSpecificValue<engine::Vec2>;

}  // namespace ui
