/*
 * Colours groups by walking depth first from group 0 and giving each a colour that its painted
 * neighbours leave free, as far as there is one. The walk and the choice share the list of
 * colours, where 0 means not painted yet, and a count of how often each primary colour was taken.
 * The result therefore depends on the order in which neighbours are listed.
 */
#include "board/cage_colors.h"

#include <algorithm>

namespace board {
namespace {

class Painting {
 public:
  Painting(int groupCount, const CageColorChoice& choice,
           const std::function<std::vector<int>(int)>& neighboursOf)
      : _choice(choice),
        _neighboursOf(neighboursOf),
        _colors(groupCount),
        _timesUsed(choice.Primary.size()) {}

  void PaintWithNeighbours(int group) {
    const std::vector<int> neighbours = _neighboursOf(group);
    const int color = SelectColor(neighbours);
    // Stored before going on, or a neighbour that leads back here would paint this group again.
    _colors[group] = std::uint8_t(color);
    const auto primary = std::ranges::find(_choice.Primary, color);
    if (primary != _choice.Primary.end()) ++_timesUsed[primary - _choice.Primary.begin()];
    for (const int neighbour : neighbours)
      if (_colors[neighbour] == 0) PaintWithNeighbours(neighbour);
  }

  std::vector<std::uint8_t> Colors() && { return std::move(_colors); }

 private:
  int SelectColor(const std::vector<int>& neighbours) {
    const auto isFree = [&](int color) {
      return std::ranges::none_of(neighbours, [&](int group) { return _colors[group] == color; });
    };
    int best = -1;
    // A tie keeps the earlier colour: with counts 1, 0, 0 and all three free, the second is taken.
    for (int i = 0; i < int(_choice.Primary.size()); ++i)
      if (isFree(_choice.Primary[i]) && (best < 0 || _timesUsed[i] < _timesUsed[best])) best = i;
    if (best >= 0) return _choice.Primary[best];
    const auto second = std::ranges::find_if(_choice.Secondary, isFree);
    return second != _choice.Secondary.end() ? *second : _choice.Fallback;
  }

  const CageColorChoice& _choice;
  const std::function<std::vector<int>(int)>& _neighboursOf;
  std::vector<std::uint8_t> _colors;
  std::vector<int> _timesUsed;
};

}  // namespace

std::vector<std::uint8_t> PaintGroups(int groupCount, const CageColorChoice& choice,
                                      const std::function<std::vector<int>(int)>& neighboursOf) {
  Painting painting(groupCount, choice, neighboursOf);
  if (groupCount > 0) painting.PaintWithNeighbours(0);
  return std::move(painting).Colors();
}

}  // namespace board
