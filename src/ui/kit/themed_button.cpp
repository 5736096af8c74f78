/*
 * Puts theme colours into a copy of the button's colour block, one listed state after the other,
 * and hands the block back once at the end.
 */
#include "ui/kit/themed_button.h"

namespace ui {
namespace {

engine::Paint& TintOf(engine::ColorBlock& colors, ButtonState state) {
  // A state without a paint of its own starts from the normal one as it is by then, so an earlier
  // entry for Normal shows in it.
  const auto own = [&colors](std::optional<engine::Paint>& paint) -> engine::Paint& {
    return paint ? *paint : paint.emplace(colors.normal);
  };
  switch (state) {
    case ButtonState::Highlighted:
      return own(colors.highlighted);
    case ButtonState::Pressed:
      return own(colors.pressed);
    case ButtonState::Selected:
      return own(colors.selected);
    case ButtonState::Disabled:
      return own(colors.disabled);
    default:
      return colors.normal;
  }
}

}  // namespace

void ThemedButton::OnApply() {
  engine::ColorBlock colors = _button->Colors();
  for (const auto& [state, key, useAlpha] : _properties) {
    const auto color = themes::ThemeManager::GetColorStatic(key);
    // Skipping before TintOf keeps a state without its own paint that way.
    if (!color) continue;
    engine::Paint& tint = TintOf(colors, state);
    tint = useAlpha ? *color : color->WithAlpha(tint.Get().A);
  }
  _button->SetColors(colors, true);
}

}  // namespace ui
