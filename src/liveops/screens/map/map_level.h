#pragma once

#include "engine/ui/components.h"
#include "liveops/events/live_ops_levels.h"
#include "liveops/screens/radial_progress_bar.h"

namespace liveops {

// A level on a map: a hole that waits, the one to play, or a button that is sewn on. Where a medal
// is to be won, it stands above.
class MapLevel : public engine::Component {
 public:
  static constexpr float StepSeconds = 0.3f;

  // An empty picture is no medal.
  void Setup(int number, const engine::Sprite& medal);
  void SetState(MapLevelStateType state, float progress = 0);
  MapLevelStateType State() const { return _state; }

  // The same before the player's eyes: the hole becomes the level to play; that is sewn on, and its
  // medal is the player's.
  engine::Tween Open();
  engine::Tween SewOn();
  // For a while, so that the eye finds it. It may go on at any time.
  void Breathe();

  engine::Event<>& Clicked() { return _button->Clicked; }

 private:
  void ShowParts();
  float Radius() const;

  engine::Ref<engine::Node> _locked, _done;
  engine::Ref<engine::CanvasGroup> _current;
  engine::Ref<engine::Text> _number;
  engine::Ref<engine::Button> _button;
  engine::Ref<RadialProgressBar> _progressBar;
  engine::Ref<engine::Node> _badge;
  engine::Ref<engine::Image> _medal;
  float badgeGap = 26;  // from the level's edge to the medal's foot
  float _animationScaleValue = 1.03f;
  float _animationScaleDuration = 1.4f;

  MapLevelStateType _state = MapLevelStateType::Locked;
  engine::Tween _breath;

 public:
  using Described =
      engine::Fields<&MapLevel::_locked, &MapLevel::_done, &MapLevel::_current, &MapLevel::_number,
                     &MapLevel::_button, &MapLevel::_progressBar, &MapLevel::_badge,
                     &MapLevel::_medal, &MapLevel::badgeGap, &MapLevel::_animationScaleValue,
                     &MapLevel::_animationScaleDuration>;
};
inline const bool MapLevelKnown = engine::Know<MapLevel>();

}  // namespace liveops
