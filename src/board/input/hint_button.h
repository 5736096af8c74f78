#pragma once
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/controls/design_constants.h"

namespace board {

// Shows how many hints are left, beside the button that gives one. Without any, an icon says that
// there are more to be had.
class HintButton : public engine::Component {
 public:
  engine::Button& Button() const { return *Owner().Get<engine::Button>(); }

  void SetHintsCount(int count) {
    const int before = std::exchange(_count, count);
    if (before >= 0 && before != count) Swell();
    _popupText->SetText(count > 0 ? std::to_string(count) : "");
    _adIcon->SetActive(count <= 0);
  }

 private:
  void Swell() {
    constexpr float Size = 1.2f;
    engine::Node& badge = *_popupText->Owner().Parent();
    _tween.Complete();
    _tween = ScaleTo(badge, Size, ui::DesignConstants::HintCounterDuration / 2)
                 .Loops(2, engine::Tween::Loop::YoYo);
  }

  engine::Ref<engine::Text> _popupText;
  engine::Ref<engine::Node> _adIcon;
  int _count = -1;  // not told yet
  engine::Tween _tween;

 public:
  using Described = engine::Fields<&HintButton::_popupText, &HintButton::_adIcon>;
};
inline const bool HintButtonKnown = engine::Know<HintButton>();

}  // namespace board
