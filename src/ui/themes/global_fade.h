#pragma once
#include <functional>

#include "engine/ui/graphics/image.h"

namespace ui {

// The one curtain over the whole screen, in the colour of the theme's ground: drawn before scenes
// change, lifted when the new screen is ready. The first scene has it, from themes/global_fade.
//
//   GlobalFade::Instance()->Show([] { SceneHelper::LoadScene(ProjectScenes::Game); });
class GlobalFade : public engine::Component {
 public:
  static constexpr float DurationShow = 0.25f;
  static constexpr float DurationHide = 0.25f;
  using Action = std::function<void()>;

  static GlobalFade* Instance() { return _instance.Get(); }
  // Makes this one the instance; it outlives its scene.
  void Init();

  // A fade that still runs ends where it is, with its action; the new one goes on from there.
  void Show(Action onComplete = {});
  void ShowInstant();
  // With nothing to lift, the action runs at once.
  void Hide(Action onComplete = {});

 private:
  void Fade(float alpha, float seconds, Action onComplete);
  void StopFade();
  void BringOut();
  engine::Node& Curtain() const { return _fadeEffectImage->Owner(); }

  static inline engine::Ref<GlobalFade> _instance;
  engine::Ref<engine::Image> _fadeEffectImage;
  engine::Tween _fade;
  Action _onComplete;

 public:
  using Described = engine::Fields<&GlobalFade::_fadeEffectImage>;
};
inline const bool GlobalFadeKnown = engine::Know<GlobalFade>();

}  // namespace ui
