#pragma once
#include "awards/contract/award.h"
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/image.h"

namespace awards {

// What a cup or a medal looks like. When its picture takes a while, a pale shape breathes in its
// place; it rests, with a mark, when the picture can't be had.
class AwardPicture : public engine::Component {
 public:
  void Show(const AwardMeta& award);
  void Clear();
  // A medal is dark at its edge: where the ground is dark too, it lies on something light.
  void SetHasRim(bool hasRim) { _hasRim = hasRim; }
  bool IsShown() const { return static_cast<bool>(_icon->GetSprite()); }

  void OnCreate() override;
  void OnDisable() override { Clear(); }

 private:
  void Request();
  void SetSprite(const engine::Sprite& sprite);
  void OnSprite(const engine::Sprite& sprite);
  void OnAwardLoaded(const std::string& id);

  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::CanvasGroup> _skeleton;
  engine::Ref<engine::Node> _noWifiIcon;
  engine::OptionalRef<engine::Node> _rim;

  AwardMeta _award;
  bool _hasRim = false;
  int _request = 0;  // the latest: what comes for another one is late
  engine::Tween _wait;

 public:
  using Described = engine::Fields<&AwardPicture::_icon, &AwardPicture::_skeleton,
                                   &AwardPicture::_noWifiIcon, &AwardPicture::_rim>;
};
inline const bool AwardPictureKnown = engine::Know<AwardPicture>();

}  // namespace awards
