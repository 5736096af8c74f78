// Events and their levels, in the whole game.
#include <random>
#include <set>

#include "app/test_game.h"
#include "app/test_process.h"
#include "awards/store/awards_manager.h"
#include "core/packages/asset_bundle.h"
#include "engine/device/notifier.h"
#include "engine/device/test_full_disk.h"
#include "engine/scene/know.h"
#include "liveops/content/live_ops_localization.h"
#include "liveops/events/live_ops_controller.h"
#include "liveops/events/live_ops_stage_based_event.h"
#include "puzzle/save/db_provider.h"
#include "services/local/consent_plugin.h"
#include "stats/game/stats_app_state_sender.h"
#include "stats/record/stats_manager.h"
#include "ui/windows/client_windows.h"

namespace liveops {

// Stands for the screen that an event's package brings.
class TestEventWindow : public LiveOpsEventScreenBase {
 public:
  // Shows nothing of its own and only says where it was opened from. Tests read that in the diary,
  // as in "event from GameScreen".
  void Open(EventScreenSettings settings) override {
    app::Say("event from " + engine::EnumName(settings.OpenPlacement));
  }
  using Described = engine::Extends<LiveOpsEventScreenBase>;
};
// Makes the type known by name as the program starts, because the template in screens.qpk creates
// it from the text <TestEventWindow/>.
inline const bool TestEventWindowKnown = engine::Know<TestEventWindow>();

}  // namespace liveops

namespace app {
namespace {

using core::Service;
using engine::DateTime;
using namespace liveops;

// It is Thursday. Event 7 has been there since Monday: a map with the levels "a" and "b", and then
// "c"; both stages end with a medal. On Monday event 8 follows. Tests may list event 9 for the week
// after that, and event 10 for a week four years later.
class EventLevelTest : public testing::Test, protected TestGame {
 protected:
  // Lays out all that the game would fetch, as files in the content folder, before any test starts
  // it. The packages are built here once, and tests that need other events only write the list
  // again.
  EventLevelTest() {
    Serve("coord", R"({"content": {"cdn": ["game://events"]}})", "events/api/");
    core::QPKPackageWriter levels;
    // The second level brings the award with value 0 and the third the one with value 1. For event
    // 7 these turn up as medals 71 and 72, from the list of awards in List.
    Pack(levels.AddResource("LiveOpsSequence", engine::ToBytes(R"({
        "Levels": [{"S": 0, "D": 1, "Id": "a"}, {"S": 0, "D": 3, "Id": "b"},
                   {"S": 1, "D": 2000000000, "Id": "c"}],
        "Rewards": [{"type": "award", "level": 2, "value": 0},
                    {"type": "award", "level": 3, "value": 1}]})")));
    Serve("levels.qpk", engine::ToText(levels.ToBytes()));
    core::AssetBundleWriter texts, screens;
    Pack(texts.Add({"en", "Texts"}, engine::ToBytes("{}")));
    Serve("texts.qpk", engine::ToText(texts.ToBytes()));
    Pack(screens.Add({"screen", "Template"},
                     engine::ToBytes("<node fill=''><TestEventWindow/></node>")));
    Pack(screens.Add({"banner", "Template"}, engine::ToBytes("<node/>")));
    // Names the window class and its template together. The first must match the type made known
    // above, the second the "screen" template added to this package.
    Pack(screens.Add({"event", "LiveOpsBundleData"},
                     engine::ToBytes(R"({"UiScreenSettings": {"phone": {
                         "ViewControllers": ["TestEventWindow event/screen"]}}})")));
    Pack(screens.Add({"event", "LiveOpsBannerData"},
                     engine::ToBytes(R"({"Phone": "event/banner"})")));
    Serve("screens.qpk", engine::ToText(screens.ToBytes()));
    List({7, 8});
  }
  ~EventLevelTest() override { diary.clear(); }

  // Writes the answer that lists the events; the tests start the game anew after calling it. Only
  // ids 7 to 10 have a start date in the table below, so no other id may be given.
  void List(const std::vector<int>& ids) {
    LiveOpsConfig list;
    for (const int id : ids) {
      const auto package = [](int packageId, const std::string& url) {
        LiveOpsConfigResource resource;
        resource.id = packageId;
        resource.updated_at = "2025-12-01T00:00:00Z";
        resource.url = url;
        return resource;
      };
      LiveOpsEventConfig& event = list.content.emplace_back();
      event.id = id;
      event.updated_at = "1";
      event.analytics_id = event.local_prefix = "valley";
      event.start_event = id == 7;
      // Seven days in seconds, so an event ends at the moment the next one begins: event 7 runs
      // from 29 December 07:00 to 5 January 07:00, when event 8 starts.
      event.duration = 7 * 86'400;
      event.conditions["start_date"] = std::map<int, const char*>{{7, "2025-12-29T07:00:00Z"},
                                                                  {8, "2026-01-05T07:00:00Z"},
                                                                  {9, "2026-01-12T07:00:00Z"},
                                                                  {10, "2030-01-07T07:00:00Z"}}[id];
      event.level_pack = package(1, "levels.qpk");
      event.resource_pack = package(2, "screens.qpk");
      event.banner_pack = package(3, "screens.qpk");
      event.localization = package(4, "texts.qpk");
      event.custom_awards.emplace();
      // The medal ids come from the event's id, 71 and 72 for event 7 and 81 for the first of
      // event 8, so a test can tell whose medal it sees.
      event.custom_awards->awards = {{0, id * 10 + 1, "bronze"}, {0, id * 10 + 2, "silver"}};
    }
    Serve("event", engine::ToJson(list), "events/api/v1/");
  }

  // What comes out of the content folder takes a moment of real time.
  void Open(std::vector<std::string> options = {}) {
    // A second call within a test stands for a new start of the game on the same folder. Nothing
    // is waited for before it, so it also serves as a crash.
    Start("phone", std::move(options));
    WaitForEvent();
  }
  void WaitForEvent() {
    Play("until _startButton");
    // Waits in real time, in at most 200 steps of 0.01 seconds, and stops as soon as the event is
    // ready. If it never is, the check below fails instead of the test hanging.
    for (int i = 0; i < 200 && !IsReady(); ++i) Play("real 0.01");
    EXPECT_TRUE(IsReady());
  }
  static LiveOpsController& Events() { return Service<LiveOpsController>(); }
  // An event can be current before its content is there, so both are asked. No event counts as not
  // ready.
  static bool IsReady() {
    const LiveOpsEvent* event = Events().CurrentEvent();
    return event && event->IsInitialized();
  }

  // Asks for the level as the event's screen would. If a board of it was left behind, this ends at
  // the question whether to continue, and the caller has to answer.
  void Begin(int level) {
    EXPECT_EQ(Play("event " + std::to_string(level)), "ok");
    Play("wait 1");
  }
  void PlayLevel(int level) {
    Begin(level);
    Play("until cell_0_0");
    Play("wait 2");
  }
  // The puzzles have 18 open cells, 81 less the 63 that are given, so this range enters them all.
  // The long wait lets the win be shown and counted.
  void Win(int level) {
    PlayLevel(level);
    Enter(0, 18);
    Play("wait 6");
  }
  // "7 Started CCU medals 71": the event and its levels, and what the player has in his cupboard.
  std::string Told() {
    // The command gives one letter for each level, the first of its state's name: C for completed,
    // P for in progress, U for unlocked and L for locked.
    std::string told = Play("event");
    for (const awards::AwardEvent* medal :
         Service<awards::AwardsManager>().GetCollectedEventAwards())
      told += " " + medal->id;
    return told;
  }

 private:
  // Adding to a package answers whether it worked. Passing that through here makes a broken
  // package fail the test at its source.
  static void Pack(bool isDone) { EXPECT_TRUE(isDone); }
  void Serve(const std::string& name, const std::string& content,
             const std::string& place = "events/") const {
    EXPECT_TRUE(engine::WriteWhole(Folder() / "content/online" / place / name, content));
  }
};

TEST_F(EventLevelTest, ALevelIsBegunLeftContinuedAndBegunAnew) {
  Open();
  EXPECT_TRUE(Service<stats::StatsManager>().IsModeLiveOpsEnabled());
  EXPECT_EQ(Service<ILiveOpsAppStateSender>().GetContentSegment(), 2);
  PlayLevel(1);
  // Kept to show that continuing and beginning anew give the same puzzle, while the second level
  // gives another.
  const int puzzle = Model().Config().LevelId;
  Enter(0, 2);
  diary.clear();
  Do({"tap _backButton", "wait 2"});
  EXPECT_EQ(diary, "event from GameScreen");
  EXPECT_EQ(TopScreen(), "") << "the start screen does not lie below it";
  EXPECT_EQ(Told(), "7 Started PLL");

  Begin(1);
  Do({"tap _continueButton", "until cell_0_0", "wait 2"});
  EXPECT_FALSE(IsSeen("TestEventWindow"));
  // The 63 given cells and the 2 entered before leaving. After a new game it is 63 again.
  EXPECT_EQ(Model().CountCorrectCells(), 65);
  EXPECT_EQ(Model().Config().LevelId, puzzle);
  Open();
  Begin(1);
  Do({"tap _newGameButton", "until cell_0_0", "wait 2"});
  EXPECT_EQ(Model().CountCorrectCells(), 63);
  EXPECT_EQ(Model().Config().LevelId, puzzle);
  const auto left = Service<puzzle::DbProvider>().Ask([](puzzle::DbConnection& db) {
    return db.Number("SELECT count(*) FROM game_history WHERE kind = 3 AND event_level = 'a'");
  });
  EXPECT_EQ(left, 1) << "the first try is in the history";

  // Three wrong digits end the level, and Return takes the second chance. The level has to stay in
  // progress, not fall back or count as lost.
  Enter(0, 3, 1);
  Do({"wait 3", "key Return", "wait 3"});
  EXPECT_EQ(Told(), "7 Started PLL") << "after a second chance";
  Enter(0, 18);
  Do({"wait 6", "tap _nextButton", "wait 2"});
  // The diary was last cleared before the first way back, so both ways to the event's screen stand
  // in it.
  EXPECT_EQ(diary, "event from GameScreen, event from WinScreen");
  EXPECT_EQ(Told(), "7 Started CUL");
  PlayLevel(2);
  EXPECT_NE(Model().Config().LevelId, puzzle);
}

// This one has none, and a banner is seen before its event's are there.
TEST_F(EventLevelTest, ACountdownNeedsNoTextsOfTheEvent) {
  Open();
  // 90,000 seconds are one day of 86,400 and one hour of 3,600. The hour has two digits.
  EXPECT_EQ(LiveOpsLocalization::FormatTimer(90'000), "1d 01h");
}

TEST_F(EventLevelTest, AWholeEventIsWonAndTheNextOneComes) {
  Open();
  Win(1);
  Win(2);
  EXPECT_EQ(Told(), "7 Started CCU 71");
  // Plays a level that is already won and leaves a digit on its board. This must not take the C
  // away, and it leaves the saved board that is looked for further down.
  PlayLevel(1);
  Enter(0, 1);
  Win(3);
  EXPECT_EQ(Told(), "7 Won CCC 72") << "the better medal takes the other one's place";
  EXPECT_EQ(Service<ILiveOpsAppStateSender>().GetContentSegment(), 22);

  auto& saves = Service<puzzle::ISaveManager>();
  EXPECT_TRUE(saves.LoadLiveOpsLevelProgress(7, "a"));
  // Ending the event clears its boards and its progress. The medal is the player's own and is
  // still there when event 8 has come.
  Events().SetEventFinished();
  EXPECT_FALSE(saves.LoadLiveOpsLevelProgress(7, "a"));
  EXPECT_FALSE(Service<ILiveOpsProgressCollection>().GetProgress<MapProgress>(7));
  EXPECT_EQ(Play("event"), "none");
  // Writes the preferences out before the next start, which reads them again.
  engine::Preferences::Get().Save();
  engine::Clock::Get().SetWall(DateTime::FromParts(2026, 1, 5, 8));
  Open();
  EXPECT_EQ(Told(), "8 Started ULL 72");
}

// What is not on the disk by now is lost.
TEST_F(EventLevelTest, ACrashAfterTheLastDigitTakesNothingBack) {
  Open();
  PlayLevel(1);
  Enter(0, 17);
  Play("wait 2");
  // The new start follows the last digit at once, so the win must be stored as the digit is
  // entered and not when the win screen comes.
  Enter(17, 18);
  Open();
  EXPECT_EQ(Told(), "7 Started CUL");
  PlayLevel(2);
  Enter(0, 18);
  // Without the preferences the progress has to be put together from the game history, the medal
  // included.
  engine::Preferences::Get().DeleteAll();
  engine::Preferences::Get().Save();
  Open();
  EXPECT_EQ(Told(), "7 Started CCU 71") << "the history knows it all";
  PlayLevel(3);
  Enter(0, 18);
  Open();
  EXPECT_EQ(Told(), "7 Won CCC 72");
}

TEST_F(EventLevelTest, ALevelThatIsOpenAtTheEventsEndStillCounts) {
  // Two minutes before event 7 ends. The clock then goes to one minute past the end while the
  // second level is open with one digit missing.
  engine::Clock::Get().SetWall(DateTime::FromParts(2026, 1, 5, 6, 58));
  Open();
  Win(1);
  PlayLevel(2);
  Enter(0, 17);
  engine::Clock::Get().SetWall(DateTime::FromParts(2026, 1, 5, 7, 1));
  // Going away and coming back gives the game the chance to notice that the time is up. The open
  // level has to keep its event all the same.
  Do({"wait 1", "focus out", "wait 1", "focus in", "wait 1"});
  Enter(17, 18);
  Play("wait 6");
  EXPECT_EQ(Told(), "7 Started CCU 71");
}

TEST_F(EventLevelTest, AWinBeforeACrashCountsAfterTheEventsEnd) {
  Open();
  Win(1);
  PlayLevel(2);
  Enter(0, 17);
  Play("wait 2");
  Enter(17, 18);
  // Event 7 has been over for three days by now. Its medal is still handed out at the start,
  // although event 8 is the current one.
  engine::Clock::Get().SetWall(DateTime::FromParts(2026, 1, 8, 8));
  Open();
  EXPECT_EQ(Told(), "8 Started ULL 71");
}

// A child process plays and is killed around the moment of a win; a second one then reads what the
// disk holds. In every round the wins in the history, the states of the levels and the medals must
// tell the same story.
TEST_F(EventLevelTest, WhenTheGameIsKilledTheEventAgreesWithTheHistory) {
  std::mt19937 random(5 + testing::UnitTest::GetInstance()->random_seed());
  for (int round = 0; round < 16; ++round) {
    // Four rounds share one data folder, enough to go through all three levels if each kill comes
    // after the win.
    if (round % 4 == 0) std::filesystem::remove_all(Folder() / "data");
    const GameProcess game = InItsOwn([&](const auto& say) {
      Open();
      // A capital C occurs in the answer only as the state of a level, so "7 Started CUL" gives 1
      // and level 2 is next. After three wins there is nothing left to play.
      const int level = static_cast<int>(std::ranges::count(Play("event"), 'C')) + 1;
      if (level > 3) return;
      Begin(level);
      const std::string sheet = "ClientActionSheetController";
      // An earlier kill may have left a board, and then the game asks first.
      if (IsSeen(sheet)) Play("tap " + sheet + "/_continueButton");
      // Leaves a single cell open, so that the solve after the signal enters just the winning
      // digit.
      Do({"until cell_0_0", "wait 2", "solve 1"});
      // Tells the parent that the last digit is about to come. Its random delay counts from here.
      say("!");
      Play("solve");
      while (true) Play("wait 0.02");
    });
    game.Hear();
    // Less than 12 milliseconds, so the kill falls before, within or after the storing of the win.
    usleep(random() % 12'000);
    kill(game.Process, SIGKILL);
    game.HearAll();
    const std::string told =
        InItsOwn([&](const auto& say) {
          Open();
          say(std::to_string(Service<puzzle::DbProvider>().Ask([](puzzle::DbConnection& db) {
            const char* wins = "SELECT count(*) FROM game_history WHERE kind = 1";
            const char* left =
                "SELECT count(*) FROM liveops_saved_progress WHERE level_id IN"
                " (SELECT event_level FROM game_history WHERE kind = 1)";
            // Boards still saved for a level that was won count a hundred each. One win with such
            // a board gives 101, which none of the right answers begins with.
            return *db.Number(wins) + 100 * *db.Number(left);
          })));
          std::string text = Told();
          // Whether a level that was not won has a board depends on the moment of the kill, so in
          // progress and unlocked are taken as the same.
          std::ranges::replace(text, 'P', 'U');
          say(" " + text);
        }).HearAll();
    const std::set<std::string> right{"0 7 Started ULL", "1 7 Started CUL", "2 7 Started CCU 71",
                                      "3 7 Won CCC 72"};
    EXPECT_TRUE(right.contains(told)) << told;
  }
}

TEST_F(EventLevelTest, AWinThatTheDiskRefusesIsWonAgain) {
  Open();
  PlayLevel(1);
  Enter(0, 17);
  Play("wait 2");
  {
    // The disk is full only within this block. The game goes on and shows the win, but the history
    // can't take it.
    const engine::FullDisk full(1000);
    Enter(17, 18);
    Play("wait 3");
    EXPECT_EQ(Told(), "7 Started CUL");
  }
  // The preferences are saved once there is room again, and still the win is not believed: the
  // history lacks it, so the level is in progress with its last cell open.
  engine::Preferences::Get().Save();
  Open();
  EXPECT_EQ(Told(), "7 Started PLL");
  Begin(1);
  Do({"tap _continueButton", "until cell_0_0", "wait 2"});
  Enter(17, 18);
  Play("wait 2");
  EXPECT_EQ(Told(), "7 Started CUL");
}

TEST_F(EventLevelTest, WhoDeletesHisDataWhileAnEventArrivesFindsItAnew) {
  Start("phone");
  // Three moments at which the deletion meets the event's arrival at different stages. Each time
  // its folder must be gone and stay away, even if something was still loading.
  for (const char* moment : {"wait 0.1", "real 0.002", "real 0.01"}) {
    Do({"until _startButton", moment});
    services::ConsentPlugin::DataDeleted();
    Play("wait 0.2");
    EXPECT_FALSE(std::filesystem::exists(engine::Folders::Get().Persistent / "LiveOps"));
    Play("key Return");
  }
  WaitForEvent();
  EXPECT_EQ(Told(), "7 Started ULL");
}

TEST_F(EventLevelTest, AStartWithTheClockYearsAheadTakesNothingBack) {
  const auto openAt = [this](int year, int day) {
    engine::Preferences::Get().Save();  // it writes on a thread of its own
    engine::Clock::Get().SetWall(DateTime::FromParts(year, 1, day, 8));
    Open();
  };
  List({8, 9, 10});
  openAt(2026, 5);
  // One level won and one left with a board, to see which of the two outlives the jump to 2030.
  Win(1);
  PlayLevel(2);
  Enter(0, 2);
  Do({"tap _backButton", "wait 2"});
  EXPECT_EQ(Told(), "8 Started CPL");
  openAt(2030, 7);
  EXPECT_EQ(Told(), "10 Started ULL");
  openAt(2026, 6);
  // Event 10 cleared the boards of other events when it came, so the second level goes from P to
  // U. The won level keeps its C.
  EXPECT_EQ(Told(), "8 Started CUL") << "its board has gone";
  Win(2);
  // Event 8 ends on 12 January at 07:00, so the 11th is its last day. The trip to 2030 between the
  // two visits must not cost the wins or the medal.
  for (const auto& [year, day] : {std::pair(2026, 11), {2030, 8}, {2026, 11}}) openAt(year, day);
  EXPECT_EQ(Told(), "8 Started CCU 81") << "also on its last day";
}

TEST_F(EventLevelTest, BoardsOfAnEventThatWasWithdrawnGoWithTheNextOne) {
  Open();
  PlayLevel(1);
  Enter(0, 1);
  Play("wait 2");
  // Event 7 is missing from the list before its time was up, so it never ends in the usual way.
  // Its board has to go when event 8 takes its place.
  List({8});
  engine::Clock::Get().SetWall(DateTime::FromParts(2026, 1, 6, 8));
  Open();
  EXPECT_EQ(Told(), "8 Started ULL");
  EXPECT_FALSE(Service<puzzle::ISaveManager>().LoadLiveOpsLevelProgress(7, "a"));
}

TEST_F(EventLevelTest, TheEventStandsBesideTheStartScreen) {
  Open();
  auto& ui = Service<ILiveOpsUiAdapter>();
  auto& statistics = Service<stats::StatsAppStateSender>();
  EXPECT_TRUE(statistics.HasActiveEvent());
  diary.clear();
  statistics.RequestPlayGame(stats::StatsOverallTabType::Events);
  Play("wait 1");
  EXPECT_EQ(diary, "event from Banner");
  EXPECT_EQ(TopScreen(), "");
  Events().OpenStartScreen();
  Play("wait 1");
  EXPECT_EQ(TopScreen(), "start");
  EXPECT_FALSE(IsSeen("TestEventWindow"));

  diary.clear();
  // Without a loading screen there is nothing to replace, so the call does nothing. The same call
  // after OpenLoadingScreen opens the event.
  ui.ReadyToShowEvent();
  EXPECT_EQ(diary, "") << "nobody waits for it";
  ui.OpenLoadingScreen();
  Play("wait 1");
  ui.ReadyToShowEvent();
  EXPECT_EQ(diary, "event from Banner");

  // Goes through the enum itself, so a new type of popup is tested too. Each one is closed before
  // the next, or the text would be read from the wrong one.
  for (const auto type : engine::EnumValues<LiveOpsAlertPopupType>()) {
    ui.OpenAlertPopup(type);
    Play("wait 1");
    const std::string text = Play("text LumoPopupController");
    EXPECT_EQ(text.find("um_"), text.npos) << text;
    EXPECT_GT(text.size(), 50) << text;
    ui::ClientWindows::Get().Back();
    Play("wait 1");
  }
}

TEST_F(EventLevelTest, ALinkLeadsToTheEvent) {
  Open();
  Play("wait 2");
  // The first start has said its part by now; what follows comes from the start with the link
  // alone.
  diary.clear();
  Start("phone", {"--link", "orvanecagegrid://liveops?eventid=7"});
  Play("wait 4");
  EXPECT_EQ(diary, "event from Deeplink");
  EXPECT_EQ(TopScreen(), "");
}

TEST_F(EventLevelTest, WhoLeavesIsReminded) {
  Open();
  // Counts only the messages whose title starts with the prefix, as the game may schedule others.
  // They are set when the focus goes, not while somebody plays.
  const auto reminders = [] {
    return std::ranges::count_if(engine::Notifier::Get().Scheduled(), [](const auto& message) {
      return message.Title.starts_with("liveops_");
    });
  };
  EXPECT_EQ(reminders(), 0);
  Play("focus out");
  EXPECT_GT(reminders(), 0);
}

}  // namespace
}  // namespace app
