/*
 * Gives the paged pop-up its sample data: three pages, numbered from 1, each with the template
 * that ends in its number, so page 2 gets gallery/kit/page_2.
 */
#pragma once
#include "ui/kit/slided_pop_up_vc.h"

namespace ui::gallery {

class PagesExample : public SlidedPopUpVc<PagesSettings> {
 public:
  static PagesSettings Example() {
    PagesSettings settings;
    for (const int page : {1, 2, 3})
      settings.Pages.push_back(
          {page, engine::TemplateRef("gallery/kit/page_" + std::to_string(page))});
    return settings;
  }

 private:
  std::string ScreenId() const override { return "gallery_pages"; }
};
inline const bool PagesExampleKnown = engine::Know<PagesExample>();

}  // namespace ui::gallery
