#pragma once
#include <optional>

#include "engine/ui/components.h"
#include "liveops/events/live_ops_levels.h"

namespace liveops {

// A bubble over a level of an event, with its board in small. A tap on it plays the level.
//
//   <node size="132 148"><CanvasGroup/><LiveOpsInPackPreviewController/> ... </node>
class LiveOpsLevelPreviewController : public engine::Component {
 public:
  engine::Event<>& Clicked() { return _button->Clicked; }

  // The level that comes next, and the node it is seen on. The bubble stays within the area, and
  // moves with it. Nothing is shown yet: ChangeView goes over to that level.
  void SetData(const LiveOpsLevel& level, engine::Node& area, engine::Node& target);
  void ChangeView(bool isAnimated);

  // Does nothing while there is a level to go over to.
  void ShowAnimation(bool isAnimated, float delay = 0);
  void HideAnimation(bool isAnimated) { Fade(false, isAnimated, 0); }
  bool IsShown() const { return _isShown; }
  // After the area was laid out anew.
  void UpdatePosition();

  const LiveOpsLevel* Level() const { return _current ? &_current->Level : nullptr; }
  int Stage() const { return _current ? _current->Level.Stage : -1; }  // -1: there is no level

  // While the screen is away there is no level, and what it shows may be made anew.
  void OnScreenHide(engine::Node& screen);

 protected:
  virtual engine::Sprite PictureOf(const LiveOpsLevel&) const { return {}; }

 private:
  struct LevelPreviewData {
    LiveOpsLevel Level;
    engine::Ref<engine::Node> Area, Target;
  };
  void Fade(bool isShown, bool isAnimated, float delay, std::function<void()> done = {});
  void TakeTarget();

  engine::Ref<engine::Image> _previewImage;
  engine::Ref<engine::Node> _arrow;
  engine::Ref<engine::CanvasGroup> _canvasGroup;
  engine::Ref<engine::Button> _button;
  float _hideDuration = 0.2f, _showDuration = 0.33f;

  std::optional<LevelPreviewData> _current, _target;  // the level shown, and the one asked for
  bool _isShown = false;                              // or about to be
  engine::Tween _fade;

 public:
  using Described = engine::Fields<
      &LiveOpsLevelPreviewController::_previewImage, &LiveOpsLevelPreviewController::_arrow,
      &LiveOpsLevelPreviewController::_canvasGroup, &LiveOpsLevelPreviewController::_button,
      &LiveOpsLevelPreviewController::_hideDuration, &LiveOpsLevelPreviewController::_showDuration>;
};

// With the pictures that the event's package of levels has.
class LiveOpsInPackPreviewController : public LiveOpsLevelPreviewController {
 protected:
  engine::Sprite PictureOf(const LiveOpsLevel& level) const override;

 public:
  using Described = engine::Extends<LiveOpsLevelPreviewController>;
};
inline const bool LiveOpsInPackPreviewControllerKnown =
    engine::Know<LiveOpsInPackPreviewController>();

}  // namespace liveops
