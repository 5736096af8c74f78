/*
 * Binds what the menus offer to the project context and ties it to events of the app. Most objects
 * are made at once from services that are fetched with Service, so the data provider, the app
 * controller, the local plugins and the others used here have to be there before these functions
 * run. Windows that a bound object needs later are opened through small functions handed to it.
 */
#include "menus/install.h"

#include "core/container/project_context.h"
#include "core/storage/data_provider.h"
#include "game_screen/game_window_controller.h"
#include "menus/help/how_to_play_window_controller.h"
#include "menus/help/tutorial_provider.h"
#include "menus/rate/rate_us_window_controller.h"
#include "menus/rewarded/ad_warning_controller.h"
#include "menus/rewarded/rewarded_manager.h"
#include "menus/rewarded/rewarded_popup_vc.h"
#include "menus/settings/options_window_controller.h"
#include "menus/settings/outside_page.h"
#include "menus/settings/system_theme.h"
#include "menus/sheets/client_action_sheet_controller.h"
#include "menus/sheets/cross_promo_controller.h"
#include "menus/sheets/select_difficulty_window_controller.h"
#include "menus/start/tab_bar_tabs_provider.h"
#include "menus/statistics/statistics_window_controller.h"
#include "menus/support/privacy_notification_manager.h"
#include "menus/support/support_pages.h"
#include "menus/support/support_upload.h"
#include "menus/win/win_screen.h"
#include "puzzle/session/cross_scene_data.h"
#include "puzzle/session/level_provider.h"
#include "services/ads/ads_sudoku_manager.h"
#include "services/device/deep_link_helper.h"
#include "services/local/local_plugins.h"
#include "services/support/lumo_zendesk.h"
#include "ui/sound/playback_controller.h"
#include "ui/windows/client_windows.h"

namespace menus {

using core::Service;
using services::ILumoAppController;

namespace {

// A level is on its way to an advert, or back.
bool IsLevelInterrupted() {
  // Only the window on top counts. With another one over the level, the cast gives null and the
  // answer is no.
  auto* windows = core::ProjectContext::GetInstance<ui::IWindowsManager>();  // none between scenes
  const auto* level =
      windows ? dynamic_cast<game_screen::GameWindowController*>(windows->GetTop()) : nullptr;
  return level && level->PlayGameInterAnimation();
}

}  // namespace

void InstallSupportPages(core::ProjectContext& game) {
  game.Bind<ISupportPages>(std::make_unique<SupportPages>());
}

void InstallSupport(core::ProjectContext& game) {
  game.Bind<IPrivacyNotificationManager>(
      std::make_unique<PrivacyNotificationManager>(Service<ILumoAppController>().EPrivacy()));
  // A component on the context's own node; the deep link handler below keeps a reference to it, so
  // it has to stay there as long as links can come.
  auto& upload = game.Owner().Add<SupportUpload>();
  upload.Initialize(ui::ClientWindows::Get(),
                    Service<services::LocalPlugins>().Settings().Address("support_upload"));
  services::DeepLinkHelper::ProcessDumpDeepLink = [&upload](const std::string&) { upload.Ask(); };
  // The context is given as the owner of the handler, as with the other events here.
  Service<ILumoAppController>().ContactSupport.Add(
      &game, [] { Service<services::LumoZendesk>().ShowHelpCenter(); });
}

void InstallRewards(core::ProjectContext& game) {
  using namespace services;
  const OnlineSettings& settings = Service<LocalPlugins>().Settings();
  // The last argument is true for both "on" and "empty", and false for any other value of the
  // switch.
  auto ads = std::make_unique<AdsSudokuManager>(
      Service<core::IDataProvider>(), Service<ILumoAppController>(),
      settings.IsSwitch("adverts", "on") || settings.IsSwitch("adverts", "empty"));
  // Done before binding, so that nobody can fetch the manager before it is initialized.
  ads->Initialize();
  // The context owns the manager from here on. The warning controller and the rewards keep plain
  // references to it, so it must outlive them both.
  auto& adverts = game.Bind<IAdsSudokuManager>(std::move(ads));
  game.Bind<IAdWarningController>(std::make_unique<AdWarningController>(adverts));
  auto rewards =
      std::make_unique<RewardedManager>(adverts, RewardedManagerSettings::Load(), [](auto request) {
        Service<ui::IWindowsManager>().Open<RewardedPopupVc>(std::move(request), true);
      });
  // The placement makes no difference: each request for a sound gets that of a button.
  rewards->SoundRequested.Add(&game, [](SoundPlacement) {
    ui::PlaybackController::Get().PlaySound(ui::SoundType::Button);
  });
  // Has to follow the subscription above, because the pointer is empty once it has been moved.
  game.Bind<IRewardedManager>(std::move(rewards));
}

void Install(core::ProjectContext& game) {
  auto& data = Service<core::IDataProvider>();
  auto& config = Service<services::IConfigController>();
  // The last argument tells whether there is an outside page for the promotion.
  game.Bind<CrossPromoController>(
      std::make_unique<CrossPromoController>(config, data, OutsidePage::Exists("cross_promo")));
  game.Bind<IStatisticsWindow>(std::make_unique<StatisticsWindow>());
  game.Bind<ISelectDifficultyWindow>(std::make_unique<SelectDifficultyWindow>());
  game.Bind<IContinueSheet>(std::make_unique<ContinueSheet>());
  game.Bind<ITutorialProvider>(std::make_unique<TutorialProvider>());
  game.Bind<IHowToPlayWindow>(std::make_unique<HowToPlayWindow>());
  game.Bind<IWinScreen>(std::make_unique<WinScreen>());
  game.Bind<IOptionsWindow>(std::make_unique<OptionsWindow>());
  game.Bind<SystemTheme>(std::make_unique<SystemTheme>());
  auto& tabs = game.Bind<TabBarTabsProvider>(std::make_unique<TabBarTabsProvider>());
  // A second name for the same object. The first binding owns it, and this one only gets its
  // address.
  game.Bind<ITabBarTabsProvider>(&tabs);
  // The controller decides when to ask; the function at the end is how the question gets onto the
  // screen.
  game.Bind<services::IRateUsController>(std::make_unique<services::RateUsController>(
      data, config, Service<services::LumoUtils>(),
      Service<services::LocalPlugins>().Settings().Address("rate"),
      [](services::RateUsWindowSettings question) {
        ui::ClientWindows::Get().Open<RateUsWindowController>(std::move(question), true);
      }));

  Service<ILumoAppController>().SessionStateChanged.Add(
      &game, [](services::LumoSessionState state) {
        using services::LumoSessionState;
        // A merged session handles a waiting deep link as a started one does, but doesn't lead to
        // the promotion below.
        if (state == LumoSessionState::started || state == LumoSessionState::merged)
          services::DeepLinkHelper::ProcessDeepLinkFromBackground();
        // The link is handled first, and the promotion comes after it. It is left out when the
        // level on top is in the middle of its advert animation, so that it doesn't come on top of
        // that. The windows are only looked at when the flag is set.
        if (state == LumoSessionState::started &&
            Service<puzzle::CrossSceneData>().IsShownCrossPromoOnStart && !IsLevelInterrupted())
          Service<services::IAdsSudokuManager>().ShowCrossPromo();
      });
}

}  // namespace menus
