#pragma once
#include "ui/controls/base_action_sheet_view.h"
#include "ui/controls/lumo_button_with_image.h"
#include "ui/windows/windows.h"

namespace ui::gallery {

// What the sheet is opened with.
struct Choice {
  int Present;  // counted from 0
  std::function<void(int difficulty, const std::string& name)> OnChosen;
};

class SheetExampleView : public BaseActionSheetView {
 public:
  engine::Ref<engine::Button> _closeButton;
  engine::Ref<engine::Button> _outside;  // the dark ground
  std::vector<engine::Ref<LumoButtonWithImage>> _rows;
  using Described = engine::Extends<BaseActionSheetView, &SheetExampleView::_closeButton,
                                    &SheetExampleView::_outside, &SheetExampleView::_rows>;
};
inline const bool SheetExampleViewKnown = engine::Know<SheetExampleView>();

// A pop-up that rises from the lower edge, gets a value and answers with another one. What it
// inherits for that is a view, so its logic is an object of its own.
class SheetExample : public AbstractWindowController<SheetExampleView>, public IOpen<Choice> {
 public:
  void Open(Choice choice) override;

 private:
  std::string ScreenId() const override { return "gallery_sheet"; }
  void OnSubscribe() override;

  Choice _choice;
};

}  // namespace ui::gallery
