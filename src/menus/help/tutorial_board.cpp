/*
 * Builds a piece of a killer board from rows of text and draws it. The cells are made once, on the
 * first Reset; later ones put the same cells back to how the template has them, first the cages,
 * then the digits, the selection and the lines. Size and theme changes adjust what is there.
 * SpeakOf dims the cages that are not named, until the next Reset clears that.
 */
#include "menus/help/tutorial_board.h"

#include <algorithm>
#include <set>

#include "board/cage_colors.h"
#include "core/container/project_context.h"
#include "puzzle/model/level_config.h"
#include "ui/themes/i_theme_manager.h"

namespace menus {

using board::KillerBoardViewHelper;
using board::KillerCell;
using puzzle::GridPoint;

namespace {

const ui::IPalette& Palette() { return core::Service<ui::IThemeManager>().CurrentThemePalette(); }

}  // namespace

void TutorialBoard::OnCreate() {
  core::Service<ui::IThemeManager>().ThemeChanged.Add<&TutorialBoard::OnThemeChanged>(this);
  // A page may have called Reset before this, and then the cells exist already. The size comes
  // last, as it does nothing without cells.
  if (_cells.empty() && !cages.empty()) Reset();
  OnSizeChanged();
}

void TutorialBoard::OnSizeChanged() {
  if (_cells.empty()) return;
  // Scales so that `seen` cells fill the width. A grid 300 wide with 3 columns has cells of 100; 9
  // of them need 900, so a node 450 wide gives a scale of 0.5.
  const float scale = Owner().Size().X / (seen * _grid->Size().X / static_cast<float>(_size.x));
  _grid->SetScale(scale);
  if (_lines) _lines->SetBoardScale(scale);
}

void TutorialBoard::Reset() {
  if (_cells.empty()) MakeCells();
  // A fade still running would go on dimming the cells that are set up afresh below.
  _fade.Kill();
  _spokenOf.clear();
  constexpr int MaxNumber = 9;
  for (int i = 0; i < static_cast<int>(_cells.size()); ++i) {
    if (!_cells[i]) continue;
    _cells[i]->Initialize(MaxNumber, board::CellConfig(), Palette());
    if (_size.x == MaxNumber)
      _cells[i]->SetCorner(_layout.CornerOf({i % _size.x, i / _size.x}), _layout.Radius());
  }
  ShowCages();
  ShowDigits(given, puzzle::CellState::Constant);
  ShowDigits(entered, puzzle::CellState::Ok);
  if (selected.X >= 0)
    CellAt(int(selected.X), int(selected.Y)).SetModifier(board::CellModifier::Selected);
  DrawLines();
}

void TutorialBoard::OnThemeChanged(const ui::IPalette& palette) {
  for (KillerCell* cell : _cells)
    if (cell) cell->ChangeTheme(palette);
  DrawLines();
}

void TutorialBoard::MakeCells() {
  // The first row sets the width. A shorter row further down makes at(x) throw; what a longer one
  // has beyond the width is ignored.
  _size = {static_cast<int>(cages.at(0).size()), static_cast<int>(cages.size())};
  for (int y = 0; y < _size.y; ++y)
    for (int x = 0; x < _size.x; ++x) {
      // A null keeps the place of a missing cell, so that index x + y * width holds for the whole
      // board.
      const bool isCell = cages[y].at(x) != '.';
      _cells.push_back(isCell ? cellTemplate.Get()->Instantiate<KillerCell>(_cellsParent.Get())
                              : nullptr);
    }
  // The first cell there is gives the size for all, so the rows need at least one letter.
  const auto first = std::ranges::find_if(_cells, [](KillerCell* cell) { return cell != nullptr; });
  _layout = board::BoardLayout(_size, (*first)->Owner().Size());
  _grid->SetSizeDelta(_layout.Size());
  for (int i = 0; i < static_cast<int>(_cells.size()); ++i)
    if (_cells[i]) _cells[i]->Owner().SetPosition(_layout.PlaceOf({i % _size.x, i / _size.x}));
}

// Numbers the cages in the order in which their letters first appear, row by row. "aab, ccb" makes
// a, b and c the cages 0, 1 and 2 with the cells {0, 1}, {2, 5} and {3, 4}; the sums "3 0 17" then
// go to the cells 0, 2 and 3.
void TutorialBoard::ShowCages() {
  puzzle::KillerLevelConfig config;
  config.Width = _size.x;
  config.Height = _size.y;
  config.CellsData.resize(_cells.size());
  // -1 stays where there is no cell, and is left out when neighbours are gathered.
  std::vector<int> cageOf(_cells.size(), -1);
  std::string letters;
  for (int i = 0; i < static_cast<int>(_cells.size()); ++i) {
    if (!_cells[i]) continue;
    const char letter = cages[i / _size.x][i % _size.x];
    std::size_t cage = letters.find(letter);
    if (cage == letters.npos) {
      cage = letters.size();
      letters += letter;
      config.Groups.emplace_back();
      config.CellsData[i] = cage < sums.size() ? sums[cage] : 0;  // all that the sum is made of
    }
    config.Groups[cage].push_back(i);
    cageOf[i] = static_cast<int>(cage);
  }

  for (const auto& group : KillerBoardViewHelper::GetGroupsInfo(config))
    for (KillerBoardViewHelper::CellInfo cell : group.CellsInfo) {
      // A sum of 0 turns the number off. The loop works on a copy, so the flag has to be set
      // before the cell is passed on.
      cell.Number = cell.Sum > 0;
      _cells[cell.Index]->ShowCage(KillerBoardViewHelper::GetSeam(config, group, cell), cell.Sum);
    }

  // Colours are given out by cage, with the cages that touch it as neighbours. In "aab, ccb" cage
  // 0 touches 1 and 2.
  const auto colors = board::PaintGroups(
      static_cast<int>(letters.size()), {{1, 2, 3, 4, 5, 6, 7}, {}, 7}, [&](int cage) {
        std::set<int> neighbours;
        const auto add = [&](int other) {
          if (other >= 0 && other != cage) neighbours.insert(other);
        };
        for (const int cell : config.Groups[cage]) {
          const int x = cell % _size.x, y = cell / _size.x;
          // The checks at the edges keep a row from running into the next: with 3 columns, cell 3
          // follows cell 2 in number but does not lie beside it.
          if (x > 0) add(cageOf[cell - 1]);
          if (x + 1 < _size.x) add(cageOf[cell + 1]);
          if (y > 0) add(cageOf[cell - _size.x]);
          if (y + 1 < _size.y) add(cageOf[cell + _size.x]);
        }
        return std::vector<int>(neighbours.begin(), neighbours.end());
      });
  for (std::size_t i = 0; i < _cells.size(); ++i)
    if (_cells[i]) _cells[i]->SetGroupColorIndex(colors[cageOf[i]]);
}

void TutorialBoard::ShowDigits(const std::vector<std::string>& rows, puzzle::CellState state) {
  for (std::size_t y = 0; y < rows.size(); ++y)
    for (std::size_t x = 0; x < rows[y].size(); ++x) {
      if (rows[y][x] == '.') continue;
      // A digit may stand just where `cages` has a cell, since CellAt dereferences the pointer.
      // Rows may be shorter or fewer than those of the board.
      KillerCell& cell = CellAt(static_cast<int>(x), static_cast<int>(y));
      cell.SetNumber(rows[y][x] - '0');
      cell.SetState(state);
    }
}

void TutorialBoard::DrawLines() {
  if (!_lines) return;
  // With boxesBegin 2, the places 0 to 4 fall into the boxes 0, 1, 1, 1 and 2, so a bold line
  // follows the first column and the fourth. Rows are shifted by the same amount.
  const auto box = [this](int place) { return (place + boxesBegin) / 3; };
  const auto isBold = [&](GridPoint cell, GridPoint next) {
    return box(cell.x) != box(next.x) || box(cell.y) != box(next.y);
  };
  _lines->Show(_layout.Lines(std::not_fn(isBold)), _layout.Lines(isBold));
  const ui::CellsColors& colors = Palette().BoardPalette().CellsColors;
  _lines->SetColors(colors.Lines, colors.Border);
}

void TutorialBoard::SpeakOf(const std::string& letters, float seconds) {
  _spokenOf = letters;
  // Otherwise the earlier fade would go on with its own progress, but for the new letters.
  _fade.Kill();
  if (seconds <= 0) return FadeOthers(1);
  _fade = engine::Tween::Value(this, 0, 1, seconds, [this](float part) {
            FadeOthers(part);
          }).Ease(engine::Ease::Linear);
}

void TutorialBoard::FadeOthers(float part) {
  for (int i = 0; i < static_cast<int>(_cells.size()); ++i)
    if (_cells[i] && _spokenOf.find(cages[i / _size.x][i % _size.x]) == _spokenOf.npos)
      _cells[i]->SetCageAlpha(1 - part * (1 - others.X), 1 - part * (1 - others.Y));
}

}  // namespace menus
