#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/files.h"

namespace core {

// Bytes as text of letters, digits, "+" and "/", filled up with "=".
std::string ToBase64(const engine::Bytes& bytes);

// The reverse; nothing for a text that is no Base64.
std::optional<engine::Bytes> FromBase64(std::string_view text);

}  // namespace core
