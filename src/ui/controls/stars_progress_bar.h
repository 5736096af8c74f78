#pragma once
#include <vector>

#include "engine/scene/template_component.h"
#include "engine/ui/graphics/image.h"

namespace ui {

// Stars that are earned one after the other: solid ones are there, outlines are yet to come. Where
// they stand is the template's affair; "controls/stars" has three side by side.
class StarsProgressBar : public engine::Component {
 public:
  void SetProgress(int starsCount);
  int Progress() const { return _progress; }
  engine::Node& Star(int index) const { return _stars[std::size_t(index)]->Owner(); }

 private:
  std::vector<engine::Ref<engine::Image>> _stars;
  int _progress = 0;

 public:
  using Described = engine::Fields<&StarsProgressBar::_stars>;
};
inline const bool StarsProgressBarKnown = engine::Know<StarsProgressBar>();

}  // namespace ui
