#pragma once
// For tests that kill the game.
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <string>

namespace app {

// Runs the game in a process of its own. What it says is heard here.
struct GameProcess {
  pid_t Process;
  int Said;
  char Hear() const {
    char letter = 0;
    return read(Said, &letter, 1) == 1 ? letter : 0;
  }
  std::string HearAll() const {
    std::string text;
    while (const char letter = Hear()) text += letter;
    close(Said);
    waitpid(Process, nullptr, 0);
    return text;
  }
};
template <class Action>
GameProcess InItsOwn(Action action) {
  int ends[2];
  EXPECT_EQ(pipe(ends), 0);
  const pid_t process = fork();
  if (process == 0) {
    action([&](const std::string& text) {
      if (write(ends[1], text.data(), text.size()) < 0) _exit(1);
    });
    _exit(0);
  }
  close(ends[1]);
  return {process, ends[0]};
}

}  // namespace app
