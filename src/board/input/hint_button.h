#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"

namespace board {

// Shows how many hints are left, beside the button that gives one. Without any, an icon says that
// there are more to be had.
class HintButton : public engine::Component {
 public:
  engine::Button& Button() const { return *Owner().Get<engine::Button>(); }

  void SetHintsCount(int count) {
    _popupText->SetText(count > 0 ? std::to_string(count) : "");
    _adIcon->SetActive(count <= 0);
  }

 private:
  engine::Ref<engine::Text> _popupText;
  engine::Ref<engine::Node> _adIcon;

 public:
  using Described = engine::Fields<&HintButton::_popupText, &HintButton::_adIcon>;
};
inline const bool HintButtonKnown = engine::Know<HintButton>();

}  // namespace board
