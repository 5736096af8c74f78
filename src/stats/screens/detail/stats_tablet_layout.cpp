/*
 * Places the parts of the page by its size. Where it is wider than high, the cards stand in a
 * column beside the chart, otherwise in a row below it; without active cards the chart takes their
 * room. Place reads the present size and state, so it has to run again when either changes.
 */
#include "stats/screens/detail/stats_tablet_layout.h"

#include <algorithm>

#include "engine/ui/layout/grid_group.h"

namespace stats {

void StatsTabletLayout::Place() {
  constexpr float Margin = 32, Gap = 20, Periods = 336;
  constexpr float CardWidth = 239, MostCardHeight = 198, CardGap = 14, Cards = 3;
  const engine::Vec2 room = Owner().Size();
  const auto put = [&](const engine::Ref<engine::Node>& node, float left, float top, float right,
                       float bottom) {
    // Both anchors sit in the lower left corner, so the offsets are plain positions. Tops are
    // measured downwards and turned round here: in a height of 800, 41 to 87 becomes 713 to 759.
    node->SetAnchors({0, 0}, {0, 0});
    node->SetOffsets({left, room.Y - bottom}, {right, room.Y - top});
  };
  const float right = room.X - Margin, bottom = room.Y - Margin;
  const bool isWide = room.X > room.Y, hasCards = _highlights->IsActive();
  // On a high page the filters go below the heading, which ends at 87; on a wide one they share
  // its row.
  const float filters = isWide ? 41 : 97, top = filters + 71;
  const float filtersEnd = isWide ? right - 56 : right;  // beside the way to help
  // The sheet over a win screen is lower than the screen.
  const float cardHeight =
      isWide ? std::min((bottom - top - CardGap * (Cards - 1)) / Cards, MostCardHeight)
             : MostCardHeight;
  put(_heading, 72, 41, isWide ? 276 : right - 56, 87);
  put(_gameTypes, isWide ? 286 : Margin, filters + 2, filtersEnd - Periods - 16, filters + 44);
  put(_periods, filtersEnd - Periods, filters, filtersEnd, filters + 46);
  if (isWide) {
    put(_chartCard, Margin, top, hasCards ? right - CardWidth - Gap : right, bottom);
    put(_highlights, right - CardWidth, top, right, bottom);
  } else {
    put(_chartCard, Margin, top, right, hasCards ? bottom - cardHeight - Gap : bottom);
    put(_highlights, Margin, bottom - cardHeight, right, bottom);
  }
  auto* cards = _highlights->Get<engine::GridGroup>();
  cards->SetColumns(isWide ? 1 : static_cast<int>(Cards));
  cards->SetCellSize({0, cardHeight});
  // The difficulties fill their row, or are longer and scroll.
  _difficulties->SetMin({_chartCard->Size().X - 56, -1});
}

}  // namespace stats
