#include "board/classic_like_board_view.h"

#include <algorithm>
#include <cstdlib>

#include "ui/sound/playback_controller.h"

namespace board {

using puzzle::GridPoint;

GridPoint ClassicLikeBoardViewBase::NonetSize() const {
  const auto& config = dynamic_cast<const puzzle::ClassicLikeLevelConfig&>(Config());
  return {config.NonetWidth, config.NonetHeight};
}

GridPoint ClassicLikeBoardViewBase::NonetStart(GridPoint cell) const {
  const GridPoint size = NonetSize();
  return {cell.x / size.x * size.x, cell.y / size.y * size.y};
}

bool ClassicLikeBoardViewBase::IsBoldBetween(GridPoint cell, GridPoint neighbour) const {
  return NonetStart(cell) != NonetStart(neighbour);
}

std::vector<Area> ClassicLikeBoardViewBase::AreasOf(int index) const {
  std::vector<Area> areas = BoardViewBase::AreasOf(index);
  const GridPoint start = NonetStart(Model().GetInverseFlattenIndex(index)), size = NonetSize();
  Area nonet;
  for (int row = 0; row < size.y; ++row)
    for (int column = 0; column < size.x; ++column)
      nonet.push_back(Index(start.x + column, start.y + row));
  areas.push_back(nonet);
  return areas;
}

void ClassicLikeBoardViewBase::Animate(const puzzle::CellChangedMeta& meta) {
  using enum puzzle::CellChangedMeta::EventType;
  if (meta.Has(Autocomplete)) return;
  if (meta.Has(AllComplete)) return AnimationFullField(meta.CellPosition);
  if (meta.Has(HLineComplete)) AnimationFullHLine(meta.CellPosition);
  if (meta.Has(VLineComplete)) AnimationFullVLine(meta.CellPosition);
  if (meta.Has(NonetComplete)) AnimationFullNonet(meta.nonetStart, meta.nonetEnd);
}

void ClassicLikeBoardViewBase::AnimationFullField(GridPoint start) {
  ui::PlaybackController::Get().PlaySound(ui::SoundType::MagicWind);
  for (int y = 0; y < Config().Height; ++y)
    for (int x = 0; x < Config().Width; ++x) {
      const int distance = std::max(std::abs(x - start.x), std::abs(y - start.y));
      CellAt(x, y).Animate(animFinishTime, delayAnimBetweenCells * float(distance), true);
    }
}

void ClassicLikeBoardViewBase::AnimationFullNonet(GridPoint start, GridPoint end) {
  int count = 0;
  for (int y = start.y; y < end.y; ++y)
    for (int x = start.x; x < end.x; ++x) AnimateCell(x, y, count++);
}

void ClassicLikeBoardViewBase::AnimationFullVLine(GridPoint start) {
  for (int y = 0; y < Config().Height; ++y) AnimateCell(start.x, y, std::abs(y - start.y));
}

void ClassicLikeBoardViewBase::AnimationFullHLine(GridPoint start) {
  for (int x = 0; x < Config().Width; ++x) AnimateCell(x, start.y, std::abs(x - start.x));
}

void ClassicLikeBoardViewBase::AnimateCell(int x, int y, int distance) {
  CellAt(x, y).Animate(animTime, delayAnimBetweenCells * float(distance), false);
}

void ClassicLikeBoardViewBase::StopActiveFieldAnimation() {
  for (Cell* cell : Cells()) cell->StopAnimation();
}

}  // namespace board
