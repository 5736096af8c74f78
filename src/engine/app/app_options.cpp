/*
 * Turns the command line into an AppOptions and writes the help from the same list of options. The
 * engine's options and those of the game are joined first, so that parsing and help know the same
 * names. Parse stores the engine's values in fields of their own and puts the rest into Rest as a
 * name followed by its value, which is the order that Find relies on. What cannot be understood
 * leaves as a WrongOption with the word at fault in its text.
 */
#include "engine/app/app_options.h"

#include <algorithm>

#include "engine/device/device_profile.h"

namespace engine {
namespace {

std::vector<KnownOption> All(const std::vector<KnownOption>& game) {
  std::vector<KnownOption> all{
      {"--device", "phone|tablet|tablet-portrait", "the shape of the screen"},
      {"--data", "FOLDER", "where the player's data lies"}};
  all.insert(all.end(), game.begin(), game.end());
  return all;
}

}  // namespace

AppOptions AppOptions::Parse(int count, char** arguments, const std::vector<KnownOption>& game) {
  AppOptions options;
  const std::vector<KnownOption> all = All(game);
  for (int i = 1; i < count; ++i) {
    // Desktops hand over a link by itself.
    const bool isLink = std::string_view(arguments[i]).find("://") != std::string_view::npos;
    const std::string name = isLink ? "--link" : arguments[i];
    if (name == "--help" || name == "-h") {
      options.IsHelpWanted = true;
      return options;
    }
    const auto option = std::ranges::find(all, name, &KnownOption::Name);
    if (option == all.end())
      throw WrongOption("There is no option " + name + "; --help names them all.");
    if (option->Value.empty()) {
      // The empty value keeps Rest in pairs: Find then gives an empty text for a plain option that
      // was set, and nothing for one that was not.
      options.Rest.insert(options.Rest.end(), {name, ""});
      continue;
    }
    // A link is its own value, so the index stays. Otherwise the next argument is taken whatever
    // it looks like: after "--level", even "--plain" is a value.
    if (!isLink && ++i == count) throw WrongOption(name + " needs a value; --help tells which.");
    const std::string value = arguments[i];
    if (name == "--data")
      options.Data = std::filesystem::absolute(value);
    else if (name == "--device")
      options.Device = value;
    else
      options.Rest.insert(options.Rest.end(), {name, value});
  }
  // Checked behind the loop, so the last of several "--device" counts. Help has returned before
  // this.
  if (!DeviceProfile::Named(options.Device))
    throw WrongOption("There is no device " + options.Device + "; --help names them all.");
  return options;
}

std::string AppOptions::Help(const std::vector<KnownOption>& game) {
  std::string help = "Options:\n";
  for (const KnownOption& option : All(game)) {
    std::string line = "  " + std::string(option.Name) + " " + std::string(option.Value);
    // The descriptions begin in column 42, or two blanks behind a longer text: the line for
    // "--device" has 39 characters and is filled up to 42.
    line.resize(std::max<std::size_t>(line.size() + 2, 42), ' ');
    help += line + std::string(option.Does) + "\n";
  }
  return help;
}

std::optional<std::string> AppOptions::Find(const std::string& name) const {
  const auto found = std::ranges::find(Rest, name);
  if (found == Rest.end() || found + 1 == Rest.end()) return std::nullopt;
  return *(found + 1);
}

}  // namespace engine
