// The program as the player starts it, in a window of its own.
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <fstream>
#include <optional>
#include <thread>

#include "engine/device/test_folder.h"

namespace {

namespace fs = std::filesystem;

class Program {
 public:
  // In the home of a player it does not run as root, for whom libX11 keeps nothing.
  explicit Program(const std::vector<std::string>& line, const char* home = nullptr)
      : _process(fork()) {
    if (_process != 0) return;
    unsetenv("SDL_VIDEODRIVER");  // other benchmarks have a window that nobody sees
    constexpr uid_t nobody = 65534;
    if (home) setenv("HOME", home, true);
    if (home && getuid() == 0 && (setgid(nobody) != 0 || setuid(nobody) != 0)) _exit(1);
    std::vector<char*> arguments;
    for (const std::string& text : line) arguments.push_back(const_cast<char*>(text.c_str()));
    arguments.push_back(nullptr);
    execvp(arguments[0], arguments.data());
    _exit(1);
  }
  ~Program() {
    if (_process < 0) return;
    kill(_process, SIGTERM);
    waitpid(_process, nullptr, 0);
  }
  Program(const Program&) = delete;

  double ProcessorSeconds() const {
    clockid_t clock;
    timespec time{};
    if (clock_getcpuclockid(_process, &clock) == 0) clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
  }
  // How often one of its threads has gone to sleep, and so was woken.
  long WakeUps() const {
    long sum = 0;
    for (const auto& thread :
         fs::directory_iterator("/proc/" + std::to_string(_process) + "/task")) {
      std::ifstream status(thread.path() / "status");
      for (std::string name; status >> name;)
        if (long count = 0; name == "voluntary_ctxt_switches:" && status >> count) sum += count;
    }
    return sum;
  }

 private:
  pid_t _process;
};

// A player in front of a screen without a graphics card, who has begun a level.
class Player {
 public:
  Player() {
    int ends[2];
    if (pipe(ends) != 0) return;
    const std::string number = std::to_string(ends[1]), folder = _folder.Path;
    _screen.emplace(std::vector<std::string>{"Xvfb", "-displayfd", number, "-fbdir", folder,
                                             "-screen", "0", "1280x900x24", "-noreset"});
    close(ends[1]);
    char display[8] = "";
    if (read(ends[0], display, sizeof display - 1) > 0)
      setenv("DISPLAY", (":" + std::to_string(std::atoi(display))).c_str(), 1);
    close(ends[0]);
    _pixels = open((_folder.Path / "Xvfb_screen0").c_str(), O_RDONLY);
    fs::permissions(_folder.Path, fs::perms::all);
    const Program game = Play({"--level", "killer:easy:1"});
    std::this_thread::sleep_for(std::chrono::seconds(3));
  }
  ~Player() { close(_pixels); }

  Program Play(const std::vector<std::string>& options = {}) const {
    std::vector<std::string> line{fs::read_symlink("/proc/self/exe").parent_path() / "cagegrid",
                                  "--data", _folder.Path / "data"};
    line.insert(line.end(), options.begin(), options.end());
    return Program(line, _folder.Path.c_str());
  }
  // The middle of the screen is black without a window.
  bool SeesSomething() const {
    unsigned pixel = 0;
    return pread(_pixels, &pixel, 3, lseek(_pixels, 0, SEEK_END) - (450 * 1280 + 640) * 4) == 3 &&
           pixel != 0;
  }

 private:
  engine::TestFolder _folder;
  std::optional<Program> _screen;
  int _pixels = -1;
};

double Median(std::vector<double> values) {
  std::ranges::nth_element(values, values.begin() + std::ssize(values) / 2);
  return values[values.size() / 2];
}

// From the start of the program to its first picture: the median of many.
void FirstPicture(benchmark::State& state) {
  using Clock = std::chrono::steady_clock;
  const Player player;
  std::vector<double> times, processor;
  for (auto _ : state) {
    for (int i = 0; i < 51; ++i) {
      while (player.SeesSomething()) std::this_thread::yield();
      const auto start = Clock::now();
      const Program game = player.Play();
      std::chrono::duration<double> time{};
      while (!player.SeesSomething() && time.count() < 5) {
        std::this_thread::sleep_for(std::chrono::microseconds(100));
        time = Clock::now() - start;
      }
      if (time.count() >= 5) return state.SkipWithError("nothing is seen; it needs Xvfb");
      times.push_back(time.count());
      processor.push_back(game.ProcessorSeconds());
    }
    state.SetIterationTime(Median(times));
  }
  state.counters["ms of the processor"] = Median(processor) * 1000;
}
BENCHMARK(FirstPicture)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// An open board that nobody touches. Its clock goes on, and is saved once in that time.
void OpenBoard(benchmark::State& state) {
  constexpr int seconds = 20;
  const Player player;
  const Program game = player.Play();
  std::this_thread::sleep_for(std::chrono::seconds(7));
  if (!player.SeesSomething()) return state.SkipWithError("nothing is seen; it needs Xvfb");
  const long wakeUps = game.WakeUps();
  const double processor = game.ProcessorSeconds();
  for (auto _ : state) std::this_thread::sleep_for(std::chrono::seconds(seconds));
  state.counters["wake-ups a second"] = double(game.WakeUps() - wakeUps) / seconds;
  state.counters["% of a core"] = (game.ProcessorSeconds() - processor) * 100 / seconds;
}
BENCHMARK(OpenBoard)->UseRealTime()->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
