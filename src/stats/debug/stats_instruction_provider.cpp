/*
 * Describes two pictures of the same list, one at each end of its scrolling, and how to leave the
 * list after each. Without any trends there is nothing to list, so no pictures are asked for.
 */
#include "stats/debug/stats_instruction_provider.h"

#include "stats/debug/stats_trends_screen_cast_screen_vc.h"

namespace stats {

namespace {

constexpr double ComingSeconds = 0.5;

// Leaves the list first, then waits half a second.
engine::Routine GoBack(ui::IWindowsManager& windows) {
  windows.Back();
  co_await engine::Seconds(ComingSeconds);
}

}  // namespace

std::vector<IterationDescription> StatsInstructionProvider::GetInstructions() const {
  if (_manager.GetTrendsForScreenCast().empty()) return {};
  const auto list = [this](const char* name, float place) {
    IterationDescription screen(
        [this, place] {
          _windows.Open<StatsTrendsScreenCastScreenVc>({{0, place}}, true);
        },
        [name](const auto&) { return name; }, ComingSeconds);
    screen.DisableObject = [this](const auto&) { return GoBack(_windows); };
    return screen;
  };
  return {list("trends", 1), list("trends_end", 0)};
}

}  // namespace stats
