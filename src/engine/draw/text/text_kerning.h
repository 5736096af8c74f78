#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

// The pairs of letters that a font wants closer together or further apart ("To", "AV"), read from
// its positioning table. A damaged table kerns less, or nothing.
class PairKerning {
 public:
  PairKerning() = default;
  explicit PairKerning(std::vector<std::uint8_t> table);

  // What comes between two glyphs, in the font's own units.
  int Between(std::uint32_t left, std::uint32_t right) const;

 private:
  using Place = std::size_t;  // in the table
  std::uint32_t Number(Place at) const;
  Place Offset(Place from, Place at) const { return from + Number(at); }
  void ReadLookup(Place lookup);
  int CoverageIndex(Place coverage, std::uint32_t glyph) const;
  std::uint32_t ClassOf(Place classes, std::uint32_t glyph) const;
  bool FindListed(Place subtable, std::uint32_t left, std::uint32_t right, int& advance) const;
  bool FindByClass(Place subtable, std::uint32_t left, std::uint32_t right, int& advance) const;

  std::vector<std::uint8_t> _table;
  // The subtables of each lookup, of which the first that knows a pair counts.
  std::vector<std::vector<Place>> _lookups;
};

}  // namespace engine
