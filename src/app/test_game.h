#pragma once
// For tests: the whole game without a window, played with real touches.
#include <gtest/gtest.h>

#include "app/game_commands.h"
#include "app/game_scene_context.h"
#include "app/start.h"
#include "app/sudoku_project_context.h"
#include "board/board_lines.h"
#include "board/input/chuck_view.h"
#include "board/input/landscape_input_view.h"
#include "board/input/portrait_input_view.h"
#include "board/killer_board_controller.h"
#include "board/killer_board_view.h"
#include "core/packages/qpk_package_writer.h"
#include "core/storage/binary_serializer.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/device/folders.h"
#include "engine/device/preferences.h"
#include "engine/device/test_folder.h"
#include "engine/draw/renderer.h"
#include "engine/sound/mixer.h"
#include "engine/testing/driver.h"
#include "engine/testing/node_report.h"
#include "game_screen/game_window_controller.h"
#include "game_screen/game_window_layout_tablet_landscape.h"
#include "puzzle/model/board_collection.h"
#include "puzzle/session/mode_level_controllers.h"
#include "services/local/analytics_plugin.h"
#include "source_folder.h"
#include "ui/controls/pagination.h"
#include "ui/controls/snapped_scroll_rect.h"
#include "ui/controls/stitches.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/windows/back_button.h"

namespace app {

// For tests that run on every device:
//   INSTANTIATE_TEST_SUITE_P(Devices, PlayTest, EveryDevice, DeviceName);
inline const auto EveryDevice = testing::Values("phone", "tablet", "tablet-portrait");
inline std::string DeviceName(const testing::TestParamInfo<const char*>& info) {
  std::string name = info.param;
  std::erase(name, '-');
  return name;
}

// What the stand-ins for modules were asked to do.
inline std::string diary;
inline void Say(const std::string& what) { diary += (diary.empty() ? "" : ", ") + what; }

// A player who has played nothing yet, but knows the rules, and begins on the start screen; and a
// game whose easy levels are all the same one: its first two rows are open, and its cages are three
// cells in a row.
class TestGame {
 public:
  TestGame() {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
    engine::Mixer::Get().IsSilent = true;
    services::AnalyticsPlugin::TakeEvents();  // of the test before
    for (int pack = 0; pack < 14; ++pack) WriteLevels(pack);
    std::filesystem::copy(CAGEGRID_ROOT "/content/online", _folder.Path / "content/online",
                          std::filesystem::copy_options::recursive);
    SetGroups(R"("ab_onbrd_new":"")");
  }
  ~TestGame() {
    End();
    engine::Folders::Get() = _folders;
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("tablet"));
    engine::Clock::Get().Release();
  }

  // What servers would decide, from the next start on: the player's test groups, and everything
  // else. There are no goals of the day where none are asked for.
  void SetOnline(const std::string& settings, const std::string& groups = R"("ab_onbrd_new":"")") {
    engine::WriteWhole(_folder.Path / _data / "data/online.json",
                       R"({"groups":{"ab_tdgoals_new":"",)" + groups + "}," + settings + "}");
  }
  void SetGroups(const std::string& groups, const std::string& remote = "",
                 const std::string& switches = "") {
    SetOnline(R"("remote":{)" + remote + R"(},"switches":{)" + switches + "}", groups);
  }

  // Three equal classic levels whose first two rows are open.
  void WriteClassic(const std::string& name, int boxWidth, int boxHeight) const {
    const int size = boxWidth * boxHeight;
    puzzle::ClassicBoard board;
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) {
        board.IdealValues.push_back((y * boxWidth + y / boxHeight + x) % size + 1);
        board.ConstValues.push_back(y < 2 ? 0 : board.IdealValues.back());
      }
    WriteOthers("classic_" + name, core::BinarySerializer().Serialize(Three(board)).value());
  }
  template <class Board>
  static std::vector<Board> Three(const Board& board) {
    std::vector<Board> boards(3, board);
    for (int i = 0; i < 3; ++i) boards[i].Id = i + 1;
    return boards;
  }
  void WriteOthers(const std::string& name, const engine::Bytes& boards) const {
    core::QPKPackageWriter package;
    EXPECT_TRUE(package.AddResource(puzzle::LevelPackResource, boards));
    engine::WriteWhole(Folder() / "content/levels/others" / (name + ".qpk"), package.ToBytes());
  }

  // Starts the game, anew if it runs already: then what is not on the disk by now is lost.
  void Start(const std::string& device, std::vector<std::string> options = {}) {
    if (_app) {
      // Again where a file was being renamed at that moment: a longer one may have been cut off.
      const auto data = _folder.Path / _data, copy = _folder.Path / (_data + "+");
      const auto size = [](const std::filesystem::path& folder) {
        std::error_code isMissing;
        return std::filesystem::file_size(folder / "data/preferences.json", isMissing);
      };
      std::error_code isMoving;
      do {
        std::filesystem::remove_all(copy);
        std::filesystem::copy(data, copy, std::filesystem::copy_options::recursive, isMoving);
      } while (isMoving || size(copy) != size(data));
      _data += "+";
    }
    End();
    _app = std::make_unique<engine::App>(engine::AppOptions{
        .Device = device, .Data = _folder.Path / _data, .HasWindow = false, .Rest = options});
    engine::Folders::Get().Content = _folder.Path / "content";
    engine::Preferences::Get() =
        engine::Preferences(engine::Folders::Get().Persistent / "preferences.json");
    engine::Preferences::Get().SetInteger("KillerTutorialShown", 1);
    app::Start(*_app);
    _driver = std::make_unique<engine::Driver>(*_app);
    _driver->Wait(1);
  }

  void End() {
    _driver.reset();
    _app.reset();
  }

  // A command of the driver, and its answer.
  std::string Play(const std::string& command) {
    const std::string answer = _driver->Run(command);
    if (const engine::Node* node = LooksAtPictures ? _app->Renderer().FindOutdated() : nullptr)
      throw std::logic_error(engine::PathOf(*node) + " has changed without calling Redraw");
    return answer;
  }
  // After each command, whether whatever has changed is seen as it is. Benchmarks need not.
  static inline bool LooksAtPictures = true;
  // The same for several that must all succeed.
  void Do(const std::vector<std::string>& commands) {
    for (const std::string& command : commands) EXPECT_EQ(Play(command), "ok") << command;
  }
  // Enters the answers of the cells from one up to another, or digits that are so much higher.
  void Enter(int from, int to, int wrongBy = 0) {
    for (int cell = from; cell < to; ++cell)
      Do({"tap " + Cell(cell % 9, cell / 9),
          "key " + std::to_string((Answer(cell % 9, cell / 9) + wrongBy - 1) % 9 + 1)});
  }
  bool IsSeen(const std::string& node) { return engine::FindShown(_app->World(), node); }
  static std::string TopScreen() {
    const ui::IWindowController* top = core::Service<ui::IWindowsManager>().GetTop();
    return top ? top->ScreenId() : "";
  }
  engine::Node& Node(const std::string& id) { return *engine::FindShown(_app->World(), id); }
  // A touch where a node is now, whatever lies there by then.
  std::string TapAt(const std::string& id) {
    const engine::Vec2 place = Node(id).WorldBounds().Center();
    return "tap " + std::to_string(place.X) + " " + std::to_string(place.Y);
  }

  engine::App& App() { return *_app; }
  const std::filesystem::path& Folder() const { return _folder.Path; }
  puzzle::IBoardModel& Model() {
    return engine::World::Get().FindAny<puzzle::LevelControllerBase>()->Model();
  }

  static std::string Cell(int x, int y) {
    return "cell_" + std::to_string(x) + "_" + std::to_string(y);
  }
  // Rows shift by three, bands by one.
  static int Answer(int x, int y) { return (y * 3 + y / 3 + x) % 9 + 1; }

 private:
  void WriteLevels(int pack) const {
    puzzle::KillerBoard board;
    for (int cell = 0; cell < 81; ++cell) {
      board.IdealValues.push_back(Answer(cell % 9, cell / 9));
      board.ConstValues.push_back(cell < 18 ? 0 : board.IdealValues.back());
      if (cell % 3 == 0) board.Groups.push_back({cell, cell + 1, cell + 2});
    }
    std::vector<puzzle::KillerBoard> boards(100, board);
    for (int i = 0; i < 100; ++i) boards[i].Id = pack * 100 + i + 1;
    core::QPKPackageWriter package;
    if (!package.AddResource(puzzle::LevelPackResource,
                             *core::BinarySerializer().Serialize(boards)))
      throw std::logic_error("the levels do not fit");
    const std::string name = "easy_" + std::to_string(pack) + ".qpk";
    for (const char* folder : {"killer", "killer_daily"})
      engine::WriteWhole(_folder.Path / "content/levels" / folder / name, package.ToBytes());
  }
  engine::TestFolder _folder;
  engine::Folders _folders = engine::Folders::Get();
  std::string _data = "data";
  std::unique_ptr<engine::App> _app;
  std::unique_ptr<engine::Driver> _driver;
};

}  // namespace app
