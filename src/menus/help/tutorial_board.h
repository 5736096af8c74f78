#pragma once
#include "board/board_layout.h"
#include "board/board_lines.h"
#include "board/killer_cell.h"
#include "engine/scene/template.h"

namespace menus {

// A piece of a killer board, as large as its node, to show a rule on. A letter for each cell names
// its cage; a point is no cell:
//
//   <TutorialBoard cages="aab, ccb" sums="3 0 17" given="1.., ..." entered=".2., ..."/>
class TutorialBoard : public engine::Component {
 public:
  // As the template has it, in the colours of the present theme.
  void Reset();

  board::KillerCell& CellAt(int x, int y) const { return *_cells[x + y * _size.x]; }
  // All cages but these fade back.
  void SpeakOf(const std::string& letters, float seconds);

  void OnCreate() override;
  void OnSizeChanged() override;

 private:
  void MakeCells();
  void ShowCages();
  void OnThemeChanged(const ui::IPalette& palette);
  void ShowDigits(const std::vector<std::string>& rows, puzzle::CellState state);
  void DrawLines();
  void FadeOthers(float part);

  std::vector<std::string> cages;
  std::vector<int> sums;  // of the cages in the order in which they begin; 0 is not written
  std::vector<std::string> given, entered;
  engine::Vec2 selected{-1, -1};      // column and row, where a cell is
  float seen = 9;                     // so many cells fit into the width
  int boxesBegin = 0;                 // the first cells are so far into a box
  engine::Vec2 others{0.34f, 0.45f};  // how much is left of seams and sums that fade back
  engine::TemplateRef cellTemplate;
  engine::Ref<engine::Node> _grid, _cellsParent;
  engine::OptionalRef<board::BoardLines> _lines;

  puzzle::GridPoint _size;
  board::BoardLayout _layout;
  std::vector<board::KillerCell*> _cells;  // null where there is none
  std::string _spokenOf;                   // empty: all
  engine::Tween _fade;

 public:
  using Described =
      engine::Fields<&TutorialBoard::cages, &TutorialBoard::sums, &TutorialBoard::given,
                     &TutorialBoard::entered, &TutorialBoard::selected, &TutorialBoard::seen,
                     &TutorialBoard::boxesBegin, &TutorialBoard::others,
                     &TutorialBoard::cellTemplate, &TutorialBoard::_grid,
                     &TutorialBoard::_cellsParent, &TutorialBoard::_lines>;
};
inline const bool TutorialBoardKnown = engine::Know<TutorialBoard>();

}  // namespace menus
