#pragma once
#include <optional>

#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "ui/windows/safe_area.h"

namespace ui {

// Keeps its node off what the device covers at the top and at the bottom of the screen.
//
//   <node fill=""><SafeAreaContent ignoreBottom="true"/> ... </node>
class SafeAreaContent : public SafeAreaBase {
 public:
  // What is covered, in canvas units: also where the node ignores it.
  virtual float BottomSafeAreaSize() const { return _bottomSafeAreaSize; }
  virtual float TopSafeAreaSize() const { return _topSafeAreaSize; }

  void Apply() override;
  void OnRotate(LumoScreenOrientation) override { Apply(); }

  void OnStart() override;

 private:
  // How the template places the node from bottom to top.
  struct Placement {
    float AnchorMin, AnchorMax, OffsetMin, OffsetMax;
  };
  void RestorePlacement();

  bool _ignoreTop = false, _ignoreBottom = false;
  std::optional<Placement> _initialRect;
  float _bottomSafeAreaSize = 0, _topSafeAreaSize = 0;

 public:
  using Described = engine::Fields<&SafeAreaContent::_ignoreTop, &SafeAreaContent::_ignoreBottom>;
};
inline const bool SafeAreaContentKnown = engine::Know<SafeAreaContent>();

}  // namespace ui
