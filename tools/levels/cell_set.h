/*
 * Packs the cells into two 64-bit words, cells 0 to 63 in the low one and 64 to 80 in the high
 * one, so that set operations come down to a few bit operations. Word and Bit together locate a
 * cell, and the operators combine word with word. An iterator carries its own copy of the words
 * and uses it up bit by bit, so changing the set during a walk does not disturb that walk.
 */
#pragma once
#include <bit>
#include <cstddef>
#include <cstdint>
#include <iterator>

namespace levels {

// A set of the board's 81 cells; walks them in order.
//
//   for (int cell : Peers(12) & open) ...
class CellSet {
 public:
  class Iterator {
   public:
    using iterator_category = std::input_iterator_tag;
    using value_type = int;
    using difference_type = std::ptrdiff_t;
    using pointer = const int*;
    using reference = int;

    constexpr Iterator(std::uint64_t low, std::uint64_t high) : _low(low), _high(high) {}
    // Must not be called at the end: with both words empty it gives 64 + 64 = 128, which is no
    // cell.
    constexpr int operator*() const {
      return _low ? std::countr_zero(_low) : 64 + std::countr_zero(_high);
    }
    // Clears the lowest bit, as in 0b1100 & 0b1011 = 0b1000, and turns to the high word once the
    // low one is used up. With both at zero it equals end().
    constexpr Iterator& operator++() {
      (_low ? _low : _high) &= (_low ? _low : _high) - 1;
      return *this;
    }
    constexpr bool operator==(const Iterator&) const = default;

   private:
    std::uint64_t _low, _high;
  };

  constexpr CellSet() = default;
  constexpr explicit CellSet(int cell) { Add(cell); }

  constexpr void Add(int cell) { Word(cell) |= Bit(cell); }
  constexpr void Remove(int cell) { Word(cell) &= ~Bit(cell); }
  constexpr bool Has(int cell) const { return ((cell < 64 ? _low : _high) & Bit(cell)) != 0; }
  constexpr bool IsEmpty() const { return !(_low | _high); }
  constexpr int Count() const { return CountBits(_low) + CountBits(_high); }
  // The set must not be empty, since this reads through begin().
  constexpr int First() const { return *begin(); }
  constexpr bool IsWithin(const CellSet& other) const { return (*this - other).IsEmpty(); }

  constexpr CellSet operator&(const CellSet& other) const {
    return {_low & other._low, _high & other._high};
  }
  constexpr CellSet operator|(const CellSet& other) const {
    return {_low | other._low, _high | other._high};
  }
  constexpr CellSet operator-(const CellSet& other) const {
    return {_low & ~other._low, _high & ~other._high};
  }
  constexpr CellSet& operator|=(const CellSet& other) { return *this = *this | other; }
  constexpr CellSet& operator&=(const CellSet& other) { return *this = *this & other; }
  constexpr bool operator==(const CellSet&) const = default;

  constexpr Iterator begin() const { return {_low, _high}; }
  constexpr Iterator end() const { return {0, 0}; }

 private:
  constexpr CellSet(std::uint64_t low, std::uint64_t high) : _low(low), _high(high) {}
  constexpr std::uint64_t& Word(int cell) { return cell < 64 ? _low : _high; }
  // Cell 70 becomes bit 6 of the high word, as 70 & 63 = 6.
  static constexpr std::uint64_t Bit(int cell) { return std::uint64_t{1} << (cell & 63); }

  // std::popcount is a slow call where the processor is not known to have an instruction for it.
  static constexpr int CountBits(std::uint64_t bits) {
    // Adds up neighbouring counts in place: in pairs of bits (0b11 - 0b01 = 2), then in fours,
    // then in bytes. The multiplication gathers all bytes in the top one, where even 64 fits.
    bits -= (bits >> 1) & 0x5555555555555555;
    bits = (bits & 0x3333333333333333) + ((bits >> 2) & 0x3333333333333333);
    bits = (bits + (bits >> 4)) & 0x0F0F0F0F0F0F0F0F;
    return static_cast<int>((bits * 0x0101010101010101) >> 56);
  }

  std::uint64_t _low = 0, _high = 0;
};

}  // namespace levels
