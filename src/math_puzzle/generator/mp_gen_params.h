#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace math_puzzle {

// What a level is made from. Written as 12 letters it is the level's code, which gives the same
// level for ever.
struct MpGenParams {
  enum SymOptions { SymX, SymY, SymOptA, SymOptB };  // the bits of symOpts
  static constexpr float EmptyPercMul = 0.05f;

  std::int32_t seed = 0;       // of the first attempt; 0: any other one each time
  std::uint8_t size = 0;       // cells along a side
  std::uint8_t symOpts = 0;    // mirrored to the side, upright, (without effect), turned instead
  std::uint8_t emptyPerc = 0;  // how many places stay free, in twentieths
  std::uint8_t maxValue = 0;   // the largest number; but a long sum may come to more
  std::uint8_t maxLenght = 0;  // how many numbers an equation has at most, with its result

  static std::uint8_t PackSymOptions(bool symX, bool symY, bool symOptA, bool symOptB);
  bool If(SymOptions option) const { return symOpts >> option & 1; }

  std::string Encode() const;
  static std::optional<MpGenParams> Decode(std::string_view code);

  bool operator==(const MpGenParams&) const = default;
};

}  // namespace math_puzzle
