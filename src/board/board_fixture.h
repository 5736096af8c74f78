/*
 * Puts a board into a window whose controls a test can work and read. BoardFixture prepares the
 * phone profile, themes, settings and TestWindow; the first Play instantiates the board template,
 * and later ones start their level on the same controller. Services hands the fixture's own
 * objects to the board by way of the static _current. A test acts through the model with Enter,
 * through the view with Tap or through the events of TestInput. Play has to come before these
 * helpers, since controller and view are null until then.
 */
#pragma once
// For tests: a board in a game window, on a phone.
#include <set>

#include "board/game_area_interaction_provider.h"
#include "board/input/i_input_controller.h"
#include "board/killer_board_controller.h"
#include "board/killer_board_view.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/device/device_profile.h"
#include "engine/draw/clip_area.h"
#include "engine/draw/renderer.h"
#include "engine/ui/components.h"
#include "puzzle/model/level_fixture.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/themes/theme_manager.h"

namespace board {

// Controls that do what a test says, and remember what they were told.
class TestInput : public IInputController {
 public:
  void Arm(std::optional<int> number) {
    // Stored before the event is raised, so a listener that asks NumberFirstInput gets the new
    // number.
    _armed = number;
    NumberFirstInputChanged.Raise(number);
  }
  std::set<int> Hidden, Unavailable;
  bool IsSkipButtonShown = false;
  // Reasons are neither counted nor told apart: the last one added or removed decides.
  bool IsFilling = false;
  std::optional<RunCombinations> Combinations;

  float BannerHeight() const override { return 0; }
  InputViewBase* View() const override { return nullptr; }
  void SetView(InputViewBase*) override {}
  bool Interactable() const override { return true; }
  std::optional<int> NumberFirstInput() const override { return _armed; }
  int MaxNumber() const override { return _maxNumber; }
  void SetMaxNumber(int number) override { _maxNumber = number; }
  board::NumericInputType NumericInputType() const override { return _type; }
  void SetNumericInputType(board::NumericInputType type) override { _type = type; }
  bool Paused() const override { return _isPaused; }
  void SetPaused(bool isPaused) override { _isPaused = isPaused; }
  void SetPlayGameInter(bool) override {}
  int HintsCount() const override { return 0; }
  bool IsAutocompleteButtonActive() const override { return IsSkipButtonShown; }
  bool IsActiveFastMode() const override { return _type == board::NumericInputType::FastMode; }
  void Initialize(puzzle::LevelData&) override {}
  void UnInitialize() override {}
  void AddInactivityReason(InactivityReason) override { IsFilling = true; }
  void RemoveInactivityReason(InactivityReason) override { IsFilling = false; }
  // Listeners hear of it if a number was armed; a second Reset in a row raises nothing.
  void Reset() override {
    if (_armed) Arm(std::nullopt);
  }
  // The sets hold what is refused, hence the negation: showing a number takes it out of Hidden,
  // and an empty set means that nothing is withheld.
  void SetNumberVisible(int number, bool isVisible) override { Put(Hidden, number, !isVisible); }
  void SetNumberAvailable(int number, bool isAvailable) override {
    Put(Unavailable, number, !isAvailable);
  }
  void SetSkipAutocompleteButtonActive(bool isActive) override { IsSkipButtonShown = isActive; }
  void SetBannerHeight(float) override {}
  void SetCombinations(const std::optional<RunCombinations>& runs) override { Combinations = runs; }
  bool NumberIsActive(int number) const override { return !Unavailable.contains(number); }

 private:
  static void Put(std::set<int>& numbers, int number, bool isIn) {
    if (isIn)
      numbers.insert(number);
    else
      numbers.erase(number);
  }

  std::optional<int> _armed;
  int _maxNumber = 0;
  board::NumericInputType _type = board::NumericInputType::None;
  bool _isPaused = false;
};

class TestWindow : public game_screen::IGameWindow {
 public:
  TestWindow() : _area(engine::Node::MakeRoot("area")) {
    // The size BoardExample gives the area on a phone: 351 and an edge of 2.
    _area.SetSizeDelta({353, 353});
    _area.Add<ui::ZoomablePan>().SetEnabled(false);
    _touches.SetListener(&_area.Add<GameAreaInteractionProviderListener>());
  }

  TestInput Input;
  std::string Bubble;  // the last one: "given Erase"
  int Streak = 0;      // what the player is told of until OnStreakClosed
  std::function<void()> OnStreakClosed;

  IInputController& InputController() override { return Input; }
  board::GameAreaInteractionProvider& GameAreaInteractionProvider() override { return _touches; }
  engine::Node& GameArea() override { return _area; }
  engine::Node& RectTransform() override { return _area; }
  ui::ZoomablePan* ZoomablePan() override { return _area.Get<ui::ZoomablePan>(); }
  void ShowInfoMessage(int, int, bool isConst, engine::Node&,
                       game_screen::InfoReason reason) override {
    Bubble = isConst ? "given " : "";
    Bubble += engine::EnumName(reason);
  }
  void ShowFastModeTooltip() override {}
  bool CanShowTooltip() const override { return false; }
  void UpdateAutocompleteInteractions() override {}
  void ShowAutocompleteStreak(int value, std::function<void()> onComplete) override {
    Streak = value;
    // Kept and not called, so the test decides when the player closes the streak.
    OnStreakClosed = std::move(onComplete);
  }
  bool SmartHintAvailable() const override { return false; }
  bool ActivateSmartHint() override { return false; }

 private:
  engine::Node& _area;
  board::GameAreaInteractionProvider _touches;
};

class BoardFixture : public puzzle::LevelFixture {
 protected:
  using Item = puzzle::SettingsItemType;

  BoardFixture() {
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("phone"));
    // Set before the services can be asked for: Make is given no fixture, and Services finds it
    // through _current.
    _current = this;
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Services>(); };
    modules.Init(&storage, ui::themes::ThemesCatalog::Load());
    themes = std::make_unique<ui::ThemeManager>(modules, preferences);
    window = std::make_unique<TestWindow>();
    for (const Item item : {Item::HighlightAreas, Item::HighlightIdenticalNumbers,
                            Item::HighlightDuplicates, Item::AutoCheckMistakes})
      settings.SetValue(item, true);
  }
  ~BoardFixture() override {
    // The profile is global, so the phone must not remain chosen for whatever runs next.
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("tablet"));
  }

  virtual const char* Board() const { return "board/killer_board"; }

  // Opens a new level, or the next one on the same board.
  template <class Level>
  void Play(const Level& level) {
    // The template is instantiated once. Later levels keep the same controller and view, and
    // StartsClean checks that nothing of the earlier level shows.
    if (!controller) {
      controller = engine::Template::Named(Board())->Instantiate<BoardControllerBase>(nullptr);
      view = dynamic_cast<BoardViewBase*>(&controller->View());
    }
    puzzle::LevelDataBuilder builder(settings);
    auto played = std::make_shared<puzzle::PlayedLevel>();
    // A copy that keeps its real type, so the controller can cast the config to the one its mode
    // needs.
    played->Config = std::make_shared<Level>(level);
    controller->Initialize(std::move(played), builder);
    Frame();
  }

  // Opens the next level, and says whether it looks like one on a board that was never used.
  template <class Level>
  bool StartsClean(const Level& next) {
    Play(next);
    const auto used = Picture();
    controller->Owner().Destroy();
    Frame();
    // Makes Play instantiate a fresh board; with the old pointer it would go on with a destroyed
    // one.
    controller = nullptr;
    Play(next);
    return used == Picture();
  }
  // Plays two levels on one board, in both orders.
  template <class Level>
  void ExpectNothingIsLeft(const Level& one, const Level& other) {
    for (const auto& [first, second] : {std::pair(one, other), std::pair(other, one)}) {
      Play(first);
      // Leaves a digit and a selection in the far corner behind, traces that a board of another
      // size might keep.
      Enter(1, 1, 1);
      Tap(first.Width - 1, first.Height - 1);
      EXPECT_TRUE(StartsClean(second)) << second.Width << " after " << first.Width;
    }
  }
  std::vector<std::uint8_t> Picture() {
    // 706 is twice the 353 of the area, two pixels for each unit.
    return engine::Renderer().Draw(view->Owner(), 706, 706).Rgba;
  }

  puzzle::IBoardModel& Model() { return controller->Model(); }
  board::Cell& Cell(int x, int y) { return view->CellAt(x, y); }
  int Answer(int x, int y) { return Model().GetCellAnswer(Model().Index({x, y})); }
  // Goes past the controls: no cell is tapped and no number event is raised.
  void Enter(int x, int y, int number) { Model().SetCell({x, y}, number, false, false); }
  void Tap(int x, int y) { view->CellClick.Raise(x, y); }
  // How the cells of the board are highlighted: one letter each, a point for none.
  std::string Highlights() {
    std::string all;
    // The value of the modifier picks the letter: 0 gives the point and 1 gives S, so the letters
    // must keep the order of the enum. The cell (1, 2) is found at index 19.
    for (int i = 0; i < 81; ++i) all += ".SNIEC"[int(Cell(i % 9, i / 9).Modifier())];
    return all;
  }

  puzzle::GlobalSettings settings;
  engine::Preferences preferences;
  core::JsonProvider json;
  // Declared after json and preferences because it is built from them, and members are made in the
  // order of declaration.
  core::PrefsDataProvider storage{&json, preferences};
  ui::themes::ThemeManager modules;
  std::unique_ptr<ui::ThemeManager> themes;
  std::unique_ptr<TestWindow> window;

  // The fixture does not own the board: StartsClean destroys it through its node and then has to
  // reset this pointer.
  BoardControllerBase* controller = nullptr;
  BoardViewBase* view = nullptr;

 private:
  struct Services : core::ProjectContext {
    void InitContainer() override {
      Bind<puzzle::GlobalSettings>(&_current->settings);
      Bind<ui::IThemeManager>(_current->themes.get());
      Bind<game_screen::IGameWindow>(_current->window.get());
    }
  };
  static inline BoardFixture* _current = nullptr;
};

}  // namespace board
