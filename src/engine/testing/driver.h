#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/app/app.h"

namespace engine {

// Plays the program from outside, one command a line: real input, a clock that only commands move, and
// eyes to look with. Each answer is one line: "ok", a value, or "failed: why". Only `tree` has more,
// and ends with an empty one.
//
//   tap _startButton
//   until SelectDifficultyWindowView 2
//   shot sheet.png
//
// A node is named by its id, or by the class of a component on it: "A/B" is B below A, "A#2" the second
// A there is. Only what is shown counts.
class Driver {
 public:
  explicit Driver(App& app);

  std::string Run(std::string_view line);
  // False for what has no answer: empty lines, and comments ("# the second row").
  static bool IsCommand(std::string_view line);
  static bool IsFailure(std::string_view answer) { return answer.starts_with("failed"); }
  // One line for each command: how it is called and what it does.
  static std::string Help();

  using Words = std::vector<std::string>;
  struct Command {
    std::string Name;
    std::string Usage;
    std::size_t Fewest, Most;  // words behind the name
    std::function<std::string(Driver&, const Words&)> Run;  // what it throws is the failure
    std::string Does;
  };
  // Teaches all drivers one more.
  static void AddCommand(Command command);

  App& Program() { return _app; }
  // The shown node of a name, or null.
  Node* Find(std::string_view name) const;
  // Frames of 1/60 s without sleeping, until this much time has passed.
  void Wait(double seconds);

 private:
  static std::vector<Command>& Commands();

  std::string Tap(const Words& words);
  std::string Hold(const Words& words);
  std::string Drag(const Words& words);
  std::string Hover(const Words& words);
  std::string Wheel(const Words& words);
  std::string Key(const Words& words);
  std::string WaitFor(const Words& words);
  std::string WaitReal(const Words& words);
  std::string Until(const Words& words);
  std::string Gone(const Words& words);
  std::string Text(const Words& words);
  std::string Tree(const Words& words);
  std::string Shot(const Words& words);
  std::string Open(const Words& words);
  std::string SetClock(const Words& words);
  std::string Turn(const Words& words);
  std::string Resize(const Words& words);
  std::string Focus(const Words& words);
  std::string Minimise(const Words& words);
  std::string Restore(const Words& words);
  std::string Stats(const Words& words);
  std::string Crash(const Words& words);
  std::string Quit(const Words& words);

  Vec2 Place(const Node& node) const;
  void CheckTouch(const Node& node) const;

  App& _app;
};

}  // namespace engine
