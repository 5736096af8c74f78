/*
 * Measures how long laying out a text takes, from a single digit to a sentence fitted into a box.
 * Each benchmark hands its text and options to LayOut, which builds a whole new layout in every
 * round.
 */
#include <benchmark/benchmark.h>

#include "engine/draw/text/text_layout.h"

namespace {

using engine::TextLayout;
using engine::TextOptions;
using engine::TextStyle;

void LayOut(benchmark::State& state, std::string_view text, const TextOptions& options) {
  const TextStyle style;
  // The style is made once outside the loop and not measured; DoNotOptimize keeps the unused
  // result from being dropped.
  for (auto _ : state) benchmark::DoNotOptimize(TextLayout(text, style, options));
}

void Digit(benchmark::State& state) { LayOut(state, "7", {}); }
BENCHMARK(Digit);

// The nine notes of one cell.
void Notes(benchmark::State& state) {
  LayOut(state, "<mspace=2.6>123\n4<#0A625C><b>5</b></color>6\n789", {});
}
BENCHMARK(Notes);

constexpr std::string_view Sentence =
    "Fill the grid so that every row, column and box holds each digit once; cages add up to a sum.";

void HundredLetters(benchmark::State& state) { LayOut(state, Sentence, {.Room = {220, 0}}); }
BENCHMARK(HundredLetters);

// The same sentence as above, so the difference is the price of finding a size.
void HundredLettersThatFit(benchmark::State& state) {
  LayOut(state, Sentence, {.Room = {220, 60}, .MinSize = 8, .MaxSize = 40});
}
BENCHMARK(HundredLettersThatFit);

void Arabic(benchmark::State& state) {
  LayOut(state, "املأ الشبكة بحيث يحتوي كل صف وعمود ومربع على كل رقم مرة واحدة",
         {.Room = {220, 0}});
}
BENCHMARK(Arabic);

}  // namespace
