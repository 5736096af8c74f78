#pragma once
#include <optional>
#include <string_view>

namespace core {

enum class HeaderErrorType { None, EmptyKey = 3, IncorrectSymbolsKey, IncorrectSymbolsValue };

// Whether a header can be sent as it is.
struct HeaderValidator {
  // The first thing that is wrong with it.
  static HeaderErrorType ValidateHeaderKeyValue(std::string_view key, std::string_view value);
  // Whether its value must not be seen in a log: ids, signatures and the like.
  static bool IsSecret(std::string_view key);
  // Whether it is for the host alone that it is sent to: secrets, and what the game says of itself.
  static bool IsPersonal(std::string_view key);
};

}  // namespace core
