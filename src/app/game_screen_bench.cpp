#include <SDL.h>
#include <benchmark/benchmark.h>

#include <chrono>
#include <ctime>

#include "app/test_game.h"
#include "core/container/scene_helper.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"
#include "engine/draw/renderer.h"
#include "engine/testing/node_report.h"
#include "engine/ui/input/input.h"
#include "puzzle/save/db_provider.h"
#include "puzzle/session/start_level_controller.h"

namespace {

const bool looksAtPictures = app::TestGame::LooksAtPictures = false;

// The game in a window without a graphics card.
class Window {
 public:
  Window(app::TestGame& game, int width, int height) : _game(game) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    SDL_Init(SDL_INIT_VIDEO);
    _window = SDL_CreateWindow("", 0, 0, width, height, 0);
    game.Start("tablet", {"--level", "killer:easy:1"});
    const float size = float(height) / 768;
    engine::World::Get().SetScreen({float(width), float(height)}, size);
    _renderer.emplace(_window);
  }
  ~Window() {
    _renderer.reset();
    SDL_DestroyWindow(_window);
    SDL_Quit();
  }

  // Returns how many pixels had to be painted.
  int Frame() {
    engine::Clock::Get().Advance(1.0 / 60);
    _game.App().Frame();
    _renderer->Prepare();
    _renderer->Present();
    return _renderer->Last().PaintedPixels;
  }
  // The same as the program runs by itself: it sleeps while nothing is due, and draws what changed.
  // Returns whether there was a new picture.
  bool FrameIfDue() {
    constexpr double FrameSeconds = 1.0 / 60;
    engine::Clock::Get().Advance(FrameSeconds);
    if (engine::World::Get().SecondsUntilDue() > FrameSeconds) return false;
    const long drawn = _game.App().Counted().DrawnFrames;
    _game.App().Frame();
    if (_game.App().Counted().DrawnFrames == drawn) return false;
    _renderer->Prepare();
    _renderer->Present();
    return true;
  }

 private:
  app::TestGame& _game;
  SDL_Window* _window;
  std::optional<engine::Renderer> _renderer;
};

double ProcessorSeconds() {  // of all threads
  timespec time;
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// What a digit costs on a full board, everything included: the key, the rules, saving, and the
// window until nothing moves any more. On the screen it has to be within 2 ms. A digit that ends a
// column lets it flash.
void EnterDigit(benchmark::State& state, bool endsColumn) {
  app::TestGame game;
  Window window(game, 1024, 768);
  game.Play("tap _editsToggle");
  for (int i = 0; i < 100; ++i) game.Play("key " + std::to_string(i % 9 + 1));
  game.Play("tap _editsToggle");
  for (int cell = 2; cell < 18; ++cell) {
    const int x = cell % 9, y = cell / 9;
    if (x == 0 && !endsColumn) continue;
    game.Play("tap " + app::TestGame::Cell(x, y));
    game.Play("key " + std::to_string(app::TestGame::Answer(x, y)));
  }
  game.Play("tap " + app::TestGame::Cell(0, 0));
  game.Play("wait 3");
  window.Frame();

  const std::string digit = std::to_string(app::TestGame::Answer(0, 0));
  double first = 0;
  int pictures = 0;
  for (auto _ : state) {
    const double start = ProcessorSeconds();
    engine::Input::Get().Key(digit, true);
    window.Frame();
    first += ProcessorSeconds() - start;
    engine::Input::Get().Key(digit, false);
    ++pictures;
    for (int frame = 0; frame < 200; ++frame) pictures += window.FrameIfDue();
    state.SetIterationTime(ProcessorSeconds() - start);
    if (game.Model().GetCell(0) == 0) state.SkipWithError("the digit is not there");
    game.Play("tap _undoButton");
    game.Play("wait 1");
    window.Frame();
  }
  state.counters["ms until it is seen"] = first * 1000 / double(state.iterations());
  state.counters["pictures"] = double(pictures) / double(state.iterations());
}
BENCHMARK_CAPTURE(EnterDigit, alone, false)
    ->UseManualTime()
    ->Iterations(100)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(EnterDigit, ends a column, true)
    ->UseManualTime()
    ->Iterations(100)
    ->Unit(benchmark::kMillisecond);

// From the last digit until the solved board has become a quilt. No frame may take 16 ms, or the
// player sees it.
void WinsALevel(benchmark::State& state) {
  double longest = 0;
  for (auto _ : state) {
    app::TestGame game;
    Window window(game, int(state.range(0)), int(state.range(1)));
    for (int cell = 0; cell < 18; ++cell) {
      const int x = cell % 9, y = cell / 9;
      game.Play("tap " + app::TestGame::Cell(x, y));
      if (cell < 17) game.Play("key " + std::to_string(app::TestGame::Answer(x, y)));
    }
    window.Frame();
    const std::string last = std::to_string(app::TestGame::Answer(8, 1));
    engine::Input::Get().Key(last, true);
    engine::Input::Get().Key(last, false);
    double all = 0;
    for (int frame = 0; frame < 220; ++frame) {
      const double start = ProcessorSeconds();
      window.Frame();
      const double took = ProcessorSeconds() - start;
      longest = std::max(longest, took);
      all += took;
    }
    state.SetIterationTime(all / 220);
    if (game.Play("text _nextButton") != "New game") state.SkipWithError("it is not won");
  }
  state.counters["ms of the longest frame"] = longest * 1000;
}
BENCHMARK(WinsALevel)
    ->Args({1024, 768})
    ->Args({1920, 1080})
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);

double Seconds() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Ten years of play must be felt nowhere: not when the game starts, nor when it offers a new level,
// nor with the last digit of one.
void GoesOnAfterManyGames(benchmark::State& state) {
  double start = 0, sheet = 0, win = 0;
  for (auto _ : state) {
    app::TestGame game;
    game.Start("phone");
    core::Service<puzzle::DbProvider>().DoTransactionCommand([&](puzzle::DbConnection& db) {
      const std::int64_t now = engine::Clock::Get().UtcNow().UnixSeconds();
      for (int i = 1; i <= state.range(0); ++i) {
        db.Execute("INSERT INTO started_levels VALUES(?, ?, ?, 1, 0, ?)", i, i % 1000, i % 4,
                   now - (state.range(0) - i) * 15'000);
        if (i % 4 == 0) continue;
        db.Execute("INSERT INTO completed_levels VALUES(?, ?)", i, now);
        db.Execute("INSERT INTO statistics VALUES(?, ?, ?, 0)", i, 300.0 + i % 100, 1000);
      }
      db.RunScript("DELETE FROM level_totals; DELETE FROM game_history");
    });
    game.Start("phone");  // for the last time without what is made from the games
    engine::Preferences::Get().Save();
    game.End();
    double from = Seconds();
    game.Start("phone", {"--level", "killer:easy:1"});
    start += Seconds() - from;
    game.Play("until cell_0_0");
    for (int cell = 0; cell < 18; ++cell) {
      game.Play("tap " + app::TestGame::Cell(cell % 9, cell / 9));
      from = Seconds();
      game.Play("key " + std::to_string(app::TestGame::Answer(cell % 9, cell / 9)));
      if (cell == 0) {
        from = Seconds();
        core::Service<puzzle::StartLevelController>().StartLevelFromSelector(
            engine::FindShown(game.App().World(), "_hintButton"), false);
        sheet += Seconds() - from;
        game.Play("wait 1");
        game.Play("key Escape");
        game.Play("wait 1");
      }
    }
    win += Seconds() - from;
  }
  const double games = double(state.iterations());
  state.counters["ms of a start"] = start * 1000 / games;
  state.counters["ms of the sheet"] = sheet * 1000 / games;
  state.counters["ms of the last digit"] = win * 1000 / games;
}
BENCHMARK(GoesOnAfterManyGames)->Arg(20)->Arg(20'000)->Iterations(5)->Unit(benchmark::kMillisecond);

// The calendar opens, which may take 5 ms before it is painted, and its months turn, without a
// frame over 8 ms.
void OpensTheCalendar(benchmark::State& state) {
  double longest = 0;
  for (auto _ : state) {
    app::TestGame game;
    Window window(game, 1024, 768);
    core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
    game.Play("until TabBarButton");
    game.Play("wait 2");
    core::Service<daily_challenge::DailyChallengeDataController>().SetTutorialShown();
    auto& calendar = core::Service<daily_challenge::IDailyChallengeController>();
    const double start = ProcessorSeconds();
    calendar.OpenCalendar(daily_challenge::ShowCalendarPlacement::start_screen, true);
    state.SetIterationTime(ProcessorSeconds() - start);
    for (int frame = 0; frame < 60; ++frame) window.Frame();
    for (const char* button : {"_prevButton", "_prevButton", "_nextButton"}) {
      game.Play(std::string("tap ") + button);
      for (int frame = 0; frame < 20; ++frame) {
        const double before = ProcessorSeconds();
        window.Frame();
        longest = std::max(longest, ProcessorSeconds() - before);
      }
    }
    if (game.Play("text _monthText") != "December 2025") state.SkipWithError("no month turned");
  }
  state.counters["ms of the longest frame"] = longest * 1000;
}
BENCHMARK(OpensTheCalendar)->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);

// All of it is painted anew, as when another theme is chosen.
void PaintsTheWindow(benchmark::State& state) {
  const int width = int(state.range(0)), height = int(state.range(1));
  app::TestGame game;
  Window window(game, width, height);
  auto& themes = core::Service<ui::IThemeManager>();
  bool isDark = false;
  for (auto _ : state) {
    isDark = !isDark;
    themes.SetTheme(isDark ? ui::ThemeState::Black : ui::ThemeState::White);
    const double start = ProcessorSeconds();
    if (window.Frame() < width * height) state.SkipWithError("not all of it was painted");
    state.SetIterationTime(ProcessorSeconds() - start);
  }
}
BENCHMARK(PaintsTheWindow)
    ->Args({1024, 768})
    ->Args({1920, 1080})
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// A whole screen slides in: another picture sixty times a second.
void MovesTheScreen(benchmark::State& state) {
  app::TestGame game;
  Window window(game, 1024, 768);
  engine::Node& screen = engine::World::Get().ActiveScene()->Root();
  float x = 0;
  for (auto _ : state) {
    screen.SetX(x = x > 500 ? 0 : x + 3.3f);
    window.Frame();
  }
}
BENCHMARK(MovesTheScreen)->Unit(benchmark::kMillisecond);

}  // namespace
