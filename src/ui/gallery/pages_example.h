#pragma once
#include "ui/kit/slided_pop_up_vc.h"

namespace ui::gallery {

class PagesExample : public SlidedPopUpVc<PagesSettings> {
  std::string ScreenId() const override { return "gallery_pages"; }
};
inline const bool PagesExampleKnown = engine::Know<PagesExample>();

}  // namespace ui::gallery
