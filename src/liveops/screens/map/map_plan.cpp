/*
 * Places levels, rows and bridges from the ground upwards, stage by stage, then lifts them all by
 * the same amount if the map is lower than the window.
 */
#include "liveops/screens/map/map_plan.h"

namespace liveops {

using engine::Vec2;

MapPlan::MapPlan(const MapShape& shape, const std::vector<int>& levelsByStage, float windowHeight) {
  const std::vector<Vec2> places = shape.places.empty() ? std::vector{Vec2()} : shape.places;
  float row = shape.ground, side = 1;
  for (const int count : levelsByStage) {
    if (!Levels.empty()) {
      Bridges.push_back(Levels.back().Y + shape.bridgeAbove);
      row = Bridges.back() + shape.firstAbove;
    }
    for (int level = 0; level < count; ++level) {
      // With 3 places, a stage of 5 levels fills one row with 0 to 2 and puts 3 and 4 in the next,
      // mirrored. A stage's first row keeps the height set before the loop.
      const std::size_t place = std::size_t(level) % places.size();
      if (level > 0 && place == 0) row += shape.rowHeight;
      if (place == 0) {
        Rows.push_back({row, side});
        side = -side;
      }
      Levels.push_back(places[place] * Vec2{Rows.back().Side, 1} + Vec2{0, row});
    }
  }
  Height = (Levels.empty() ? shape.ground : Levels.back().Y) + shape.sky;
  const float missing = windowHeight - Height;
  if (missing <= 0) return;
  Height = windowHeight;
  for (Vec2& level : Levels) level.Y += missing;
  for (float& bridge : Bridges) bridge += missing;
  for (Row& each : Rows) each.Y += missing;
}

}  // namespace liveops
