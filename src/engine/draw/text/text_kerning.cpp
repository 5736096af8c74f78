#include "engine/draw/text/text_kerning.h"

#include <algorithm>
#include <bit>
#include <set>

namespace engine {

// The table is a tree of two-byte numbers, most of them offsets from the start of the branch they
// stand in. Whatever lies beyond its end reads as 0.
std::uint32_t PairKerning::Number(Place at) const {
  return at + 1 < _table.size() ? _table[at] * 256u + _table[at + 1] : 0;
}

PairKerning::PairKerning(std::vector<std::uint8_t> table) : _table(std::move(table)) {
  const Place features = Offset(0, 6), lookups = Offset(0, 8);
  constexpr std::uint32_t MostLookups = 64;  // real fonts have a handful

  // Step 1: which lookups do the kerning, in whatever script.
  std::set<std::uint32_t> chosen;
  for (std::uint32_t i = 0; i < Number(features); ++i) {
    const Place record = features + 2 + i * 6;
    if (record + 6 > _table.size()) break;
    if (!std::equal(&_table[record], &_table[record] + 4, "kern")) continue;
    const Place feature = Offset(features, record + 4);
    for (std::uint32_t k = 0; k < std::min(Number(feature + 2), MostLookups); ++k)
      chosen.insert(Number(feature + 4 + k * 2));
    if (chosen.size() > MostLookups) break;
  }

  // Step 2: where their subtables are.
  for (const std::uint32_t index : chosen)
    if (index < Number(lookups)) ReadLookup(Offset(lookups, lookups + 2 + index * 2));
}

void PairKerning::ReadLookup(Place lookup) {
  constexpr std::uint32_t Pairs = 2, Extension = 9;
  std::vector<Place> subtables;
  for (std::uint32_t i = 0; i < Number(lookup + 4); ++i) {
    const Place entry = lookup + 6 + i * 2;
    if (entry + 2 > _table.size()) break;
    Place subtable = Offset(lookup, entry);
    std::uint32_t type = Number(lookup);
    if (type == Extension) {  // only says where the real one is, with a longer offset
      type = Number(subtable + 2);
      subtable += Number(subtable + 4) * Place{65536} + Number(subtable + 6);
    }
    if (type == Pairs) subtables.push_back(subtable);
  }
  if (!subtables.empty()) _lookups.push_back(std::move(subtables));
}

int PairKerning::Between(std::uint32_t left, std::uint32_t right) const {
  int sum = 0;
  for (const auto& subtables : _lookups)
    for (const Place subtable : subtables) {
      const bool isListed = Number(subtable) == 1;
      int advance = 0;
      if (isListed ? FindListed(subtable, left, right, advance)
                   : FindByClass(subtable, left, right, advance)) {
        sum += advance;
        break;
      }
    }
  return sum;
}

// A value record holds one number for each bit of its format; the advance is the third.
static constexpr std::uint32_t AdvanceBit = 4;
static std::size_t ValueSize(std::uint32_t format) { return std::popcount(format & 255) * 2u; }
static std::size_t AdvancePlace(std::uint32_t format) {
  return ValueSize(format & (AdvanceBit - 1));
}

// Every left glyph has a sorted list of right ones.
bool PairKerning::FindListed(Place subtable, std::uint32_t left, std::uint32_t right,
                             int& advance) const {
  const int index = CoverageIndex(Offset(subtable, subtable + 2), left);
  if (index < 0 || static_cast<std::uint32_t>(index) >= Number(subtable + 8)) return false;
  const std::uint32_t format = Number(subtable + 4);
  const std::size_t size = 2 + ValueSize(format) + ValueSize(Number(subtable + 6));
  const Place pairs = Offset(subtable, subtable + 10 + index * 2);

  std::uint32_t low = 0, high = Number(pairs);
  while (low < high) {
    const std::uint32_t middle = (low + high) / 2;
    const Place pair = pairs + 2 + middle * size;
    const std::uint32_t glyph = Number(pair);
    if (glyph == right) {
      if (format & AdvanceBit)
        advance = static_cast<std::int16_t>(Number(pair + 2 + AdvancePlace(format)));
      return true;
    }
    if (glyph < right) low = middle + 1;
    else high = middle;
  }
  return false;
}

// Glyphs of like shape share a class, and a grid has one value for every two classes.
bool PairKerning::FindByClass(Place subtable, std::uint32_t left, std::uint32_t right,
                              int& advance) const {
  if (Number(subtable) != 2) return false;
  if (CoverageIndex(Offset(subtable, subtable + 2), left) < 0) return false;
  const std::uint32_t format = Number(subtable + 4);
  const std::size_t size = ValueSize(format) + ValueSize(Number(subtable + 6));
  const std::uint32_t row = ClassOf(Offset(subtable, subtable + 8), left);
  const std::uint32_t column = ClassOf(Offset(subtable, subtable + 10), right);
  const std::uint32_t rows = Number(subtable + 12), columns = Number(subtable + 14);
  if (row >= rows || column >= columns) return false;
  const Place value = subtable + 16 + (std::size_t{row} * columns + column) * size;
  if (format & AdvanceBit)
    advance = static_cast<std::int16_t>(Number(value + AdvancePlace(format)));
  return true;
}

// Both kinds of list below are sorted: single glyphs, or ranges of "first, last, value".
int PairKerning::CoverageIndex(Place coverage, std::uint32_t glyph) const {
  const bool isRanges = Number(coverage) == 2;
  std::uint32_t low = 0, high = Number(coverage + 2);
  while (low < high) {
    const std::uint32_t middle = (low + high) / 2;
    const Place entry = coverage + 4 + middle * (isRanges ? 6 : 2);
    const std::uint32_t first = Number(entry), last = isRanges ? Number(entry + 2) : first;
    if (glyph < first) high = middle;
    else if (glyph > last) low = middle + 1;
    else return static_cast<int>(isRanges ? Number(entry + 4) + glyph - first : middle);
  }
  return -1;
}

std::uint32_t PairKerning::ClassOf(Place classes, std::uint32_t glyph) const {
  if (Number(classes) == 1) {
    const std::uint32_t first = Number(classes + 2), count = Number(classes + 4);
    return glyph >= first && glyph - first < count ? Number(classes + 6 + (glyph - first) * 2) : 0;
  }
  std::uint32_t low = 0, high = Number(classes + 2);
  while (low < high) {
    const std::uint32_t middle = (low + high) / 2;
    const Place range = classes + 4 + middle * 6;
    if (glyph < Number(range)) high = middle;
    else if (glyph > Number(range + 2)) low = middle + 1;
    else return Number(range + 4);
  }
  return 0;
}

}  // namespace engine
