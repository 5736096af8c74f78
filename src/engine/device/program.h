#pragma once
#include <string>
#include <vector>

namespace engine {

// Starts another program and goes on at once. It is looked up on PATH and gets its arguments
// exactly as they stand here: no shell reads them. False when there is no such program.
bool StartProgram(const std::string& name, const std::vector<std::string>& arguments);

}  // namespace engine
