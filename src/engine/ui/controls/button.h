#pragma once
#include "engine/base/event.h"
#include "engine/ui/controls/selectable.h"

namespace engine {

// Something to tap.
//
//   _startButton->Clicked.Add<&MainMenu::OnStart>(this);
class Button : public Selectable, public PointerClickListener {
 public:
  Event<> Clicked;

  // As if it was tapped: does nothing while it can't be used.
  void Click();

  void OnPointerClick(Pointer&) override { Click(); }
  void OnKey(const std::string& key) override;

  using Described = Extends<Selectable>;
};
inline const bool ButtonKnown = Know<Button>();

}  // namespace engine
