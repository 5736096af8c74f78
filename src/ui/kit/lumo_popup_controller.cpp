/*
 * Fills an alert from its data and connects its buttons. Open stores the data and sets the texts;
 * OnSubscribe reads the clicks from _data, so Open has to come first.
 */
#include "ui/kit/lumo_popup_controller.h"

#include "core/container/project_context.h"
#include "engine/ui/canvas.h"
#include "services/support/lumo_zendesk.h"

namespace ui {
namespace {

void Label(const engine::Button& button, std::string_view key) {
  button.Owner().GetInChildren<engine::Text>()->SetKey(key);
}

}  // namespace

void LumoPopupController::Open(LumoPopupData data) {
  _data = std::move(data);
  Owner().Get<engine::Canvas>()->SetScreenOrder(_data.SortingOrder);
  _title->SetKey(_data.TitleKey);
  _text->SetKey(_data.TextKey);
  Label(*_button1, _data.Button1Data.ButtonTextKey);
  // Set both ways, because a reused popup may still show or hide the button from its last alert.
  _button2->Owner().SetActive(_data.Button2Data.has_value());
  if (_data.Button2Data) Label(*_button2, _data.Button2Data->ButtonTextKey);
}

void LumoPopupController::OnSubscribe() {
  const Action& first = _data.Button1Data.ButtonClick;
  // Without a click of its own, back acts as the first button; if both are empty, nothing is
  // bound.
  if (const Action& back = _data.BackButtonClick ? _data.BackButtonClick : first) BackBy(back);
  if (first) _button1->Clicked.Add(WhileSubscribed(), first);
  if (_data.Button2Data && _data.Button2Data->ButtonClick)
    _button2->Clicked.Add(WhileSubscribed(), _data.Button2Data->ButtonClick);
}

void LumoPopupController::OpenWithHelp(IWindowsManager& windows, LumoPopupData data) {
  // Replaces the caller's click. The manager is captured by reference and must outlive the alert.
  data.Button1Data.ButtonClick = [&windows] { windows.Back(); };
  if (data.Button2Data)
    data.Button2Data->ButtonClick = [&windows] {
      windows.Back();
      core::Service<services::LumoZendesk>().ShowHelpCenter();
    };
  windows.Open<LumoPopupController>(std::move(data), true);
}

}  // namespace ui
