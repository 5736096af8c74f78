#include "app/sudoku_project_context.h"

#include "app/application_focus_observer.h"
#include "app/application_pause_listener.h"
#include "app/content_client.h"
#include "app/notice.h"
#include "app/screen.h"
#include "app/sleep_controller.h"
#include "app/sudoku_app_controller.h"
#include "awards/pictures/award_sprites.h"
#include "awards/pictures/sprite_service.h"
#include "awards/screen/awards_screen.h"
#include "awards/store/awards_manager.h"
#include "awards/store/sudoku_awards_adapter_events.h"
#include "board/contract/fast_mode.h"
#include "core/container/device_type_provider.h"
#include "core/storage/json_provider.h"
#include "core/storage/prefs_data_provider.h"
#include "core/util/text_extensions.h"
#include "core/web/server_settings.h"
#include "core/web/web_request_provider.h"
#include "daily_challenge/module/daily_challenge_cups_provider.h"
#include "daily_challenge/module/sudoku_awards_adapter_challenges.h"
#include "daily_challenge/module/sudoku_dc_controller.h"
#include "daily_challenge/module/won_days.h"
#include "daily_challenge/progress/daily_challenge_notification_controller.h"
#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/scene/settings.h"
#include "engine/scene/template.h"
#include "game_screen/interstitial/game_inter_controller.h"
#include "liveops/contract/i_live_ops_screen.h"
#include "liveops/contract/i_sudoku_app_state_listener.h"
#include "math_puzzle/math_puzzle_controller.h"
#include "menus/help/how_to_play_window_controller.h"
#include "menus/help/tutorial_provider.h"
#include "menus/rate/rate_us_window_controller.h"
#include "menus/rewarded/ad_warning_controller.h"
#include "menus/rewarded/rewarded_manager.h"
#include "menus/rewarded/rewarded_popup_vc.h"
#include "menus/settings/options_window_controller.h"
#include "menus/settings/system_theme.h"
#include "menus/sheets/client_action_sheet_controller.h"
#include "menus/sheets/cross_promo_controller.h"
#include "menus/sheets/select_difficulty_window_controller.h"
#include "menus/start/tab_bar_tabs_provider.h"
#include "menus/statistics/statistics_window_controller.h"
#include "menus/support/privacy_notification_manager.h"
#include "menus/support/support_upload.h"
#include "menus/win/win_screen.h"
#include "puzzle/analytics/session_analytics.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/model/level_data_builder.h"
#include "puzzle/model/score_settings.h"
#include "puzzle/progress/diff_progress_controller.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "puzzle/progress/user_profile_manager.h"
#include "puzzle/progress/win_rate_controller.h"
#include "puzzle/save/save_manager.h"
#include "puzzle/save/statistics_provider.h"
#include "puzzle/session/level_provider.h"
#include "puzzle/session/start_level_controller.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "services/ads/ad_module_screen_provider.h"
#include "services/ads/ads_sudoku_manager.h"
#include "services/config/lumo_config.h"
#include "services/crash/lumo_crashlytics.h"
#include "services/device/deep_link_helper.h"
#include "services/device/external_utils.h"
#include "services/device/lumo_utils.h"
#include "services/device/notifications_controller.h"
#include "services/device/screen_auto_lock_adapter.h"
#include "services/local/crash_file.h"
#include "services/local/local_plugins.h"
#include "services/session/lumo_app_controller.h"
#include "services/support/lumo_zendesk.h"
#include "stats/answers/stats_trends.h"
#include "stats/game/cached_event_controller.h"
#include "stats/game/stats_events_sender.h"
#include "stats/screens/sudoku_stats_wrapper.h"
#include "stats/trends/trend_provider_composite.h"
#include "ui/contract/global_signals.h"
#include "ui/localization/sudoku_localization_listener.h"
#include "ui/localization/tmp_fonts_controller.h"
#include "ui/sound/playback_controller.h"
#include "ui/themes/theme_manager.h"
#include "ui/windows/device_orientations_manager.h"
#include "ui/windows/window_history_manager.h"

namespace app {

using puzzle::GlobalSettings;
using puzzle::SettingsItemType;

namespace {

constexpr int SecondsBetweenReminders = 600;
constexpr int ResourcesAtATime = 4;

// Half a game is none: when something can't be made, the player is told, and the program ends.
void OrEnd(const std::function<void()>& make) {
  if (engine::Guard("bringing the game up", make)) return;
  engine::App::ShowFailure("The game can't be started.\nInstalling it again may help.");
  engine::App::Get().Quit(1);
}

class FastModeSwitch : public board::FastModeHelper {
  bool IsFastModeEnabled() const override {
    return core::Service<services::AppSpecificAbTestController>().IsNumberFirstInput2Enabled();
  }
};

}  // namespace

// The order in which the game comes up ------------------------------------------------------------

// First what needs no consent, and what the first picture is made of.
void SudokuProjectContext::InitContainer() {
  CreateBasics();
  CreateThemes();
}

// Then what stores data, talks to others or shows windows.
void SudokuProjectContext::OnGdprAccepted() {
  OrEnd([this] { MakeServices(); });
}

void SudokuProjectContext::MakeServices() {
  CreateDevice();
  CreateSettings();
  CreateLevels();
  CreateLanguages();
  CreateProfiles();
  CreateClientWindows();
  CreateSounds();
  CreateSupport();
  StartTests();
}

// Last the modules: they look for the player's groups while they are made.
void SudokuProjectContext::OnAllTestsStarted() {
  GetInstance<services::LumoAbController>()
      ->AllTestsStarted.Remove<&SudokuProjectContext::OnAllTestsStarted>(this);
  OrEnd([this] { MakeModules(); });
}

void SudokuProjectContext::MakeModules() {
  CreateSwitches();
  CreateAdverts();
  CreateAbsentModules();
  CreateModules();
  GetInstance<services::LumoUtils>()->RequestPermissionForNotifications();
  _isReady = true;
  Ready.Raise();
}

// Each of them ------------------------------------------------------------------------------------

void SudokuProjectContext::CreateBasics() {
  auto& json = Bind<core::IJsonProvider>(std::make_unique<core::JsonProvider>());
  auto& data = Bind<core::IDataProvider>(std::make_unique<core::PrefsDataProvider>(&json));
  Bind<services::LocalPlugins>(std::make_unique<services::LocalPlugins>());
  puzzle::SudokuAnalytics::Initialize();
  Bind<services::ILumoAppController>(std::make_unique<SudokuAppController>(data));
  Bind<ui::DeviceOrientationsManager>(std::make_unique<ui::DeviceOrientationsManager>());
  Bind<ui::GlobalSignals>(std::make_unique<ui::GlobalSignals>());
  Bind<ui::IScreen>(std::make_unique<Screen>());
}

// What a phone's plug-ins know and do.
void SudokuProjectContext::CreateDevice() {
  using namespace services;
  CrashFile::Watch(engine::Folders::Get().Persistent);
  Bind<LumoCrashlytics>(std::make_unique<LumoCrashlytics>());
  Bind<IApplicationFocusObserver>(Owner().Get<ApplicationFocusObserver>());
  Bind<IApplicationPauseListener>(Owner().Get<ApplicationPauseListener>());
  auto& reminders = Bind<NotificationsController>(std::make_unique<NotificationsController>(
      *GetInstance<ILumoAppController>(), SecondsBetweenReminders));
  auto& utils = Bind<LumoUtils>(std::make_unique<LumoUtils>());
  utils.Initialize();
  Bind<AdModuleScreenProvider>(
      std::make_unique<AdModuleScreenProvider>(utils, *GetInstance<IApplicationPauseListener>()));
  utils.RequestForNotificationsResult.Add(&reminders, [&](bool isGiven) {
    utils.RequestForNotificationsResult.RemoveAll(&reminders);
    reminders.SetEnabled(isGiven);
  });
  Bind<IExternalUtils>(std::make_unique<ExternalUtilsController>());
}

void SudokuProjectContext::CreateThemes() {
  auto& modules = Bind<ui::themes::ThemeManager>(std::make_unique<ui::themes::ThemeManager>());
  modules.Init(GetInstance<core::IDataProvider>(), ui::themes::ThemesCatalog::Load());
  Bind<ui::IThemeManager>(std::make_unique<ui::ThemeManager>(modules));
}

void SudokuProjectContext::CreateSettings() {
  Bind<puzzle::ScoreHandlersSettings>(puzzle::ScoreHandlersSettings::Load());
  auto& configs =
      Bind<puzzle::ISettingsConfigManager>(std::make_unique<puzzle::SettingsConfigManager>());
  auto& settings =
      Bind<GlobalSettings>(GlobalSettings::LoadOrDefault(configs.CurrentSettingsConfig()));
  auto& autoLock = Bind<services::IScreenAutoLockStateProvider>(
      std::make_unique<services::ScreenAutoLockAdapter>());
  autoLock.SetState(settings.GetValue(SettingsItemType::ScreenAutoLock));
  settings.Changed.Add(this, [&](SettingsItemType item) {
    if (item == SettingsItemType::ScreenAutoLock) autoLock.SetState(settings.GetValue(item));
  });
  Bind<ui::WindowHistoryManager>(std::make_unique<ui::WindowHistoryManager>());
}

void SudokuProjectContext::CreateLevels() {
  using namespace puzzle;
  auto& db = Bind<DbProvider>(
      std::make_unique<DbProvider>(SqliteMigrationTool(SqliteMigrationToolSettings::Load())));
  db.Vacuum();
  Bind<ILevelDataBuilder>(std::make_unique<LevelDataBuilder>(*GetInstance<GlobalSettings>()));
  auto& saves = Bind<ISaveManager>(std::make_unique<SaveManager>(db));
  auto& storages = Bind<BoardStorageProvider>(std::make_unique<BoardStorageProvider>());
  Bind<LevelProviders>(std::make_unique<LevelProviders>(storages, saves));
  Bind<CrossSceneData>(std::make_unique<CrossSceneData>());
  Bind<IStatisticsProvider>(std::make_unique<StatisticsProvider>(db));
  Bind<core::IDeviceTypeProvider>(std::make_unique<core::DeviceTypeProvider>());
}

void SudokuProjectContext::CreateProfiles() {
  auto& data = *GetInstance<core::IDataProvider>();
  Bind<puzzle::UserProfileManager>(std::make_unique<puzzle::UserProfileManager>(data));
  Bind<puzzle::GameProfileManager>(std::make_unique<puzzle::GameProfileManager>(data));
}

void SudokuProjectContext::CreateLanguages() {
  using namespace ui;
  const auto load = []<class T>(T settings, const char* file) {
    return engine::LoadSettings<T>(file).value_or(std::move(settings));
  };
  auto& texts = Bind<LocalizationTextFileProvider>(std::make_unique<LocalizationTextFileProvider>(
      load(LocalizationTextFiles(), "settings/languages.json"),
      load(CultureInfoConfig(), "settings/separators.json")));
  texts.Initialize();
  auto& languages = Bind<LocalizationController>(std::make_unique<LocalizationController>(texts));
  languages.Initialize();
  Bind<ILocalizationListener>(std::make_unique<SudokuLocalizationListener>(languages));
  CreateContentClient();
  auto& fonts = Bind<TmpFontsController>(std::make_unique<TmpFontsController>(
      languages, load(TmpFontsControllerSettings(), "settings/fonts.json"),
      TmpFontsControllerSetup{GetInstance<IFontResources>()}));
  fonts.Initialize();
}

void SudokuProjectContext::CreateContentClient() {
  auto servers = engine::LoadSettings<core::ServerSettingsAsset>("settings/servers.json")
                     .value_or(core::ServerSettingsAsset());
  const auto& settings = GetInstance<services::LocalPlugins>()->Settings();
  for (const auto& link : servers.Links)
    if (link) link->Link = settings.Address(core::ToLower(link->ModuleName));
  core::ServerSettings::Init(std::move(servers));

  static const core::TOLMServerLink Nowhere;
  static const core::JsonProvider Json;  // the cache may still write when the services are gone
  const auto* link = core::ServerSettings::GetLinkObject<core::TOLMServerLink>("TOLM");
  auto& content = engine::Node::Make("tolm", &Owner()).Add<core::ResourcesProvider>();
  content.Initialize(
      link ? *link : Nowhere, Json,
      std::make_unique<DefaultRequestsHeadersProvider>(*GetInstance<services::ILumoAppController>(),
                                                       *GetInstance<ui::ILocalizationListener>()),
      ResourcesAtATime);
  Bind<core::ResourcesProvider>(&content);
  Bind<ui::IFontResources>(std::make_unique<FontResources>(content));
}

void SudokuProjectContext::CreateClientWindows() {
  _clientWindows = engine::Template::Named("app/client_windows")
                       ->Instantiate<ui::WindowsManager>(&engine::World::Get().Persistent().Root());
  _clientWindows->Initialize(GetInstance<ui::ILocalizationListener>());
  _clientWindows->OpenWindow.Add(this, [this](const ui::IWindowController* window) {
    if (window)
      GetInstance<services::AdModuleScreenProvider>()->SetActiveScreenToModule(window->ScreenId());
  });
}

void SudokuProjectContext::CreateSounds() {
  if (auto sounds = engine::LoadSettings<ui::SoundEngineSettings>("settings/sounds.json"))
    ui::PlaybackController::Get().AddSettings(
        std::make_shared<ui::SoundEngineSettings>(std::move(*sounds)));
  GetInstance<GlobalSettings>()->Changed.Add<&SudokuProjectContext::OnSettingsChanged>(this);
  UpdateSoundState();
}

void SudokuProjectContext::OnSettingsChanged(SettingsItemType item) {
  if (item == SettingsItemType::Sound) UpdateSoundState();
}

void SudokuProjectContext::UpdateSoundState() {
  const std::string reason = "Sudoku.DI.SudokuProjectContext";
  ui::PlaybackController& sounds = ui::PlaybackController::Get();
  if (GetInstance<GlobalSettings>()->GetValue(SettingsItemType::Sound)) {
    sounds.RemoveSoundMuteReason(reason);
    sounds.RemoveMusicMuteReason(reason);
  } else {
    sounds.AddSoundMuteReason(reason);
    sounds.AddMusicMuteReason(reason);
  }
}

void SudokuProjectContext::CreateSupport() {
  using namespace services;
  auto& tests = Bind<LumoAbController>(std::make_unique<SudokuAbController>());
  Bind<LumoZendesk>(std::make_unique<LumoZendesk>()).Initialize(tests);
  Bind<menus::IPrivacyNotificationManager>(std::make_unique<menus::PrivacyNotificationManager>(
      GetInstance<ILumoAppController>()->EPrivacy()));
  auto& upload = Owner().Add<menus::SupportUpload>();
  upload.Initialize(ClientWindows(),
                    GetInstance<LocalPlugins>()->Settings().Address("support_upload"));
  DeepLinkHelper::ProcessDumpDeepLink = [&upload](const std::string&) { upload.Ask(); };
}

// There is nothing to import from an earlier edition, so the player's groups are asked for at once.
void SudokuProjectContext::StartTests() {
  Bind<services::IConfigController>(std::make_unique<services::LumoConfig>()).Initialize();
  auto& tests = *GetInstance<services::LumoAbController>();
  tests.AllTestsStarted.Add<&SudokuProjectContext::OnAllTestsStarted>(this);
  tests.Initialize();
}

void SudokuProjectContext::CreateSwitches() {
  auto& data = *GetInstance<core::IDataProvider>();
  Bind<puzzle::UnlockDifficultyController>(std::make_unique<puzzle::UnlockDifficultyController>(
      *GetInstance<services::IConfigController>(), data));
  Bind<services::AppSpecificAbTestController>(
      std::make_unique<services::AppSpecificAbTestController>(
          *GetInstance<services::LumoAbController>()));
  Bind<board::FastModeHelper>(std::make_unique<FastModeSwitch>());
}

void SudokuProjectContext::CreateAdverts() {
  using namespace services;
  const bool hasAdverts = GetInstance<LocalPlugins>()->Settings().IsSwitch("adverts", "on");
  auto ads = std::make_unique<AdsSudokuManager>(*GetInstance<core::IDataProvider>(),
                                                *GetInstance<ILumoAppController>(), hasAdverts);
  ads->Initialize();
  auto& adverts = Bind<IAdsSudokuManager>(std::move(ads));
  Bind<IAdWarningController>(std::make_unique<menus::AdWarningController>(adverts));
  Bind<IRewardedManager>(std::make_unique<menus::RewardedManager>(
      adverts, menus::RewardedManagerSettings::Load(), [](auto request) {
        core::Service<ui::IWindowsManager>().Open<menus::RewardedPopupVc>(std::move(request), true);
      }));
}

// The contracts themselves stand in for modules that this game does not have: they answer so.
void SudokuProjectContext::CreateAbsentModules() {
  const auto bind = [this]<class Module>(std::unique_ptr<Module> absent) {
    Bind<Module>(std::move(absent));
  };
  bind(std::make_unique<liveops::ISudokuAppStateListener>());
  bind(std::make_unique<math_puzzle::IMathPuzzleController>());
  bind(std::make_unique<liveops::ILiveOpsScreen>());
}

void SudokuProjectContext::CreateModules() {
  using namespace puzzle;
  using services::ILumoAppController;
  auto& app = *GetInstance<ILumoAppController>();
  auto& data = *GetInstance<core::IDataProvider>();
  auto& config = *GetInstance<services::IConfigController>();
  Bind<SessionAnalytics>(std::make_unique<SessionAnalytics>(app, *GetInstance<GlobalSettings>()));
  Bind<WinRateController>(std::make_unique<WinRateController>(WinRateStorageReduced::Load()));
  auto& sleep = Bind<SleepController>(std::make_unique<SleepController>(app, config, data));
  Bind<ISleepController>(&sleep);
  app.RemoveUserData.Add<&SudokuProjectContext::OnRemoveUserData>(this);
  app.ContactSupport.Add(this, [this] { GetInstance<services::LumoZendesk>()->ShowHelpCenter(); });
  app.SessionStateChanged.Add<&SudokuProjectContext::OnSessionStateChanged>(this);
  auto& start = Bind<StartLevelController>(std::make_unique<StartLevelController>(
      *GetInstance<services::IAdsSudokuManager>(), *GetInstance<ISaveManager>(),
      *GetInstance<CrossSceneData>(), *GetInstance<services::IAdWarningController>()));
  start.PreparingFailed.Add(this, Notice::ShowNoLevels);
  Bind<menus::CrossPromoController>(std::make_unique<menus::CrossPromoController>(config, data));
  Bind<menus::IStatisticsWindow>(std::make_unique<menus::StatisticsWindow>());
  Bind<menus::ISelectDifficultyWindow>(std::make_unique<menus::SelectDifficultyWindow>());
  Bind<menus::ITutorialProvider>(std::make_unique<menus::TutorialProvider>());
  Bind<menus::IHowToPlayWindow>(std::make_unique<menus::HowToPlayWindow>());
  Bind<menus::IWinScreen>(std::make_unique<menus::WinScreen>());
  Bind<menus::IOptionsWindow>(std::make_unique<menus::OptionsWindow>());
  Bind<menus::SystemTheme>(std::make_unique<menus::SystemTheme>());
  CreateBackend();
  auto& tabs = Bind<menus::TabBarTabsProvider>(std::make_unique<menus::TabBarTabsProvider>());
  Bind<menus::ITabBarTabsProvider>(&tabs);
  CreateDailyChallenge();
  CreateAwards();
  CreateTrends();
  auto& events = Bind<LevelEventsProvider>(std::make_unique<LevelEventsProvider>());
  Bind<DiffProgressController>(std::make_unique<DiffProgressController>(events));
  CreateStatistics();
  CreateInterruptions();
}

// A level for each day, and the calendar that they fill.
void SudokuProjectContext::CreateDailyChallenge() {
  using namespace daily_challenge;
  auto& data = *GetInstance<core::IDataProvider>();
  auto& settings = Bind<DailyChallengeSettings>(std::make_unique<DailyChallengeSettings>(
      engine::LoadSettings<DailyChallengeSettings>("settings/daily_challenge.json")
          .value_or(DailyChallengeSettings())));
  const services::OnlineSettings& online = GetInstance<services::LocalPlugins>()->Settings();
  settings.Url = online.Address("daily_challenge");
  settings.EnabledStarsProgressFeature = online.IsSwitch("month_stars", "on");
  auto& progress = Bind<DailyChallengeDataController>(
      std::make_unique<DailyChallengeDataController>(settings, data));
  progress.Restore(WonDays(*GetInstance<puzzle::DbProvider>()));
  auto& calendar = Bind<DailyChallengeCalendarDataController>(
      std::make_unique<DailyChallengeCalendarDataController>(progress));
  Bind<DailyChallengeNotificationController>(std::make_unique<DailyChallengeNotificationController>(
      *GetInstance<services::ILumoAppController>(),
      *GetInstance<services::NotificationsController>(),
      *GetInstance<ui::LocalizationController>()));

  const auto ask = [this](SudokuDcAppStateSender::ContinueQuestion question) {
    _clientWindows->Open<menus::ClientActionSheetController>(
        {.NewGameAction = std::move(question.OnNewGame),
         .ContinueAction = std::move(question.OnContinue),
         .ClosedAction = std::move(question.OnClosed)},
        true);
  };
  auto& sender = Bind<SudokuDcAppStateSender>(std::make_unique<SudokuDcAppStateSender>(
      SudokuDcAppStateSender::Services{
          *GetInstance<services::ILumoAppController>(), data, *GetInstance<puzzle::ISaveManager>(),
          *GetInstance<puzzle::LevelProviders>(), *GetInstance<puzzle::CrossSceneData>(),
          *GetInstance<puzzle::StartLevelController>()},
      ask));
  Bind<ISudokuDcAppStateSender>(&sender);
  Bind<IDailyChallengeAppStateSender>(&sender);

  auto& pictures = Bind<awards::ISpriteService>(
      std::make_unique<awards::SpriteService>(*GetInstance<core::ResourcesProvider>()));
  auto& cups =
      Bind<IDailyChallengeCupsProvider>(std::make_unique<DailyChallengeCupsProvider>(pictures));
  auto& cache =
      Bind<DailyChallengeCacheManager>(std::make_unique<DailyChallengeCacheManager>(data));
  engine::Node& node = engine::Node::Make("DailyChallengeController", &Owner());
  auto& content = node.Add<DailyChallengeResourceManager>();
  content.Initialize({settings, false, *GetInstance<services::ILumoAppController>(),
                      *GetInstance<services::LumoAbController>(), progress, cache, sender, data,
                      *GetInstance<core::IJsonProvider>(), cups});
  Bind<DailyChallengeResourceManager>(&content);

  auto& windows = *engine::Template::Named("daily_challenge/windows")
                       ->Instantiate<ui::WindowsManager>(&engine::World::Get().Persistent().Root());
  windows.Initialize(GetInstance<ui::ILocalizationListener>());
  auto& module = node.Add<DailyChallengeController>();
  module.Initialize({settings, progress, calendar, cache, sender, windows});
  Bind<IDailyChallengeController>(&module);
  auto& controller =
      Bind<ISudokuDcController>(std::make_unique<SudokuDcController>(module, sender));
  static_cast<puzzle::StatisticsProvider&>(*GetInstance<puzzle::IStatisticsProvider>())
      .Initialize(controller);
}

void SudokuProjectContext::CreateAwards() {
  using namespace awards;
  auto& months = Bind<IAwardsAdapterChallenges>(
      std::make_unique<daily_challenge::SudokuAwardsAdapterChallenges>(
          *GetInstance<daily_challenge::DailyChallengeDataController>(),
          *GetInstance<daily_challenge::DailyChallengeResourceManager>(),
          *GetInstance<daily_challenge::SudokuDcAppStateSender>(),
          *GetInstance<puzzle::DbProvider>()));
  auto& json = *GetInstance<core::IJsonProvider>();
  auto& events = Bind<SudokuAwardsAdapterEvents>(
      std::make_unique<SudokuAwardsAdapterEvents>(*GetInstance<puzzle::DbProvider>(), json));
  Bind<IAwardsAdapterEvents>(&events);
  auto settings = engine::LoadSettings<AwardsManagerSettings>("settings/awards.json")
                      .value_or(AwardsManagerSettings());
  settings.EnabledSwipes =
      GetInstance<services::LocalPlugins>()->Settings().IsSwitch("awards_swipes", "on");
  auto& manager = Bind<AwardsManager>(std::make_unique<AwardsManager>(
      AwardsManager::Setup{*GetInstance<core::IDataProvider>(), months, events,
                           [this] { _clientWindows->Open<AwardsScreen>(); }},
      std::move(settings)));
  Bind<IAwardsManager>(&manager);

  auto& packages = Bind<GraphicsPackages>(std::make_unique<GraphicsPackages>(manager));
  auto& loader = engine::Node::Make("awards", &Owner()).Add<AwardGraphicsLoader>();
  loader.Initialize({GetInstance<services::LocalPlugins>()->Settings().Address("live_ops"), manager,
                     packages, json, *GetInstance<services::ILumoAppController>(),
                     *GetInstance<services::LumoUtils>()});
  Bind<IAwardSprites>(
      std::make_unique<AwardSprites>(*GetInstance<ISpriteService>(), packages, loader));
}

// What comes between the player and his levels now and then.
void SudokuProjectContext::CreateInterruptions() {
  using namespace game_screen;
  auto& config = *GetInstance<services::IConfigController>();
  Bind<IGameInterController>(std::make_unique<GameInterController>(
      *GetInstance<services::ILumoAppController>(), config,
      *GetInstance<services::IAdsSudokuManager>(), *GetInstance<IApplicationPauseListener>(),
      *GetInstance<IApplicationFocusObserver>(), *GetInstance<puzzle::GameProfileManager>(),
      engine::LoadSettings<GameInterAnimConfig>("settings/game_inter.json")
          .value_or(GameInterAnimConfig())));
  Bind<services::IRateUsController>(std::make_unique<services::RateUsController>(
      *GetInstance<core::IDataProvider>(), config, *GetInstance<services::LumoUtils>(),
      GetInstance<services::LocalPlugins>()->Settings().Address("rate"),
      [this](services::RateUsWindowSettings question) {
        _clientWindows->Open<menus::RateUsWindowController>(std::move(question), true);
      }));
}

void SudokuProjectContext::CreateTrends() {
  using namespace stats;
  auto& settings = Bind<IUsersBeatenPercentileProvider>(
      std::make_unique<TrendsSettings>(TrendsSettings::Load()));
  auto& trends = Bind<ITrendsProviderComposite>(std::make_unique<TrendProviderComposite>(
      *GetInstance<core::IDataProvider>(), *GetInstance<puzzle::IStatisticsProvider>(),
      *GetInstance<ui::LocalizationController>(), settings));
  Bind<ITrendEventObserver>(&trends);
}

// Where the configuration wants none, the game's own short list serves the player.
void SudokuProjectContext::CreateStatistics() {
  using namespace stats;
  auto& config = *GetInstance<services::IConfigController>();
  if (puzzle::ConfigHelper::GetIntLikeBool("statistics_enabled", 0) == 1) {
    auto& data = *GetInstance<core::IDataProvider>();
    auto& levels = *GetInstance<puzzle::LevelEventsProvider>();
    auto& collector = engine::Node::Make("stats", &Owner()).Add<StatsCollector>();
    auto& manager = Bind<StatsManager>(std::make_unique<StatsManager>(
        StatsManager::InitializationData{*GetInstance<services::ILumoAppController>(), data,
                                         *GetInstance<core::IWebRequestProvider>(), config,
                                         core::ServerSettings::GetLinkObject("Stats"), collector},
        StatsSettings::Load()));
    Bind<StatsTrends>(std::make_unique<StatsTrends>(manager, data));
    Bind<StatsEventsSender>(std::make_unique<StatsEventsSender>(
        manager, levels, *GetInstance<daily_challenge::ISudokuDcController>(),
        *GetInstance<awards::IAwardsAdapterEvents>()));
    auto& sender = Bind<StatsAppStateSender>(std::make_unique<StatsAppStateSender>());
    Bind<IStatsWrapper>(std::make_unique<SudokuStatsWrapper>(
        config.GetConfigValue("statistics_silent", 0) == 1,
        config.GetConfigValue("trends_enabled", 1) == 1, sender));
    Bind<ICachedEventController>(std::make_unique<CachedEventController>(
        manager, *GetInstance<puzzle::ISaveManager>(), levels));
  } else {
    Bind<IStatsWrapper>(std::make_unique<IStatsWrapper>());
    Bind<ICachedEventController>(std::make_unique<ICachedEventController>());
  }
}

void SudokuProjectContext::CreateBackend() {
  auto& web = Owner().Add<core::WebRequestProvider>();
  web.UseGzipCompression = true;
  Bind<core::IWebRequestProvider>(&web);
}

void SudokuProjectContext::OnSessionStateChanged(services::LumoSessionState state) {
  using services::LumoSessionState;
  if (state == LumoSessionState::started || state == LumoSessionState::merged)
    services::DeepLinkHelper::ProcessDeepLinkFromBackground();
  if (state == LumoSessionState::started &&
      GetInstance<puzzle::CrossSceneData>()->IsShownCrossPromoOnStart)
    GetInstance<services::IAdsSudokuManager>()->ShowCrossPromo();
}

// Whoever asked hears that it is done when nobody holds the removal any more.
void SudokuProjectContext::OnRemoveUserData(services::UserDataRemoval) {
  GetInstance<puzzle::ISaveManager>()->ClearAllData();
  GetInstance<puzzle::UserProfileManager>()->ClearAllUserData();
  GetInstance<puzzle::GameProfileManager>()->Forget();
  if (auto* statistics = GetInstance<stats::StatsManager>()) statistics->Forget();
}

}  // namespace app
