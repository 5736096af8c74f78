#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/controls/scroll_view.h"
#include "ui/kit/abstract_widget_controller.h"

namespace ui {

// The cards of a result screen, which others give it. They come in one after the other, and scroll
// when there are more than fit, with all that stands above them in the content.
//
//   <node id="_list"><WidgetList/><ClipArea/>
//     <node id="_content" at="top-stretch"> ... <node id="_widgetsParent"> ... </node></node>
//   </node>
class WidgetList : public engine::ScrollView {
 public:
  // Made from their templates; without a list of them there is no room for any.
  void SetWidgets(const std::optional<std::vector<std::string>>& templates);
  const std::vector<engine::Ref<AbstractWidgetController>>& Widgets() const { return _widgets; }

  // Back to the top.
  void Fit();
  // They come from that time of the sequence on.
  void ShowWidgets(engine::Sequence& arrival, float start);

 private:
  void ScrollIfNeeded();

  engine::Ref<engine::Node> _widgetsParent;
  std::vector<engine::Ref<AbstractWidgetController>> _widgets;

 public:
  using Described = engine::Extends<ScrollView, &WidgetList::_widgetsParent>;
};
inline const bool WidgetListKnown = engine::Know<WidgetList>();

}  // namespace ui
