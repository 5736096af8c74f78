/*
 * Makes the levels and bridges of a map from templates, places them by a MapPlan and scrolls
 * between them. CreateMap keeps its settings, so that Arrange can plan and place the same parts
 * again when the size changes. Scroll positions run from 0 at the lower end to 1 at the upper one,
 * and ShowClouds derives the clouds of each bridge from them. While Unlock runs, _unlocking and
 * _unlocked hold back the clouds of its bridge.
 */
#include "liveops/screens/map/map_controller.h"

#include <algorithm>
#include <cmath>

#include "ui/localization/localization_controller.h"

namespace liveops {

using engine::Tween;
using engine::Vec2;

void MapController::OnCreate() {
  _scroll->Content().SetSnapped(true);
  _scroll->Changed.Add(this, [this](Vec2) {
    ShowClouds();
    Breathe();
  });
}

void MapController::CreateMap(const MapBuildSettings& settings) {
  _settings = settings;
  _unlocking = -1;
  _levelsParent->DestroyChildren();
  _bridgesParent->DestroyChildren();
  _levels.clear();
  _bridges.clear();
  const int stages = static_cast<int>(settings.LevelsByStage.size());
  for (int stage = 0; stage < stages; ++stage) {
    for (int i = 0; i < settings.LevelsByStage[std::size_t(stage)]; ++i) {
      auto& level = levelTemplate.Make<MapLevel>(_levelsParent.Get());
      const int index = LevelsCount();
      // Indexes begin at 0 but the numbers of medals at 1: index 19 looks for medal 20.
      const auto medal = settings.Medals.find(index + 1);
      level.Setup(index + 1, medal == settings.Medals.end() ? engine::Sprite() : medal->second);
      level.Clicked().Add(this, [this, &level] { LevelClicked.Raise(level.Owner()); });
      _levels.emplace_back(&level);
    }
    if (stage + 1 == stages) break;
    auto& bridge = bridgeTemplate.Make<MapStageBridge>(_bridgesParent.Get());
    bridge.Setup(stage + 2, stages);
    _bridges.emplace_back(&bridge);
  }
  Arrange();
}

MapStageBridge* MapController::Bridge(int index) {
  return index >= 0 && index < std::ssize(_bridges) ? _bridges[std::size_t(index)].Get() : nullptr;
}

void MapController::OnFocus(bool focused) {
  if (focused) Breathe();
}

void MapController::Breathe() {
  for (const auto& level : _levels) level->Breathe();
}

// Places ------------------------------------------------------------------------------------------

void MapController::OnSizeChanged() {
  if (_levels.empty()) return;
  // Arrange may change the content's height, so the position is kept as a part of the way and put
  // back. The clouds depend on the window's height too and need an update even if that part stays
  // the same.
  const Vec2 position = _scroll->NormalizedPosition();
  Arrange();
  _scroll->SetNormalizedPosition(position);
  ShowClouds();
}

void MapController::Arrange() {
  const MapShape& look = shape.Value();
  const auto& world = engine::World::Get();
  const Vec2 window = Viewport().Size();
  const auto* language = ui::LocalizationController::Instance;
  const bool isArabic = language && language->IsArabic();
  const float middle = window.X / 2 + (isArabic ? look.arabicMiddle : look.middle);
  _plan = MapPlan(look, _settings.LevelsByStage, window.Y);
  _scroll->Content().SetHeight(_plan.Height);
  _scene->Owner().SetScale({side, 1});
  const bool isBack = side < 0, isCardLeft = isArabic != isBack;
  // A scene turned round counts x from the other edge: in a window 1000 wide, a middle of 400
  // becomes 600.
  _scene->SetPlan(look, _plan, isBack ? window.X - middle : middle,
                  isCardLeft ? look.card : Vec2{window.X, window.X} - look.card);
  _middle->SetX(world.Snapped({middle, 0}).X);

  std::vector<Vec2> way;
  std::vector<std::size_t> stops;
  std::size_t bridge = 0, level = 0;
  // A bridge adds two points to the way but no stop. Stages of 2 and 1 levels give the points
  // level, level, bridge, bridge, level and the stops 0, 1, 4.
  for (const int count : _settings.LevelsByStage) {
    if (level > 0) {
      constexpr float Half = 50;
      const float place = world.Snapped({0, _plan.Bridges[bridge]}).Y;
      way.push_back({0, place - Half});
      way.push_back({0, place + Half});
      engine::Node& node = _bridges[bridge++]->Owner();
      node.SetPosition({0, place});
      node.SetScale(look.size);
    }
    for (int i = 0; i < count; ++i, ++level) {
      const Vec2 place = world.Snapped(_plan.Levels[level] * Vec2{side, 1});
      stops.push_back(way.size());
      way.push_back(place);
      _levels[level]->Owner().SetPosition(place);
      _levels[level]->Owner().SetScale(look.size);
    }
  }
  _way->SetWay(way, std::move(stops), look.size);
}

// Scrolling ---------------------------------------------------------------------------------------

int MapController::StageOf(int level) const {
  int stage = 0, first = 0;
  for (const int count : _settings.LevelsByStage) {
    if (level < first + count) break;
    first += count;
    ++stage;
  }
  return stage;
}

// Takes the height that is to be at the window's upper edge. With a map of 3000 and a window of
// 1000, top 2000 gives (2000 - 1000) / 2000 = 0.5. Where nothing is hidden, 1 avoids a division by
// zero.
float MapController::PartOf(float top) const {
  const float window = Viewport().Size().Y, hidden = _plan.Height - window;
  return hidden > 0 ? std::clamp((top - window) / hidden, 0.0f, 1.0f) : 1;
}

float MapController::PartFor(int level) const {
  const MapShape& look = shape.Value();
  const float window = Viewport().Size().Y;
  const std::size_t stage = std::size_t(StageOf(level));
  float top = _plan.Levels[std::size_t(level)].Y + window / 2;
  // The bridge below sets a least height and the one ahead a greatest, which is applied last and
  // so wins. In a window of 1000, a level at 1300 asks for 1800; a bridge ahead at 1600 with room
  // 138 lowers that to 1738.
  if (stage > 0) top = std::max(top, _plan.Bridges[stage - 1] + window - look.bridgeBelow);
  if (stage < _plan.Bridges.size()) {
    const float bridge = _plan.Bridges[stage] + look.bridgeRoom;
    const bool isLast = StageOf(level + 1) != int(stage);
    top = isLast ? bridge : std::min(top, bridge);
  }
  return PartOf(top);
}

void MapController::GoToLevel(int index) {
  _scroll->SetNormalizedPosition({0, PartFor(index)});
  ShowClouds();
}

Tween MapController::ScrollToLevel(int index) {
  return ScrollTo(*_scroll, {0, PartFor(index)}, MapLevel::StepSeconds);
}

// Those of an open bridge close over the stage that the player leaves below.
void MapController::ShowClouds() {
  constexpr float Beyond = 80;
  const MapShape& look = shape.Value();
  const float window = Viewport().Size().Y, hidden = _plan.Height - window;
  const float top = window + _scroll->NormalizedPosition().Y * hidden;
  const float away = Viewport().Size().X / 2 + std::abs(look.middle) + Beyond;
  for (std::size_t i = 0; i < _bridges.size(); ++i) {
    // How far the bridge is below the upper edge, as a part of the window: top 2000 and a bridge
    // at 1700 in a window of 1000 give 0.3.
    const float depth = hidden > 0 ? (top - _plan.Bridges[i]) / window : 1;
    float open = std::clamp((depth - look.clouds.X) / (look.clouds.Y - look.clouds.X), 0.0f, 1.0f);
    if (static_cast<int>(i) == _unlocking) open *= _unlocked;
    // Arrange has scaled the bridge's node by look.size, so the distance is divided by it.
    _bridges[i]->SetClouds(_bridges[i]->IsUnlocked() ? open * away / look.size : 0);
  }
}

Tween MapController::Unlock(int index) {
  using engine::Ease;
  MapStageBridge& bridge = *Bridge(index);
  // Must be set before the sequence begins: with _unlocked at 0, ShowClouds keeps this bridge
  // closed until the scrolling starts.
  _unlocking = index;
  _unlocked = 0;
  const float target =
      PartOf(_plan.Bridges[std::size_t(index)] + Viewport().Size().Y - shape.Value().bridgeBelow);
  const auto part = [this](float unlocked) {
    _unlocked = unlocked;
    ShowClouds();
  };
  const float seconds = _scrollAnimationDuration;
  // The lock moves first; then scroll, clouds and fading lock run together. At the end _unlocked
  // is 1, so dropping the mark makes no jump.
  return engine::Sequence(this)
      .Append(bridge.MoveLock())
      .Append(ScrollTo(*_scroll, {0, target}, seconds).Ease(Ease::InOutCubic))
      .Join(Tween::Value(this, 0, 1, seconds, part).Ease(Ease::InOutCubic))
      .Join(bridge.FadeLock())
      .Call([this] { _unlocking = -1; });
}

}  // namespace liveops
