#pragma once
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "liveops/screens/map/stage_stitches.h"

namespace liveops {

// A stage in the card beside a map: its medal, or the place for it, and how far it is.
class MapStageRow : public engine::Component {
 public:
  void Setup(int number, const std::vector<LiveOpsLevel>& levels, const engine::Sprite& medal);
  void ShowStitches(bool areShown) { _stitches->Owner().SetActive(areShown); }

 private:
  engine::Ref<engine::Image> _medal;
  engine::Ref<engine::Node> _wonMedal, _noMedal;
  engine::Ref<engine::Text> _title, _count;
  engine::Ref<StageStitches> _stitches;

 public:
  using Described =
      engine::Fields<&MapStageRow::_medal, &MapStageRow::_wonMedal, &MapStageRow::_noMedal,
                     &MapStageRow::_title, &MapStageRow::_count, &MapStageRow::_stitches>;
};
inline const bool MapStageRowKnown = engine::Know<MapStageRow>();

// The card, as high as its stages need it. Where the window is too low they do without stitches,
// and then they scroll.
class MapStages : public engine::Component {
 public:
  struct Stage {
    std::vector<LiveOpsLevel> Levels;
    engine::Sprite Medal;
  };
  void SetStages(const std::vector<Stage>& stages);
  void Fit();

 private:
  engine::Ref<engine::Node> _card, _rows;
  engine::TemplateRef rowTemplate;
  float head = 112, foot = 16;  // what the card has above its rows, and below
  float margin = 45;            // from the window's edges
  float height = 90, lowHeight = 56;

  std::vector<engine::Ref<MapStageRow>> _stages;

 public:
  using Described = engine::Fields<&MapStages::_card, &MapStages::_rows, &MapStages::rowTemplate,
                                   &MapStages::head, &MapStages::foot, &MapStages::margin,
                                   &MapStages::height, &MapStages::lowHeight>;
};
inline const bool MapStagesKnown = engine::Know<MapStages>();

}  // namespace liveops
