#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace services {

// One call of a stack trace. Where nobody knows the file, the class stands for it, and line 0.
struct StackFrame {
  std::string Class, Method, File, Line;
};

// Hands exceptions to the crash reporter.
class LumoExceptionLogger {
 public:
  // A message "What: why", and the calls that led there.
  static void LogException(const std::string& message, const std::string& stackTrace);

  // The calls of a trace, a line each: "Board.Save (int cell) in /src/board.cpp:12". The first line
  // decides whether they say where they stand; those that are written differently are left out.
  static std::vector<StackFrame> ParseFrames(std::string_view stackTrace);
};

}  // namespace services
