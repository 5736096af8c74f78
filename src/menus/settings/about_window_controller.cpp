/*
 * Runs the about window: shows the version and the rows that apply, opens outside pages and the
 * privacy rights, and leads back. What is visible is worked out by UpdateRows, at each showing and
 * again when the application regains focus. The model given to Open says where the player came
 * from and what to call when done.
 */
#include "menus/settings/about_window_controller.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "engine/device/system.h"
#include "menus/settings/ways.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"
#include "services/session/lumo_app_controller.h"

namespace menus {

using core::Service;
using puzzle::SudokuAnalytics;

std::string AboutWindowController::ScreenId() const { return puzzle::WindowsId::AboutWindow; }

void AboutWindowController::Open(OptionsWindowModel model) {
  _model = std::move(model);
  SudokuAnalytics::SendScreen(ScreenId(), _model.From);
}

void AboutWindowController::ShowLogic(ui::Action onComplete) {
  _versionValueText->SetKey("about_version", engine::system_info::AppVersion());
  // Stopped first, so that movement left from an earlier visit cannot carry the list away from the
  // position set next.
  _scrollRect->StopMovement();
  _scrollRect->SetNormalizedPosition({0, 1});
  UpdateRows();
  SudokuAnalytics::SendAboutOpen();
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

// The order matters: cards come last because each is shown just when one of its children is
// active, and the lines above decide that. The licences title stands in when the licences button
// is hidden.
void AboutWindowController::UpdateRows() {
  for (const Link& link : links) link.row->Owner().SetActive(OutsidePage::Exists(link.page));
  _licensesTitle->SetActive(!_licensesButton->Owner().IsActiveSelf());
  // In the EU the options lead there.
  _privacySettingsButton->Owner().SetActive(!Service<services::ILumoAppController>().IsEuRegion());
  for (const auto& card : _linkCards)
    card->SetActive(std::ranges::any_of(card->Children(), &engine::Node::IsActiveSelf));
}

void AboutWindowController::OnSubscribe() {
  BackBy([this] { OnBackButton(); }, _backButton);
  // Handlers added with WhileSubscribed need no removal of their own here. The background button
  // is optional; the others must be set.
  _doneButton->Clicked.Add(WhileSubscribed(), [this] { OnDoneButton(); });
  if (_backgroundBackButton)
    _backgroundBackButton->Clicked.Add(WhileSubscribed(), [this] { OnDoneButton(); });
  for (const Link& link : links)
    link.row->Clicked.Add(WhileSubscribed(), [this, page = link.page] {
      _leaving.Run(this, [page] {
        if (page == "license_compliance") SudokuAnalytics::SendLicensesOpen();
        OutsidePage::Open(page);
      });
    });
  _privacySettingsButton->Clicked.Add(WhileSubscribed(), [this] { OnPrivacySettingsButton(); });
  Service<services::ILumoAppController>().EngineFocusChanged.Add(WhileSubscribed(),
                                                                 [this](bool hasFocus) {
                                                                   if (hasFocus) UpdateRows();
                                                                 });
}

void AboutWindowController::OnPrivacySettingsButton() {
  SudokuAnalytics::SendScreenAction(ScreenId(), "privacy_right");
  Service<services::ILumoAppController>().ShowPrivacyRights();
}

// Done and the background both end here and go back by 2, where the back button takes one step to
// the options. Either callback of the model may be empty.
void AboutWindowController::OnDoneButton() {
  _manager->Back(2, ways::ToTheScreen());
  if (_model.SendAnalyticsEvent) _model.SendAnalyticsEvent(ScreenId());
  if (_model.OnWindowClosed) _model.OnWindowClosed();
}

void AboutWindowController::OnBackButton() {
  // Reports the options as the screen being entered, with this window as the one it is entered
  // from.
  SudokuAnalytics::SendScreen(puzzle::WindowsId::OptionsWindow, ScreenId());
  _manager->Back(ways::Previous());
}

}  // namespace menus
