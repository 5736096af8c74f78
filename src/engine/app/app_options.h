#pragma once
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// An option of the command line: "--data FOLDER".
struct KnownOption {
  std::string_view Name;
  std::string_view Value;  // what stands for it in the help; empty where there is none to give
  std::string_view Does;
};

// The command line asks for something that is not there; the text says what is.
struct WrongOption : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// What the program was started with.
struct AppOptions {
  std::string Device = "tablet";
  std::filesystem::path Data;     // empty: the player's usual folder
  bool HasWindow = true;          // without one, time moves only when it is told to
  std::vector<std::string> Rest;  // the game's own: "--level", "killer:hard:12"
  bool IsHelpWanted = false;

  // From the command line. `game` are the options that the game itself understands.
  static AppOptions Parse(int count, char** arguments, const std::vector<KnownOption>& game);
  // One line for each option.
  static std::string Help(const std::vector<KnownOption>& game);
  // The value behind a name in Rest, or nothing.
  std::optional<std::string> Find(const std::string& name) const;
};

}  // namespace engine
