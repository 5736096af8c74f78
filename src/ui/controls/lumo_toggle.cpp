/*
 * Drops clicks until the slide begun by the latest Show is over, and paints the back for the new
 * state.
 */
#include "ui/controls/lumo_toggle.h"

#include "engine/base/clock.h"

namespace ui {

void LumoToggle::OnPointerClick(engine::Pointer& pointer) {
  // After a Show of 0 seconds a click counts at once.
  if (engine::Clock::Get().RealSeconds() >= _slideEnd) Toggle::OnPointerClick(pointer);
}

void LumoToggle::Show(float seconds) {
  Toggle::Show(seconds);
  _slideEnd = engine::Clock::Get().RealSeconds() + seconds;
  const auto place = IsOn() ? _enabledColor : PaletteColors::DisabledLumoToggleeBackColor;
  _back->SetPaint(engine::Paint::Named(engine::EnumName(place)));
}

}  // namespace ui
