#pragma once
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "engine/ui/input/input.h"

namespace game_screen {

// Whoever clicks twice to get to a level means the button that was there before. So for half a
// second this lies where he has clicked last, and takes the second click. What is typed is meant
// for the level.
//
//   <node size="64" active="false"><SecondClick/></node>
class SecondClick : public engine::Component, public engine::TouchTarget {
 public:
  // The level has come into sight.
  void Expect() {
    constexpr float Seconds = 0.5f;
    Owner().SetActive(true);
    Owner().SetWorldPosition(engine::Input::Get().PressPosition());
    _end.Kill();
    _end = engine::Tween::Call(this, Seconds, [this] { Owner().SetActive(false); }).Unscaled();
  }

  bool IsHit(engine::Vec2) const override { return true; }
  void OnEnable() override { engine::Input::Get().Touched.Add<&SecondClick::OnTouched>(this); }
  void OnDisable() override { engine::Input::Get().Touched.Remove<&SecondClick::OnTouched>(this); }

 private:
  void OnTouched(const std::string& key) {
    if (!key.empty()) Owner().SetActive(false);
  }

  engine::Tween _end;

 public:
  using Described = engine::Fields<>;
};
inline const bool SecondClickKnown = engine::Know<SecondClick>();

}  // namespace game_screen
