/*
 * Ranks the languages of the offered files against the player's and picks files by that rank. Rank
 * gives a place from 0, the very language, to 4, the same code only; SelectPreferredFiles keeps a
 * file for each place, and SelectPreferredFile takes the first place that is filled. The results
 * point into the caller's vector, which has to outlive them.
 */
#include "ui/localization/localization_file_selector.h"

#include <algorithm>

namespace ui {

// The place of a match in the array; behind its end when there is none.
static std::size_t Rank(const LocalizationLanguage& offered, const LocalizationLanguage& wanted) {
  // The strictest comes first, since one pair can fulfil several: for pt-BR a file for pt fulfils
  // the last two and gets 3, one for pt-br gets 0.
  const bool matches[] = {offered == wanted, offered.IsMatchCodeAndScript(wanted),
                          offered.IsMatchCodeAndCountry(wanted), offered.IsMatchOnlyOneCode(wanted),
                          offered.IsMatchCode(wanted)};
  return std::ranges::find(matches, true) - std::begin(matches);
}

LocalizationFileSelector::Preferred LocalizationFileSelector::SelectPreferredFiles(
    const LocalizationLanguage& language, const std::vector<LocalizationTextFile>& files) {
  Preferred preferred{};
  for (const LocalizationTextFile& file : files)
    for (const LocalizationLanguage& offered : file.Languages)
      if (const std::size_t rank = Rank(offered, language); rank < preferred.size())
        preferred[rank] = &file;
  return preferred;
}

const LocalizationTextFile* LocalizationFileSelector::SelectPreferredFile(
    const LocalizationLanguage& language, const std::vector<LocalizationTextFile>& files) {
  for (const LocalizationTextFile* file : SelectPreferredFiles(language, files))
    if (file) return file;
  return nullptr;
}

}  // namespace ui
