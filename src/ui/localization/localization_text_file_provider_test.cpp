/*
 * Tests the way from a player's language to an active file: the ranking in
 * LocalizationFileSelector, freely written codes in FixCode, and the provider's fallbacks when a
 * file is damaged or there is none. The last test goes down to LocalizationData, whose refusal
 * makes Activate fail.
 */
#include "ui/localization/localization_text_file_provider.h"

#include <gtest/gtest.h>

#include "ui/localization/language_code.h"
#include "ui/localization/localization_file_selector.h"
#include "ui/localization/test_languages.h"

namespace {

using namespace ui;

// The code serves as the file's name, too; the file is neither Arabic nor the default.
LocalizationTextFile FileFor(const std::vector<std::string>& languages, const std::string& code) {
  return {Wanted(languages), code, code, false, false};
}

TEST(LocalizationFileSelector, TakesTheBestFile) {
  const std::vector<LocalizationTextFile> files{FileFor({"pt"}, "pt"),
                                                FileFor({"pt-br"}, "ptbr"),
                                                FileFor({"zh-hant"}, "zhhant"),
                                                FileFor({"zh-cn"}, "zhcn"),
                                                FileFor({"es"}, "es1"),
                                                FileFor({"ca", "es"}, "es2"),
                                                FileFor({"sr-latn", "sr-rs"}, "sr")};
  // es-MX fits es1 and es2 equally well, by the bare es, so the later one wins. zh-SG shares just
  // its code with zh-cn, the weakest match. For sr-Latn-ME the script decides, though the file's
  // other language has another country.
  const std::map<std::string, std::string> expected{
      {"pt-BR", "ptbr"}, {"pt_AO", "pt"},  {"zh-Hant-TW", "zhhant"}, {"zh-CN", "zhcn"},
      {"zh-SG", "zhcn"}, {"es-MX", "es2"}, {"sr-Latn-ME", "sr"},     {"fr-CA", ""}};
  for (const auto& [device, code] : expected) {
    const auto* file =
        LocalizationFileSelector::SelectPreferredFile(*LocalizationLanguage::Parse(device), files);
    EXPECT_EQ(file ? file->Code() : "", code) << device;
  }
}

TEST(LanguageCode, FindsAFileForFreelyWrittenOnes) {
  const std::vector<LocalizationTextFile> files{FileFor({}, "ptbr"), FileFor({}, "pt"),
                                                FileFor({}, "en, en-GB"), FileFor({}, "zhhans")};
  // Small or capital letters and the kind of separator don't matter, and a country without a file
  // falls back to its language. A bare zh is served by zhhans, while de finds nothing and gives an
  // empty code.
  const std::map<std::string, std::string> expected{
      {"PT_br", "ptbr"}, {"pt", "pt"},    {"pt-AO", "pt"}, {"zh", "zhhans"},
      {"de", ""},        {"EN us", "en"}, {"", ""}};
  for (const auto& [code, fixed] : expected) EXPECT_EQ(FixCode(code, files), fixed) << code;
}

TEST(LocalizationTextFileProvider, ActivatesTheFirstLanguageThatCanBeRead) {
  const auto files = MakeLanguages({{"de", {"a=eins", "a=zwei"}},  // a key twice
                                    {"en", {"a=one"}},
                                    {"fr", {}},  // damaged
                                    {"it", {"a=uno"}}});
  // fr is damaged, so the next wish, it, is taken. de can't be read because of its double key, and
  // ja has no file; both end at the default, en.
  const struct {
    std::vector<std::string> Wanted;
    std::string Active;
  } cases[] = {{{"it-CH", "en"}, "it"}, {{"fr-CA", "it"}, "it"}, {{"de"}, "en"}, {{"ja"}, "en"}};
  for (const auto& each : cases) {
    // Initialize works only once for a provider, so each case needs a new one.
    LocalizationTextFileProvider provider(files);
    provider.Initialize(Wanted(each.Wanted));
    EXPECT_EQ(provider.GetActualCode(), each.Active) << each.Wanted[0];
  }
}

TEST(LocalizationTextFileProvider, KeepsItsLanguageWhenNoOtherCanBeRead) {
  LocalizationTextFileProvider provider(MakeLanguages({{"en", {}}, {"it", {"a=uno"}}}));
  // No file is active before Initialize, so there are no texts, and GetSeparator stops at the
  // empty code.
  EXPECT_EQ(provider.TryGetValue("a"), nullptr);
  EXPECT_EQ(provider.GetSeparator(SeparatorType::NumberGroupSeparator), "");
  provider.Initialize(Wanted({"it"}));
  // There is no file for ja, and the damaged en can't step in, so the Italian text has to stay.
  provider.SetLanguageCode("ja");
  ASSERT_NE(provider.TryGetValue("a"), nullptr);
  EXPECT_EQ(*provider.TryGetValue("a"), "uno");
}

// A null list, or one entry without a key, spoils the whole language; an object that lacks the
// list is accepted.
TEST(LocalizationData, RefusesHalfALanguage) {
  for (const char* damaged :
       {"", "[]", R"({"LocalizationList": null})", R"({"LocalizationList": [{"Value": "x"}]})",
        R"({"LocalizationList": [{"Key": null, "Value": "x"}]})"})
    EXPECT_FALSE(LocalizationData::Read(damaged)) << damaged;
  EXPECT_TRUE(LocalizationData::Read("{}"));
}

}  // namespace
