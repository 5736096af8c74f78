/*
 * Makes what the screens show out of what the controller finds. Lookups by key pass through
 * AsShown, which prepares Arabic for display and leaves other languages alone. Those for a
 * difficulty build the key from its lower-case name first and then go the same way. Fractions and
 * Islamic dates are put together here without that step.
 */
#include "ui/localization/localization_extension.h"

#include <unicode/datefmt.h>

#include <memory>

#include "puzzle/progress/difficulty_name.h"
#include "ui/localization/arabic_fixer.h"
#include "ui/localization/arabic_fixer_extension.h"

namespace ui {

// Tags and placeholders come through unchanged, so values can still be filled in afterwards.
static std::string AsShown(const LocalizationController& controller, const std::string& text) {
  if (!controller.IsArabic()) return text;
  return ArabicFixerExtension::FixArabic(ArabicFixer::Fix(text, false, controller.UseHindu()));
}

std::string LocalizationExtension::GetLocalization(const LocalizationController& controller,
                                                   std::string_view key) {
  return AsShown(controller, controller.GetValueByKey(key));
}

std::string LocalizationExtension::GetLocalization(const LocalizationController& controller,
                                                   std::string_view key, std::string_view type) {
  return AsShown(controller, controller.GetValueByKey(key, type, true));
}

// Hard gives "main_menu_newgame_hard". A new difficulty needs a text under this key and under the
// three others that are built from its name.
std::string LocalizationExtension::ToLocalizationKeyMenu(puzzle::LevelDifficulty difficulty) {
  return "main_menu_newgame_" + puzzle::LowerCaseName(difficulty);
}

std::string LocalizationExtension::ToLocalizationKeyWinScreen(puzzle::LevelDifficulty difficulty) {
  return "win_screen_difficulty_" + puzzle::LowerCaseName(difficulty);
}

std::string LocalizationExtension::GetWinScreenLocalizedDifficulty(
    const LocalizationController& controller, puzzle::LevelDifficulty difficulty) {
  return GetLocalization(controller, ToLocalizationKeyWinScreen(difficulty));
}

std::string LocalizationExtension::GetTrendLocalizedDifficulty(
    const LocalizationController& controller, puzzle::LevelDifficulty difficulty) {
  return GetLocalization(controller, "trend_" + puzzle::LowerCaseName(difficulty));
}

std::string LocalizationExtension::GetResetStatisticDescription(
    const LocalizationController& controller, puzzle::LevelDifficulty difficulty) {
  return GetLocalization(controller,
                         puzzle::LowerCaseName(difficulty) + "_statistics_will_be_lost");
}

std::string LocalizationExtension::GetFloatLocalization(const LocalizationController& controller,
                                                        double value) {
  // A percentage such as 53 may come as 52.9999999, and must not lose a hundredth.
  constexpr double Tolerance = 0.001;
  // 52.9999999 becomes 5300.00099 and is cut to 5300, so "53.00", whereas 3.999 becomes 399.901
  // and stays "3.99".
  const auto hundredths = static_cast<std::int64_t>(value * 100 + Tolerance);
  // Two places keep the zero: 705 hundredths are "7.05" and not "7.5".
  return core::Format("{0}{1}{2:00}", hundredths / 100,
                      controller.GetValueByKey("fractional_separator"), hundredths % 100);
}

std::string LocalizationExtension::GetHijriDate(const LocalizationController& controller,
                                                const engine::DateTime& day) {
  if (!controller.IsArabic() || !controller.UseHijriCalendar()) return "";
  const std::string digits = controller.UseHindu() ? "arab" : "latn";
  // The locale carries both the calendar and the digits, so the format needs no further step for
  // Arabic.
  const icu::Locale islamic(("ar@calendar=islamic-civil;numbers=" + digits).c_str());
  UErrorCode error = U_ZERO_ERROR;
  const std::unique_ptr<icu::DateFormat> format(
      icu::DateFormat::createInstanceForSkeleton("yMMMd", islamic, error));
  // Has to come before the format is used, which may be null after a failure.
  if (U_FAILURE(error)) return "";
  // Otherwise the zone of the device would count, and a late hour could fall on the next day.
  format->setTimeZone(*icu::TimeZone::getGMT());
  constexpr double MillisecondTicks = 10'000;
  icu::UnicodeString date;
  // ICU wants milliseconds since 1970, and 10,000 ticks make one.
  format->format((day.Ticks - engine::DateTime::UnixEpoch) / MillisecondTicks, date);
  std::string text;
  return date.toUTF8String(text);
}

}  // namespace ui
