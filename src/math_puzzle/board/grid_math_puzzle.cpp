/*
 * Runs the board of a math puzzle: it builds nodes for cells and clues, and turns taps, drags and
 * keys into moves of clues between the tray and the holes. All ways of placing a clue meet in
 * LinkToCell, which changes the board at once, starts the movement and judges the clue on arrival.
 * MathBoard holds the state, while the lists of cells and clues here follow its indexes. During a
 * tutorial step, Allows lets through the expected move and TellDone reports it; keys do nothing
 * then.
 */
#include "math_puzzle/board/grid_math_puzzle.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "math_puzzle/board/math_frame.h"
#include "ui/sound/playback_controller.h"

namespace math_puzzle {

using engine::Node;
using engine::Vec2;
using enum MathBoard::CellType;

namespace {

constexpr int None = MathBoard::None;
constexpr float ColorSeconds = 0.3f;

}  // namespace

// A level begins ----------------------------------------------------------------------------------

void GridMathPuzzle::SetupGridData(const MpField& field, const MathBoard::SavedData& saved) {
  // Letting go ends a drag through OnDragEnded, which still needs the former board and clues, so
  // it comes before they are cleared.
  LetGo();
  _content->DestroyChildren();
  _cluesHolder->DestroyChildren();
  _selected = _held = None;
  _typed.clear();
  _step.reset();

  _board = MathBoard(field, saved);
  // Cells come before clues, because a clue saved in a cell is sent straight to that cell's node.
  MakeCells();
  MakeClues();
  OnFieldChanged.Raise();
}

void GridMathPuzzle::MakeCells() {
  constexpr int LeastSize = 11;
  const MathFrame frame(_board, LeastSize);
  _cellPart = 1 / float(frame.Size());
  // One entry for each cell of the board, so that an index fits both. Undefined cells stay null,
  // which is why the loops look at the type before they touch an entry.
  _cells.assign(_board.Cells().size(), {});
  for (int i = 0; i < static_cast<int>(_cells.size()); ++i) {
    const MathBoard::Cell& cell = _board.Cells()[i];
    if (cell.Type == Undefined) continue;
    Node& node = Node::Make("cell" + std::to_string(i), _content.Get());
    const engine::Rect place = frame.PlaceOf(_board.CoordOf(i));
    node.SetAnchors(place.Min(), place.Max());
    node.SetSizeDelta({});
    _cells[i] = &node.Add<CellMathPuzzle>();
    if (cell.Type == Number) _cells[i]->SetSymbol(MathSymbol::Number(cell.Value));
    if (cell.IsSign()) _cells[i]->SetSymbol(MathSymbol::Sign(char16_t(cell.Value)));
    _cells[i]->SetLook(cell.Type == Space ? MathLook::Hole() : LookOf(cell));
  }
}

void GridMathPuzzle::MakeClues() {
  _clues.clear();
  for (int i = 0; i < static_cast<int>(_board.Clues().size()); ++i) {
    // The handlers below capture the index, which is the same in the board's list and in _clues.
    // It holds until the next level makes the clues anew.
    auto& clue = clueTemplate.Make<GridMathPuzzleClue>(_cluesHolder.Get());
    clue.Owner().Id = "clue" + std::to_string(i);
    clue.Cell().SetSymbol(MathSymbol::Number(_board.Clues()[i].Value));
    _clues.push_back(&clue);

    DraggableElement& dragger = clue.Dragger();
    dragger.MayBeDragged = [this, i] { return Allows(Target::ClueDrag, i); };
    dragger.Tapped.Add(this, [this, i] { OnSelectClue(i); });
    dragger.DragStarted.Add(this, [this, i] { OnDragStarted(i); });
    dragger.DragEnded.Add(this, [this, i](std::optional<Vec2> point) { OnDragEnded(i, point); });

    const int cell = _board.Clues()[i].Cell;
    if (cell == None)
      clue.GoHome(Way::Jump);
    else
      clue.GoTo(_cells[cell]->Owner(), LookOf(_board.Cells()[cell]), Way::Jump);
  }
}

// What is seen ------------------------------------------------------------------------------------

// What stands in a cell, given or put there.
MathLook GridMathPuzzle::LookOf(const MathBoard::Cell& cell) const {
  const MathLook look = cell.Type == Space ? MathLook::Entered() : MathLook::Given();
  // Above 0 is right, below 0 is wrong, and 0 keeps the plain look.
  return cell.Correct > 0 ? look.Right() : cell.Correct < 0 ? look.Wrong() : look;
}

void GridMathPuzzle::CalculateEquations() {
  _board.CalculateEquations();
  for (int i = 0; i < static_cast<int>(_cells.size()); ++i) {
    const MathBoard::Cell& cell = _board.Cells()[i];
    if (cell.Type == Undefined) continue;
    // A hole keeps its own look, and the judgement colours the clue that lies in it. A clue on its
    // way is left out, so that its colour doesn't give the answer away before it lands.
    if (cell.Type != Space)
      _cells[i]->SetLook(LookOf(cell), ColorSeconds);
    else if (cell.Clue != None && !_board.Clues()[cell.Clue].IsOnItsWay)
      _clues[cell.Clue]->Cell().SetLook(LookOf(cell), ColorSeconds);
  }
}

// Taps --------------------------------------------------------------------------------------------

// Cells are small: a tap beside a hole is meant for it.
void GridMathPuzzle::OnPointerClick(engine::Pointer& pointer) {
  constexpr float Reach = 0.7f;
  const int hole = HoleNear(pointer.Position, Reach * CellSize());
  if (hole != None && Allows(Target::CellTap, hole)) Select(hole);
}

void GridMathPuzzle::Select(int hole) {
  constexpr float Seconds = 0.3f, FirstScale = 1.3f;
  _typed.clear();
  // Another hole gets a new frame, None takes the frame away, and the same hole keeps it. The
  // typed digits are forgotten in all three cases.
  const bool isNew = hole != None && hole != _selected;
  _selected = hole;
  if (_cellSelection && (isNew || hole == None)) _cellSelection->Owner().Destroy();
  if (!isNew) return;

  Node& frame = Node::Make("_cellSelection", &_cells[hole]->Owner());
  frame.Fill();
  _cellSelection = &frame.Add<CellMathPuzzle>();
  _cellSelection->SetLook(MathLook::Selected(_board.Cells()[hole].Clue == None));
  frame.SetScale(FirstScale);
  ScaleTo(frame, 1, Seconds).Ease(engine::Ease::OutCubic);
  TellDone(Target::CellTap);
}

void GridMathPuzzle::OnSelectClue(int clue) {
  const int cell = _board.Clues()[clue].Cell;
  // A clue that lies in a hole covers it, so a tap on it selects the hole. One in the tray flies
  // to the selected hole; with none selected it stays, though a tutorial step that asks for this
  // tap still counts as done.
  if (cell != None) {
    if (Allows(Target::CellTap, cell)) Select(cell);
  } else if (Allows(Target::ClueTap, clue)) {
    if (_selected != None) LinkToCell(clue, _selected, Way::Fly);
    TellDone(Target::ClueTap);
  }
}

// Dragging ----------------------------------------------------------------------------------------

void GridMathPuzzle::OnDragStarted(int clue) {
  // Select(None) wipes the selection and Send frees the cell, so both are noted first. OnDragEnded
  // needs them to put things back after a drag without an aim.
  _selectedBefore = _selected;
  Select(None);
  _held = clue;
  _liftedFrom = _board.Clues()[clue].Cell;
  _board.Send(clue, None);
  _clues[clue]->PickUp(CellSize());
  CalculateEquations();
  OnHeld.Raise(true);
}

void GridMathPuzzle::OnDragEnded(int clue, std::optional<Vec2> point) {
  _held = None;
  OnHeld.Raise(false);
  // Without a point the clue goes back to where it was lifted from, which may be the tray, and the
  // selection returns. A drop beside the holes is different: it sends the clue to the tray even if
  // it came from a hole.
  if (!point) {
    LinkToCell(clue, _liftedFrom, Way::Drop);
    return Select(_selectedBefore);
  }
  const int hole = HoleNear(*point, magnetDistance.Value());
  // During a tutorial step a clue dropped in another hole than the step's own counts as missed.
  const bool isAccepted = hole != None && (!_step || _step->Cell == hole);
  LinkToCell(clue, isAccepted ? hole : None, isAccepted ? Way::Drop : Way::Return);
  if (isAccepted) TellDone(Target::ClueDrag);
}

// The dragger raises DragEnded without a point, so OnDragEnded puts the clue back. Tells whether a
// clue was held.
bool GridMathPuzzle::LetGo() {
  if (_held == None) return false;
  _clues[_held]->Dragger().LetGo();
  return true;
}

int GridMathPuzzle::HoleNear(Vec2 worldPoint, float distance) const {
  const Vec2 point = _content->ToLocal(worldPoint);
  int nearest = None;
  for (int i = 0; i < static_cast<int>(_cells.size()); ++i) {
    if (_board.Cells()[i].Type != Space) continue;
    const float away = (_content->ToLocal(_cells[i]->Owner().WorldPosition()) - point).Length();
    // The limit shrinks to the nearest hole so far, so one pass is enough. A hole exactly at the
    // limit is out, and of two equally near the first is taken.
    if (away >= distance) continue;
    nearest = i;
    distance = away;
  }
  return nearest;
}

// Placing -----------------------------------------------------------------------------------------

// It is kept at once, and judged when it is there. A clue that lay there goes back to the tray.
void GridMathPuzzle::LinkToCell(int clue, int cell, Way way) {
  // This drops the selection and the typed digits, so callers who want to stay on the hole select
  // it again afterwards.
  Select(None);
  const int former = _board.Send(clue, cell);
  CalculateEquations();
  if (former != None) _clues[former]->GoHome(Way::Return);
  if (cell == None)
    _clues[clue]->GoHome(way);
  else
    _clues[clue]->GoTo(_cells[cell]->Owner(), MathLook::Entered(), way, [this, clue, cell] {
      // The order matters: the board has to count the clue as arrived before the equations are
      // judged, and the mark is read from that judgement. A mark of 0, when nothing can be said
      // yet, sounds like a plain edit and gives no punch. The level can be finished nowhere but
      // here, on arrival.
      _board.Settle(clue);
      CalculateEquations();
      const int mark = _board.Cells()[cell].Correct;
      ui::PlaybackController::Get().PlaySound(mark < 0 ? ui::SoundType::Error
                                                       : ui::SoundType::EditValue);
      _clues[clue]->Cell().Punch(mark);
      if (_board.IsSolved()) OnLevelFinished.Raise();
    });
  // Raised as soon as the move is made, without waiting for the clue to land.
  OnFieldChanged.Raise();
}

// Keys --------------------------------------------------------------------------------------------

void GridMathPuzzle::OnKey(const engine::KeyPress& key) {
  if (_step || _board.IsSolved() || _held != None) return;
  if (key.Name == "Left") SelectNeighbour({-1, 0});
  if (key.Name == "Right") SelectNeighbour({1, 0});
  if (key.Name == "Up") SelectNeighbour({0, -1});
  if (key.Name == "Down") SelectNeighbour({0, 1});
  if (key.Name == "Tab") SelectNext();
  if (_selected == None) return;
  const bool isErasing = key.Name == "Backspace" || key.Name == "Delete";
  // Noted before the clue is taken out, because LinkToCell drops the selection.
  const int hole = _selected, clue = _board.Cells()[hole].Clue;
  if (isErasing && clue != None) {
    LinkToCell(clue, None, Way::Return);
    Select(hole);
  }
  const char last = key.Name.back();
  // Both "5" and "Keypad 5" pass and end in their digit, while a name like "F5" does not. A key
  // held down types once.
  const bool isDigit = key.Name.size() == 1 || key.Name.starts_with("Keypad ");
  if (isDigit && last >= '0' && last <= '9' && !key.IsRepeat) Type(last);
}

// The nearest hole on that side; one that is straight ahead seems nearer than others.
void GridMathPuzzle::SelectNeighbour(Vec2 way) {
  if (_selected == None) return SelectNext();
  const GridPoint from = _board.CoordOf(_selected);
  int nearest = None;
  float least = std::numeric_limits<float>::max();
  for (int i = 0; i < static_cast<int>(_cells.size()); ++i) {
    const GridPoint to = _board.CoordOf(i);
    const Vec2 step{float(to.x - from.x), float(to.y - from.y)};
    const float ahead = step.X * way.X + step.Y * way.Y;
    const float aside = std::abs(step.X * way.Y) + std::abs(step.Y * way.X);
    // A hole 3 ahead in line costs 3, and one 2 ahead and 1 aside costs 2 + 2 * 1 = 4, so the
    // first is chosen. Holes level with the start or behind it are skipped.
    const float cost = ahead + 2 * aside;
    if (_board.Cells()[i].Type != Space || ahead <= 0 || cost >= least) continue;
    nearest = i;
    least = cost;
  }
  if (nearest != None) Select(nearest);
}

void GridMathPuzzle::SelectNext() {
  const int count = static_cast<int>(_cells.size());
  // Goes round past the last cell to the first, and comes to the selected hole itself at the very
  // end. An empty board never enters the loop, so nothing is divided by zero.
  for (int step = 1; step <= count; ++step) {
    const int next = (_selected + step + count) % count;
    if (_board.Cells()[next].Type == Space) return Select(next);
  }
}

// 1 and 5 give the clue 15, even if there is a 1, which makes way again.
void GridMathPuzzle::Type(char digit) {
  const auto find = [&](const std::string& typed) {
    const auto& clues = _board.Clues();
    const auto found = std::ranges::find_if(clues, [&](const MathBoard::Clue& clue) {
      // A clue that lies in a hole can't be typed; of equal ones in the tray the first is taken.
      return clue.Cell == None && std::to_string(clue.Value) == typed;
    });
    return found == clues.end() ? None : static_cast<int>(found - clues.begin());
  };
  std::string typed = _typed + digit;
  // If the digits so far lead to no clue but the new one alone does, typing starts over with it.
  // If neither does, they are kept: with 12 in the tray and no 1, the 1 waits for the 2.
  if (find(typed) == None && find({digit}) != None) typed = digit;
  const int clue = find(typed), hole = _selected;
  if (clue != None) {
    LinkToCell(clue, hole, Way::Drop);
    Select(hole);
  }
  // Written last, since both LinkToCell and Select clear it and the next digit has to join on.
  _typed = typed;
}

// The tutorial ------------------------------------------------------------------------------------

bool GridMathPuzzle::Allows(Target type, int target) const {
  if (_board.IsSolved()) return false;
  if (!_step) return true;
  // A cell tap is compared with the step's cell, and the other moves with its clue.
  return _step->Type == type && target == (type == Target::CellTap ? _step->Cell : _step->Clue);
}

// Compares the kind of move alone, as callers have already checked the target.
void GridMathPuzzle::TellDone(Target type) {
  if (_step && _step->Type == type) OnStepDone.Raise();
}

}  // namespace math_puzzle
