/*
 * Hands over to the base popup after it has stored the rate and matched its scale to the board's.
 */
#include "game_screen/popups/start_message_popup_controller.h"

#include "game_screen/game_window_view.h"
#include "ui/localization/localized.h"

namespace game_screen {

void StartMessagePopupController::Show(engine::Vec2 position, float winRate, Action onShown,
                                       Action onClosed) {
  // Stored before the base class shows the popup, since GetText puts this value into the text.
  _winRate = winRate;
  // It covers whole cells, however large they are on this screen.
  if (const auto* window = Owner().GetInParents<GameWindowView>())
    _view->Owner().SetScale(window->BoardScale());
  PopupController::Show(position, std::move(onShown), std::move(onClosed));
}

std::string StartMessagePopupController::GetText() const {
  return ui::Localized("tutor_adapt_start_msg_stats", _winRate);
}

}  // namespace game_screen
