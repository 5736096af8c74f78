/*
 * Cuts the text of a JSON list into records without parsing them, by counting the braces outside
 * quoted text.
 */
#include "puzzle/model/board_enumerable.h"

namespace puzzle {
namespace {

constexpr const char* Blanks = " \t\r\n";

}  // namespace

std::string_view InsideOfList(std::string_view json) {
  const std::size_t first = json.find_first_not_of(Blanks), last = json.find_last_not_of(Blanks);
  // Equal positions mean a blank text, where both are npos, or a single character such as "[".
  if (first == last || json[first] != '[' || json[last] != ']')
    throw core::FormatError("This is no list of records");
  return json.substr(first + 1, last - first - 1);
}

std::string_view TakeObject(std::string_view& rest) {
  const std::size_t first = rest.find_first_not_of(" \t\r\n,");
  // Emptying `rest` makes every further call end here too.
  if (first == rest.npos) return rest = {};
  if (rest[first] != '{') throw core::FormatError("A list holds something else than records");
  int depth = 0;
  bool isInText = false;
  for (std::size_t i = first; i < rest.size(); ++i) {
    // Skips the character after a backslash, so an escaped quote doesn't end the text.
    if (isInText && rest[i] == '\\')
      ++i;
    else if (rest[i] == '"')
      isInText = !isInText;
    else if (!isInText && rest[i] == '{')
      ++depth;
    else if (!isInText && rest[i] == '}' && --depth == 0) {
      const std::string_view object = rest.substr(first, i + 1 - first);
      rest.remove_prefix(i + 1);
      return object;
    }
  }
  throw core::FormatError("A record is cut");
}

}  // namespace puzzle
