#pragma once
#include <optional>
#include <vector>

#include "engine/scene/template.h"
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace liveops {

// Dots for pages that are only shown, not asked for. The one of the page in sight is another
// colour, and moves along the row. A single page has none.
//
//   <HorizontalGroup/><LumoPaginator dotTemplate="liveops/dot"/>
class LumoPaginator : public engine::Component {
 public:
  // The same hash as before leaves the dots as they are.
  void Initialize(int dotCount, int hash);
  void SetActiveDot(int index);

  const engine::Color& ActiveColor() const { return _activeColor; }
  void SetActiveColor(const engine::Color& color);
  const engine::Color& InactiveColor() const { return _inactiveColor; }
  void SetInactiveColor(const engine::Color& color);

 private:
  void Paint();

  engine::TemplateRef dotTemplate;  // a graphic on its first node
  engine::Color _activeColor = engine::White;
  engine::Color _inactiveColor{1, 1, 1, 115 / 255.0f};

  std::vector<engine::Ref<engine::Graphic>> _dots;  // the first one is the active one
  std::optional<int> _hash;

 public:
  using Described = engine::Fields<&LumoPaginator::dotTemplate, &LumoPaginator::_activeColor,
                                   &LumoPaginator::_inactiveColor>;
};
inline const bool LumoPaginatorKnown = engine::Know<LumoPaginator>();

}  // namespace liveops
