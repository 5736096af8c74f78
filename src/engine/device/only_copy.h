#pragma once
#include <filesystem>
#include <optional>
#include <string>

namespace engine {

// Two copies of a program would save over each other what they keep in the same folder. So the
// first one has it to itself until it ends, in whatever way. A later one is told no, and the first
// one what that one was started for. Ask before anything else starts threads.
bool IsOnlyCopy(const std::filesystem::path& folder, const std::string& errand = "");
// The errand of a later copy, often an empty one; nothing when none came since the last question.
std::optional<std::string> TakeErrand();

}  // namespace engine
