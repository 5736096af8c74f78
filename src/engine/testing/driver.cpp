/*
 * Carries out text commands on a running App and answers each with text. Run splits a line, looks
 * its first word up in the command table that all drivers share, checks the number of words and
 * calls the method with the rest. The methods find their node through Find and Need, send events
 * to the shared Input and call Wait, which moves the shared Clock and runs frames, so the program
 * has reacted before the answer goes out. Trouble travels as an exception up to Run, which makes
 * it a "failed: " answer.
 */
#include "engine/testing/driver.h"

#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>
#include <fstream>
#include <functional>
#include <stdexcept>
#include <thread>

#include "engine/base/clock.h"
#include "engine/draw/renderer.h"
#include "engine/scene/template.h"
#include "engine/testing/node_report.h"
#include "engine/ui/input/input.h"

namespace engine {
namespace {

constexpr double FrameSeconds = 1.0 / 60;

struct Failure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Cuts at blanks, tabs and carriage returns, without quoting, so a file name with a blank in it
// becomes two words. Behind the last word find_first_of gives npos, which min brings down to the
// size.
std::vector<std::string> Split(std::string_view line) {
  std::vector<std::string> words;
  while (true) {
    const std::size_t start = line.find_first_not_of(" \t\r");
    if (start == line.npos) return words;
    const std::size_t end = std::min(line.find_first_of(" \t\r", start), line.size());
    words.emplace_back(line.substr(start, end - start));
    line.remove_prefix(end);
  }
}

double Number(const std::string& word) {
  // Parsed as a float, so the double carries a float's error: "0.1" comes back as about
  // 0.1000000015. Wait allows for this.
  float number = 0;
  if (ParseNumbers(word, &number, 1) != 1) throw Failure("'" + word + "' is no number");
  return number;
}

}  // namespace

// Built at the first call, so AddCommand works before there is a driver. Run checks the word
// counts before it calls, so a method may read its first Fewest words without looking at the size.
std::vector<Driver::Command>& Driver::Commands() {
  static std::vector<Command> commands{
      {"tap", "tap ID | tap X Y", 1, 2, &Driver::Tap, "a touch at the middle of a node, or at a point"},
      {"hold", "hold ID SECONDS", 2, 2, &Driver::Hold, "a long touch"},
      {"drag", "drag ID DX DY SECONDS", 4, 4, &Driver::Drag, "a touch that moves"},
      {"hover", "hover ID", 1, 1, &Driver::Hover, "rests the mouse on a node"},
      {"wheel", "wheel ID NOTCHES", 2, 2, &Driver::Wheel, "turns the wheel over a node"},
      {"key", "key NAME", 1, 2, &Driver::Key, "presses and releases a key, such as Escape or 7"},
      {"wait", "wait SECONDS", 1, 1, &Driver::WaitFor, "lets time pass, as fast as it goes"},
      {"real", "real SECONDS", 1, 1, &Driver::WaitReal, "the same in real time, for network and threads"},
      {"until", "until ID [SECONDS]", 1, 2, &Driver::Until, "waits until it is shown (5 s at most)"},
      {"gone", "gone ID [SECONDS]", 1, 2, &Driver::Gone, "waits until it is no longer shown"},
      {"text", "text ID", 1, 1, &Driver::Text, "the texts in a node"},
      {"tree", "tree [ID]", 0, 1, &Driver::Tree, "everything there is: ids, components, places"},
      {"shot", "shot FILE", 1, 1, &Driver::Shot, "a picture of the window"},
      {"open", "open TEMPLATE", 1, 1, &Driver::Open, "shows one template by itself"},
      {"clock", "clock DATE-TIME", 1, 2, &Driver::SetClock, "sets the wall clock: 2026-12-24 18:00"},
      {"turn", "turn", 0, 0, &Driver::Turn, "turns the tablet on its side, or upright"},
      {"resize", "resize WIDTH HEIGHT", 2, 2, &Driver::Resize, "gives the window another size, in pixels"},
      {"focus", "focus in|out", 1, 1, &Driver::Focus, "gives the window the keyboard, or takes it"},
      {"minimise", "minimise", 0, 0, &Driver::Minimise, "puts the window away"},
      {"restore", "restore", 0, 0, &Driver::Restore, "brings it back"},
      {"stats", "stats", 0, 0, &Driver::Stats, "what the program has done and holds"},
      {"crash", "crash", 0, 0, &Driver::Crash, "ends at once, as if killed"},
      {"quit", "quit", 0, 0, &Driver::Quit, "ends in order"},
  };
  return commands;
}

void Driver::AddCommand(Command command) {
  // A new command replaces an old one of the same name. A running command must not call this: Run
  // still holds a reference into the list, and erasing or adding can move its entries.
  std::erase_if(Commands(), [&](const Command& old) { return old.Name == command.Name; });
  Commands().push_back(std::move(command));
}

Driver::Driver(App& app) : _app(app) {}

std::string Driver::Help() {
  std::string help;
  for (const Command& command : Commands()) {
    std::string line = command.Usage;
    line.resize(std::max<std::size_t>(line.size() + 1, 24), ' ');
    help += line + command.Does + "\n";
  }
  return help;
}

bool Driver::IsCommand(std::string_view line) {
  const Words words = Split(line);
  return !words.empty() && !words[0].starts_with('#');
}

std::string Driver::Run(std::string_view line) {
  if (!IsCommand(line)) return "";
  Words words = Split(line);
  try {
    for (const Command& command : Commands()) {
      if (command.Name != words[0]) continue;
      words.erase(words.begin());
      if (words.size() < command.Fewest || words.size() > command.Most)
        throw Failure("it is: " + command.Usage);
      return command.Run(*this, words);
    }
    throw Failure("no such command: " + words[0]);
  } catch (const std::exception& failure) {
    return std::string("failed: ") + failure.what();
  }
}

void Driver::Wait(double seconds) {
  // Rounds up to whole frames, less a small allowance for rounding errors. The word "0.1" gives
  // about 6.00000009 frames, which ceil alone would make 7; with the allowance it is 6. Zero or
  // less runs no frame.
  const long frames = std::lround(std::ceil(seconds / FrameSeconds - 1e-6));
  for (long i = 0; i < frames && !_app.IsQuitting(); ++i) {
    // The clock moves first, so the frame already works with the new time.
    Clock::Get().Advance(FrameSeconds);
    _app.Frame();
  }
}

// Finding ---------------------------------------------------------------------------------------

Node* Driver::Find(std::string_view name) const { return FindShown(_app.World(), name); }

Vec2 Driver::Place(const Node& node) const {
  return node.ToWorld() * node.LocalRect().Center();
}

// A touch must reach the node itself, something in it, or what it is part of.
void Driver::CheckTouch(const Node& node) const {
  const Vec2 place = Place(node);
  const Rect screen{0, 0, _app.World().ScreenSize().X, _app.World().ScreenSize().Y};
  if (!screen.Contains(place)) throw Failure(node.Id + " lies outside the screen");
  const Node* target = Input::Get().ClickTargetAt(place);
  if (!target) throw Failure("nothing takes a touch at " + node.Id);
  // This lets through a panel whose button takes the touch, and a label whose button above it
  // does. Siblings fail: in the test an active cover lies over first, and neither is below the
  // other.
  if (!target->IsBelow(node) && !node.IsBelow(*target))
    throw Failure(node.Id + " is covered by " + PathOf(*target));
}

namespace {

// Turns null into a Failure, so that a command can go on with a reference.
Node& Need(Node* node, const std::string& name) {
  if (!node) throw Failure("no " + name + " is shown");
  return *node;
}

}  // namespace

// Touching --------------------------------------------------------------------------------------

std::string Driver::Tap(const Words& words) {
  Vec2 place;
  if (words.size() == 2) {
    place = {float(Number(words[0])), float(Number(words[1]))};
    if (!Input::Get().ClickTargetAt(place)) throw Failure("nothing takes a touch there");
  } else {
    const Node& node = Need(Find(words[0]), words[0]);
    CheckTouch(node);
    place = Place(node);
  }
  // One frame runs with the touch down and another after it is lifted, so the program sees both
  // states before the answer.
  Input::Get().Press(0, place);
  Wait(FrameSeconds);
  Input::Get().Release(0, place);
  Wait(FrameSeconds);
  return "ok";
}

std::string Driver::Hold(const Words& words) {
  const Node& node = Need(Find(words[0]), words[0]);
  const double seconds = Number(words[1]);
  CheckTouch(node);
  // Fixed before time passes, so the release falls where the press did even if the node moves
  // meanwhile.
  const Vec2 place = Place(node);
  Input::Get().Press(0, place);
  Wait(seconds);
  Input::Get().Release(0, place);
  Wait(FrameSeconds);
  return "ok";
}

std::string Driver::Drag(const Words& words) {
  const Node& node = Need(Find(words[0]), words[0]);
  const Vec2 way{float(Number(words[1])), float(Number(words[2]))};
  const double seconds = Number(words[3]);
  const Vec2 place = Place(node);
  // Looser than CheckTouch: something must be found here, but it is not compared with the named
  // node.
  if (!Input::Get().NodeAt(place)) throw Failure("nothing takes a touch at " + words[0]);
  Input::Get().Press(0, place);
  Wait(FrameSeconds);
  // 0.5 seconds make 30 steps. A time of 0 still makes one, which keeps the division below from
  // being by zero.
  const int steps = std::max(1, int(std::lround(seconds / FrameSeconds)));
  for (int step = 1; step <= steps; ++step) {
    // Each point is worked out from the start, not added to the last, so errors don't pile up and
    // the last step lands on place + way.
    Input::Get().Move(0, place + way * (float(step) / float(steps)));
    Wait(FrameSeconds);
  }
  Input::Get().Release(0, place + way);
  Wait(FrameSeconds);
  return "ok";
}

std::string Driver::Hover(const Words& words) {
  constexpr double UntilItIsLit = 0.2;
  Input::Get().Move(0, Place(Need(Find(words[0]), words[0])));
  Wait(UntilItIsLit);
  return "ok";
}

std::string Driver::Wheel(const Words& words) {
  const Node& node = Need(Find(words[0]), words[0]);
  Input::Get().Wheel(Place(node), {0, float(Number(words[1]))});
  Wait(FrameSeconds);
  return "ok";
}

std::string Driver::Key(const Words& words) {
  const std::string& name = words[0];
  Input::Get().Key(name, true);
  // A name of one byte is also typed as text: 7 arrives as a key and as a character, Escape only
  // as a key. A letter such as ö takes two bytes in UTF-8 and is not typed.
  if (name.size() == 1) Input::Get().Type(name);
  Wait(FrameSeconds);
  Input::Get().Key(name, false);
  Wait(FrameSeconds);
  return "ok";
}

// Waiting ---------------------------------------------------------------------------------------

std::string Driver::WaitFor(const Words& words) {
  Wait(Number(words[0]));
  return "ok";
}

std::string Driver::WaitReal(const Words& words) {
  const double seconds = Number(words[0]);
  const auto start = std::chrono::steady_clock::now();
  const auto frame = std::chrono::duration<double>(FrameSeconds);
  for (double passed = 0; passed < seconds; passed += FrameSeconds) {
    Wait(FrameSeconds);
    // Each frame is due at a whole number of frames after the start, so shorter sleeps make up for
    // a slow frame and lateness doesn't add up.
    std::this_thread::sleep_until(start + (passed / FrameSeconds + 1) * frame);
  }
  return "ok";
}

std::string Driver::Until(const Words& words) {
  const double limit = words.size() > 1 ? Number(words[1]) : 5;
  // Looks before it waits, so a node already shown costs no frame and a limit of 0 looks just
  // once. The time is counted here, not read from the clock, so the loop ends even in a quitting
  // program, where Wait runs no frames.
  for (double passed = 0; !Find(words[0]); passed += FrameSeconds) {
    if (passed >= limit) throw Failure("no " + words[0] + " was shown in time");
    Wait(FrameSeconds);
  }
  return "ok";
}

std::string Driver::Gone(const Words& words) {
  const double limit = words.size() > 1 ? Number(words[1]) : 5;
  for (double passed = 0; Find(words[0]); passed += FrameSeconds) {
    if (passed >= limit) throw Failure(words[0] + " is still shown");
    Wait(FrameSeconds);
  }
  return "ok";
}

// Looking ---------------------------------------------------------------------------------------

std::string Driver::Text(const Words& words) {
  std::string texts = TextsIn(Need(Find(words[0]), words[0]));
  // An answer is one line, so line breaks within a text must go.
  std::ranges::replace(texts, '\n', ' ');
  return texts;
}

std::string Driver::Tree(const Words& words) {
  // A named node has to be shown, but without a name everything is written, hidden nodes too.
  if (!words.empty()) return TreeOf(Need(Find(words[0]), words[0]));
  std::string tree;
  for (const auto& scene : _app.World().Scenes()) tree += TreeOf(scene->Root());
  return tree + TreeOf(_app.World().Persistent().Root());
}

std::string Driver::Shot(const Words& words) {
  Renderer& renderer = _app.Renderer();
  renderer.Prepare();
  if (!WritePng(renderer.Read(), words[0])) throw Failure("can't write " + words[0]);
  return "ok";
}

std::string Driver::Open(const Words& words) {
  Template::ForgetAll();
  const auto load = _app.World().Load(words[0]);
  // The result is read only after two frames; a load that has none by then counts as failed.
  Wait(2 * FrameSeconds);
  if (!load->Result) throw Failure("template " + words[0] + " does not open; the log says why");
  return "ok";
}

std::string Driver::Stats(const Words&) {
  Renderer& renderer = _app.Renderer();
  renderer.Prepare();
  const App::Statistics& counted = _app.Counted();
  long pages = 0;  // the second number of this file: what is in memory
  // Both reads go into the same variable, so the second number overwrites the first. It counts
  // pages: 25600 of 4096 bytes are 100 MB. If the file can't be opened, pages stays 0.
  std::ifstream("/proc/self/statm") >> pages >> pages;
  const long megabytes = pages * sysconf(_SC_PAGESIZE) / (1024 * 1024);
  return "frames " + std::to_string(counted.Frames) + ", drawn " +
         std::to_string(counted.DrawnFrames) + ", draw calls " +
         std::to_string(renderer.Last().DrawCalls) + ", quads " +
         std::to_string(renderer.Last().Quads) + ", nodes " +
         std::to_string(_app.World().NodeCount()) + ", memory " + std::to_string(megabytes) + " MB";
}

// The world around ------------------------------------------------------------------------------

std::string Driver::SetClock(const Words& words) {
  // Split has parted the date from the time, so they are joined again before parsing.
  const std::string text = words.size() == 2 ? words[0] + " " + words[1] : words[0];
  const auto time = DateTime::Parse(text);
  if (!time) throw Failure("'" + text + "' is no date and time such as 2026-12-24 18:00");
  Clock::Get().SetWall(*time);
  Wait(FrameSeconds);
  return "ok";
}

std::string Driver::Turn(const Words&) {
  if (!DeviceProfile::Current().Turns) throw Failure("a phone stays upright");
  _app.Turn();
  Wait(FrameSeconds);
  return "ok";
}

std::string Driver::Resize(const Words& words) {
  const Vec2 size{float(Number(words[0])), float(Number(words[1]))};
  constexpr float most = 8192;
  // Both sides must lie between 1 and 8192, ends included, so 0 by 500 is refused.
  if (std::min(size.X, size.Y) < 1 || std::max(size.X, size.Y) > most)
    throw Failure("no window is that large");
  _app.Resize(size);
  Wait(FrameSeconds);
  return "ok";
}

std::string Driver::Focus(const Words& words) {
  if (words[0] != "in" && words[0] != "out") throw Failure("it is: focus in|out");
  _app.Focus(words[0] == "in");
  Wait(FrameSeconds);
  return "ok";
}

std::string Driver::Minimise(const Words&) {
  _app.Minimise();
  Wait(FrameSeconds);
  return "ok";
}

std::string Driver::Restore(const Words&) {
  _app.Restore();
  Wait(FrameSeconds);
  return "ok";
}

// Ends without destructors, exit handlers or flushed streams, so no answer follows.
std::string Driver::Crash(const Words&) { std::_Exit(0); }

// The answer still goes out, but once the program is quitting Wait runs no more frames.
std::string Driver::Quit(const Words&) {
  _app.Quit();
  return "ok";
}

}  // namespace engine
