/*
 * Builds the surroundings in which session code runs under test. SessionFixture installs
 * SessionProject as the project context, which binds the store and settings next to TestModules, a
 * single object that plays the outside listeners and writes what it hears into the Diary. Scenes
 * come from a small template whose board is TestBoard, so a level can be played without a view. A
 * test acts, then compares Diary::Take with the lines it expects.
 */
#pragma once
// For tests: the services that a level is played among, and a board without a view.
#include "app/contract/i_sleep_controller.h"
#include "core/storage/prefs_data_provider.h"
#include "daily_challenge/contract/i_sudoku_dc_app_state_sender.h"
#include "engine/scene/template.h"
#include "liveops/contract/i_sudoku_app_state_listener.h"
#include "menus/contract/select_difficulty_window.h"
#include "puzzle/save/game_history.h"
#include "puzzle/save/save_fixture.h"
#include "puzzle/session/level_events_provider.h"
#include "puzzle/session/mode_level_controllers.h"
#include "todays_goals/contract/i_todays_goals_app_state_sender.h"
#include "ui/contract/global_signals.h"
#include "ui/contract/i_screen.h"

namespace puzzle {

// What was told to whom, one line for each.
struct Diary {
  // Static, so it is shared by all tests of the program and outlives each of them.
  static inline std::string Text;
  static void Say(const std::string& line) { Text += line + "\n"; }
  // Progress is written in rounded thousandths, so that floats can be compared as text: "day" with
  // 0.5 becomes "day 500".
  static void Say(const std::string& what, float progress) {
    Say(what + " " + std::to_string(std::lround(progress * 1000)));
  }
  // The exchange empties the text as it returns it, so a line shows up in one Take only.
  static std::string Take() { return std::exchange(Text, {}); }
};

class TestModules : public liveops::ISudokuAppStateListener,
                    public daily_challenge::ISudokuDcAppStateSender,
                    public todays_goals::ITodaysGoalsAppStateSender,
                    public stats::ITrendEventObserver,
                    public IGameReader,
                    public ui::IScreen,
                    public menus::ISelectDifficultyWindow {
  using Date = engine::DateTime;
  void OnLiveOpsLevelProgressChanged(const std::string& id, float progress) override {
    Diary::Say("event " + id, progress);
  }
  void OnLiveOpsLevelComplete(const liveops::LiveOpsLevelInfo& info, float progress, int,
                              const Boosters&) override {
    Diary::Say("event " + info.LOLevelId + " won", progress);
  }
  void OnLiveOpsLevelFailed(const liveops::LiveOpsLevelInfo& info, float progress, int) override {
    Diary::Say("event " + info.LOLevelId + " lost", progress);
  }
  void OnAnyLevelComplete(GameType type) override { Diary::Say("won " + engine::EnumName(type)); }

  void OnLevelProgressChanged(const Date&, float progress) override { Diary::Say("day", progress); }
  void OnLevelCompleted(const Date&, float progress) override { Diary::Say("day won", progress); }
  void OnLevelFailed(const Date&, float progress) override { Diary::Say("day lost", progress); }

  void OnLevelStarted(const std::string&) override {}
  // The overloads keep the two listeners apart: those with a date write "day" lines, those without
  // write "secret" ones.
  void OnLevelProgressChanged(float progress) override { Diary::Say("secret", progress); }
  void OnLevelCompleted(int, const std::string& difficulty) override {
    Diary::Say("secret won " + difficulty);
  }

  std::string TopScreenId() const override { return "start"; }
  // Runs the callback before returning, so a test need not wait for a curtain.
  void Cover(std::function<void()> onCovered) override { onCovered(); }
  void Open(const menus::SelectDifficultyWindowSettings& settings) override {
    Diary::Say(settings.IsProgressExist ? "sheet with a saved level" : "sheet");
  }

  const char* Name() const override { return "diary"; }
  bool HasCounted() const override { return true; }
  void Take(const std::vector<GameRecord>& games, bool) override {
    for (const GameRecord& game : games)
      Diary::Say("history: " + engine::EnumName(game.What) + " " + engine::EnumName(game.Type));
  }
};

// The player's store, which may refuse to write.
struct TestSaveManager : SaveManager {
  using SaveManager::SaveManager;
  // While this is set, the three writes below throw instead of reaching the store.
  bool IsFull = false;
  int SavedMistakes = 0;  // of the last board

  void SaveLevelProgress(const IBoardModel& model) override {
    // Checked first, so a refused save leaves SavedMistakes at the count of the last board that
    // passed.
    Check();
    SavedMistakes = model.Data().Statistics.Mistakes;
    SaveManager::SaveLevelProgress(model);
  }
  void AddCompletedLevel(const IBoardModel& model) override {
    Check();
    SaveManager::AddCompletedLevel(model);
  }
  void AddStartedLevel(const LevelConfig& config, GameType type) override {
    Check();
    SaveManager::AddStartedLevel(config, type);
  }
  void Check() const {
    // The code and text with which SQLite reports that it has no room to write.
    if (IsFull) throw DbError(13, "database or disk is full");
  }
};

class SessionProject : public core::ProjectContext {
  // The order matters: Bind returns the bound service, and later ones are built from earlier ones.
  // The level builder needs the settings, the saves need the database, and the history needs the
  // database, the saves and the data provider.
  void InitContainer() override {
    auto& data = Bind<core::IDataProvider>(std::make_unique<core::PrefsDataProvider>(&_json));
    Bind<ui::GlobalSignals>(std::make_unique<ui::GlobalSignals>());
    Bind<app::ISleepController>(std::make_unique<app::ISleepController>());
    Bind<ScoreHandlersSettings>(ScoreHandlersSettings::Load());
    auto& settings = Bind<GlobalSettings>(std::make_unique<GlobalSettings>());
    Bind<ILevelDataBuilder>(std::make_unique<LevelDataBuilder>(settings));
    auto& db = Bind<DbProvider>(
        std::make_unique<DbProvider>(SqliteMigrationTool(SqliteMigrationToolSettings::Load())));
    auto& saves = Bind<ISaveManager>(std::make_unique<TestSaveManager>(db));
    // The history reports to the same modules, so its games turn up in the diary as "history:"
    // lines.
    Bind<GameHistory>(std::make_unique<GameHistory>(db, saves, data)).Follow(_modules);
    Bind<LevelEventsProvider>(std::make_unique<LevelEventsProvider>());
    Bind<stats::ITrendsProviderComposite>(std::make_unique<stats::ITrendsProviderComposite>());
    // Passed as a plain address and not as a unique_ptr: one _modules member serves all six
    // interfaces and stays this context's own.
    Bind<liveops::ISudokuAppStateListener>(&_modules);
    Bind<daily_challenge::ISudokuDcAppStateSender>(&_modules);
    Bind<todays_goals::ITodaysGoalsAppStateSender>(&_modules);
    Bind<stats::ITrendEventObserver>(&_modules);
    Bind<ui::IScreen>(&_modules);
    Bind<menus::ISelectDifficultyWindow>(&_modules);
  }
  core::JsonProvider _json;
  TestModules _modules;
};

// The rules of a killer board, and nothing to look at.
class TestBoard : public board::IBoardController {
 public:
  bool IsInteractive() const override { return _isInteractive; }
  void SetInteractive(bool isInteractive) override { _isInteractive = isInteractive; }
  // Needs Initialize first, as _level is null until then.
  IBoardModel& Model() override { return *_level->Model; }
  // Throws, so that code which reaches for a view fails at once instead of working on a dummy.
  board::IBoardView& View() override { throw std::logic_error("there is none"); }

  void Initialize(std::shared_ptr<PlayedLevel> level, ILevelDataBuilder& builder) override {
    // The casts to references throw std::bad_cast for a level that is not a killer one.
    const auto& config = dynamic_cast<const KillerLevelConfig&>(*level->Config);
    // Saved progress is kept as it is; only a level without data gets a fresh start from the
    // builder.
    if (!level->Data)
      level->Data = builder.CreateLevelData<KillerLevelData>(config, level->Meta.get());
    // The model is stored in the shared level, so whoever holds the PlayedLevel sees the same
    // board as Model().
    level->Model =
        std::make_shared<KillerBoardModel>(dynamic_cast<KillerLevelData&>(*level->Data), config);
    // Moved last, because the lines above still read through `level`.
    _level = std::move(level);
    _isInteractive = true;
  }
  void GiveHint() override {}
  void Pause() override {}
  void Resume() override {}
  void MockPauseState(bool) override {}
  void RefreshBoardSize(float) override {}
  void AnimateBoardAlpha(float, float, float) override {}
  void AnimateFullBoard(GridPoint) override {}
  void SetSkipAutocompleteButton(bool, std::function<void()>) override {}
  void OnOrientationChange(bool) override {}

 private:
  std::shared_ptr<PlayedLevel> _level;
  bool _isInteractive = false;

 public:
  using Described = engine::Fields<>;
};
// An inline variable is one object for the whole program, so the component is registered once,
// however many tests include this header. The template in the fixture needs it to resolve
// <TestBoard/>.
inline const bool TestBoardKnown = engine::RegisterComponent<TestBoard>();

class SessionFixture : public SaveFixture {
 protected:
  SessionFixture() {
    // Set before the first Service call below, as this is what puts a SessionProject into the
    // world.
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<SessionProject>(); };
    // The name is ignored: "Menu" and "Game" get the same nodes and differ by name alone.
    world.BuildScene = [](const std::string&, engine::Node& root) {
      std::string error;
      const auto scene = engine::Template::Parse(
          "<node><KillerLevelController/><node id='_boardController'><TestBoard/></node></node>",
          "scene", &error);
      EXPECT_EQ(error, "");
      return scene->Instantiate(&root) != nullptr;
    };
    // Empties the preferences and then sets the three rules outright, so a test depends neither on
    // leftovers nor on defaults.
    Service<core::IDataProvider>().DeleteAll();
    Settings().SetValue(SettingsItemType::MistakesLimit, true);
    Settings().SetValue(SettingsItemType::AutoCheckMistakes, true);
    Settings().SetValue(SettingsItemType::AutoRemoveNotes, true);
    // Drops lines left by an earlier test or written during this setup.
    Diary::Take();
  }

  template <class T>
  T& Service() {
    return core::Service<T>();
  }
  // The cast is unchecked and relies on SessionProject binding a TestSaveManager; the two must
  // change together.
  TestSaveManager& Saves() { return static_cast<TestSaveManager&>(Service<ISaveManager>()); }

  // Only the id differs from Killer(), so levels with different ids share one board.
  static std::shared_ptr<const LevelConfig> NewConfig(int id = 1) {
    auto config = std::make_shared<KillerLevelConfig>(Killer());
    config->LevelId = id;
    return config;
  }
};

}  // namespace puzzle
