#include "engine/device/address.h"

#include <algorithm>

namespace engine {
namespace {

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsInScheme(char c) {
  return IsLetter(c) || (c >= '0' && c <= '9') || c == '+' || c == '-' || c == '.';
}

}  // namespace

std::string SchemeOf(std::string_view address) {
  const std::size_t colon = address.find(':');
  if (colon == address.npos || colon == 0 || !IsLetter(address[0])) return {};
  std::string scheme(address.substr(0, colon));
  if (!std::ranges::all_of(scheme, IsInScheme)) return {};
  for (char& c : scheme)
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  return scheme;
}

}  // namespace engine
