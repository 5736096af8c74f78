/*
 * Fills the gallery pages with sample data and gives their buttons something to do. Each OnInit
 * sets the first state of its controls and then subscribes to clicks, which later change controls
 * on the page or open windows through the manager. KitMessages keeps the manager for its alerts,
 * while the handlers of KitWindows capture the pointer themselves.
 */
#include "ui/gallery/kit_pages.h"

#include "ui/gallery/pages_example.h"
#include "ui/gallery/way_back_window.h"
#include "ui/kit/loading_screen.h"
#include "ui/kit/lumo_popup_controller.h"

namespace ui::gallery {

void KitControls::OnInit(IWindowsManager*) {
  _days->Init({{"Today"}, {"Week", "3"}, {"All time"}}, 0);
  _periods->Init({{"Week"}, {"Month"}, {"Year"}, {"All"}}, 1);
  _awards->Init({{"Cups"}, {"Events", "2"}}, 0);
  _filter->Init({{"7 days"}, {"30 days"}, {"6 months"}, {"All time"}}, 0);
  _seasons->Init({{"Spring"}, {"Summer", "3"}, {"Autumn"}, {"Winter", "1"}}, 1);
  _seasons->SetControlsItemState(2, false);
  // The click handler does the selecting. It copies the pointer, because the loop variable is gone
  // by the time of a click.
  for (SegmentedControls* segments :
       {_days.Get(), _periods.Get(), _awards.Get(), _filter.Get(), _seasons.Get()})
    segments->Clicked.Add(this, [segments](int tab) { segments->SelectControl(tab, true); });
  _share->SetProgress(0.42f);
  _counter->Play(60, 0);
  _pictureButton->Clicked.Add(this, [this] { _pictured->RenderForSeconds(2, true); });
}

// Messages --------------------------------------------------------------------------------------

void KitMessages::OnInit(IWindowsManager* manager) {
  // Stored because ShowAlert runs on a later click, when the argument is gone.
  _manager = manager;
  _banner->Initialize();
  _banner->Show();
  // Bound to the banner itself; each click flips it between active and hidden.
  _bannerButton->Clicked.Add<&BannerExample::Turn>(_banner.Get());

  // A tap on the toast hides it, and the button below shows it again.
  _toast->OnInit({.TitleText = "You are offline",
                  .DescriptionText = "Play on. New puzzles will come when you are online again.",
                  .OnClickEvent = [this] { _toast->PlayHide({}, true); }});
  _toastButton->Clicked.Add(this, [this] { _toast->PlayShow({}, true); });
  _alertButton->Clicked.Add(this, [this] { ShowAlert(false); });
  _questionButton->Clicked.Add(this, [this] { ShowAlert(true); });

  // The medium row must hold such an item, since the result is used unchecked. The three rows then
  // show different states: 4 of 15 done, chosen, and locked with its reason.
  auto& progress = *_medium->Owner().GetInChildren<DiffProgressActionSheetItem>();
  progress.Owner().SetActive(true);
  progress.SetLevel(2, true);
  progress.SetProgress(4, 15);
  _hard->SetChosen(true);
  _expert->SetState(DifficultyState::locked, "Solve 3 more Hard games");
}

void KitMessages::ShowAlert(bool isQuestion) {
  // Every button of the popup does the same: it goes back. The manager is read from the page at
  // the click.
  const Action close = [this] { _manager->Back(); };
  LumoPopupData data{.TitleKey = "um_no_internet_popup_title",
                     .TextKey = "um_no_internet_popup_text",
                     .ScreenId = "no_internet_popup",
                     .Button1Data = {isQuestion ? "common_try_again" : "common_ok", close}};
  // Only a question fills the second button; otherwise its data stays as it was made by default.
  if (isQuestion) data.Button2Data = {"common_cancel", close};
  _manager->Open<LumoPopupController>(data, true);
}

// Windows ---------------------------------------------------------------------------------------

void KitWindows::OnInit(IWindowsManager* manager) {
  using enum LumoTransitionType;
  using enum LumoTransitionDirection;
  // The window gets two transitions: one for coming, and one in WayBack for going. Their
  // directions are opposite, so that it leaves the way it came; change them together.
  _pushedButton->Clicked.Add(this, [manager] {
    manager->Open<PushedExample>(
        WayBack{std::make_shared<LumoTransitionWithFading>(Back, FromLeftToRight)},
        std::make_shared<LumoTransitionWithFading>(Forward, FromRightToLeft));
  });
  _risingButton->Clicked.Add(this, [manager] {
    manager->Open<PushedExample>(WayBack{std::make_shared<LumoTransition>(Back, UpToDown)},
                                 std::make_shared<LumoTransition>(Forward, DownToUp));
  });
  // Here both transitions need the same ModalOpenType, and only Forward and Back differ.
  _modalButton->Clicked.Add(this, [manager] {
    manager->Open<ModalExample>(
        WayBack{std::make_shared<ModalWindowTransition>(Back, ModalOpenType::New)},
        std::make_shared<ModalWindowTransition>(Forward, ModalOpenType::New), true);
  });
  _pagesButton->Clicked.Add(
      this, [manager] { manager->Open<PagesExample>(PagesExample::Example(), true); });
  // The loading screen gets a default Action, so this page gives it nothing to run.
  _loadingButton->Clicked.Add(this, [manager] { manager->Open<LoadingScreen>(Action()); });
}

}  // namespace ui::gallery
