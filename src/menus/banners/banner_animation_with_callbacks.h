#pragma once
#include "ui/kit/default_banner_animation.h"

namespace menus {

// How banners of the start screen come and go, and who is told: before the banner comes, and when
// it has gone.
class BannerAnimationWithCallbacks : public ui::DefaultBannerAnimation {
 public:
  using Callback = std::function<void(bool isShown)>;
  BannerAnimationWithCallbacks(engine::Node& banner, Callback changed)
      : DefaultBannerAnimation(banner, nullptr, 0.3f), _changed(std::move(changed)) {}

  void Show(bool animated, ui::Action callback) override;
  void Hide(bool animated, ui::Action callback) override;

 protected:
  engine::Tween FadeIn() override;
  engine::Tween Grow(engine::Node& banner) override;

 private:
  Callback _changed;
};

}  // namespace menus
