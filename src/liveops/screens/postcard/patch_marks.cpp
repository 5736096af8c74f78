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
  const auto columns = std::size_t(std::ceil(std::sqrt(float(_patches.size()))));
  const float step = room.Width / (float(columns) - gap), size = step * (1 - gap);
  for (std::size_t i = 0; i < _patches.size(); ++i)
    painter.RoundedRect({room.X + step * float(i % columns),
                         room.Top() - step * float(i / columns) - size, size, size},
                        step * radius, _patches[i].Get() * CurrentColor());
}

}  // namespace liveops
