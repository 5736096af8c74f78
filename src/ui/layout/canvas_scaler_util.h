#pragma once
#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "ui/windows/canvas_scaler.h"

namespace ui {

// Makes the units of its node such that a screen of the reference's size just fits on the device;
// what room there is besides is shown too. With these references the units are the ones of all
// screens: 375 by 812 on the phone, 1024 by 768 on a tablet. A canvas that was drawn for another
// size names that.
//
//   <node fill=""><WindowsManager settings="menus"/><CanvasScalerUtil/></node>
class CanvasScalerUtil : public engine::Component, public ICanvasScaler {
 public:
  // For the kind of device, as it is held.
  engine::Vec2 ReferenceResolution() const;
  void ApplyDefaultReferenceResolution() override;

  // How many pixels of the screen one unit has.
  float ScaleFactor() const;

  void OnCreate() override;

 private:
  engine::Vec2 defaultPhoneReferenceResolution{375, 667};
  engine::Vec2 defaultPhoneLandscapeReferenceResolution{667, 375};
  engine::Vec2 defaultTabletReferenceResolution{768, 1024};
  engine::Vec2 defaultTabletLandscapeReferenceResolution{1024, 768};
  float _scale = 1;  // world units in one of these

 public:
  using Described = engine::Fields<&CanvasScalerUtil::defaultPhoneReferenceResolution,
                                   &CanvasScalerUtil::defaultPhoneLandscapeReferenceResolution,
                                   &CanvasScalerUtil::defaultTabletReferenceResolution,
                                   &CanvasScalerUtil::defaultTabletLandscapeReferenceResolution>;
};
inline const bool CanvasScalerUtilKnown = engine::Know<CanvasScalerUtil>();

}  // namespace ui
