#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/input/pointer.h"

namespace engine {

// The tints that a control puts over its graphic. One that is left out is the normal one, but for
// those that say so.
//
//   <Button><colors normal="button" pressed="buttonPressed" disabled="disabled"/></Button>
struct ColorBlock {
  Paint normal;
  std::optional<Paint> highlighted = {};  // the mouse is over it: without one, a part of pressed
  std::optional<Paint> pressed = {};
  std::optional<Paint> selected = {};     // it hears the keyboard: without one, highlighted
  std::optional<Paint> disabled = {};
  float multiplier = 1;              // above 1 brightens all of them
  float fadeTime = 0.08f;

  bool operator==(const ColorBlock&) const = default;
  using Described =
      Fields<&ColorBlock::normal, &ColorBlock::highlighted, &ColorBlock::pressed,
             &ColorBlock::selected, &ColorBlock::disabled, &ColorBlock::multiplier,
             &ColorBlock::fadeTime>;
};

// Base of all controls: can be touched and selected, and shows its state in the colour of a
// graphic. Classes that override a callback call the one here too.
class Selectable : public Component,
                   public TouchTarget,
                   public PointerDownListener,
                   public PointerUpListener,
                   public PointerEnterListener,
                   public PointerExitListener,
                   public KeyListener {
 public:
  // Whether it can be used: its own switch, and those of all canvas groups around it.
  bool IsInteractable() const;
  void SetInteractable(bool interactable);

  const ColorBlock& Colors() const { return colors; }
  // Fades to the new colours, or applies them at once.
  void SetColors(const ColorBlock& block, bool atOnce = false);

  // What is tinted: the node's own graphic where none is named.
  Graphic* Target() const;

  enum class State { Normal, Highlighted, Pressed, Selected, Disabled };
  State CurrentState() const;
  // After a change from outside that the state depends on.
  void RefreshState(bool atOnce = false);

  // What is heard when the player uses a control; the game says how. Nothing for an empty name.
  static void PlaySound(const std::string& sound) {
    if (SoundPlayer && !sound.empty()) SoundPlayer(sound);
  }
  static inline std::function<void(const std::string& sound)> SoundPlayer;

  bool IsHit(Vec2) const override { return true; }
  void OnEnable() override { RefreshState(true); }
  void OnDisable() override;
  void OnPointerDown(Pointer& pointer) override;
  void OnPointerUp(Pointer& pointer) override;
  void OnPointerEnter(Pointer& pointer) override;
  void OnPointerExit(Pointer& pointer) override;
  void OnSelect(bool isSelected) override;
  bool OnKey(const KeyPress&) override { return false; }

 protected:
  // Brings a tint onto the target. Override it to tint more than one graphic.
  virtual void CrossFade(const Tint& tint, float seconds);

  bool interactable = true;
  ColorBlock colors;

 private:
  Tint TintOf(State state) const;

  OptionalRef<Graphic> _target;
  bool _isHeld = false;
  bool _isUnderPointer = false;
  bool _isSelected = false;
  std::optional<State> _shownState;

 public:
  using Described = Fields<&Selectable::interactable, &Selectable::colors, &Selectable::_target>;
};

}  // namespace engine
