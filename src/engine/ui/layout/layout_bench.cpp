/*
 * Measures what a frame costs on a large screen when nothing changes, when a few texts change,
 * when the screen changes its size and when a long list is stretched, and what it costs to find
 * the node under a touch. BoardScreen builds the nodes and runs a first frame in its constructor,
 * so building and the first layout stay out of the timed loops. The clock is held and moved by
 * hand, which gives every frame the same time step.
 */
#include <benchmark/benchmark.h>

#include "engine/base/clock.h"
#include "engine/ui/components.h"
#include "engine/ui/input/input.h"

namespace {

using namespace engine;

// A screen as the game has it: a board of 81 cells with digits or notes, a row of values over it,
// tools and a pad below; some 1500 nodes.
class BoardScreen {
 public:
  // The world is a member and so exists before the first node is made here.
  BoardScreen() {
    Clock::Get().Hold(DateTime::FromParts(2026, 1, 1));
    Node& screen = Node::MakeRoot();
    screen.Fill();
    auto& column = screen.Add<VerticalGroup>();
    column.SetPadding({14, 14, 14, 14});
    column.SetSpacing(10);
    column.SetExpands(true, false);
    AddValues(AddRow(screen, 44));
    AddBoard(Add(screen, {347, 347}));
    AddKeys(AddRow(screen, 60), 4, "Undo");
    AddKeys(AddRow(screen, 100), 9, "7");
    Frame();
  }
  // The clock is shared by the whole process, so it must be let go before the next benchmark holds
  // it again.
  ~BoardScreen() { Clock::Get().Release(); }

  void Frame() {
    Clock::Get().Advance(1.0 / 60);
    Clock::Get().NextFrame();
    world.Update();
    world.EndFrame();
    Input::Get().NextFrame();
  }

  World world;
  std::vector<Text*> Values;
  std::vector<Text*> Digits;

 private:
  static Node& Add(Node& parent, Vec2 size) {
    Node& node = Node::Make("", &parent);
    node.SetSizeDelta(size);
    return node;
  }
  static Text& AddText(Node& parent, Vec2 size, std::string_view text) {
    auto& label = Add(parent, size).Add<Text>();
    label.SetText(text);
    return label;
  }
  static Node& AddRow(Node& screen, float height) {
    Node& row = Add(screen, {347, height});
    auto& group = row.Add<HorizontalGroup>();
    group.SetSpacing(8);
    group.SetExpands(true, false);
    // The element outranks what the row's own group measures, so the column gives the row this
    // height whatever its content wants.
    row.Add<LayoutElement>().SetPreferred({347, height});
    return row;
  }
  void AddValues(Node& row) {
    for (const char* name : {"Difficulty", "Mistakes", "Score", "Time"}) {
      Node& value = Add(row, {80, 40});
      value.Add<VerticalGroup>();
      AddText(value, {80, 16}, name);
      // AMoveIsMade relies on this order: index 2 is the score, 3 the time.
      Values.push_back(&AddText(value, {80, 24}, "12:48"));
    }
  }
  void AddBoard(Node& board) {
    for (int i = 0; i < 81; ++i) {
      Node& cell = Add(board, {38, 38});
      // Columns and rows run from -4 to 4, so places run from -152 to 152. The board has no group,
      // so these places stay as they are set.
      cell.SetPosition(Vec2{static_cast<float>(i % 9 - 4), static_cast<float>(i / 9 - 4)} * 38);
      cell.Add<Image>();
      Digits.push_back(&AddText(cell, {38, 38}, "5"));
      // With nine notes, six stitches, the digit and itself, a cell comes to 17 nodes; 81 of them
      // make 1377.
      for (int note = 1; note <= 9; ++note) AddText(cell, {9, 9}, std::to_string(note));
      for (int side = 0; side < 6; ++side) Add(cell, {38, 1}).Add<Box>();  // stitches
    }
  }
  static void AddKeys(Node& row, int count, const char* label) {
    for (int i = 0; i < count; ++i) {
      Node& key = Add(row, {34, 60});
      key.Add<VerticalGroup>();
      key.Add<Box>();
      key.Add<Button>();
      AddText(key, {34, 40}, label);
      AddText(key, {34, 20}, "4");
    }
  }
};

void NothingChanges(benchmark::State& state) {
  BoardScreen screen;
  for (auto _ : state) screen.Frame();
  state.counters["nodes"] = screen.world.NodeCount();
}
BENCHMARK(NothingChanges);

void AMoveIsMade(benchmark::State& state) {
  BoardScreen screen;
  int move = 0;
  for (auto _ : state) {
    ++move;
    screen.Digits[move % 81]->SetText(std::to_string(1 + move % 9));
    screen.Values[2]->SetText(std::to_string(1000 + move));
    // Runs from 12:10 to 12:59, so the text keeps its number of characters.
    screen.Values[3]->SetText("12:" + std::to_string(10 + move % 50));
    screen.Frame();
  }
}
BENCHMARK(AMoveIsMade);

void TheScreenChangesItsSize(benchmark::State& state) {
  BoardScreen screen;
  int turn = 0;
  for (auto _ : state) {
    // Alternates between 800 and 750, so no frame finds the size it had before.
    screen.world.SetScreen({750 + 50.0f * static_cast<float>(++turn % 2), 1334}, 2);
    screen.Frame();
  }
}
BENCHMARK(TheScreenChangesItsSize);

// The most there can be to do: 1500 nodes, all of them placed by groups, and all of them move.
void ALongListIsStretched(benchmark::State& state) {
  BoardScreen screen;
  Node& list = Node::MakeRoot();
  list.Add<VerticalGroup>().SetExpands(true, false);
  // 375 rows with three parts each make 1500 nodes, in addition to the board screen, which is
  // still there.
  for (int i = 0; i < 375; ++i) {
    Node& row = Node::Make("", &list);
    row.Add<HorizontalGroup>().SetExpands(true, false);
    for (int part = 0; part < 3; ++part)
      Node::Make("", &row).Add<LayoutElement>().SetPreferred({40, 20});
  }
  float width = 300;
  for (auto _ : state) {
    // Goes back and forth between 400 and 300, so the list has a new width in every round.
    width = 700 - width;
    list.SetWidth(width);
    screen.Frame();
  }
}
BENCHMARK(ALongListIsStretched);

void ATouchIsFollowed(benchmark::State& state) {
  BoardScreen screen;
  // No frame runs in this loop, so the search alone is timed. DoNotOptimize keeps the compiler
  // from dropping a result that nobody uses.
  for (auto _ : state) benchmark::DoNotOptimize(Input::Get().NodeAt({180, 60}));
}
BENCHMARK(ATouchIsFollowed);

}  // namespace
