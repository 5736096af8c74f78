/*
 * Checks a header's name and value character by character, and sorts headers into secret and
 * personal ones by their names alone. All of it is stateless.
 */
#include "core/web/header_validator.h"

#include <algorithm>
#include <cctype>
#include <string>

#include "core/util/text_extensions.h"

namespace core {

HeaderErrorType HeaderValidator::ValidateHeaderKeyValue(std::string_view key,
                                                        std::string_view value) {
  // The limit of 128 keeps letters of the current locale out, as isalnum might accept them.
  const auto isToken = [](unsigned char c) {
    return (c < 128 && std::isalnum(c)) ||
           std::string_view("!#$%&'*+-.^_|~`").find(c) != std::string_view::npos;
  };
  const auto isPlain = [](unsigned char c) {
    return c >= 0x20 && c <= 0x7E && std::string_view("\"()\\").find(c) == std::string_view::npos;
  };
  // This has to come first: an empty key would pass all_of. An empty value does pass.
  if (WithoutBlanks(key).empty()) return HeaderErrorType::EmptyKey;
  if (!std::ranges::all_of(key, isToken)) return HeaderErrorType::IncorrectSymbolsKey;
  if (!std::ranges::all_of(value, isPlain)) return HeaderErrorType::IncorrectSymbolsValue;
  return HeaderErrorType::None;
}

bool HeaderValidator::IsSecret(std::string_view key) {
  // The parts match anywhere in the name, in any case, so "Author" is secret too because of
  // "auth".
  const std::string name = ToLower(key);
  return std::ranges::any_of(
      std::initializer_list<const char*>{"auth", "cookie", "key", "kaid", "kuid", "secret", "sign",
                                         "token", "user"},
      [&](const char* part) { return name.find(part) != name.npos; });
}

bool HeaderValidator::IsPersonal(std::string_view key) {
  return ToLower(key).starts_with("x-lumo-") || IsSecret(key);
}

}  // namespace core
