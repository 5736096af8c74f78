#pragma once
#include "ui/kit/default_banner_animation.h"

namespace ui {

enum class BannerState {
  None,
  Hidden,
  Active = 4,
  Loading,
  ActiveStub,  // there is nothing to offer now, but it is seen
};

// Base of banners on the start screen. Their screen tells them when it comes and goes; they decide
// whether there is something to show.
//
//   class EventBanner : public ui::BaseBanner {
//     void UpdateBannerState() override {
//       const bool isOn = _events.Current() != nullptr;
//       SetBannerState(isOn ? ui::BannerState::Active : ui::BannerState::Hidden, true);
//     }
//   };
class BaseBanner : public engine::Component {
 public:
  // Without an animation it gets the usual one.
  void Initialize(std::unique_ptr<IBannerAnimation> bannerAnimation = {});

  void Show();
  void Hide();
  void Subscribe();
  void Unsubscribe();

  // What is seen of it, and comes and goes.
  engine::Node& Root() const { return _rootBannerObject ? *_rootBannerObject : Owner(); }

  void OnEnable() override;
  void OnFocus(bool focused) override;

 protected:
  // Brings it to light or hides it. The same state again changes nothing, and drops the callback.
  void SetBannerState(BannerState state, bool animated, Action callback = {});
  BannerState State() const { return _state; }

  virtual void UpdateBannerState() = 0;
  virtual void OnInitialize() {}
  virtual void OnShow() { UpdateBannerState(); }
  virtual void OnBecomeVisible() {}  // again: its screen is back
  virtual bool CanSubscribe() const { return !_isSubscribed; }
  virtual void OnSubscribe() {}  // hears from now on of what it shows
  virtual void OnUnsubscribe() {}
  virtual void OnFocused() {}  // the player has come back to the game
  virtual void OnStateUpdated() {}

 private:
  engine::OptionalRef<engine::Node> _rootBannerObject;  // what is seen; its own node otherwise
  engine::OptionalRef<engine::CanvasGroup> _canvasGroup;
  BannerState _state = BannerState::None;
  std::unique_ptr<IBannerAnimation> _animation;
  bool _isSubscribed = false;
  bool _isShown = false;

 public:
  using Described = engine::Fields<&BaseBanner::_rootBannerObject, &BaseBanner::_canvasGroup>;
};

}  // namespace ui
