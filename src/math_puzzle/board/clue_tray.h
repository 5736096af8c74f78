#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/layout/layout_group.h"
#include "ui/windows/device_specific_value.h"

namespace math_puzzle {

// Shares the room of its node among places for clues: rows of equal length, in the middle.
//
//   <ClueTray><grid><phone mostColumns="7" mostHeight="80" spacing="6 8"/></grid></ClueTray>
class ClueTray : public engine::LayoutGroup {
 public:
  struct Grid {
    int mostColumns = 7;
    bool areColumnsFixed = false;  // there are always so many, and their rows may be short
    float mostHeight = 80;
    engine::Vec2 spacing;
    using Described = engine::Fields<&Grid::mostColumns, &Grid::areColumnsFixed, &Grid::mostHeight,
                                     &Grid::spacing>;
  };

 protected:
  Wish Measure(engine::Axis) override { return {}; }
  void Place(engine::Axis axis) override;

 private:
  ui::DeviceSpecificValue<Grid> grid;

 public:
  using Described = engine::Fields<&ClueTray::grid>;
};
inline const bool ClueTrayKnown = engine::Know<ClueTray>();

}  // namespace math_puzzle
