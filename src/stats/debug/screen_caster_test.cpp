// Pictures of every screen under every condition, in their order.
#include "engine/ui/test_screen.h"
#include "stats/debug/screen_cast_providers.h"
#include "stats/debug/tournaments_screen_cast_helper.h"

namespace stats {
namespace {

// Languages, steps and pictures all write into one diary, so a single string comparison proves
// their order.
class ScreenCasterTest : public engine::TestScreen {
 protected:
  // Notes the path instead of writing a file. It refers to the diary of the fixture, which
  // therefore has to outlive it.
  struct Camera : IScreenshotMaker {
    explicit Camera(std::string& diary) : Diary(diary) {}
    void Screenshot(const std::string& fileName) override { Diary += "[" + fileName + "] "; }
    std::string& Diary;
  };
  struct Screens : IInstructionProvider {
    std::vector<IterationDescription> List;
    std::vector<IterationDescription> GetInstructions() const override { return List; }
  };
  // Waits a second before it writes, so a step that nobody waited for would put its word in the
  // wrong place.
  engine::Routine Say(std::string word) {
    co_await engine::Seconds(1);
    diary += word + " ";
  }
  // What happens until it is finished.
  std::string Run(std::vector<IterationDescription> screens, bool isConditionBased) {
    // The base class is enough here: its folder name is fixed, where CommonScreenPathProvider
    // would use the clock and create a directory.
    const auto paths = std::make_shared<BaseScreenPathProvider>();
    paths->PrePath = "shots";
    paths->IsConditionBased = isConditionBased;
    const auto provider = std::make_shared<Screens>();
    provider->List = std::move(screens);
    ScreenCaster caster(std::make_shared<Camera>(diary),
                        std::make_shared<LocalizationConditions>(
                            std::vector<std::string>{"en", "ar"},
                            [this](const std::string& code) { diary += code + ": "; }),
                        paths);
    bool isFinished = false;
    caster.Finished = [&] { isFinished = true; };
    caster.StartMenuIteration(provider);
    // The limit of frames makes a run that never finishes fail the test instead of hanging it.
    for (int i = 0; i < 10'000 && !isFinished; ++i) Frame();
    EXPECT_TRUE(isFinished);
    // Empties the diary as well, so that a second Run in the same test starts afresh.
    return std::exchange(diary, "");
  }

  std::string diary;
};

TEST_F(ScreenCasterTest, EachStepWaitsForTheOneBefore) {
  IterationDescription screens;
  // "secret" is skipped and must leave no trace: no plus, no picture, no minus. The start and the
  // end come once for each language, not for each element.
  screens.Enumerable = {{"menu"}, {"secret"}, {"game"}};
  screens.Name = "-small";
  screens.SkipCondition = [](const auto& screen) { return screen.Text == "secret"; };
  screens.OnStart = [this] { return Say("start"); };
  screens.ActivateObject = [this](const auto& screen) { return Say("+" + screen.Text); };
  screens.DisableObject = [this](const auto& screen) { return Say("-" + screen.Text); };
  screens.OnFinish = [this] { return Say("end"); };
  EXPECT_EQ(Run({screens}, true),
            "en: start +menu [shots/en_menu-small] -menu +game [shots/en_game-small] -game end "
            "ar: start +menu [shots/ar_menu-small] -menu +game [shots/ar_game-small] -game end ");
}

TEST_F(ScreenCasterTest, AnActionShowsOneScreen) {
  const IterationDescription screen([this] { diary += "open "; },
                                    [](const auto&) { return "menu"; }, 0.5);
  // The second, empty description has no elements and adds nothing. The file names begin with the
  // screen, as these paths are not condition based.
  EXPECT_EQ(Run({screen, {}}, false), "en: open [shots/menu_en] ar: open [shots/menu_ar] ");
  // Without screens each language is still applied, and the run still finishes.
  EXPECT_EQ(Run({}, false), "en: ar: ");
}

TEST_F(ScreenCasterTest, SlidesOfATournamentComeInTheirOrder) {
  using Helper = TournamentsScreenCastHelper;
  // Two slides mean that the same action is handed out twice, with slides 0 and 1, before the next
  // action begins again at 0.
  Helper::AddActionWithSlides([this] { diary += "tutorial "; }, 2);
  Helper::AddActionWithSlides([this] { diary += "trophy "; }, 1);
  // An empty action tells that nothing is left.
  for (auto next = Helper::GetAction(); next.Action; next = Helper::GetAction()) {
    next.Action();
    diary += std::to_string(next.Slide) + " ";
  }
  EXPECT_EQ(diary, "tutorial 0 tutorial 1 trophy 0 ");
  // Added only to be cleared: a slide of -1 afterwards shows that none of the three is handed out.
  Helper::AddActionWithSlides({}, 3);
  Helper::Clear();
  EXPECT_EQ(Helper::GetAction().Slide, -1);
}

}  // namespace
}  // namespace stats
