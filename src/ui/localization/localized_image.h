#pragma once
#include "engine/ui/graphics/image.h"

namespace ui {

// Shows another picture in languages that are written from right to left.
//
//   <Image/><LocalizedImage defaultSprite="tutorial/page" arabicSprite="tutorial/page_arabic"/>
class LocalizedImage : public engine::Component {
 public:
  void OnCreate() override;

 private:
  void Apply();

  engine::Sprite _defaultSprite;
  engine::Sprite _arabicSprite;

 public:
  using Described = engine::Fields<&LocalizedImage::_defaultSprite, &LocalizedImage::_arabicSprite>;
};
inline const bool LocalizedImageKnown = engine::Know<LocalizedImage>();

}  // namespace ui
