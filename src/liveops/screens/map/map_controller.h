#pragma once
#include <map>

#include "engine/scene/template.h"
#include "liveops/screens/map/map_level.h"
#include "liveops/screens/map/map_scene.h"
#include "liveops/screens/map/map_stage_bridge.h"
#include "liveops/screens/map/map_way.h"
#include "ui/windows/device_specific_value.h"

namespace liveops {

struct MapBuildSettings {
  std::vector<int> LevelsByStage;        // none of them 0
  std::map<int, engine::Sprite> Medals;  // by the numbers of levels
};

// A map with all that is on it, and where it is scrolled to. The first level is at its lower end.
class MapController : public engine::Component {
 public:
  engine::Event<engine::Node&> LevelClicked;  // the one to play

  // In the place of the map before. All levels and bridges are locked.
  void CreateMap(const MapBuildSettings& settings);
  int LevelsCount() const { return static_cast<int>(_levels.size()); }
  int StageOf(int level) const;
  MapLevel& Level(int index) { return *_levels.at(static_cast<std::size_t>(index)); }
  MapStageBridge* Bridge(int index);  // behind the stage of that index; null where there is none
  MapWay& Way() { return *_way; }
  engine::Node& Content() const { return _scroll->Content(); }

  // As near to the middle as its stage allows; behind the last level of a stage its bridge is seen.
  void GoToLevel(int index);
  engine::Tween ScrollToLevel(int index);
  // Opens it, and goes on to the next stage.
  engine::Tween Unlock(int bridge);

  void OnCreate() override;
  void OnFocus(bool focused) override;
  void OnSizeChanged() override;

 private:
  void Breathe();  // the level to play, whenever the player does something
  void Arrange();
  void ShowClouds();
  // As parts of the way up: for a level, and for what comes to the upper edge.
  float PartFor(int level) const;
  float PartOf(float top) const;
  engine::Node& Viewport() const { return _scroll->Viewport(); }

  engine::Ref<engine::ScrollView> _scroll;
  engine::Ref<engine::Node> _middle;  // from its middle at the lower edge everything is placed
  engine::Ref<MapScene> _scene;
  engine::Ref<MapWay> _way;
  engine::Ref<engine::Node> _levelsParent, _bridgesParent;
  engine::TemplateRef levelTemplate, bridgeTemplate;
  ui::DeviceSpecificValue<MapShape> shape;
  float side = 1;  // -1: the map is the other way round
  float _scrollAnimationDuration = 1.5f;

  MapBuildSettings _settings;
  MapPlan _plan{MapShape(), {}, 0};
  std::vector<engine::Ref<MapLevel>> _levels;
  std::vector<engine::Ref<MapStageBridge>> _bridges;
  int _unlocking = -1;  // this bridge's clouds part
  float _unlocked = 0;  // so far

 public:
  using Described =
      engine::Fields<&MapController::_scroll, &MapController::_middle, &MapController::_scene,
                     &MapController::_way, &MapController::_levelsParent,
                     &MapController::_bridgesParent, &MapController::levelTemplate,
                     &MapController::bridgeTemplate, &MapController::shape, &MapController::side,
                     &MapController::_scrollAnimationDuration>;
};
inline const bool MapControllerKnown = engine::Know<MapController>();

}  // namespace liveops
