#include "engine/device/system.h"

#include <gtest/gtest.h>

#include "engine/device/stand_in_program.h"

namespace {

TEST(System, ReadsTheLanguagesThatThePlayerWants) {
  // LC_ALL goes before LC_MESSAGES and that before LANG; an empty one counts as not set. LANGUAGE
  // goes before them all, except where the locale is plain C: "de" with LC_ALL=C gives only "en".
  struct {
    const char *Language, *All, *Messages, *Lang;
    std::vector<std::string> Wanted;
  } const cases[] = {
      {"", "", "", "de_DE.UTF-8", {"de-DE"}},
      {"", "", "fr_FR", "de_DE.UTF-8", {"fr-FR"}},
      {"", "ja_JP.UTF-8", "fr_FR", "de_DE", {"ja-JP"}},
      {"pt_BR:pt:en", "", "", "pt_BR.UTF-8", {"pt-BR", "pt", "en"}},
      {"de", "C", "", "de_DE.UTF-8", {"en"}},
      {"", "", "", "C.UTF-8", {"en"}},
      {"", "", "", "", {"en"}},
      {":../../x:de_AT@euro", "", "", "POSIX.UTF-8", {"de-AT", "en"}},
  };
  for (const auto& [language, all, messages, lang, wanted] : cases) {
    setenv("LANGUAGE", language, 1);
    setenv("LC_ALL", all, 1);
    setenv("LC_MESSAGES", messages, 1);
    setenv("LANG", lang, 1);
    EXPECT_EQ(engine::system_info::PreferredLanguages(), wanted)
        << language << "|" << all << "|" << messages << "|" << lang;
  }
}

TEST(System, MeasuresTheMachine) {
  using namespace engine::system_info;
  EXPECT_GT(AvailableMemoryMegabytes(), 0);
  EXPECT_GT(TotalMemoryMegabytes(), AvailableMemoryMegabytes());
  // The folder above exists until the statement ends, but the three below it are never made; -1
  // would fail here.
  EXPECT_GT(FreeDiskBytes(engine::TestFolder().Path / "not/made/yet"), 0);
}

TEST(System, OpensOnlyWebAndMailAddresses) {
  const engine::StandInProgram program("xdg-open");
  for (const char* refused :
       {"file:///etc/passwd", "/etc/passwd", "--help", "javascript:alert(1)", "http://example.org/",
        "https://example.org/ x", "mailto:a@example.org\n", ""})
    EXPECT_FALSE(engine::OpenAddress(refused)) << refused;
  EXPECT_TRUE(engine::OpenAddress("HTTPS://example.org/?a=1&b='$(id)'"));
  // One argument, unchanged: a shell would have cut it at the `&`.
  EXPECT_EQ(program.Arguments(), "[HTTPS://example.org/?a=1&b='$(id)']");
}

TEST(System, KnowsADarkDesktopWhereItSaysSo) {
  using engine::system_info::IsDesktopDark;
  unsetenv("DBUS_SESSION_BUS_ADDRESS");
  EXPECT_EQ(IsDesktopDark(), std::nullopt);
  setenv("DBUS_SESSION_BUS_ADDRESS", "none", 1);
  // 12 is there so that an answer which merely begins with a 1 does not pass for dark. No answer
  // at all must stay apart from "not dark".
  for (const auto& [answer, isDark] :
       {std::pair<std::string, std::optional<bool>>{"(<<uint32 1>>,)", true},
        {"(<<uint32 2>>,)", false},
        {"(<<uint32 0>>,)", false},
        {"(<<uint32 12>>,)", false},
        {"", std::nullopt}}) {
    const engine::StandInProgram desktop("gdbus", answer);
    EXPECT_EQ(IsDesktopDark(), isDark) << answer;
  }
  unsetenv("DBUS_SESSION_BUS_ADDRESS");
}

}  // namespace
