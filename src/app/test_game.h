#pragma once
// For tests: the whole game without a window, played with real touches.
#include <gtest/gtest.h>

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
#include "engine/device/test_folder.h"
#include "engine/sound/mixer.h"
#include "engine/testing/driver.h"
#include "game_screen/game_window_controller.h"
#include "game_screen/game_window_layout_tablet_landscape.h"
#include "puzzle/model/board_collection.h"
#include "puzzle/model/level_fixture.h"
#include "puzzle/session/mode_level_controllers.h"
#include "ui/controls/pagination.h"
#include "ui/controls/snapped_scroll_rect.h"
#include "ui/controls/stitches.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/windows/back_button.h"

namespace app {

// A player with an empty data folder, and a game whose easy levels are all the same one: its first two
// rows are open, and its cages are three cells in a row.
class TestGame : public testing::Test {
 protected:
  TestGame() {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
    engine::Mixer::Get().IsSilent = true;
    for (int pack = 0; pack < 14; ++pack) WriteLevels(pack);
  }
  ~TestGame() override {
    End();
    engine::Folders::Get() = _folders;
    engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("tablet"));
    engine::Clock::Get().Release();
  }

  // Starts the game, anew if it runs already: then what is not on the disk by now is lost.
  void Start(const std::string& device, std::vector<std::string> options = {}) {
    if (_app) {
      std::filesystem::copy(_folder.Path / _data, _folder.Path / (_data + "+"),
                            std::filesystem::copy_options::recursive);
      _data += "+";
    }
    End();
    _app = std::make_unique<engine::App>(engine::AppOptions{
        .Device = device, .Data = _folder.Path / _data, .HasWindow = false, .Rest = options});
    engine::Folders::Get().Content = _folder.Path / "content";
    app::Start(*_app);
    _driver = std::make_unique<engine::Driver>(*_app);
    _driver->Wait(1);
  }

  // Commands of the driver, separated by commas; the answer to the last one.
  std::string Do(const std::string& commands) {
    std::string answer;
    for (std::size_t at = 0; at < commands.size();) {
      const std::size_t comma = std::min(commands.find(',', at), commands.size());
      const std::string command = commands.substr(at, comma - at);
      answer = _driver->Run(command);
      EXPECT_FALSE(engine::Driver::IsFailure(answer)) << command << ": " << answer;
      at = comma + 1;
    }
    return answer;
  }
  // What the cells of a row show; a dot where there is no digit.
  std::string Row(int y) {
    std::string digits;
    for (int x = 0; x < 9; ++x) {
      const std::string text = Do("text " + Cell(x, y));
      digits += text.empty() ? "." : text;
    }
    return digits;
  }

  static std::string Cell(int x, int y) {
    return "cell_" + std::to_string(x) + "_" + std::to_string(y);
  }
  static int Answer(int x, int y) { return Solution()[x + 9 * y]; }
  void Enter(int x, int y, int digit) { Do("tap " + Cell(x, y) + ",key " + std::to_string(digit)); }
  void EnterWrong(int x, int y) { Enter(x, y, Answer(x, y) % 9 + 1); }

  engine::App& App() { return *_app; }
  engine::Driver& Driver() { return *_driver; }
  puzzle::IBoardModel& Model() {
    return engine::World::Get().FindAny<puzzle::LevelControllerBase>()->Model();
  }

 private:
  struct Levels : puzzle::LevelFixture {
    using LevelFixture::Solution;
  };
  static std::vector<int> Solution() { return Levels::Solution(); }

  void WriteLevels(int pack) const {
    puzzle::KillerBoard board;
    board.IdealValues = board.ConstValues = Solution();
    std::fill_n(board.ConstValues.begin(), 18, 0);
    for (int cell = 0; cell < 81; cell += 3) board.Groups.push_back({cell, cell + 1, cell + 2});
    std::vector<puzzle::KillerBoard> boards(100, board);
    for (int i = 0; i < 100; ++i) boards[i].Id = pack * 100 + i + 1;
    core::QPKPackageWriter package;
    ASSERT_TRUE(package.AddResource(puzzle::LevelPackResource,
                                    *core::BinarySerializer().Serialize(boards)));
    const std::string name = "easy_" + std::to_string(pack) + ".qpk";
    engine::WriteWhole(_folder.Path / "content/levels/killer" / name, package.ToBytes());
  }
  void End() {
    _driver.reset();
    _app.reset();
  }

  engine::TestFolder _folder;
  engine::Folders _folders = engine::Folders::Get();
  std::string _data = "data";
  std::unique_ptr<engine::App> _app;
  std::unique_ptr<engine::Driver> _driver;
};

}  // namespace app
