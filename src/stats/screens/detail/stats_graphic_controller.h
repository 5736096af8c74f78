#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/input/pointer.h"
#include "stats/screens/detail/stats_chart_data.h"

namespace stats {

// The chart of a metric: a column for each day, month or year, and below it a stitch where there
// were games. A finger on it asks for the value of the nearest column.
class StatsGraphicController : public engine::Graphic,
                               public engine::PointerDownListener,
                               public engine::PointerUpListener,
                               public engine::DragListener {
 public:
  // Colours are names of the palette, one for each difficulty. The same columns change their
  // height; others take their place.
  void BuildGraph(StatsChartData data, std::vector<std::string> colors, bool isAnimated);

  // The column whose value is shown; -1: none.
  int TouchedColumn() const { return _touch > 0 ? _touched : -1; }

  void OnPointerDown(engine::Pointer& pointer) override { Touch(pointer); }
  void OnPointerUp(engine::Pointer&) override { Release(); }
  void OnBeginDrag(engine::Pointer& pointer) override;
  void OnDrag(engine::Pointer& pointer) override;
  void OnEndDrag(engine::Pointer& pointer) override;
  void OnDisable() override;
  void OnDraw(engine::Painter& painter) override;

 private:
  using Heights = std::vector<std::vector<float>>;  // where the parts of each column end
  class Drawing;

  void Touch(const engine::Pointer& pointer);
  void Release();
  void FadeTouch(float to);
  Heights Shown() const;

  StatsChartData _data, _previous;
  Heights _from, _to, _previousHeights;
  std::vector<std::string> _colors;
  float _progress = 1;
  int _touched = -1;
  float _touch = 0;  // how far its value is seen
  engine::Tween _growth, _touchFade;
  engine::DragListener* _scroller = nullptr;  // has the present drag, as it is none along the chart

 public:
  using Described = engine::Extends<Graphic>;
};
inline const bool StatsGraphicControllerKnown = engine::Know<StatsGraphicController>();

}  // namespace stats
