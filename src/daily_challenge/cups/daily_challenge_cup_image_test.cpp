/*
 * Tests the cup picture on its real template, with a published catalogue of three months and a
 * project that binds the test's own services. Each test loads a month, lets time pass or releases
 * answers by hand, and compares what is seen as a short text. Toast requests gather in one string,
 * so their order and number are checked too.
 */
#include "daily_challenge/cups/daily_challenge_cup_image.h"

#include "core/container/project_context.h"
#include "daily_challenge/content/test_daily_content.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "services/device/connection_helper.h"
#include "ui/localization/localized_scene_object.h"

namespace daily_challenge {
namespace {

using engine::DateTime;
using services::ConnectionHelper;

struct Project : core::ProjectContext {
  static inline std::function<void(Project&)> BindServices;
  void InitContainer() override { BindServices(*this); }
  using ProjectContext::Bind;
};

class DailyChallengeCupImageTest : public DailyContentTest {
 protected:
  DailyChallengeCupImageTest() {
    DailyChallengeContent april = Month("4_2026", "1");
    // April names an award of its own, which the tests use as the cup that never comes.
    april.award_asset_id = "lost";
    Publish({april, Month("5_2026", "1"), Month("6_2026", "1")}, "1");
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
    // Has to be set before the cup is made, as its OnCreate already asks for the resource manager.
    Project::BindServices = [this](Project& project) {
      project.Bind(content);
      project.Bind(&settings);
      project.Bind(&*progress);
    };
    Begin();
    cup = engine::Template::Named("daily_challenge/cups/cup_image")
              ->Instantiate<DailyChallengeCupImage>(&engine::Node::MakeRoot());
    cup->ToastRequest.Add(
        this, [this](DailyChallengeToastType type) { toasts += engine::EnumName(type) + " "; });
  }
  // The factory is shared by all tests and its project binds members of this one, so it must not
  // outlive it.
  ~DailyChallengeCupImageTest() override { core::ProjectContext::Make = {}; }

  void Load(int month, bool isLevelCompleted = false) {
    cup->LoadCupSprite(DateTime::FromParts(2026, month, 1), isLevelCompleted);
  }
  void WaitForCatalogue() {
    Wait([this] { return content->ContentExists("5_2026"); });
  }
  // "cup", "shape", "shape, mark" or nothing.
  std::string Seen() const {
    const auto isSeen = [this](const char* id) { return cup->Owner().Find(id)->IsActive(); };
    return std::string(cup->Owner().Find("_image")->Get<engine::Image>()->IsEnabled() ? "cup"
                                                                                      : "") +
           (isSeen("_cupPlaceholder") ? "shape" : "") + (isSeen("_offlineIcon") ? ", mark" : "");
  }
  // Hidden stars give -1, to tell them from a progress of 0.
  int Stars() const {
    const ui::StarsProgressBar& stars = cup->CupProgressBar();
    return stars.Owner().IsActive() ? stars.Progress() : -1;
  }

  DailyChallengeCupImage* cup;
  std::string toasts;
};

TEST_F(DailyChallengeCupImageTest, ItComesWhenTheCatalogueHasIt) {
  Load(5);
  EXPECT_EQ(Seen(), "") << "it may come at once";
  Pass(1);
  // Only the first five letters count, so a mark beside the shape makes no difference here.
  EXPECT_EQ(Seen().substr(0, 5), "shape");
  WaitForCatalogue();
  // During the fade both are active and the text is "cupshape", hence only its beginning is
  // compared.
  Wait([this] { return Seen().starts_with("cup"); });
  // Longer than the fade, which takes 0.3 seconds for the shape and 0.3 for the cup.
  Pass(1);
  EXPECT_EQ(Seen(), "cup") << "the shape has faded";
  EXPECT_EQ(toasts, "");
}

TEST_F(DailyChallengeCupImageTest, ALateAnswerForAnotherMonthIsNotShown) {
  WaitForCatalogue();
  // Answers are now held back until the test calls them, in the order of the requests.
  cups.IsSlow = true;
  Load(5);
  Load(6);
  ASSERT_EQ(cups.Answers.size(), 2u);
  cups.Answers[0]();
  EXPECT_EQ(Seen(), "");
  cups.Answers[1]();
  EXPECT_EQ(Seen(), "cup");
  Load(6);
  EXPECT_EQ(cups.Answers.size(), 2u) << "it is there";
  Load(5);
  cup->ClearCupSprite();
  // The third answer is for May, but clearing has raised the request number since.
  cups.Answers[2]();
  EXPECT_EQ(Seen(), "");
}

TEST_F(DailyChallengeCupImageTest, ThePlayerHearsWhyThereIsNone) {
  WaitForCatalogue();
  Load(4);
  // The wait of 0.3 seconds and five fills of 1.2 end at 6.3 seconds: at 6 the shape still fills,
  // at 7 the mark is there.
  Pass(6);
  EXPECT_EQ(Seen() + toasts, "shape");
  Pass(1);
  EXPECT_EQ(Seen() + "; " + toasts, "shape, mark; error ");

  cups.IsSlow = true;
  engine::SetNetworkReachable(false);
  // Offline there is no filling, so the mark follows right after the 0.3 seconds of waiting.
  Load(5);
  Pass(1);
  EXPECT_EQ(Seen() + "; " + toasts, "shape, mark; error offline ");
  engine::SetNetworkReachable(true);
  cups.IsSlow = false;
  // The cup asks again only when this event is raised; the new request is no longer held back.
  ConnectionHelper::OnChangeNetworkReachability.Raise(true);
  Pass(1);
  EXPECT_EQ(Seen(), "cup");
}

TEST_F(DailyChallengeCupImageTest, ItsStarsCountTheNewDayWhenTheyAreTold) {
  WaitForCatalogue();
  progress->GetProgressForMonth(DateTime::FromParts(2026, 5, 1));
  for (int day = 1; day <= 15; ++day)
    progress->UpdateProgressForDay(DateTime::FromParts(2026, 5, day), 1);
  Load(5, true);
  EXPECT_EQ(Stars(), -1) << "as shipped there are none";
  settings.EnabledStarsProgressFeature = true;
  // The setting is read when the stars are shown, so the month is loaded again to make it count.
  Load(5, true);
  // The new day is taken off, and 14 days give 1; with all 15 the value becomes 2.
  EXPECT_EQ(Stars(), 1);
  cup->UpdateIsLevelCompletedState(false);
  EXPECT_EQ(Stars(), 2);
  cup->ClearCupSprite();
  EXPECT_EQ(Stars(), -1);
}

}  // namespace
}  // namespace daily_challenge
