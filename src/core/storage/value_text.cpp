/*
 * Writes values as text and reads them back. ToValueText and FromValueText choose by the type's
 * kind: texts pass unchanged, flags and numbers go through the helpers here, and the rest goes to
 * the JSON provider. The value pointer must point to an object of exactly the described type,
 * since it is cast without a check. The reading helpers report failure as false, which
 * FromValueText turns into a FormatError.
 */
#include "core/storage/value_text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "core/storage/storage_errors.h"
#include "core/util/text_extensions.h"

namespace core {
namespace {

using engine::Kind;
using engine::TypeInfo;

// A number with so many significant digits, and with an exponent where it is very small or where
// its digits do not reach the point: 0.0001, 1E-05, 1234567, 1.234568E+07.
template <class Number>
std::string RealText(Number value, int digits) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
  // Zero can't take the way below: cutting its trailing zeros would leave no digit at all.
  // Negative zero becomes "0" as well.
  if (value == 0) return "0";

  // Step 1: the digits, and where the point stands among them.
  char buffer[32];
  // One digit stands before the point, so digits - 1 behind it make up the wanted count, rounded.
  // With 7 digits 1234.5 gives "1.234500e+03": exponent 3, and "12345" once the point and the
  // trailing zeros are gone.
  const auto written = std::to_chars(buffer, buffer + sizeof buffer, std::abs(value),
                                     std::chars_format::scientific, digits - 1);
  std::string number(buffer, written.ptr);
  const std::size_t mark = number.find('e');
  const int exponent = std::stoi(number.substr(mark + 1));
  number.resize(mark);
  number.erase(1, 1);
  number.erase(number.find_last_not_of('0') + 1);

  // Step 2: the point, and the exponent or the zeros around the digits.
  std::string text(value < 0 ? 1 : 0, '-');
  const auto putWithPoint = [&](std::size_t whole) {
    text.append(number, 0, whole);
    if (number.size() > whole) text.append(1, '.').append(number, whole);
  };
  // With 7 digits, 0.00001 has exponent -5 and becomes "1E-05"; 12345678 has exponent 7 and
  // becomes "1.234568E+07".
  if (exponent <= -5 || exponent >= digits) {
    putWithPoint(1);
    text += exponent < 0 ? "E-" : "E+";
    if (std::abs(exponent) < 10) text += '0';
    text += std::to_string(std::abs(exponent));
  } else if (exponent < 0) {
    // 0.00012 has the digits "12" and exponent -4, so three zeros go between the point and the
    // digits.
    text.append("0.").append(static_cast<std::size_t>(-exponent - 1), '0').append(number);
  } else {
    const auto whole = static_cast<std::size_t>(exponent) + 1;
    // Puts back zeros that were cut before the point: 1200 has the digits "12" and exponent 3, and
    // needs four places.
    if (number.size() < whole) number.resize(whole, '0');
    putWithPoint(whole);
  }
  return text;
}

template <class Number>
bool ReadNumber(std::string_view text, Number& number) {
  // from_chars takes a minus but no plus. "+-5" keeps its plus, and so is refused.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  return error == std::errc() && stop == end;
}

bool ReadInteger(std::string_view text, void* value, const TypeInfo& type) {
  // The upper half of this range does not fit into an int64, so it is read directly; all other
  // sizes go through one.
  if (type.Size == 8 && !type.IsSigned)
    return ReadNumber(text, *static_cast<std::uint64_t*>(value));
  std::int64_t number = 0;
  return ReadNumber(text, number) && type.SetInteger(value, number);
}

template <class Number>
bool ReadReal(std::string_view text, Number& number) {
  if (text == "NaN") return number = NAN, true;
  if (text == "Infinity") return number = INFINITY, true;
  if (text == "-Infinity") return number = -INFINITY, true;
  // from_chars would also take other spellings, such as "inf" or "nan"; the check on the
  // characters leaves only the three above.
  return text.find_first_not_of("+-.0123456789eE") == text.npos && ReadNumber(text, number);
}

bool ReadFlag(std::string_view text, bool& flag) {
  const auto is = [&](std::string_view word) {
    return std::ranges::equal(text, word, {},
                              [](char c) { return c >= 'A' && c <= 'Z' ? c + 32 : c; });
  };
  // A text that is neither word still sets the flag to false before the failure is reported.
  flag = is("true");
  return flag || is("false");
}

bool ReadPlain(std::string_view text, void* value, const TypeInfo& type) {
  if (type.Kind == Kind::Boolean) return ReadFlag(text, *static_cast<bool*>(value));
  if (type.Kind == Kind::Integer) return ReadInteger(text, value, type);
  if (type.Size == sizeof(float)) return ReadReal(text, *static_cast<float*>(value));
  return ReadReal(text, *static_cast<double*>(value));
}

}  // namespace

std::string ToValueText(const void* value, const TypeInfo& type, const IJsonProvider& json) {
  switch (type.Kind) {
    case Kind::Text: return *static_cast<const std::string*>(value);
    case Kind::Boolean: return *static_cast<const bool*>(value) ? "True" : "False";
    case Kind::Integer: return type.IntegerText(value);
    case Kind::Real:
      if (type.Size == sizeof(float)) return RealText(*static_cast<const float*>(value), 7);
      return RealText(*static_cast<const double*>(value), 15);
    default: return json.ToJson(value, type);
  }
}

void FromValueText(std::string_view text, void* value, const TypeInfo& type,
                   const IJsonProvider& json) {
  switch (type.Kind) {
    case Kind::Text: *static_cast<std::string*>(value) = text; break;
    case Kind::Boolean:
    case Kind::Integer:
    case Kind::Real:
      if (!ReadPlain(WithoutBlanks(text), value, type))
        throw FormatError("'" + std::string(text) + "' is no " + std::string(type.Name));
      break;
    default: json.FromJson(text, value, type);
  }
}

}  // namespace core
