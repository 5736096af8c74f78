#pragma once
#include "engine/scene/node.h"
#include "engine/scene/tween.h"
#include "engine/ui/canvas_group.h"
#include "ui/windows/window_transition.h"

namespace ui {

// How a banner comes and goes. A new change first brings the running one to its end.
class IBannerAnimation {
 public:
  virtual ~IBannerAnimation() = default;
  virtual void Show(bool animated, Action callback) = 0;
  virtual void Hide(bool animated, Action callback) = 0;
  virtual void DoFinalize() = 0;  // at once, callback included
};

// It fades in while it shrinks to its size, and fades out. Where banners come in another way, a
// class derived from it says so.
class DefaultBannerAnimation : public IBannerAnimation {
 public:
  // Without a group of its own, the banner has one or does not fade.
  explicit DefaultBannerAnimation(engine::Node& banner, engine::CanvasGroup* canvasGroup = nullptr,
                                  float seconds = 0.8f);
  ~DefaultBannerAnimation() override { _sequence.Kill(); }

  void Show(bool animated, Action callback) override;
  void Hide(bool animated, Action callback) override;
  void DoFinalize() override { std::exchange(_sequence, {}).Complete(); }
  // From one view of the banner to another one; what has to be done to that comes in between.
  void ChangeView(engine::Node& from, engine::Node& to, Action activateToObject, Action callback);

 protected:
  virtual engine::Tween FadeIn() { return Fade(0, 1); }
  // From the size that it comes with to its own.
  virtual engine::Tween Grow(engine::Node& banner);
  engine::Tween Fade(float from, float to);
  const float _seconds;

 private:
  void Run(engine::Tween sequence, bool isMoving, bool isShown, Action callback);
  void Finish(bool isShown);

  engine::Node& _banner;
  engine::Ref<engine::CanvasGroup> _canvasGroup;
  engine::Tween _sequence;
};

}  // namespace ui
