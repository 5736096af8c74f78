// What the language files of the game have to be like.
#include <gtest/gtest.h>
#include <unicode/ubidi.h>
#include <unicode/unistr.h>

#include <filesystem>
#include <regex>
#include <set>

#include "engine/base/files.h"
#include "engine/draw/text/text_markup.h"
#include "engine/scene/settings.h"
#include "source_folder.h"
#include "ui/localization/arabic_fixer_extension.h"
#include "ui/localization/test_languages.h"

namespace {

using namespace ui;
using Texts = decltype(LocalizationData::LocalizationDictionary);

// A file that cannot be read or parsed fails the expectation here once and then counts as an empty
// table. The test that asked goes on and reports what is lacking, instead of reaching into an
// empty optional.
Texts TextsOf(const std::string& code) {
  const auto text = LocalizationTextFiles::ReadAsset("strings/" + code + ".json");
  const auto data = text ? LocalizationData::Read(*text) : std::nullopt;
  EXPECT_TRUE(data) << code << ".json is missing, damaged, or has a key twice";
  return data ? data->LocalizationDictionary : Texts();
}

// Collects one group of each match from left to right; group 0 is the whole match. The iterator
// refers to both the text and the pattern while the loop runs, so they have to outlive it, but the
// strings that come back are copies.
std::vector<std::string> Matches(const std::string& text, const std::regex& pattern,
                                 int group = 0) {
  std::vector<std::string> found;
  for (std::sregex_iterator match(text.begin(), text.end(), pattern), end; match != end; ++match)
    found.push_back((*match)[group]);
  return found;
}

// Which keys the files of a folder use. One that ends or begins with "_" is completed in the code.
class KeySearch {
 public:
  // Walks the folder with all its subfolders and picks a reader by the extension. The patterns
  // below are members with initializers, so they are ready before this body runs, although they
  // stand further down.
  explicit KeySearch(const std::filesystem::path& folder) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      const std::filesystem::path& path = entry.path();
      const std::string name = path.filename();
      const std::string kind = path.extension();
      // Tests make up keys of their own, which no language file has to know.
      if (name.ends_with("_test.cpp") || !entry.is_regular_file()) continue;
      // A file that cannot be read counts as empty and adds no keys.
      const std::string text = engine::ReadText(path).value_or("");
      if (kind == ".h") ReadCode(name, text, text);
      // Its constants may stand in its header.
      if (kind == ".cpp")
        ReadCode(
            name, text,
            text +
                engine::ReadText(std::filesystem::path(path).replace_extension(".h")).value_or(""));
      if (kind == ".xml") ReadTemplate(name, text);
      if (kind == ".json" && path.parent_path().filename() == "settings")
        Add(name, Matches(text, SettingsKey, 1));
    }
  }

  // Key and the file that has it.
  std::set<std::pair<std::string, std::string>> Found;

 private:
  // titleLocalizationKey="...", key="..." of a text, GetLocalization(controller, "..."), and what
  // messages are told: _toast->Tell("...", "..."), LumoPopupData{"...", "..."}, .TitleKey = "..."
  const std::regex SettingsKey{R"re("\w*LocalizationKey": *"([^"]+)")re"};
  // "[^>]*" keeps the match within one tag, so a key of the next element is not taken for this
  // one's.
  const std::regex TextKey{R"re(<Text\b[^>]*\bkey="([^"]+)")re"};
  const std::regex OtherKey{R"re(\w*(?:Text|Loc|Localization)Key="([^"]+)")re"};
  // The arguments may run over several lines but end at the first closing bracket. Leaving out
  // semicolons and braces keeps a match from running on into the code that follows.
  const std::regex Lookup{
      R"re((?:GetValueByKey|GetLocalization|SetKey|Localized|[tT]oast->Tell)\(([^;{}]*?)\))re"};
  const std::regex Message{R"re(LumoPopupData\{("[^"]+",\s*"[^"]+"))re"};
  const std::regex NamedKey{R"re(\.\w*(?:Title|Text)Key = "([^"]+)")re"};
  const std::regex Literal{R"re("([^"]*)")re"};
  // A capitalized name, perhaps with an underscore before it. One that is followed by a bracket is
  // a call or a constructor and not a constant.
  const std::regex Constant{R"re(\b(?:_?[A-Z]\w*)\b(?!\())re"};

  // The set holds pairs, so a key that two files use is reported for both, but just once for each
  // of them.
  void Add(const std::string& file, const std::vector<std::string>& keys) {
    for (const std::string& key : keys)
      if (!key.empty()) Found.emplace(key, file);
  }
  void ReadTemplate(const std::string& name, const std::string& text) {
    Add(name, Matches(text, TextKey, 1));
    Add(name, Matches(text, OtherKey, 1));
  }
  // Finds keys written out in the code and also those behind a constant. The constants come as a
  // text of their own, because a .cpp file is searched together with its header while a header
  // stands alone.
  void ReadCode(const std::string& name, const std::string& text, const std::string& constants) {
    const std::string open = "namespace LocalizationConstants {";
    // The block ends at the first brace that begins a line. Its strings count as keys whether they
    // are looked up or not, except for beginnings such as "trend_".
    if (const auto at = text.find(open); at != text.npos)
      for (const std::string& key : Matches(text.substr(at, text.find("\n}", at) - at), Literal, 1))
        if (!key.ends_with('_')) Add(name, {key});
    Add(name, Matches(text, NamedKey, 1));
    for (const std::string& keys : Matches(text, Message, 1)) Add(name, Matches(keys, Literal, 1));
    for (const std::string& arguments : Matches(text, Lookup, 1)) {
      Add(name, Matches(arguments, Literal, 1));
      // For GetValueByKey(TitleKey) this looks for TitleKey = "common_ok" and adds common_ok. A
      // name without such a definition adds nothing.
      for (const std::string& constant : Matches(arguments, Constant))
        Add(name, Matches(constants, std::regex("\\b" + constant + R"re(\s*=\s*"([^"]+)")re"), 1));
    }
  }
};

// Searches the sources and assets for keys and looks each one up in the English table. The keys
// that are put together while the game runs are spelled out below, as the search sees no more than
// their fixed part.
TEST(LanguageTables, EnglishHasAllKeysThatAreUsed) {
  const Texts english = TextsOf("en");
  // Events and tournaments bring texts of their own along; some are put together with the packages.
  std::string online;
  for (const char* file : {"content/online/events/texts.json", "tools/online_content/events.cpp",
                           "content/online/tournaments/texts.json"})
    online += engine::ReadText(core::Format(CAGEGRID_ROOT "/{0}", file)).value();
  // Online keys are sought behind an opening quote only, so a beginning is enough there; those not
  // found go on to the table. In the table a full key has to match exactly, while for "trend_" one
  // key that begins so will do, and for "_statistics_will_be_lost" one that ends so.
  const auto has = [&](const std::string& used) {
    if ((used.starts_with("liveops_") || used.starts_with("tournaments_")) &&
        online.find("\"" + used) != online.npos)
      return true;
    if (!used.starts_with('_') && !used.ends_with('_')) return english.contains(used);
    return std::ranges::any_of(english, [&](const auto& text) {
      return used.ends_with('_') ? text.first.starts_with(used) : text.first.ends_with(used);
    });
  };
  std::size_t count = 0;
  // The loop is bound to a member of the temporary KeySearch, which keeps the whole object alive
  // until the loop is done.
  for (const char* folder : {"src", "assets"})
    for (const auto& [key, file] : KeySearch(std::filesystem::path(CAGEGRID_ROOT) / folder).Found) {
      EXPECT_TRUE(has(key)) << key << " is used in " << file;
      ++count;
    }
  // If the patterns stopped matching, the loop above would check nothing and pass.
  EXPECT_GT(count, 40u);  // the search itself works

  // Seven difficulties in four forms, from main_menu_newgame_easy to evil_statistics_will_be_lost.
  // A new difficulty belongs in this list, too.
  for (const char* difficulty : {"easy", "medium", "hard", "expert", "fast", "giant", "evil"})
    for (const char* form : {"main_menu_newgame_{0}", "win_screen_difficulty_{0}", "trend_{0}",
                             "{0}_statistics_will_be_lost"})
      EXPECT_TRUE(has(core::Format(form, difficulty))) << form << difficulty;
  // January needs both month_full_1 and month_full_01; from October on the two forms are the same
  // key.
  for (int month = 1; month <= 12; ++month)
    for (const char* form :
         {"month_full_{0}", "month_full_{0:00}", "month_short_{0}", "month_short_{0:00}"})
      EXPECT_TRUE(has(core::Format(form, month))) << form << month;
}

// Compares each listed language with English in both directions: first that no key is lacking,
// then that none is extra and that tags and placeholders agree.
TEST(LanguageTables, AllLanguagesSayTheSame) {
  const std::regex placeholder(R"(\{\d+(:[^}]*)?\})"), tag("<[^>]*>");
  // A value may be said once more, or once less.
  const auto marksOf = [&](const std::string& text) {
    // "<b>{0}</b> {0}" gives <b>, </b> and a single {0}. Tags are counted, values are not, and the
    // order is free, since a translation may turn the sentence round. {0} and {0:00} are different
    // marks.
    std::multiset<std::string> marks;
    for (const std::string& mark : Matches(text, tag)) marks.insert(mark);
    const auto values = Matches(text, placeholder);
    for (const std::string& value : std::set(values.begin(), values.end())) marks.insert(value);
    return marks;
  };
  const Texts english = TextsOf("en");
  const auto files = *engine::LoadSettings<LocalizationTextFiles>("settings/languages.json");
  for (const LocalizationTextFile& file : files.FilesList) {
    const Texts texts = TextsOf(file.Code());
    for (const auto& [key, text] : english)
      EXPECT_TRUE(texts.contains(key)) << file.File << ": " << key;
    for (const auto& [key, text] : texts) {
      const auto original = english.find(key);
      // This has to stop the test, because the next line reads through the iterator.
      ASSERT_NE(original, english.end()) << file.File << " has a key of its own: " << key;
      EXPECT_EQ(marksOf(text), marksOf(original->second)) << file.File << ": " << key;
      EXPECT_FALSE(text.empty()) << file.File << ": " << key;
      // Tags come in pairs.
      EXPECT_EQ(ArabicFixerExtension::FixArabic(text), text) << file.File << ": " << key;
    }
  }
}

// The first word decides in which direction a sentence runs. One that begins with a foreign word
// has a mark before it, U+200F.
TEST(LanguageTables, ArabicSentencesBeginWithArabicWords) {
  for (const auto& [key, text] : TextsOf("ar")) {
    // The letters in a tag such as <b> are Latin and would decide the direction, though nobody
    // sees them.
    const auto seen = icu::UnicodeString::fromUTF8(engine::WithoutTags(text));
    // A text of nothing but digits and signs has no direction at all, and passes.
    EXPECT_NE(ubidi_getBaseDirection(seen.getBuffer(), seen.length()), UBIDI_LTR) << key;
  }
}

// Fractions are written in two ways: GetFloatLocalization takes the separator from the texts,
// NumberFormatter from the culture settings. If they differed, one language would show two kinds
// of separator.
TEST(LanguageTables, FractionsAreWrittenAsNumbersAre) {
  LocalizationTextFileProvider provider(
      *engine::LoadSettings<LocalizationTextFiles>("settings/languages.json"),
      *engine::LoadSettings<CultureInfoConfig>("settings/separators.json"));
  provider.Initialize(Wanted({"en"}));
  LocalizationController controller(provider);
  controller.Initialize();
  for (const LocalizationTextFile& file : provider.Files().FilesList) {
    controller.SetLanguage(file.Code());
    // A code that is not found falls back to the default language, and the comparison below would
    // then test that one again without anyone noticing.
    EXPECT_EQ(controller.GetActual(), file.Code());
    EXPECT_EQ(controller.GetValueByKey("fractional_separator"),
              controller.NumberFormatter.Separators().Decimal)
        << file.Code();
  }
}

}  // namespace
