#pragma once
#include "engine/ui/graphics/box.h"

namespace tournaments {

// The patch that the player's own row lies on, with its seam.
class PlayerPatch : public engine::Component {
 public:
  // Lifted off the list it throws a shadow: 0 to 1.
  void SetHeight(float part);
  // Sews the seam anew, in marigold; then it takes its usual colour.
  void Sew();
  void OnDisable() override { _sewing.Complete(); }

 private:
  void SewUpTo(float part);

  engine::Ref<engine::Graphic> _shadow, _seam;
  engine::Ref<engine::Box> _newSeam;
  engine::Ref<engine::Node> _needle;
  engine::Tween _sewing;

 public:
  using Described = engine::Fields<&PlayerPatch::_shadow, &PlayerPatch::_seam,
                                   &PlayerPatch::_newSeam, &PlayerPatch::_needle>;
};
inline const bool PlayerPatchKnown = engine::Know<PlayerPatch>();

}  // namespace tournaments
