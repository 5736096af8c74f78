/*
 * Splits a duration into the two units that suit its length, and lets ArabicFixer rewrite the
 * result if the game's language is Arabic and UseHindu is set.
 */
#include "ui/localization/time_left.h"

#include <cstdint>

#include "core/util/text_format.h"
#include "ui/localization/arabic_fixer.h"
#include "ui/localization/localization_controller.h"

namespace ui {

std::string TimeLeft(double seconds, const std::function<std::string(const char* unit)>& nameOf) {
  constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
  // Asked before the fraction is cut off, or -0.5 would pass as 0. Zero itself still gives "0m
  // 00s".
  if (seconds < 0) return "";
  const auto left = static_cast<std::int64_t>(seconds);
  const struct Pair {
    int Larger, Smaller;
    const char *LargerUnit, *SmallerUnit;
  } pair = left >= Day    ? Pair{Day, Hour, "d", "h"}
           : left >= Hour ? Pair{Hour, Minute, "h", "m"}
                          : Pair{Minute, 1, "m", "s"};
  // 277200 seconds are 3 days and 18000 seconds, which make 5 hours: "3d 05h". Whatever is smaller
  // than the second unit is dropped.
  const std::string text =
      core::Format("{0}{1} {2:00}{3}", left / pair.Larger, nameOf(pair.LargerUnit),
                   left % pair.Larger / pair.Smaller, nameOf(pair.SmallerUnit));
  const LocalizationController* game = LocalizationController::Instance;
  const bool hasOwnDigits = game && game->IsArabic() && game->UseHindu();
  return hasOwnDigits ? ArabicFixer::Fix(text, true, true) : text;
}

}  // namespace ui
