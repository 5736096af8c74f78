#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// Starts another program and goes on at once. It is looked up on PATH and gets its arguments
// exactly as they stand here: no shell reads them. False when there is no such program.
bool StartProgram(const std::string& name, const std::vector<std::string>& arguments);

// The same; at its end a thread of its own is told what the program has written, or nothing when it
// failed. Whoever lets go of the answer interrupts it; there is none when there is no such program.
std::shared_ptr<void> StartProgram(const std::string& name,
                                   const std::vector<std::string>& arguments,
                                   std::function<void(std::optional<std::string>)> onEnd);

// The same, but waits for its end and answers what it has written. Nothing when there is no such
// program, or it failed.
std::optional<std::string> OutputOf(const std::string& name,
                                    const std::vector<std::string>& arguments);

}  // namespace engine
