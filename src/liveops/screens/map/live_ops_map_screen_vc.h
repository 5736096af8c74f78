#pragma once
#include "liveops/screens/live_ops_event_screen.h"
#include "liveops/screens/map/map_controller.h"
#include "liveops/screens/map/map_stages.h"

namespace liveops {

// The screen of an event that leads over a map. After a win the player sees how he comes further;
// when that has brought him something, he is told of it first.
class LiveOpsMapScreenVc : public LiveOpsEventScreen {
 private:
  void OnInit() override;
  void OnShow() override;
  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;
  void OnPreviewClick() override { PlayLevel(_map->Level(Current()).Owner()); }

  // All levels as they are, or as they were before the last win.
  void TakeLevels(bool isBeforeWin);
  int Current() const;  // the first one that is not solved; their count when all are

  void CreateMap();
  void FillProgress();
  void ShowCard();
  void ShowPreview();
  void PlayLevel(engine::Node& button);
  engine::Routine ShowWin();

  std::vector<LiveOpsLevel> _levels;
  std::map<int, engine::Sprite> _medals;  // by the numbers of levels

  engine::Ref<MapController> _map;
  engine::Ref<StageStitches> _stageStitches;  // the present stage, where the card has but one

 public:
  using Described = engine::Extends<LiveOpsEventScreen, &LiveOpsMapScreenVc::_map,
                                    &LiveOpsMapScreenVc::_stageStitches>;
};
inline const bool LiveOpsMapScreenVcKnown = engine::Know<LiveOpsMapScreenVc>();

}  // namespace liveops
