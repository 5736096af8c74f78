#pragma once
#include <filesystem>

namespace online_content {

// Makes the packages of all events, and the plans of weeks that lead to them. docs/content.md tells
// what they are made from. Throws when something is wrong with that.
void MakeEvents(const std::filesystem::path& from, const std::filesystem::path& to);

}  // namespace online_content
