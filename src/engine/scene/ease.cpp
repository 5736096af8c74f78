#include <cmath>
#include <numbers>

#include "engine/scene/tween.h"

namespace engine {
namespace {

// Every family is told by how it begins; its end and its middle form come from that by mirroring.
float Begin(Ease in, float t, float overshoot) {
  switch (in) {
    case Ease::InSine: return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
    case Ease::InQuad: return t * t;
    case Ease::InCubic: return t * t * t;
    case Ease::InQuart: return t * t * t * t;
    case Ease::InExpo: return t == 0 ? 0 : std::exp2(10 * (t - 1));
    case Ease::InCirc: return 1 - std::sqrt(1 - t * t);
    case Ease::InBack: return t * t * ((overshoot + 1) * t - overshoot);
    default: return t;
  }
}

}  // namespace

float EaseAt(Ease ease, float time, float overshoot) {
  if (ease == Ease::Linear) return time;
  if (time <= 0) return 0;
  if (time >= 1) return 1;
  // The names come in threes behind Linear: In, Out, InOut.
  const int place = static_cast<int>(ease) - 1;
  const Ease in = static_cast<Ease>(place - place % 3 + 1);
  switch (place % 3) {
    case 0: return Begin(in, time, overshoot);
    case 1: return 1 - Begin(in, 1 - time, overshoot);
    default:
      // The published middle form of Back swings a little further.
      if (in == Ease::InBack) overshoot *= 1.525f;
      return time < 0.5f ? Begin(in, time * 2, overshoot) / 2
                         : 1 - Begin(in, 2 - time * 2, overshoot) / 2;
  }
}

}  // namespace engine
