/*
 * Darkens the game with one veil, made when a brightness is first set and kept under the
 * persistent root; until then the value reads as 1.
 */
#include "menus/settings/screen_brightness.h"

#include "engine/scene/template.h"
#include "engine/ui/graphics/graphic.h"

namespace menus {
namespace {

constexpr float Darkest = 0.6f;  // the game can still be seen
engine::Ref<engine::Graphic> veil;

}  // namespace

float ScreenBrightness::Value() { return veil ? 1 - veil->Alpha() / Darkest : 1; }

void ScreenBrightness::SetValue(float value) {
  if (!veil)
    veil = engine::Template::Named("menus/settings/veil")
               ->Instantiate<engine::Graphic>(&engine::World::Get().Persistent().Root());
  // A value of 0.5 gives an alpha of 0.3, which Value turns back into 0.5.
  veil->SetAlpha((1 - value) * Darkest);
  veil->Owner().SetActive(value < 1);
}

}  // namespace menus
