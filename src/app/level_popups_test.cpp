// The windows and bubbles over a level, in the whole game.
#include <gtest/gtest.h>

#include "app/test_game.h"
#include "core/container/scene_helper.h"
#include "core/storage/data_provider.h"
#include "engine/testing/node_report.h"
#include "game_screen/popups/diff_progress_popup_controller.h"
#include "game_screen/popups/pause_window_controller.h"
#include "game_screen/popups/wrong_solution_popup_controller.h"

namespace app {
namespace {

using core::Service;
using engine::Rect;
using services::AdState;
using namespace game_screen;

// Notes each request in Asked, even one it refuses, with a space after it. Two requests would thus
// show as two words.
struct TestAdverts : services::IAdsSudokuManager {
  bool ShowInterstitial(const std::string& placement) override {
    Asked += placement + " ";
    return HasAdvert;
  }
  void ShowBanner(const std::string& placement) override { Banner = placement; }
  void HideBanner() override { Banner.clear(); }
  bool HasAdvert = false;
  std::string Asked, Banner;
};

// Binds the test adverts before the base class sets up the scene, so the usual setup finds them
// there.
class GameWithAds : public GameSceneContext {
  void InitContainer() override {
    Bind<services::IAdsSudokuManager>(std::make_unique<TestAdverts>());
    GameSceneContext::InitContainer();
  }

 public:
  using Described = engine::Extends<GameSceneContext>;
};
// Makes the class known as a tag for the scene text in OpenWithAds.
const bool GameWithAdsKnown = engine::RegisterComponent<GameWithAds>();

class LevelPopupsTest : public testing::Test, protected TestGame {
 protected:
  void Open(const std::string& device) { Start(device, {"--level", "killer:easy:1"}); }
  // The scene is loaded twice: Start builds the usual one, and only the second load goes through
  // the wrapped builder. Each load makes a new TestAdverts, so references to the former one end
  // with its scene.
  void OpenWithAds() {
    Open("phone");
    auto& world = App().World();
    // Only "Game" is replaced. The former builder is copied into the new one and still builds the
    // other scenes.
    world.BuildScene = [usual = world.BuildScene](const std::string& name, engine::Node& root) {
      if (name != "Game") return usual(name, root);
      const std::string scene = R"(<node fill=""><GameWithAds/>
          <node id="_gameManager"><GameManager/></node>
          <node id="_windowsManager" fill=""><Canvas/><BackButtonHandler/>
            <LockableWindowsManager settings="game, sheets"/></node></node>)";
      return engine::Template::Parse(scene, name, nullptr)->Instantiate(&root) != nullptr;
    };
    core::SceneHelper::LoadScene(core::ProjectScenes::Game);
    Play("wait 1");
  }
  // Some tests set the language for the whole process; without this the next test would inherit
  // it.
  ~LevelPopupsTest() override { unsetenv("LC_ALL"); }

  template <class Window>
  void OpenWindow(ui::ValueOf<Window> value) {
    // The value is moved into the window. The half second afterwards lets it finish opening before
    // a test acts on it.
    Service<ui::IWindowsManager>().Open<Window>(std::move(value), true);
    Play("wait 0.5");
  }
  GameWindowView& View() { return *App().World().FindAny<GameWindowView>(); }
  // Rows count downwards while world Y grows upwards. From (2, 3) to (6, 5) the smallest corner
  // therefore belongs to cell (2, 5) and the largest to cell (6, 3).
  Rect CellsFrom(int x, int y, int toX, int toY) {
    return Rect::Between(Node(Cell(x, toY)).WorldBounds().Min(),
                         Node(Cell(toX, y)).WorldBounds().Max());
  }
};

TEST_F(LevelPopupsTest, DevelopersSeeWhichLevelItIs) {
  Open("phone");
  EXPECT_TRUE(engine::Driver::IsFailure(Play("text _debugInfo")));
  for (const char* device : {"phone", "tablet"}) {
    // The label appears only with the --debug argument; the first check, started without it, finds
    // no such text.
    Start(device, {"--level", "killer:easy:1", "--debug", ""});
    EXPECT_EQ(Play("text _debugInfo"), "killer:easy:1");
  }
}

// Pause -------------------------------------------------------------------------------------------

TEST_F(LevelPopupsTest, EachPauseTellsTheNextThing) {
  Open("phone");
  auto& data = Service<core::IDataProvider>();
  PauseWindowControllerSettings settings = PauseWindowController::Example();
  // Stores a number, opens and closes the pause, and returns the header with the number stored
  // afterwards. "Follow one number 12" means that header and 12 as the new value.
  const auto openAt = [&](int stored) {
    data.SetValue(PauseWindowController::OpenIconIdKey, stored);
    OpenWindow<PauseWindowController>(settings);
    const std::string told = Play("text _header");
    Play("key Escape");
    Play("wait 0.5");
    return told + " " + std::to_string(data.GetValue(PauseWindowController::OpenIconIdKey, 0));
  };
  EXPECT_EQ(openAt(0), "The last cell 1");
  EXPECT_EQ(openAt(11), "Follow one number 12");
  // After 12 the round starts again at the first header, and a negative number is treated the same
  // way.
  EXPECT_EQ(openAt(12), "The last cell 1");
  EXPECT_EQ(openAt(-5), "The last cell 1");
  // The lambda holds the settings by reference, so the calls below already use the classic board.
  // It has just two headers to tell, and 2 leads back to 1.
  settings.Board = puzzle::GameMode::Classic;
  EXPECT_EQ(openAt(1), "Follow one number 2");
  EXPECT_EQ(openAt(2), "Pairs keep others out 1") << "all others are about cages";
}

TEST_F(LevelPopupsTest, PlayGoesOnOnceTheAdvertHasGone) {
  OpenWithAds();
  // The cast holds because OpenWithAds has bound a TestAdverts under this interface.
  auto& ads = static_cast<TestAdverts&>(Service<services::IAdsSudokuManager>());
  std::string left;
  PauseWindowControllerSettings settings = PauseWindowController::Example();
  settings.OnWindowClosed = [&](bool isShown, const std::string& type) {
    left += type + (isShown ? " after an advert" : "");
  };
  for (const char* way : {"tap _resumeButton", "key Escape"}) {
    OpenWindow<PauseWindowController>(settings);
    Play(way);
    // Checked with no wait in between: without an advert the level is on top again at once.
    EXPECT_EQ(TopScreen(), "st_game");
    Play("wait 0.5");
  }
  // The two ways leave "resume" and "back", joined without a space.
  EXPECT_EQ(std::exchange(left, {}), "resumeback");

  ads.HasAdvert = true;
  for (const AdState end : {AdState::completed, AdState::closed, AdState::noads}) {
    ads.Asked.clear();
    OpenWindow<PauseWindowController>(settings);
    Play("tap _resumeButton");
    // A second way out while the advert is pending must neither close the window nor ask for
    // another advert.
    Play("key Escape");
    // An advert that is just showing is not over, so the callback has to wait.
    ads.InterstitialStateChanged.Raise(AdState::showing);
    EXPECT_EQ(left, "");
    EXPECT_NE(TopScreen(), "st_game");
    ads.InterstitialStateChanged.Raise(end);
    // A second final state follows before anything is checked. If it were handled too, left would
    // hold its text twice.
    ads.InterstitialStateChanged.Raise(AdState::closed);
    EXPECT_EQ(std::exchange(left, {}), "resume after an advert") << engine::EnumName(end);
    EXPECT_EQ(ads.Asked, "pause_level ");
    EXPECT_EQ(TopScreen(), "st_game");
    Play("wait 0.5");
  }
}

TEST_F(LevelPopupsTest, ThereIsABannerWhileTheLevelIsOnTop) {
  OpenWithAds();
  // Points into the adverts of the present scene. After the reload below they are gone, so the
  // banner is fetched anew as next.
  const auto& banner = static_cast<TestAdverts&>(Service<services::IAdsSudokuManager>()).Banner;
  EXPECT_EQ(banner, "banner_b_num2");
  Play("tap _pauseButton");
  EXPECT_EQ(banner, "");

  // Set before loading, so the scene opens with the pause on top. The banner must wait until the
  // player resumes.
  Service<puzzle::CrossSceneData>().IsPause = true;
  core::SceneHelper::LoadScene(core::ProjectScenes::Game);
  Play("wait 1");
  const auto& next = static_cast<TestAdverts&>(Service<services::IAdsSudokuManager>()).Banner;
  EXPECT_EQ(next, "") << "it was left paused";
  Play("tap _resumeButton");
  Play("wait 1");
  EXPECT_EQ(next, "banner_b_num2");
}

TEST_F(LevelPopupsTest, OnTabletsThePauseStandsOverTheBoard) {
  // The language has to be set before the game starts. Arabic runs from right to left, so the
  // layout is also tried mirrored.
  setenv("LC_ALL", "ar", 1);
  Open("tablet");
  OpenWindow<PauseWindowController>(PauseWindowController::Example());
  // "wait 0" measures the untouched layout first; the second turn goes back to the former
  // orientation.
  for (const char* change : {"wait 0", "resize 1300 800", "turn", "turn"}) {
    Play(change);
    Play("wait 0.1");
    const engine::Vec2 board = View().LevelGui().GameArea().WorldBounds().Center();
    const engine::Vec2 pause = Node("_contentBackground").Parent()->WorldBounds().Center();
    EXPECT_NEAR((board - pause).Length(), 0, 0.1) << change;
  }
}

TEST_F(LevelPopupsTest, ThePauseButtonAlsoGoesOn) {
  for (const char* device : {"phone", "tablet", "tablet-portrait"}) {
    Open(device);
    const auto tapAfter = [this](const char* time) {
      Play(time);
      Play(TapAt("_pauseButton"));
      return TopScreen();
    };
    EXPECT_NE(tapAfter("wait 1"), "st_game") << device;
    // The second tap comes only half a second after the first and must not resume. After a longer
    // wait, the same button does.
    EXPECT_NE(tapAfter("wait 0.5"), "st_game") << "a double click pauses";
    Play("turn");
    EXPECT_EQ(tapAfter("wait 1"), "st_game") << device;
  }
}

TEST_F(LevelPopupsTest, ACoverLeadsBackToAPausedBoard) {
  Open("tablet");
  Play("wait 2");
  // A cast to a reference throws if something other than the level is on top, so the test stops
  // here and does not go on with a wrong window.
  auto& window = dynamic_cast<GameWindowController&>(*Service<ui::IWindowsManager>().GetTop());
  PausedPopupController& cover = *View().PausedPopup();
  window.SetBoardPaused(true);
  cover.Show(View().LevelGui().GameArea().WorldBounds());
  for (const char* change : {"wait 0", "turn"}) {
    Play(change);
    Play("wait 0.1");
    // The cover was given the board's place once, but has to follow when the screen turns.
    EXPECT_EQ(cover.Owner().WorldBounds(), View().LevelGui().GameArea().WorldBounds()) << change;
  }
  EXPECT_EQ(Play("tap _continueButton"), "ok");
  EXPECT_FALSE(cover.IsShown());
  // The button must end the pause itself and not merely hide the cover, or the board would stay
  // locked.
  EXPECT_FALSE(window.InGameBar().Paused);
  EXPECT_EQ(Play("tap " + Cell(0, 0)), "ok");

  cover.Show(View().LevelGui().GameArea().WorldBounds());
  // With the timer off, closing a pause window is enough to remove the cover.
  window.InGameBar().TimerEnabled = false;
  OpenWindow<PauseWindowController>(PauseWindowController::Example());
  Play("key Escape");
  Play("wait 1");
  EXPECT_FALSE(cover.IsShown()) << "there is no clock to stop any more";
}

// Other windows -----------------------------------------------------------------------------------

TEST_F(LevelPopupsTest, AFullBoardIsToldToBeWrongAlsoWhenItIsOpenedAgain) {
  Open("phone");
  using enum puzzle::SettingsItemType;
  // With these on, the wrong numbers would be dealt with before the board is full. Off, they stay
  // unnoticed until the last cell.
  for (const auto item : {MistakesLimit, HighlightDuplicates, AutoCheckMistakes})
    Service<puzzle::GlobalSettings>().SetValue(item, false);
  const auto isTold = [] { return TopScreen() != "st_game"; };
  // Goes through the 18 empty cells row by row: cell 10 is column 1 of row 1. The message may not
  // appear before the last one is filled.
  for (int cell = 0; cell < 18; ++cell) {
    EXPECT_FALSE(isTold());
    Play("tap " + Cell(cell % 9, cell / 9));
    // The first two are the wrong way round.
    Play("key " + std::to_string(cell < 2 ? 2 - cell : Answer(cell % 9, cell / 9)));
  }
  EXPECT_TRUE(isTold());
  Play("wait 0.5");
  Play("tap _cancelButton");
  Play("wait 0.5");
  EXPECT_FALSE(isTold());

  // Leaves the level and continues it. The board is still full and wrong, so it has to be told
  // again with no new move.
  Play("tap _backButton");
  Play("wait 1");
  Play("tap _continueButton");
  Play("wait 2");
  EXPECT_TRUE(isTold());
  const float time = Model().Data().Statistics.TimePlayed;
  Play("wait 5");
  // The clock stands still while the message is open.
  EXPECT_EQ(Model().Data().Statistics.TimePlayed, time);
  Play("tap _cancelButton");
  Play("wait 0.5");
  // Cells 0 and 1 hold 2 and 1. One is emptied first, so that no number stands twice in the row on
  // the way to 1 and 2.
  for (const char* command :
       {"tap cell_1_0", "key Delete", "tap cell_0_0", "key 1", "tap cell_1_0", "key 2"})
    Play(command);
  EXPECT_TRUE(Model().IsResolved());
}

TEST_F(LevelPopupsTest, AWrongBoardCanShowItsMistakes) {
  Open("phone");
  auto& settings = Service<puzzle::GlobalSettings>();
  const auto item = puzzle::SettingsItemType::AutoCheckMistakes;
  for (const char* way : {"key Escape", "tap _cancelButton", "tap _showMistakesButton"}) {
    // The third way turns this on, so it is reset for each round.
    settings.SetValue(item, false);
    int closed = 0;
    OpenWindow<WrongSolutionPopupController>({[&] { ++closed; }});
    Play(way);
    Play("wait 0.5");
    EXPECT_EQ(closed, 1) << way;
    EXPECT_EQ(TopScreen(), "st_game");
    // One side is a std::string, so the texts are compared and not the addresses of two literals.
    EXPECT_EQ(settings.GetValue(item), way == std::string("tap _showMistakesButton"));
  }
}

TEST_F(LevelPopupsTest, OnlyItsButtonStartsALevelForStars) {
  Open("phone");
  int started = 0;
  const auto open = [&](int streak) {
    OpenWindow<DiffProgressPopupController_v1>({12, 67.5f, streak, [&] { ++started; }});
    return Play("text _startButton");
  };
  EXPECT_EQ(open(1), "Start");
  // Escape does not close this window: the level is not on top afterwards and nothing was started.
  Play("key Escape");
  EXPECT_EQ(started, 0);
  EXPECT_NE(TopScreen(), "st_game");
  Play("tap _startButton");
  Play("wait 0.5");
  EXPECT_EQ(started, 1);
  EXPECT_EQ(TopScreen(), "st_game");
  // From two in a row on, the button also tells the streak.
  EXPECT_EQ(open(2), "Start (2 in a row)");
}

TEST_F(LevelPopupsTest, DarkConditionsForStarsHaveAnEdge) {
  Open("phone");
  for (const auto theme : {ui::ThemeState::White, ui::ThemeState::Black}) {
    Service<ui::IThemeManager>().SetTheme(theme);
    OpenWindow<DiffProgressPopupController_v1>(DiffProgressPopupController::Example());
    EXPECT_EQ(engine::FindShown(App().World(), "_additionalShadows") != nullptr,
              theme == ui::ThemeState::Black);
    // The window is closed by its button, as Escape would leave it open over the next round.
    Play("tap _startButton");
    Play("wait 0.5");
  }
}

// Bubbles -----------------------------------------------------------------------------------------

TEST_F(LevelPopupsTest, TheStartMessageIsACageOfTheBoard) {
  for (const char* device : {"phone", "tablet", "tablet-portrait"}) {
    setenv("LC_ALL", "de", 1);
    Open(device);
    std::string said;
    auto& message = *View().StartMessagePopup();
    message.Show(
        View().LevelGui().GameArea().WorldBounds().Center(), 67.5f, [&] { said += "shown "; },
        [&] { said += "closed "; });
    Play("wait 0.4");
    EXPECT_EQ(said, "shown ");
    // 67.5 is rounded to 68, and German puts a space before the percent sign.
    EXPECT_NE(Play("text _startMessagePopup").find("68 %"), std::string::npos);
    // The message is centred on the middle cell (4, 4) and covers five columns by three rows.
    const Rect cells = CellsFrom(2, 3, 6, 5);
    const Rect bubble = message.Owner().Find("_contentTransform")->WorldBounds();
    // Both corners may be off by half a unit at most, so the bubble has to match the cells in
    // place and in size.
    EXPECT_NEAR((bubble.Min() - cells.Min()).Length(), 0, 0.5) << device;
    EXPECT_NEAR((bubble.Max() - cells.Max()).Length(), 0, 0.5) << device;
    Play("turn");
    Play("wait 5");
    // Each callback has run once. The message closes by itself, even though the screen was turned
    // meanwhile.
    EXPECT_EQ(said, "shown closed ");
  }
}

TEST_F(LevelPopupsTest, TheStartMessageMakesWayForTheFirstMove) {
  Open("phone");
  auto& message = *View().StartMessagePopup();
  const auto after = [&](const std::string& command) {
    // Both callbacks are empty here, so the message has to do without them.
    message.Show(View().LevelGui().GameArea().WorldBounds().Center(), 67.5f, {}, {});
    Play("wait 0.5");
    EXPECT_EQ(Play(command), "ok");
    EXPECT_FALSE(message.IsShown()) << command;
  };
  // The move that closes the message must also count: the tap selects its cell, and the key after
  // it writes into that cell.
  after("tap " + Cell(4, 0));
  EXPECT_EQ(Model().Data().SelectedCellPosition, puzzle::SelectedCellPosition(4, 0));
  after("key 7");
  EXPECT_EQ(Model().GetCell(4), 7);
  // This cell lies under the message, so the tap has to go through it.
  after("tap " + Cell(4, 4));
  EXPECT_EQ(Model().Data().SelectedCellPosition, puzzle::SelectedCellPosition(4, 4)) << "below it";
  after("key Escape");
  EXPECT_FALSE(IsSeen("_continueButton")) << "it closes the message, and no more";
}

TEST_F(LevelPopupsTest, ABubbleGoesWithItsNumber) {
  Open("phone");
  // The second 5 meets a cell that already holds it and brings up the bubble. Undo takes away the
  // number, and the bubble with it.
  Do({"tap " + Cell(4, 0), "key 5", "key 5"});
  EXPECT_TRUE(View().InfoMessage()->IsShown());
  Play("tap _undoButton");
  EXPECT_EQ(Model().GetCell(4), 0);
  EXPECT_FALSE(View().InfoMessage()->IsShown());
}

TEST_F(LevelPopupsTest, ABubbleTellsWhyACellStays) {
  Open("phone");
  auto& message = *View().InfoMessage();
  // isConst chooses between given and right numbers, isClr between the two sentences for each.
  // Show replaces a bubble that is still open.
  const auto tell = [&](bool isConst, bool isClr) {
    message.Show(4, 4, isConst, isClr, Node(Cell(4, 4)));
    return Play("text _infoMessage");
  };
  EXPECT_EQ(tell(true, false), "This number was given");
  EXPECT_EQ(tell(false, false), "This number is right already");
  EXPECT_EQ(tell(true, true), "Given numbers stay");
  EXPECT_EQ(tell(false, true), "Right numbers stay");
  // The bubble closes by itself between 1.7 and 2.3 seconds after it was last shown.
  Play("wait 1.7");
  EXPECT_TRUE(message.IsShown());
  Play("wait 0.6");
  EXPECT_FALSE(message.IsShown());

  tell(true, true);
  Play("wait 0.5");
  // Half a second is well before that, so here it is the tap that closes it.
  Play("tap _infoMessage/_bubble");
  EXPECT_FALSE(message.IsShown());
}

// In every language: beside the cell, on the screen, and with its arrow at the cell.
TEST_F(LevelPopupsTest, BubblesPointAtTheirCells) {
  for (const char* device : {"phone", "tablet", "tablet-portrait"})
    for (const char* language : {"en", "de", "ar"}) {
      // Set before Open, since the texts are chosen when the game starts. Their different lengths
      // change the size of the bubble.
      setenv("LC_ALL", language, 1);
      Open(device);
      for (int y = 0; y < 9; ++y)
        for (int x = 0; x < 9; ++x) {
          // Names the device, the language and the cell in a failure, which one of 729 bubbles
          // would otherwise not tell.
          SCOPED_TRACE(std::string(device) + " " + language + " " + Cell(x, y));
          const Rect cell = Node(Cell(x, y)).WorldBounds();
          View().InfoMessage()->Show(x, y, true, true, Node(Cell(x, y)));
          Play("wait 0.4");
          const Rect bubble = Node("_bubble").WorldBounds();
          // The common area must be zero: the bubble may touch the cell's edge but not cover any
          // of it.
          EXPECT_EQ(bubble.Common(cell).Size().X * bubble.Common(cell).Size().Y, 0);
          EXPECT_GT(bubble.X, 4);
          EXPECT_LT(bubble.Right(), App().World().ScreenSize().X - 4);

          const engine::Node& arrow = Node("_arrow");
          // The tip is a point in the arrow's own coordinates, taken through its world transform.
          // This holds however the arrow is turned.
          const engine::Vec2 tip = arrow.ToWorld() * engine::Vec2{0, arrow.Size().Y};
          // Measured in cell widths from the middle, where 0.5 is the edge. For a cell 100 wide
          // the tip must be between 50 and 56 away, just outside it.
          const float toMiddle = (tip - cell.Center()).Length() / cell.Width;
          EXPECT_GT(toMiddle, 0.5f);
          EXPECT_LT(toMiddle, 0.56f);
        }
    }
}

}  // namespace
}  // namespace app
