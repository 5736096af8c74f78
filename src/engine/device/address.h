#pragma once
#include <string>
#include <string_view>

namespace engine {

// What stands before the colon of an address, in small letters: "https", "mailto".
// Empty for a plain path.
std::string SchemeOf(std::string_view address);

}  // namespace engine
