#pragma once
#include "engine/scene/template_component.h"

namespace ui {

// A message that can be closed from outside.
class ITooltip {
 public:
  virtual ~ITooltip() = default;
  virtual void Close() = 0;
};

// Knows the one tooltip that is seen: the back key closes it, and no second one opens over it.
class TooltipManager : public engine::Component {
 public:
  enum class Type { None, Hint, FastMode };

  void TooltipShowed(Type type, ITooltip& tooltip) {
    _activeTooltipType = type;
    _activeTooltip = &tooltip;
  }
  // Its owner says so, however it was closed, and also when it is destroyed.
  void TooltipClosed() {
    _activeTooltipType = Type::None;
    _activeTooltip = nullptr;
  }

  bool AnyTooltipShowed() const { return _activeTooltipType != Type::None; }
  void CloseActiveTooltip() {
    if (_activeTooltip) _activeTooltip->Close();
  }

 private:
  Type _activeTooltipType = Type::None;
  ITooltip* _activeTooltip = nullptr;
};
inline const bool TooltipManagerKnown = engine::Know<TooltipManager>();

}  // namespace ui
