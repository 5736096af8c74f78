#include "game_screen/popups/start_message_popup_controller.h"

#include "engine/ui/input/input.h"
#include "game_screen/game_window_view.h"
#include "ui/localization/localized.h"

namespace game_screen {

void StartMessagePopupController::Show(engine::Vec2 position, float winRate, Action onShown,
                                       Action onClosed) {
  _winRate = winRate;
  // It covers whole cells, however large they are on this screen.
  if (const auto* window = Owner().GetInParents<GameWindowView>())
    _view->Owner().SetScale(window->BoardScale());
  PopupController::Show(position, std::move(onShown), std::move(onClosed));
  engine::Input::Get().Touched.Add<&StartMessagePopupController::OnTouched>(this);
}

void StartMessagePopupController::OnClose() {
  engine::Input::Get().Touched.Remove<&StartMessagePopupController::OnTouched>(this);
  PopupController::OnClose();
}

void StartMessagePopupController::OnTouched(const std::string& key) {
  // Escape closes bubbles, and does nothing else then.
  if (key != "Escape") Close();
}

std::string StartMessagePopupController::GetText() const {
  return ui::Localized("tutor_adapt_start_msg_stats", _winRate);
}

}  // namespace game_screen
