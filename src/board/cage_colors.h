#pragma once
#include <cstdint>
#include <functional>
#include <vector>

namespace board {

// The colours that cages may have, as numbers of colour sets; 0 is no colour.
struct CageColorChoice {
  std::vector<int> Primary;    // taken first; those used least so far before the others
  std::vector<int> Secondary;  // in their order, when neighbours have all of the first
  int Fallback = 0;            // when neighbours have everything
};

// Gives every cage a colour that its neighbours do not have, if there is one. It goes from the
// first cage to its neighbours, and on from there. `neighboursOf` tells the cages around one.
std::vector<std::uint8_t> PaintGroups(int groupCount, const CageColorChoice& choice,
                                      const std::function<std::vector<int>(int)>& neighboursOf);

}  // namespace board
