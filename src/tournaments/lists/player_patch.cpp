/*
 * Shows the patch lifted by its shadow, and sews its edge with a needle that runs ahead of a
 * growing new seam, which then fades into the usual one.
 */
#include "tournaments/lists/player_patch.h"

#include <cmath>
#include <numbers>

namespace tournaments {

using engine::Tween;

void PlayerPatch::SetHeight(float part) {
  _shadow->Owner().SetActive(part > 0);
  _shadow->SetAlpha(part);
}

void PlayerPatch::Sew() {
  constexpr float SewSeconds = 0.6f, DyeSeconds = 0.3f;
  // The former run has to end before the seams are set, or two sequences would write to the same
  // alphas.
  _sewing.Complete();
  _seam->SetAlpha(0);
  _newSeam->SetAlpha(1);
  _newSeam->Owner().SetActive(true);
  _needle->SetActive(true);
  _sewing = engine::Sequence(this)
                .Append(Tween::Value(this, 0, 1, SewSeconds, [this](float part) { SewUpTo(part); })
                            .Ease(engine::Ease::OutSine))
                .Call([this] { _needle->SetActive(false); })
                .Append(FadeTo(*_newSeam, 0, DyeSeconds).Ease(engine::Ease::Linear))
                .Join(FadeTo(*_seam, 1, DyeSeconds).Ease(engine::Ease::Linear))
                .Unscaled()
                .Then([this] { _newSeam->Owner().SetActive(false); });
}

// The needle goes ahead of the seam, the way that leads on.
void PlayerPatch::SewUpTo(float part) {
  // The chord over the last hundredth of the edge gives the direction, as an angle in degrees: a
  // way of (0, 1) turns the needle by 90.
  constexpr float Step = 0.01f;
  _newSeam->SetEdgePart(part);
  const engine::Vec2 end = _newSeam->EdgePoint(part);
  const engine::Vec2 way = end - _newSeam->EdgePoint(part - Step);
  _needle->SetPosition(end);
  _needle->SetRotation(std::atan2(way.Y, way.X) * 180 / std::numbers::pi_v<float>);
}

}  // namespace tournaments
