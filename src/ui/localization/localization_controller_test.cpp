/*
 * Tries the controller and LocalizationExtension on small made-up languages, and with them the
 * modules, the listener, the number formats and the engine's text table. Most tests build their
 * files with MakeLanguages, hand them to TestLocalization and then change the language through its
 * controller. Localized and the text table are not told which controller to use, so one has to be
 * initialized and alive while they are called.
 */
#include "ui/localization/localization_controller.h"

#include <gtest/gtest.h>

#include "engine/draw/text/text_markup.h"
#include "engine/scene/template.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics/text.h"
#include "ui/localization/localization_extension.h"
#include "ui/localization/localized.h"
#include "ui/localization/sudoku_localization_listener.h"
#include "ui/localization/test_languages.h"

namespace {

using namespace ui;

// The texts contain the module's name, so the answer to a lookup shows which module gave it.
// Italian has a title but no "shared". The module gets its language here, before a controller
// takes it over.
std::unique_ptr<AdditionalLocalizationTextFileProvider> MakeModule(const std::string& name,
                                                                   int priority,
                                                                   const std::string& language) {
  auto module = std::make_unique<AdditionalLocalizationTextFileProvider>(
      "Events", name,
      MakeLanguages({{"en", {"title=" + name, "shared=" + name}}, {"it", {"title=it " + name}}}),
      priority);
  module->Initialize(language);
  return module;
}

TEST(LocalizationController, AsksModulesForWhatTheGameLacks) {
  TestLocalization texts(MakeLanguages({{"en", {"shared=game"}}}), "en");
  LocalizationController& controller = texts.Controller;
  EXPECT_TRUE(controller.TryAddAdditionalProvider(MakeModule("low", 1, "en")));
  EXPECT_TRUE(controller.TryAddAdditionalProvider(MakeModule("high", 5, "en")));
  // The same kind and name are refused even with another priority, so "high" stays at 5.
  EXPECT_FALSE(controller.TryAddAdditionalProvider(MakeModule("high", 9, "en")));
  EXPECT_FALSE(controller.TryAddAdditionalProvider(nullptr));

  // The game's own text wins, whatever priority the modules have.
  EXPECT_EQ(controller.GetValueByKey("shared"), "game");
  // The game has no title, and of the priorities 1 and 5 the higher one answers.
  EXPECT_EQ(controller.GetValueByKey("title"), "high");
  EXPECT_EQ(controller.GetValueByKey("title", false), "");
  enum class Texts { shared };
  EXPECT_EQ(controller.GetValueByKey(Texts::shared), "game");
  EXPECT_EQ(controller.GetValueByKey("shared", "Events", true), "low");  // the first that was added
  EXPECT_EQ(controller.GetValueByKey("nothing", "Events", true), "");

  // Removing by kind and name takes one module away, and the title falls to the one with the lower
  // priority. Removing by kind alone then takes the rest.
  EXPECT_TRUE(controller.TryRemoveProvider("Events", "high"));
  EXPECT_FALSE(controller.TryRemoveProvider("Events", "high"));
  EXPECT_EQ(controller.GetValueByKey("title"), "low");
  EXPECT_TRUE(controller.TryRemoveProvider("Events"));
  EXPECT_FALSE(controller.HasProvider("Events"));
  EXPECT_EQ(controller.GetValueByKey("title"), "");
}

TEST(LocalizationController, ListsItsLanguages) {
  auto files = MakeLanguages({{"en", {"a=b"}}, {"pt-br", {"a=b"}}});
  // One file now stands for two languages. The full lists name both, the unique ones just the
  // first.
  files.FilesList[0].Languages = Wanted({"en", "en-gb"});
  TestLocalization texts(files, "pt-br");
  const LocalizationController& controller = texts.Controller;
  using Names = std::vector<std::string>;
  // Language codes lose their hyphen, as in "engb", while the codes of the files below keep it, as
  // in "pt-br".
  EXPECT_EQ(controller.GetLanguagesList(), (Names{"en", "engb", "ptbr"}));
  EXPECT_EQ(controller.GetLanguagesListUnique(), (Names{"en", "ptbr"}));
  EXPECT_EQ(controller.GetLanguages(), Wanted({"en", "en-gb", "pt-br"}));
  EXPECT_EQ(controller.GetLanguagesUnique(), Wanted({"en", "pt-br"}));
  EXPECT_EQ(controller.GetAllFileCodes(), (Names{"en", "pt-br"}));
  EXPECT_EQ(controller.GetActualFileCode(), "pt-br");
}

TEST(LocalizationController, ChangesTheLanguageOfEverything) {
  TestLocalization texts(
      MakeLanguages({{"en", {"yes=Yes"}}, {"it", {"yes=Si"}}, {"ar", {"yes=نعم"}}}), "en");
  LocalizationController& controller = texts.Controller;
  controller.TryAddAdditionalProvider(MakeModule("cup", 0, "en"));
  SudokuLocalizationListener listener(controller);
  std::string heard;
  listener.LocalizationChanged.Add(&listener,
                                   [&](const std::string& code) { heard += code + " "; });

  // None of these three calls may be heard: the controller is initialized already, the code is
  // empty, or it is the one in use.
  controller.Initialize();  // once is enough
  controller.SetLanguage("");
  controller.SetLanguage("en");
  EXPECT_EQ(heard, "");
  // There is no file for "it-CH", so the Italian one is taken, by the game and by the module
  // alike: "Si" and "it cup".
  controller.SetLanguage("it-CH");
  EXPECT_EQ(controller.GetValueByKey("yes") + controller.GetValueByKey("title"), "Siit cup");
  EXPECT_EQ(engine::text_table::Find("yes"), "Si");
  controller.SetLanguage("ar");
  EXPECT_TRUE(listener.IsArabic());
  // Japanese has no file and gives the default, which is why the last code heard is "en".
  controller.SetLanguage("ja");
  EXPECT_FALSE(listener.IsArabic());
  EXPECT_EQ(heard, "it ar en ");
}

TEST(LocalizationController, WritesNumbersInItsLanguage) {
  const auto files =
      MakeLanguages({{"en", {"a=b"}}, {"de", {"a=b"}}, {"it", {"a=b"}}, {"ar", {"a=b"}}});
  // The first row is for both languages, and the second adds to it for German, so that "de" has
  // the group sign of one and the decimal sign of the other: 1'234;5. Italian and Arabic are in no
  // row and keep their usual signs.
  const CultureInfoConfig culture{{{"en,de", {{SeparatorType::NumberGroupSeparator, "'"}}},
                                   {"de", {{SeparatorType::NumberDecimalSeparator, ";"}}}}};
  LocalizationTextFileProvider provider(files, culture);
  provider.Initialize(Wanted({"en"}));
  LocalizationController controller(provider);
  controller.Initialize();
  const auto write = [&](const char* language) {
    controller.SetLanguage(language);
    return controller.NumberFormatter.FormatNumber(1234.5, "N1");
  };
  EXPECT_EQ(write("en"), "1'234.5");
  EXPECT_EQ(write("de"), "1'234;5");
  EXPECT_EQ(write("it"), "1.234,5");
  EXPECT_EQ(write("ar"), "1,234.5");
}

TEST(LocalizationController, PutsValuesIntoTextsAsItsLanguageWritesThem) {
  // German names the second value before the first, so values have to be placed by their number
  // and not by their order.
  auto files = MakeLanguages({{"en", {"won={0} of {1}, {2:00}: {3}"}},
                              {"de", {"won={1}/{0} {2:00} {3}"}},
                              {"ar", {"won={0} من {1} {2:00} {3}"}}});
  files.UseHindu = true;
  TestLocalization texts(files, "en");
  engine::World world;
  std::string error;
  // The list in the attribute is split at its commas into the same four values that SetKey gets
  // below.
  const auto made = engine::Template::Parse(
      "<node><Text key='won' values='3, 1234.567, 7, x2'/></node>", "text", &error);
  ASSERT_TRUE(made) << error;
  const auto& fromTemplate = *made->Instantiate<engine::Text>(nullptr);
  auto& text = engine::Node::MakeRoot().Add<engine::Text>();
  text.SetKey("won", 3, 1234.567, 7, "x2");
  // 1234.567 is grouped and rounded to two digits, and 7 becomes 07 through {2:00}. Arabic changes
  // the digits of numbers, but "x2" is a text and keeps its own.
  const struct {
    const char* Language;
    const char* Text;
    const char* Number;
  } cases[] = {{"en", "3 of 1,234.57, 07: x2", "-5,000"},
               {"de", "1.234,57/3 07 x2", "-5.000"},
               {"ar", "٣ من ١,٢٣٤.٥٧ ٠٧ x2", "-٥,٠٠٠"}};
  // Neither text is given its key again; both have to follow the change of language by themselves.
  for (const auto& [language, expected, number] : cases) {
    texts.Controller.SetLanguage(language);
    EXPECT_EQ(text.GetText(), expected);
    EXPECT_EQ(fromTemplate.GetText(), expected);
    EXPECT_EQ(Localized("won", 3, 1234.567, 7, "x2"), expected);
    EXPECT_EQ(Localized(-5000), number);
  }
  // Without values the placeholders stay, and their digits remain Latin although the language is
  // still Arabic.
  EXPECT_EQ(Localized("won"), "{0} من {1} {2:00} {3}");
}

TEST(LocalizationController, NamesAreSeenAsTheyAreWritten) {
  const TestLocalization texts(MakeLanguages({{"en", {"won=<b>{0}</b> has won {1}"}}}), "en");
  // A name full of tags, with a placeholder in it. It must neither change how the sentence looks
  // nor draw in the second value at {1}.
  const std::string name = "<size=99><<b>>Eve {1}</b><";
  std::string seen = engine::WithoutTags(Localized("won", name, "<br>"));
  // The invisible word joiner U+2060 takes three bytes in UTF-8. It is taken out, since the
  // comparison is about what a player sees.
  for (std::size_t at; (at = seen.find("\u2060")) != seen.npos;) seen.erase(at, 3);
  EXPECT_EQ(seen, name + " has won <br>");
}

TEST(LocalizationExtension, GivesTextsAsTheyAreShown) {
  // In the Arabic text the vowel mark goes and 12 becomes ١٢, while the 20 inside the tag and the
  // 0 of the placeholder have to stay.
  auto files =
      MakeLanguages({{"en", {"fractional_separator=,", "up=Up <b>{0}</b>%", "trend_hard=Hard"}},
                     {"ar", {"score=<size=20>لَديك 12</size> {0}%"}}});
  files.UseHindu = true;
  TestLocalization texts(files, "en");
  LocalizationController& controller = texts.Controller;
  EXPECT_EQ(LocalizationExtension::GetLocalization(controller, "up"), "Up <b>{0}</b>%");
  EXPECT_EQ(
      LocalizationExtension::GetTrendLocalizedDifficulty(controller, puzzle::LevelDifficulty::Hard),
      "Hard");
  controller.SetLanguage("ar");
  EXPECT_EQ(LocalizationExtension::GetLocalization(controller, "score"),
            "<size=20>لديك ١٢</size> {0}%");
}

TEST(LocalizationExtension, CountsDaysByTheIslamicCalendarForWhoeverWantsIt) {
  // A date needs both Arabic and the setting for the calendar; without either it is empty.
  // UseHindu changes nothing but the digits.
  const struct {
    const char* Language;
    bool UseHindu, UseHijri;
    const char* Date;
  } cases[] = {{"ar", false, true, "29 شعبان 1447 هـ"},
               {"ar", true, true, "٢٩ شعبان ١٤٤٧ هـ"},
               {"ar", false, false, ""},
               {"en", false, true, ""}};
  for (const auto& [language, useHindu, useHijri, date] : cases) {
    auto files = MakeLanguages({{"en", {"a=b"}}, {"ar", {"a=b"}}});
    files.UseHindu = useHindu;
    files.UseHijriCalendar = useHijri;
    const TestLocalization texts(files, language);
    // One minute before midnight, so a shift by a time zone to the east would show as the next
    // day.
    EXPECT_EQ(LocalizationExtension::GetHijriDate(texts.Controller,
                                                  engine::DateTime::FromParts(2026, 2, 17, 23, 59)),
              date);
  }
}

// All shares of up to 300 games, as a float and as a double.
TEST(LocalizationExtension, CutsFractionsOffWithoutLosingAny) {
  TestLocalization texts(MakeLanguages({{"en", {"fractional_separator=."}}}), "en");
  const auto write = [&](double value) {
    return LocalizationExtension::GetFloatLocalization(texts.Controller, value);
  };
  for (int games = 1; games <= 300; ++games)
    for (int won = 0; won <= games; ++won) {
      // Whole numbers give the exact answer to compare with: 2 of 3 is 20000 / 3 = 6666, so
      // "66.66".
      const int exact = won * 10000 / games;
      const std::string text = core::Format("{0}.{1:00}", exact / 100, exact % 100);
      // Stops at the first wrong share, as there are 45,450 of them.
      ASSERT_EQ(write(100.0 * won / games), text) << won << " of " << games;
      ASSERT_EQ(write(static_cast<float>(won) / games * 100.0f), text) << won << " of " << games;
    }
  // The tolerance must not turn cutting off into rounding up.
  EXPECT_EQ(write(3.999), "3.99");
}

}  // namespace
