#pragma once
#include "ui/controls/lumo_button_with_image.h"
#include "ui/controls/sheet_animation.h"
#include "ui/windows/windows.h"

namespace ui::gallery {

// What the sheet is opened with.
struct Choice {
  int Present = 0;  // counted from 0
  std::function<void(int difficulty, const std::string& name)> OnChosen;
};

// A pop-up that rises from the lower edge, gets a value and answers with another one.
class SheetExample : public AbstractWindowViewController, public IOpen<Choice> {
 public:
  void Open(Choice choice) override {
    _choice = std::move(choice);
    for (int i = 0; i < static_cast<int>(_rows.size()); ++i)
      _rows[i]->SetChosen(i == _choice.Present);
    _rows.back()->SetState(DifficultyState::locked, "Solve 3 more Expert games");
  }
  // What it shows when it is looked at by itself.
  static Choice Example() { return {.Present = 2, .OnChosen = [](int, const std::string&) {}}; }

 private:
  std::string ScreenId() const override { return "gallery_sheet"; }
  void OnSubscribe() override {
    BackBy(_closeButton, _outside);
    for (int i = 0; i < static_cast<int>(_rows.size()); ++i)
      _rows[i]->Clicked.Add(WhileSubscribed(), [this, i] {
        _choice.OnChosen(i, _rows[i]->Name());
        _manager->Back();
      });
  }

  Choice _choice;
  engine::Ref<engine::Button> _closeButton;
  engine::Ref<engine::Button> _outside;  // the dark ground
  std::vector<engine::Ref<LumoButtonWithImage>> _rows;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &SheetExample::_closeButton,
                                    &SheetExample::_outside, &SheetExample::_rows>;
};
inline const bool SheetExampleKnown = engine::Know<SheetExample>();

}  // namespace ui::gallery
