/*
 * Draws a small map of a postcard's levels as a square of rounded patches. SetLevels turns each
 * level into a paint, and OnDraw resolves the paints to colours and hands them to Draw, which can
 * also be used without a component.
 */
#include "liveops/screens/postcard/patch_marks.h"

#include <cmath>

#include "engine/draw/painter.h"

namespace liveops {

void PatchMarks::SetLevels(const std::vector<LiveOpsLevel>& levels, int chosenLevelNum) {
  _patches.clear();
  for (const LiveOpsLevel& level : levels)
    _patches.push_back(level.State == LiveOpsLevelState::Complete ? solved
                       : level.LevelNum == chosenLevelNum         ? chosen
                                                                  : ahead);
  Redraw();
}

void PatchMarks::OnDraw(engine::Painter& painter) {
  const engine::Rect room = Owner().LocalRect();
  // The last column has no gap after it, hence columns less one gap. Nine patches in a width of 75
  // with a gap of 0.16 give 75 / 2.84, about 26.4 for each place.
  const float step = room.Width / (static_cast<float>(ColumnsFor(_patches.size())) - gap);
  std::vector<engine::Color> colors;
  for (const engine::Paint& patch : _patches) colors.push_back(patch.Get() * CurrentColor());
  Draw(painter, room, colors, step * gap, step * radius);
}

int PatchMarks::ColumnsFor(std::size_t patches) {
  // Rounded up so that all find room: 10 patches need 4 columns, and the last row stays partly
  // empty.
  return static_cast<int>(std::ceil(std::sqrt(static_cast<float>(patches))));
}

void PatchMarks::Draw(engine::Painter& painter, const engine::Rect& square,
                      const std::vector<engine::Color>& patches, float gap, float radius) {
  const int columns = ColumnsFor(patches.size());
  // One gap is added to the width because the last column needs none.
  const float step = (square.Width + gap) / static_cast<float>(columns), size = step - gap;
  for (int i = 0; i < static_cast<int>(patches.size()); ++i)
    painter.RoundedRect({square.X + step * static_cast<float>(i % columns),
                         square.Top() - step * static_cast<float>(i / columns) - size, size, size},
                        radius, patches[std::size_t(i)]);
}

}  // namespace liveops
