/*
 * Shows a kakuro board: dark cells get their sums when the board is created, and each cell belongs
 * to two areas, its row run and its column run. Highlighting uses the same areas to find the dark
 * cells whose sums belong to the selected cell.
 */
#include "board/variants/kakuro_board_view.h"

#include "puzzle/model/kakuro_board_model.h"

namespace board {

using puzzle::GridPoint;

void KakuroBoardView::CreateBoard() {
  BoardViewBase::CreateBoard();
  const auto& config = dynamic_cast<const puzzle::KakuroLevelConfig&>(Config());
  for (int index = 0; index < config.CellCount(); ++index)
    if (config.CellsData[index] == 0)
      KakuroCellAt(index).ShowSums(config.CellsKeysHorizontalData[index],
                                   config.CellsKeysVerticalData[index]);
}

engine::Color KakuroBoardView::BoldLineColor() const {
  return Palette().BoardPalette().KakuroColors.DeadPointStroke;
}

// The row run comes first and the column run second, an order ApplyHighlights relies on. Both ends
// of a run are included.
std::vector<Area> KakuroBoardView::AreasOf(int index) const {
  puzzle::KakuroBoardModel::Run column, row;
  const GridPoint cell = Model().GetInverseFlattenIndex(index);
  dynamic_cast<const puzzle::KakuroBoardModel&>(Model()).GetBlocksData(cell, column, row);
  std::vector<Area> areas(2);
  for (int x = row.First; x <= row.Last; ++x) areas[0].push_back(Index(x, cell.y));
  for (int y = column.First; y <= column.Last; ++y) areas[1].push_back(Index(cell.x, y));
  return areas;
}

// The sums of the selected cell's runs are highlighted, too.
void KakuroBoardView::ApplyHighlights() {
  BoardViewBase::ApplyHighlights();
  using enum KakuroCell::SelectionType;
  // -1 matches no cell, so nothing is highlighted unless a run is found.
  int right = -1, bottom = -1;  // each stands before its run
  if (IsCellSelected() && !IsPaused() && GetSetting(puzzle::SettingsItemType::HighlightAreas)) {
    const std::vector<Area> runs = AreasOf(Model().Index(Model().Data().SelectedCellPosition));
    // With width 5, a run from cell 11 has its sum in cell 10. A run from the first column has
    // none: one less would be the end of the row above.
    if (runs[0][0] % Config().Width > 0) right = runs[0][0] - 1;
    // Needs no such check, as a run from the top row gives a negative index.
    bottom = runs[1][0] - Config().Width;
  }
  for (int index = 0; index < int(Cells().size()); ++index)
    KakuroCellAt(index).SetSelection(index == right ? Right : index == bottom ? Bottom : None);
}

}  // namespace board
