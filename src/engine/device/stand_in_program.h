#pragma once
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <thread>

#include "engine/base/files.h"
#include "engine/device/test_folder.h"

namespace engine {

// For tests: a program, found on PATH before any real one, that only notes its arguments and gives
// an answer.
class StandInProgram {
 public:
  explicit StandInProgram(const std::string& name, const std::string& answer = "")
      : _program(_folder.Path / name) {
    WriteWhole(_program,
               "#!/bin/sh\nprintf '[%s]' \"$@\" > \"$0.new\"\nmv \"$0.new\" \"$0.arguments\"\n"
               "echo '" +
                   answer + "'\n");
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

 private:
  const std::string _path = std::getenv("PATH");
  const TestFolder _folder;
  const std::filesystem::path _program;
};

}  // namespace engine
