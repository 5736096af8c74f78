#pragma once
#include "ui/layout/safe_area_borders.h"
#include "ui/windows/i_windows_manager.h"

namespace ui {

// Puts its node's pivot at a part of the parent's height, counted from the bottom or from what a
// safe area leaves free there.
//
//   <PercentOfParentHeight percent="12" changeOnLandscape="true" percentOnLandscape="6"/>
class PercentOfParentHeight : public engine::Component {
 public:
  float Percent() const { return percent; }
  void SetPercent(float value) { Change(percent, value); }
  // Stands instead while the windows manager around it is held sideways, if that is wanted.
  float PercentOnLandscape() const { return _percentOnLandscape; }
  void SetPercentOnLandscape(float value) { Change(_percentOnLandscape, value); }
  bool ChangeOnLandscape() const { return _changeOnLandscape; }
  void SetChangeOnLandscape(bool value) { Change(_changeOnLandscape, value); }

  void OnStart() override;

 private:
  template <class Value>
  void Change(Value& field, Value value) {
    if (std::exchange(field, value) != value) Recalculate();
  }
  void OnOrientationChanged(LumoScreenOrientation) { Recalculate(); }
  void Recalculate();

  float percent = 0;
  engine::OptionalRef<SafeAreaBorders> _safeArea;
  bool _changeOnLandscape = false;
  float _percentOnLandscape = 0;
  engine::Ref<IWindowsManager> _windowsManager;

 public:
  using Described =
      engine::Fields<&PercentOfParentHeight::percent, &PercentOfParentHeight::_safeArea,
                     &PercentOfParentHeight::_changeOnLandscape,
                     &PercentOfParentHeight::_percentOnLandscape>;
};
inline const bool PercentOfParentHeightKnown = engine::Know<PercentOfParentHeight>();

}  // namespace ui
