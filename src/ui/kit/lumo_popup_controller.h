#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/kit/lumo_popup_data.h"
#include "ui/windows/windows.h"

namespace ui {

// An alert for everybody: a title, a text, and one button or two. It does not close by itself.
//
//   _manager->Open<ui::LumoPopupController>(
//       ui::LumoPopupData{"um_no_internet_popup_title", "um_no_internet_popup_text",
//                         "no_internet_popup", {"common_ok", [this] { _manager->Back(); }}},
//       true);
class LumoPopupController : public AbstractWindowViewController, public IOpen<LumoPopupData> {
 public:
  void Open(LumoPopupData data) override;
  // One whose first button closes it; a second one leads to help.
  static void OpenWithHelp(IWindowsManager& windows, LumoPopupData data);
  static LumoPopupData Example() {
    return {"um_no_internet_popup_title", "um_no_internet_popup_text", "", {"common_ok", {}}};
  }
  std::string ScreenId() const override { return IsShown() ? _data.ScreenId : ""; }
  void OnSubscribe() override;

 private:
  LumoPopupData _data;
  engine::Ref<engine::Text> _title, _text;
  engine::Ref<engine::Button> _button1, _button2;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &LumoPopupController::_title,
                                    &LumoPopupController::_text, &LumoPopupController::_button1,
                                    &LumoPopupController::_button2>;
};
inline const bool LumoPopupControllerKnown = engine::Know<LumoPopupController>();

}  // namespace ui
