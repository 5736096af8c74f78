#include "daily_challenge/content/daily_level_request.h"

#include "core/container/project_context.h"
#include "daily_challenge/content/test_daily_content.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"
#include "ui/windows/windows_manager.h"

namespace daily_challenge {
namespace {

class DailyLevelRequestTest : public DailyContentTest {
 protected:
  // Both write down what is asked of them.
  struct Game : engine::Trackable, IDailyChallengeAppStateSender {
    void RequestLevelStartError(const Date& day, const ui::LumoPopupData& popup,
                                const std::shared_ptr<const core::IFallbackData>&,
                                ui::IWindowsManager&) override {
      Diary += "no level for " + std::to_string(day.Day()) + ": " + popup.ScreenId + " ";
    }
    std::string Diary;
  };
  struct Module : IDailyChallengeController {
    explicit Module(Game& game) : Owner(game) {}
    void OpenCalendar(ShowCalendarPlacement, bool) override {}
    void OpenCalendar(ShowCalendarPlacement, const engine::DateTime&) override {}
    void OpenTutorial(int) override {}
    void RequestLevelStart(const engine::DateTime& day, PlayClickSource source) override {
      Owner.Diary += "level " + std::to_string(day.Day()) + " " + engine::EnumName(source) + " ";
    }
    void DisableAutorotation() override {}
    void EnableAutorotation() override {}
    Game& Owner;
  };
  // The factory takes no arguments, so the container reaches the fixture through the static Test,
  // which must be set before it is built.
  struct Project : core::ProjectContext {
    static inline DailyLevelRequestTest* Test = nullptr;
    void InitContainer() override {
      Bind<DailyChallengeSettings>(&Test->settings);
      Bind<DailyChallengeCacheManager>(&*Test->cache);
      // Binds the manager that exists at this moment. After another Begin() the container would
      // still hold the old one, so Begin() is called just once, in the constructor.
      Bind<DailyChallengeResourceManager>(Test->content);
      Bind<IDailyChallengeAppStateSender>(&Test->game);
      Bind<IDailyChallengeController>(&Test->module);
    }
  };

  DailyLevelRequestTest() {
    Project::Test = this;
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
    Begin();
    request.Waiting.Add(&game,
                        [this](bool waits) { game.Diary += waits ? "loading " : "loaded "; });
  }
  // The factory leads to this fixture through Test and must not outlive it.
  ~DailyLevelRequestTest() override { core::ProjectContext::Make = {}; }

  std::string Diary() { return std::exchange(game.Diary, ""); }

  Game game;
  Module module{game};
  DailyLevelRequest request{PlayClickSource::banner};
  ui::WindowsManager windows;
  void Start() { request.Start(DailyChallengeTimeManager::Today(), windows); }
};

TEST_F(DailyLevelRequestTest, ALevelThatIsNotThereIsFetchedFirst) {
  first.Answer("/a/5_2026.qpk", PackReply("may"));
  Start();
  // Ignored while the first wait goes on, hence a single "loading".
  Start();  // again, in its impatience
  EXPECT_EQ(Diary(), "loading ");
  Told("catalogue 5_2026 ");
  // The waiting ends before the level starts. The next Start() finds the pack and never loads.
  EXPECT_EQ(Diary(), "loaded level 19 banner ");
  Start();
  EXPECT_EQ(Diary(), "level 19 banner ");
}

TEST_F(DailyLevelRequestTest, OwnLevelsNeedNoNetwork) {
  settings.UseLocalQpk = true;
  engine::SetNetworkReachable(false);
  Start();
  EXPECT_EQ(Diary(), "level 19 banner ");
  // With neither own levels nor a pack, the missing network is told at once, without "loading".
  settings.UseLocalQpk = false;
  Start();
  EXPECT_EQ(Diary(), "no level for 19: dc_no_internet ");
  EXPECT_EQ(Events("dc_no_content"), R"({"reason":"no_internet"})");
}

TEST_F(DailyLevelRequestTest, WaitingHasOneEnd) {
  const auto fail = [this](const char* month) {
    content->OnDownloadError.Raise(DailyChallengeLumoPopupDataProvider::GetSmthWrongPopupData(),
                                   std::make_shared<PackageFallbackData>(nullptr, month));
  };
  const struct {
    std::function<void()> Happens;
    const char* End;
  } cases[] = {
      {[&] { content->OnQpkDownloaded.Raise("4_2026"); }, ""},
      {[&] { fail("4_2026"); }, ""},
      {[&] { fail("5_2026"); }, "loaded no level for 19: dc_download_error "},
      {[&] { content->OnContentUpdated.Raise(); }, "loaded no level for 19: dc_download_error "},
      {[&] { request.Cancel(); }, "loaded "},
  };
  for (const auto& [happens, end] : cases) {
    Start();
    EXPECT_EQ(Diary(), "loading ");
    happens();
    EXPECT_EQ(Diary(), end);
    // Tells the two outcomes apart: a request that still waits writes this failure down, one that
    // has ended writes nothing. Either way the next case begins with no wait open.
    fail("5_2026");
    EXPECT_EQ(Diary().empty(), *end != 0) << "it goes on waiting, or hears no more of it";
  }
}

}  // namespace
}  // namespace daily_challenge
