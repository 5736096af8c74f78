#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>

#include "core/packages/qpk_package_parser.h"
#include "core/packages/qpk_package_writer.h"

namespace {

constexpr int LevelCount = 100;

// A level's text compresses about as well as these digits do.
engine::Bytes Level(int number) {
  std::srand(static_cast<unsigned>(number));
  engine::Bytes level(4000);
  for (std::uint8_t& digit : level) digit = static_cast<std::uint8_t>('1' + std::rand() % 9);
  return level;
}

// What a window does that shows one level: open its package, read the level, close the package.
void OpenPackageAndReadOneLevel(benchmark::State& state) {
  core::QPKPackageWriter writer;
  for (int i = 0; i < LevelCount; ++i)
    if (!writer.AddResource("Levels/" + std::to_string(i), Level(i))) std::abort();
  const auto path = std::filesystem::temp_directory_path() / "qpk_bench.qpk";
  engine::WriteWhole(path, writer.ToBytes());
  for (auto _ : state) {
    core::QPKPackageParser package;
    if (!package.Initialize(path)) std::abort();
    if (package.ResourceBytes("Levels/99") != Level(99)) std::abort();
  }
  std::filesystem::remove(path);
}
BENCHMARK(OpenPackageAndReadOneLevel)->Unit(benchmark::kMicrosecond);

}  // namespace
