/*
 * Follows an event's texts from a package to what the player reads: the choice of language, their
 * place before the game's texts, the timer and a text that depends on an award. Texts builds a
 * bundle in memory whose title is the language code itself, so the expected title names the table
 * that was picked. Settings that a test registers are unregistered with the same pointer before
 * the test ends.
 */
#include "liveops/content/live_ops_localization.h"

#include <gtest/gtest.h>

#include "engine/scene/template.h"
#include "engine/scene/world.h"
#include "liveops/content/live_ops_localized_conditional_text.h"
#include "ui/localization/test_languages.h"

namespace liveops {
namespace {

// The texts of an event in some languages: each has its own code, and what the timer needs.
LiveOpsLocalization::SettingsPtr Texts(const std::vector<std::string>& languages) {
  core::AssetBundleWriter package;
  for (const std::string& language : languages) {
    // The key "ok" lacks the "liveops_" prefix, and its value "no" would show up if it displaced
    // the game's own.
    const std::string table =
        R"({"LocalizationList":[{"Key":"liveops_title","Value":")" + language +
        R"("},{"Key":"ok","Value":"no"},{"Key":"liveops_active_timer_d","Value":"d"},
        {"Key":"liveops_active_timer_h","Value":"h"},{"Key":"liveops_active_timer_m","Value":"m"},
        {"Key":"liveops_active_timer_s","Value":"s"}]})";
    EXPECT_TRUE(package.Add({language, "Texts"}, {table.begin(), table.end()}));
  }
  auto bundle = core::AssetBundle::Open(package.ToBytes());
  return LiveOpsLocalizationSettings::Load(*bundle);
}

std::string Title() { return LiveOpsLocalization::GetTranslation(LiveOpsLKeys::liveops_title); }

// Only English has a title of the game's own.
const auto Languages = ui::MakeLanguages({{"en", {"liveops_title=Event", "ok=OK"}},
                                          {"pt", {"ok=OK"}},
                                          {"pt-br", {"ok=OK"}},
                                          {"es", {"ok=OK"}},
                                          {"ar", {"ok=OK"}}});

TEST(LiveOpsLocalization, PicksTheNearestLanguage) {
  ui::TestLocalization game(Languages, "en");
  // The columns are the player's language, the event's languages and the table expected. "pt-br"
  // falls back to "pt", and "pt" to "ptbr". "es" has no relative, so it gets "en", the game's
  // default; when that is missing too, the key comes back. "pt,es" is a single table for two
  // languages.
  const struct {
    const char* Player;
    std::vector<std::string> Event;
    const char* Picked;
  } cases[] = {
      {"pt-br", {"en", "pt", "ptbr"}, "ptbr"},
      {"pt", {"en", "pt", "ptbr"}, "pt"},
      {"pt-br", {"en", "pt"}, "pt"},
      {"pt", {"en", "ptbr"}, "ptbr"},
      {"es", {"pt", "en"}, "en"},
      {"es", {"pt"}, "liveops_title"},
      {"es", {"en", "pt,es"}, "pt,es"},
  };
  for (const auto& [player, event, picked] : cases) {
    // The language is set first, because registering initializes the texts with the actual one.
    game.Controller.SetLanguage(player);
    const auto texts = Texts(event);
    LiveOpsLocalization::RegisterSettings(texts);
    EXPECT_EQ(Title(), picked) << player;
    LiveOpsLocalization::UnregisterSettings(texts);
  }
}

TEST(LiveOpsLocalization, TheEventsTextsGoBeforeTheGames) {
  // There is neither a controller nor an adapter yet, so the key itself is returned.
  EXPECT_EQ(Title(), "liveops_title");
  ui::TestLocalization game(Languages, "en");
  // It asks the game without naming a kind, which is how "Event" is found while no event text is
  // registered.
  struct Adapter : ILiveOpsLocalizationAdapter {
    std::string GetTranslation(const std::string& key) const override {
      return ui::LocalizationController::Instance->GetValueByKey(key);
    }
  } const adapter;
  LiveOpsLocalization::Adapter = &adapter;
  EXPECT_EQ(Title(), "Event");
  const auto texts = Texts({"en", "ar"});
  EXPECT_EQ(texts->GetLanguages(), (std::vector<std::string>{"en", "ar"}));
  LiveOpsLocalization::RegisterSettings(texts);
  EXPECT_EQ(Title(), "en");
  EXPECT_EQ(game.Controller.GetValueByKey("liveops_title"), "en");  // what templates show
  // The event's "no" for this key is not used.
  EXPECT_EQ(game.Controller.GetValueByKey("ok"), "OK");
  // The registered texts follow a change of language without being registered again.
  game.Controller.SetLanguage("ar");
  EXPECT_EQ(Title(), "ar");
  LiveOpsLocalization::UnregisterSettings(texts);
  game.Controller.SetLanguage("en");
  EXPECT_EQ(Title(), "Event");
  // The pointer is static and the adapter is local, so it must be cleared before the test returns.
  LiveOpsLocalization::Adapter = nullptr;
}

TEST(LiveOpsLocalization, TellsWhatIsLeftOfATime) {
  auto languages = Languages;
  languages.UseHindu = true;
  ui::TestLocalization game(languages, "en");
  const auto texts = Texts({"en", "ar"});
  LiveOpsLocalization::RegisterSettings(texts);
  const int minute = 60, hour = 60 * minute, day = 24 * hour;
  // Two units are shown and the smaller one has two digits. A day less one second is 23h 59m 59s,
  // of which the seconds are left out. Fractions are cut, so 3599.5 gives 59m 59s. Zero still has
  // a text, and anything below it has none.
  const std::pair<double, const char*> cases[] = {
      {3 * day + 5 * hour, "3d 05h"}, {day, "1d 00h"},  {day - 1, "23h 59m"}, {hour, "1h 00m"},
      {hour - 0.5, "59m 59s"},        {30.9, "0m 30s"}, {0, "0m 00s"},        {-0.1, ""},
  };
  for (const auto& [seconds, text] : cases)
    EXPECT_EQ(LiveOpsLocalization::FormatTimer(seconds), text) << seconds;
  game.Controller.SetLanguage("ar");
  // The digits change with the language, while d and h come from the event's Arabic table.
  EXPECT_EQ(LiveOpsLocalization::FormatTimer(day + hour), "١d ٠١h");
  LiveOpsLocalization::UnregisterSettings(texts);
}

TEST(LiveOpsLocalization, ATextDependsOnTheAward) {
  const engine::World world;
  ui::TestLocalization game(ui::MakeLanguages({{"en", {"first=Bronze!", "best=Gold!"}}}), "en");
  std::string error;
  // No value has been set when the node is created, so the first pair is shown.
  const auto screen = engine::Template::Parse(R"(
      <node><Text/>
        <LiveOpsLocalizedConditionalRewardValue>
          <pairs><item value="Bronze" key="first"/><item value="Gold" key="best"/></pairs>
        </LiveOpsLocalizedConditionalRewardValue>
      </node>)",
                                              "reward", &error);
  ASSERT_TRUE(screen) << error;
  const engine::Node& node = *screen->Instantiate(nullptr);
  const auto text = [&] { return node.Get<engine::Text>()->GetText(); };
  EXPECT_EQ(text(), "Bronze!");
  auto& title = *node.Get<LiveOpsLocalizedConditionalRewardValue>();
  title.SetCondition(RewardValue::Gold);
  EXPECT_EQ(text(), "Gold!");
  // Silver has no pair, so the text stays as it was.
  title.SetCondition(RewardValue::Silver);
  EXPECT_EQ(text(), "Gold!");
}

}  // namespace
}  // namespace liveops
