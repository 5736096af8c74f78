#pragma once
#include "engine/base/event.h"
#include "engine/ui/controls/selectable.h"

namespace engine {

// Something to tap. It sounds by itself, before it does anything.
//
//   _startButton->Clicked.Add<&MainMenu::OnStart>(this);
//
//   <Button sound="Undo"/>  another sound;  <Button sound=""/>  none
class Button : public Selectable, public PointerClickListener {
 public:
  Event<> Clicked;

  // As if it was tapped: does nothing while it can't be used.
  void Click();

  void OnPointerClick(Pointer&) override { Click(); }
  void OnKey(const std::string& key) override;

 private:
  std::string sound = "Button";

 public:
  using Described = Extends<Selectable, &Button::sound>;
};
inline const bool ButtonKnown = Know<Button>();

}  // namespace engine
