#include <benchmark/benchmark.h>

#include "engine/ui/components.h"
#include "ui/controls/recycling_list.h"

namespace {

using namespace ui;

// Rows of different heights with a text and a button each.
struct Entries : IScrollerDataProvider {
  explicit Entries(int count) : Count(count) {}
  int GetCount() const override { return Count; }
  float GetHeight(int index) const override { return static_cast<float>(40 + index * 37 % 60); }
  const engine::Template* GetItemReference(int) const override { return Row.get(); }
  void FillItem(engine::Node& row, int index) override {
    row.GetInChildren<engine::Text>()->SetText(std::to_string(index));
  }

  int Count;
  std::unique_ptr<engine::Template> Row = engine::Template::Parse(R"(
      <node at="top-stretch"><Box color="#FFFFFF" radius="12"/>
        <node fill="12 0"><Text/></node>
        <node at="right" size="44"><Box color="#208060"/><Button/></node>
      </node>)",
                                                                  "row", nullptr);
};

struct List {
  explicit List(int count) : Rows(count) {
    const auto list = engine::Template::Parse(R"(
        <node fill=""><RecyclingList/><ClipArea/>
          <node id="_content" at="top-stretch" size="0"/></node>)",
                                              "list", nullptr);
    View = list->Instantiate<RecyclingList>(nullptr);
    View->UpdateScroll(Rows);
    World.Update();
  }

  engine::World World;
  Entries Rows;
  RecyclingList* View;
};

// Frames of a quick flick down and up again: a new row comes in with most of them.
void AFrameOfScrolling(benchmark::State& state) {
  List list(static_cast<int>(state.range(0)));
  float place = 0, step = 50;
  for (auto _ : state) {
    place += step;
    if (place < 50 || place > 2000) step = -step;
    list.View->SetContentPosition({0, place});
    list.World.Update();
  }
  state.counters["nodes"] = list.World.NodeCount();
}
BENCHMARK(AFrameOfScrolling)->Arg(50)->Arg(5000)->Unit(benchmark::kMicrosecond);

void AJumpToTheOtherEnd(benchmark::State& state) {
  List list(static_cast<int>(state.range(0)));
  float part = 1;
  for (auto _ : state) {
    list.View->SetNormalizedPosition({0, part = 1 - part});
    list.World.Update();
  }
}
BENCHMARK(AJumpToTheOtherEnd)->Arg(50)->Arg(5000)->Unit(benchmark::kMicrosecond);

void ShowsOtherEntries(benchmark::State& state) {
  List list(static_cast<int>(state.range(0)));
  for (auto _ : state) {
    list.View->UpdateScroll(list.Rows);
    list.World.Update();
  }
}
BENCHMARK(ShowsOtherEntries)->Arg(50)->Arg(5000)->Unit(benchmark::kMicrosecond);

}  // namespace
