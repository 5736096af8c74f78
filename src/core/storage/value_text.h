#pragma once
#include <string>
#include <string_view>

#include "core/storage/json_provider.h"

namespace core {

// The text that stands for a value in the preferences: plain for numbers, flags and texts ("True",
// "1E-05"), JSON for everything else.
std::string ToValueText(const void* value, const engine::TypeInfo& type, const IJsonProvider& json);

// The reverse; throws FormatError for a text that is no such value.
void FromValueText(std::string_view text, void* value, const engine::TypeInfo& type,
                   const IJsonProvider& json);

}  // namespace core
