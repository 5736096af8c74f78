/*
 * Makes a row for each stage and fits the rows and their card to the height there is. SetStages
 * ends in Fit, which can also run by itself later, as it needs only the rows already made.
 */
#include "liveops/screens/map/map_stages.h"

#include <algorithm>

namespace liveops {

void MapStageRow::Setup(int number, const std::vector<LiveOpsLevel>& levels,
                        const engine::Sprite& medal) {
  const int solved = CountSolved(levels);
  const int all = static_cast<int>(levels.size());
  _title->SetKey("liveops_stage", number);
  _count->SetKey("liveops_postcard_progress", solved, all);
  _stitches->SetLevels(levels);
  _medal->SetSprite(medal);
  // Without a medal neither node is active.
  _wonMedal->SetActive(medal && solved == all);
  _noMedal->SetActive(medal && solved < all);
}

void MapStages::SetStages(const std::vector<Stage>& stages) {
  _rows->DestroyChildren();
  _stages.clear();
  for (const Stage& stage : stages) {
    auto& row = rowTemplate.Make<MapStageRow>(_rows.Get());
    _stages.emplace_back(&row);
    row.Setup(static_cast<int>(_stages.size()), stage.Levels, stage.Medal);
  }
  Fit();
}

void MapStages::Fit() {
  const auto count = static_cast<float>(_stages.size());
  const float room = _card->Parent()->Size().Y - 2 * margin - head - foot;
  // In a parent 600 high the defaults leave 600 - 90 - 112 - 16 = 382: four rows of 90 fit, five
  // need 450 and get 56 each.
  const bool isLow = count * height > room;
  const float step = isLow ? lowHeight : height;
  for (std::size_t i = 0; i < _stages.size(); ++i) {
    _stages[i]->ShowStitches(!isLow);
    engine::Node& row = _stages[i]->Owner();
    row.SetSizeDelta({0, step});
    row.SetY(-step * static_cast<float>(i));
  }
  _rows->SetHeight(count * step);
  // The card stops at the room while the rows keep their full height.
  _card->SetHeight(head + foot + std::min(count * step, room));
}

}  // namespace liveops
