#pragma once
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"

namespace engine {

// Rules its node and all below it at once: how opaque it is, whether controls in it can be used,
// whether touches stop there. Groups within groups add up.
class CanvasGroup : public Component {
 public:
  float Alpha() const { return alpha; }
  void SetAlpha(float value);

  // Controls in a group that is not interactable look and act as switched off.
  bool IsInteractable() const { return isInteractable; }
  void SetInteractable(bool interactable);

  // False lets touches through to what lies behind.
  bool BlocksTouches() const { return blocksTouches; }
  void SetBlocksTouches(bool blocks) { blocksTouches = blocks; }

  // Whether all groups at and above a node allow its controls to be used.
  static bool AllowsInput(const Node& node);

  void OnEnable() override;
  void OnDisable() override;
  bool OnDrawBegin(Painter& painter) override;
  void OnDrawEnd(Painter& painter) override;

 private:
  void TellControls();

  float alpha = 1;
  bool isInteractable = true;
  bool blocksTouches = true;

 public:
  using Described =
      Fields<&CanvasGroup::alpha, &CanvasGroup::isInteractable, &CanvasGroup::blocksTouches>;
};
inline const bool CanvasGroupKnown = Know<CanvasGroup>();

Tween FadeTo(CanvasGroup& group, float alpha, float seconds);

}  // namespace engine
