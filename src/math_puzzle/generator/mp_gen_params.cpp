/*
 * Turns a level's parameters into its code and back. Both ways share one order of bytes: four for
 * the seed, lowest first, then one each for size, symOpts, emptyPerc, maxValue and maxLenght.
 */
#include "math_puzzle/generator/mp_gen_params.h"

#include "core/storage/base64.h"
#include "core/util/little_endian.h"

namespace math_puzzle {
namespace {

// Nine bytes fill 12 letters of Base64 exactly, so a code needs no padding.
constexpr std::size_t Length = 9;

}  // namespace

std::uint8_t MpGenParams::PackSymOptions(bool symX, bool symY, bool symOptA, bool symOptB) {
  return static_cast<std::uint8_t>(symX << SymX | symY << SymY | symOptA << SymOptA |
                                   symOptB << SymOptB);
}

std::string MpGenParams::Encode() const {
  engine::Bytes bytes;
  core::AppendLittleEndian(bytes, static_cast<std::uint32_t>(seed));
  for (const std::uint8_t value : {size, symOpts, emptyPerc, maxValue, maxLenght})
    bytes.push_back(value);
  return core::ToBase64(bytes);
}

std::optional<MpGenParams> MpGenParams::Decode(std::string_view code) {
  const auto bytes = core::FromBase64(code);
  // Longer input is accepted, and what follows the ninth byte is ignored.
  if (!bytes || bytes->size() < Length) return std::nullopt;
  const auto& value = *bytes;
  // iJOJMgcAAhQE ends in the bytes 7, 0, 2, 20, 4: size 7, maxValue 20.
  return MpGenParams{
      .seed = static_cast<std::int32_t>(core::ReadLittleEndian<std::uint32_t>(value, 0)),
      .size = value[4],
      .symOpts = value[5],
      .emptyPerc = value[6],
      .maxValue = value[7],
      .maxLenght = value[8]};
}

}  // namespace math_puzzle
