#pragma once
#include <sys/wait.h>

#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <thread>

#include "engine/base/files.h"
#include "engine/device/test_folder.h"

namespace engine {

// For tests: a program, found on PATH before any real one, that only notes its arguments and gives
// an answer. Then it may do more, which is written for the shell.
class StandInProgram {
 public:
  explicit StandInProgram(const std::string& name, const std::string& answer = "",
                          const std::string& more = "")
      : _program(_folder.Path / name) {
    WriteWhole(_program,
               "#!/bin/sh\nprintf '[%s]' \"$@\" > \"$0.new\"\nmv \"$0.new\" \"$0.arguments\"\n"
               "echo '" +
                   answer + "'\n" + more + "\n");
    std::filesystem::permissions(_program, std::filesystem::perms::owner_all);
    setenv("PATH", (_folder.Path.string() + ":" + _path).c_str(), 1);
  }
  ~StandInProgram() { setenv("PATH", _path.c_str(), 1); }

  // Its arguments, each in brackets, as soon as it ran; "never started" after five seconds.
  std::string Arguments() const {
    for (int wait = 0; wait < 5000; ++wait) {
      if (const auto text = ReadText(_program.string() + ".arguments")) return *text;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return "never started";
  }

  // True once no child is left, neither running nor waiting for its end to be noticed; false after
  // five seconds.
  static bool AreAllGone() {
    siginfo_t child;
    for (int wait = 0; wait < 5000; ++wait) {
      if (waitid(P_ALL, 0, &child, WEXITED | WNOHANG | WNOWAIT) < 0 && errno == ECHILD) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return false;
  }

 private:
  const std::string _path = std::getenv("PATH");
  const TestFolder _folder;
  const std::filesystem::path _program;
};

}  // namespace engine
