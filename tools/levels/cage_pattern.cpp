#include "cage_pattern.h"

#include <algorithm>

#include "digits.h"

namespace levels {
namespace {

// By how much the boxes may differ in cages, counted in sixtieths so that a cage of up to five
// cells can be shared out among its cells without a rest.
constexpr int WholeCage = 60, MostUneven = 85;

}  // namespace

int MirrorOf(Symmetry symmetry, int cell) {
  const int row = RowOf(cell), column = ColumnOf(cell);
  switch (symmetry) {
    case Symmetry::None:
      return cell;
    case Symmetry::HalfTurn:
      return 80 - cell;
    case Symmetry::LeftRight:
      return row * 9 + 8 - column;
    case Symmetry::TopBottom:
      return (8 - row) * 9 + column;
    case Symmetry::Diagonal:
      return column * 9 + row;
  }
  return cell;
}

CagePattern::CagePattern(const Grid& solution, const CageStyle& style, Symmetry symmetry,
                         Random& random)
    : _solution(solution),
      _largest(std::ranges::max(style.Sizes)),
      _mostLonely(style.MostLonely),
      _symmetry(symmetry) {
  for (int cell = 0; cell < CellCount; ++cell) _cells[0].Add(cell);
  std::vector<int> deck;
  while (!_cells[0].IsEmpty()) {
    if (deck.empty()) {
      deck = style.Sizes;
      random.Shuffle(deck);
    }
    Grow(NextSeed(random), deck.back(), random);
    deck.pop_back();
  }
  JoinLonelyCells(random);
}

// The free cell that is closest to being shut in, so that few are left over. Cells on the axis of
// the symmetry go first: later no cage could take them.
int CagePattern::NextSeed(Random& random) const {
  int best = -1, lowest = 0;
  for (int cell : _cells[0]) {
    const bool isOnAxis = _symmetry != Symmetry::None && MirrorOf(_symmetry, cell) == cell;
    const int free = (Neighbours(cell) & _cells[0]).Count();
    const int rank = (isOnAxis ? 0 : 1000) + free * 100 + random.Below(100);
    if (best < 0 || rank < lowest) best = cell, lowest = rank;
  }
  return best;
}

// Grows a cage and its mirror image together; a seed on the axis makes them one and the same.
void CagePattern::Grow(int seed, int size, Random& random) {
  const int cage = ++_lastCage;
  Put(seed, cage);
  const int mirrorSeed = MirrorOf(_symmetry, seed);
  const int mirrorCage = mirrorSeed == seed ? cage : ++_lastCage;
  Put(mirrorSeed, mirrorCage);

  while (_cells[cage].Count() < size) {
    std::vector<int> choices;
    for (int cell : _cells[0]) {
      const int mirror = MirrorOf(_symmetry, cell);
      if ((Neighbours(cell) & _cells[cage]).IsEmpty() || !Fits(cell, cage)) continue;
      if (_symmetry == Symmetry::None) {
        choices.push_back(cell);
      } else if (mirror == cell) {
        if (cage == mirrorCage) choices.push_back(cell);
      } else if (Fits(mirror, mirrorCage)) {
        const bool areTogether = cage == mirrorCage;
        if (!areTogether ||
            (_cells[cage].Count() + 2 <= size && _solution[cell] != _solution[mirror]))
          choices.push_back(cell);
      }
    }
    if (choices.empty()) return;
    const int cell = choices[random.Below(static_cast<int>(choices.size()))];
    Put(cell, cage);
    Put(MirrorOf(_symmetry, cell), mirrorCage);
  }
}

void CagePattern::JoinLonelyCells(Random& random) {
  std::array<int, CellCount> order;
  for (int cell = 0; cell < CellCount; ++cell) order[cell] = cell;
  random.Shuffle(order);
  for (int cell : order) {
    if (_cells[_cages[cell]].Count() > 1) continue;
    for (int neighbour : Neighbours(cell))
      if (Move(cell, neighbour)) break;
  }
}

bool CagePattern::Move(int cell, int neighbour) {
  const int mirror = MirrorOf(_symmetry, cell);
  const int from = _cages[cell], to = _cages[neighbour];
  const int mirrorFrom = _cages[mirror], mirrorTo = _cages[MirrorOf(_symmetry, neighbour)];
  if (from == to || (mirror == cell && to != mirrorTo)) return false;
  Put(cell, to);
  Put(mirror, mirrorTo);
  if (IsSound(from) && IsSound(to) && IsSound(mirrorFrom) && IsSound(mirrorTo)) return true;
  Put(cell, from);
  Put(mirror, mirrorFrom);
  return false;
}

bool CagePattern::IsEven() const {
  std::array<int, 9> cagesInBox{};
  int lonely = 0;
  for (int cell = 0; cell < CellCount; ++cell) {
    const int size = _cells[_cages[cell]].Count();
    cagesInBox[BoxOf(cell)] += WholeCage / size;
    lonely += size == 1;
  }
  const auto [fewest, most] = std::ranges::minmax(cagesInBox);
  return lonely <= _mostLonely && most - fewest <= MostUneven;
}

void CagePattern::Put(int cell, int cage) {
  _cells[_cages[cell]].Remove(cell);
  _cells[cage].Add(cell);
  _cages[cell] = static_cast<std::uint8_t>(cage);
}

bool CagePattern::Fits(int cell, int cage) const {
  for (int other : _cells[cage])
    if (_solution[other] == _solution[cell]) return false;
  return true;
}

// A cage may also have vanished, but not shrunk to a lonely cell where none are wanted.
bool CagePattern::IsSound(int cage) const {
  const CellSet& cells = _cells[cage];
  Digits digits = 0;
  for (int cell : cells) digits |= Only(_solution[cell]);
  const int count = cells.Count();
  if (count == 1) return _mostLonely > 0;
  return count == 0 || (count <= _largest && CountOf(digits) == count && AreConnected(cells));
}

}  // namespace levels
