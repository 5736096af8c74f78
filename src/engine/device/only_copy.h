#pragma once
#include <filesystem>

namespace engine {

// Two copies of a program would save over each other what they keep in the same folder. So the
// first one has it to itself until it ends, in whatever way. A later one is told no, and the first
// one that it was called. Ask before anything else starts threads.
bool IsOnlyCopy(const std::filesystem::path& folder);
// Whether that has happened since the last question.
bool WasCalled();

}  // namespace engine
