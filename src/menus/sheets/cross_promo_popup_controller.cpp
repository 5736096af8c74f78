/*
 * Reports the player's answer to a recommendation and leads them to another app. Play sends its
 * report at once and opens the app, or its store page, after a short delay, then goes back. Cancel
 * reports and goes back directly.
 */
#include "menus/sheets/cross_promo_popup_controller.h"

#include "core/container/project_context.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "services/device/external_utils.h"
#include "services/local/local_plugins.h"

namespace menus {
namespace {

constexpr float OpeningDelay = 0.3f;

}  // namespace

using core::Service;
using puzzle::SudokuAnalytics;

// Bold letters of these languages run into each other.
void CrossPromoPopupController::OnInit() {
  const std::string language = _localization ? _localization->GetLanguageCode() : "";
  if (language == "ar" || language == "th") _title->SetStyle("Title2Default");
}

void CrossPromoPopupController::OnSubscribe() {
  BackBy();
  _playButton->Clicked.Add(WhileSubscribed(), [this] { OnPlay(); });
  _cancelButton->Clicked.Add(WhileSubscribed(), [this] {
    SudokuAnalytics::SendCrossPromoPopupClose();
    _manager->Back();
  });
}

void CrossPromoPopupController::OnPlay() {
  // A second tap during the delay would report and open twice.
  if (_opening.IsActive()) return;
  SudokuAnalytics::SendCrossPromoPopupAccept();
  _opening = engine::Tween::Call(this, OpeningDelay, [this] { OpenApp(); }).Unscaled();
}

void CrossPromoPopupController::OpenApp() {
  const std::string store = Service<services::LocalPlugins>().Settings().Address("cross_promo");
  auto& apps = Service<services::IExternalUtils>();
  const std::string app = puzzle::CrossPromoConstants::KillerAppUrl;
  // An installed app is opened itself, with the store address passed along; otherwise only the
  // store page is opened.
  if (apps.IsApplicationInstalled(app))
    apps.OpenApp(app, store);
  else
    apps.OpenAppInStore(store);
  // The subscription may have ended during the delay, and then there is no popup to go back from.
  if (IsSubscribed()) _manager->Back(std::make_shared<ui::EmptyTransition>());
}

}  // namespace menus
