#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/text.h"

namespace liveops {

// A line that grows with what is done, and says so: "3 of 12". For the banners of events.
//
//   <node size="200 12"><LiveopsBannerProgressBar/>
//     <node id="_progressLine" at="left" size="0 12"><Box color="accent"/></node>
//     <node id="_progressText" fill=""><Text/></node>
//   </node>
class LiveopsBannerProgressBar : public engine::Component {
 public:
  void UpdateValue(int currentValue, int targetValue);

 private:
  engine::Ref<engine::Text> _progressText;
  engine::Ref<engine::Node> _progressLine;  // as long as its parent when all is done

 public:
  using Described = engine::Fields<&LiveopsBannerProgressBar::_progressText,
                                   &LiveopsBannerProgressBar::_progressLine>;
};
inline const bool LiveopsBannerProgressBarKnown = engine::Know<LiveopsBannerProgressBar>();

}  // namespace liveops
