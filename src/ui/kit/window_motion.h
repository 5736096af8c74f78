#pragma once
#include "engine/ui/graphics/graphic.h"
#include "ui/windows/window_transition.h"

namespace ui {

// Whether a window comes, or the one before comes back.
enum class LumoTransitionType { Forward, Back };

// What transitions between windows are made of.
namespace window_motion {

constexpr float AnimationDuration = 0.3f;

engine::Tween Eased(engine::Tween tween);

// Moves what is seen of a window. After onComplete it stands in its place again, wherever it went.
void Slide(engine::Node& content, engine::Vec2 from, engine::Vec2 to, Action onComplete,
           float seconds = AnimationDuration);

// Darkens what lies below a layer, or lightens it again. The layer is there only meanwhile; or for
// good, where it `stays` once it is dark.
engine::Tween Darken(engine::Graphic& layer, LumoTransitionType type,
                     float seconds = AnimationDuration, bool stays = false);

}  // namespace window_motion
}  // namespace ui
