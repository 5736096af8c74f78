#pragma once
#include "engine/base/event.h"
#include "engine/ui/controls/selectable.h"

namespace engine {

// Something to tap. It sounds by itself, before it does anything.
//
//   _startButton->Clicked.Add<&MainMenu::OnStart>(this);
//
//   <Button sound="Undo"/>  another sound;  <Button sound=""/>  none
//   <Button isMain="true"/>  Return taps it, too
class Button : public Selectable, public PointerClickListener {
 public:
  Event<> Clicked;

  // As if it was tapped: does nothing while it can't be used.
  void Click();

  // The first main button that can be tapped now, or null.
  static Button* FindMain();

  void OnPointerClick(Pointer&) override { Click(); }
  bool OnKey(const KeyPress& key) override;

 private:
  bool CanBeTapped() const;

  std::string sound = "Button";
  bool isMain = false;

 public:
  using Described = Extends<Selectable, &Button::sound, &Button::isMain>;
};
inline const bool ButtonKnown = Know<Button>();

}  // namespace engine
