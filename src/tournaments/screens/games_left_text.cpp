/*
 * Takes the text for one game or for several, and puts the caller's tags where its marks are; with
 * the default empty tags the marks are just cut out.
 */
#include "tournaments/screens/games_left_text.h"

#include "ui/localization/localized.h"

namespace tournaments {

std::string GamesLeftText(int games, const std::string& key, const std::string& keyOfOne,
                          std::string_view opening, std::string_view closing) {
  std::string text = games == 1 ? ui::Localized(keyOfOne) : ui::Localized(key, games);
  const std::pair<std::string_view, std::string_view> tags[] = {
      {"<c_desc_h>", opening},
      {"</c_desc_h>", closing},
      {"</cdesch>", closing},  // what becomes of it in Arabic
  };
  // Only the first of each mark is replaced.
  for (const auto& [mark, tag] : tags)
    if (const std::size_t at = text.find(mark); at != text.npos) text.replace(at, mark.size(), tag);
  return text;
}

}  // namespace tournaments
