/*
 * Gives a metric its picture and the colours of its section. SetMetric() finds the metric's entry
 * in Looks by its number, and PatchOf() turns the section of that entry into the name of a colour.
 */
#include "stats/screens/shared/stats_metric_icon.h"

#include <array>

namespace stats {

using engine::Paint;
using enum StatsSection;

namespace {

struct Look {
  StatsSection Section;
  const char* Icon;
};
// In the order of StatsItemType.
constexpr std::array<Look, 17> Looks{{{games, "play"},
                                      {games, "check"},
                                      {games, "percent"},
                                      {time, "stopwatch"},
                                      {time, "clock"},
                                      {scores, "star"},
                                      {scores, "average"},
                                      {streaks, "streak"},
                                      {streaks, "crown"},
                                      {dc, "trophy"},
                                      {events, "trophy"},
                                      {events, "flag"},
                                      {time, "statistics"},
                                      {no_mistake, "spotless"},
                                      {no_mistake, "crown"},
                                      {tournaments, "flag"},
                                      {tournaments, "trophy"}}};

}  // namespace

// The section's number is its place in Tints: the second section gets 5, so its patch is "patch5"
// and its seam "patch5Seam". Two sections share 4, so a patch does not tell which section it came
// from. A number past the eighth makes at() throw.
std::string StatsMetricIcon::PatchOf(StatsSection section) {
  // In the order of StatsSection: mint, sky, apricot, rose, sand, pistachio, mint, lilac.
  constexpr std::array Tints{4, 5, 2, 1, 7, 3, 4, 6};
  return "patch" + std::to_string(Tints.at(static_cast<std::size_t>(section)));
}

void StatsMetricIcon::SetMetric(StatsItemType metric) {
  // Only the place counts here, so a metric that is added to StatsItemType needs its entry at the
  // same place in Looks. The first metric gives "icons/play"; one past the last entry makes at()
  // throw std::out_of_range.
  const Look& look = Looks.at(static_cast<std::size_t>(metric));
  const std::string patch = PatchOf(look.Section);
  const Paint seam = Paint::Named(patch + "Seam");
  _patch->SetPaint(Paint::Named(patch));
  _patch->SetEdge(1, seam);
  _picture->SetPaint(seam);
  _picture->SetSprite(engine::Sprite::Named(std::string("icons/") + look.Icon));
}

}  // namespace stats
