/*
 * Gathers compile-time constants in namespaces by use: timings, window names, text keys, remote
 * and stored settings, file names, log tags and links. There is no logic or state here; other code
 * passes these values on, as the helpers for tutorials, hints and debugging do. Being inline, a
 * constant is one object however many source files include it. Most names are plain character
 * pointers, so == between two of them compares addresses: wrap one in std::string_view to compare
 * the text.
 */
#pragma once
#include <array>
#include <string_view>

// The game's fixed names and numbers. Names are stored and sent: they stay as they are.
namespace puzzle {

namespace AnimationConstants {  // seconds
// Floats, so that sums with other floats stay in single precision. Code that counts in
// milliseconds has to multiply by 1000: 2.5 becomes 2500.
inline constexpr float PopoverShowTime = 2.5f;
inline constexpr float PopoverFadeTime = 0.2f;
inline constexpr float PauseBeforeWin = 1.0f;
inline constexpr float PauseBeforeLose = 0.5f;
}  // namespace AnimationConstants

namespace GameConstants {
inline constexpr int DefaultMaxNumber = 9;
}

// Windows, as they are named in what is sent.
namespace WindowsId {
inline constexpr const char* SplashWindow = "splash_window";
// The constant and its text often differ, here and in the next lines. Search for the text when
// tracing what was sent, and for the constant when tracing the code.
inline constexpr const char* MainMenuWindow = "start";
inline constexpr const char* SelectDifficultyWindow = "action_screen";
inline constexpr const char* GameWindow = "st_game";
inline constexpr const char* GameOverWindow = "game_over";
inline constexpr const char* WinWindow = "st_win";
inline constexpr const char* TutorialWindow = "tutorial_screen";
inline constexpr const char* OptionsWindow = "options";
inline constexpr const char* SettingsWindow = "settings";
inline constexpr const char* AboutWindow = "about";
inline constexpr const char* HowToPlay = "how_to_play";
inline constexpr const char* Help = "help";
inline constexpr const char* Messages = "messages";
inline constexpr const char* PrivacyRights = "privacy_rights";
inline constexpr const char* PauseWindow = "pause";
inline constexpr const char* WrongSolutionWindow = "wrong_solution";
inline constexpr const char* ScreenCaster = "screen_caster";
// The constant ends in d but the text in t. Only the text leaves the program, so renaming the
// constant changes nothing that is sent, while editing the text does.
inline constexpr const char* ForceQuid = "force_quit";
inline constexpr const char* LiveOpsScreen = "liveops_screen";
inline constexpr const char* TournamentsScreen = "tournament_screen";
inline constexpr const char* AwardsScreen = "awards_screen";
inline constexpr const char* CrossPromoPopup = "cross_promo_killer";
inline constexpr const char* UnlockDifficultyPopup = "unlock_difficulty_popup";
inline constexpr const char* DiffProgressPopup = "diff_progress_popup";
inline constexpr const char* Statistics = "statistics";
inline constexpr const char* StatisticsFilter = "statistics_filter";
inline constexpr const char* StatisticsReset = "statistics_reset";
inline constexpr const char* DataTransfer = "data_transfer_popup";
inline constexpr const char* UploadFileWindow = "upload_file_popup";
inline constexpr const char* UploadQuestion = "upload_question_popup";
inline constexpr const char* NoInternetPopup = "no_internet_popup";
inline constexpr const char* AdWarning = "ad_warning_screen";
inline constexpr const char* FastModePopup = "fast_mode_popup";
inline constexpr const char* LiveOpsWindow = "";
inline constexpr const char* MathPuzzleWindow = "math_start";
}  // namespace WindowsId

namespace LocalizationConstants {
// These two are only the beginnings of keys. The closing underscore belongs to them, so whatever
// is appended must not bring another.
inline constexpr const char* LiveOpsDescriptionPrefix = "liveops_awards_events_";
inline constexpr const char* LiveOpsEventNamePrefix = "liveops_game_screen_";
inline constexpr const char* SecretLevelKey = "um_tg_secret_level";
// Title and text of one popup: the two keys differ only in their last word, so they are easily
// swapped.
inline constexpr const char* AlertNoInternetPlayableTitleKey = "um_no_internet_popup_title";
inline constexpr const char* AlertNoInternetKey = "um_no_internet_popup_text";
inline constexpr const char* AlertButtonKey = "common_ok";
// Words of praise; one is picked at random.
inline constexpr std::array PossibleMessageTextKeys{
    "gamescreen_awesome",     "gamescreen_well_done",   "gamescreen_way_to_go",
    "gamescreen_cool",        "gamescreen_genius",      "game_screen_super",
    "game_screen_terrific",   "game_screen_perfect",    "game_screen_fantastic",
    "game_screen_incredible", "game_screen_keep_going", "game_screen_nice_work"};
}  // namespace LocalizationConstants

// Keys of the remote configuration, with some defaults.
namespace ExtendedParams {
// The key and its fallback are separate constants. Nothing ties them together, so a caller has to
// pass the matching pair itself.
inline constexpr const char* MainMenuTimeout = "main_menu_timeout";
inline constexpr int MainMenuTimeoutDefault = 900;
inline constexpr int InterstitialStartLevelDefault = 2;
inline constexpr const char* IsCheckCellsEnabled =
    "\u0441hec_cells_sum_enable";  // begins with a Cyrillic letter, and is matched so
inline constexpr const char* CrossPromoEnabled = "cross_promo_killer_enabled";
inline constexpr const char* CrossPromoIntervalSeconds = "cross_promo_killer_seconds";
inline constexpr const char* StartMessage = "start_message";
// TutorialUtil compares this value with 1 and keeps the answer until the program ends.
inline constexpr const char* AnimatedTutorial = "anitutor_enable";
// SmartHintSwitches reads this on each call, and only the value 1 turns the hints on.
inline constexpr const char* SmartHints = "smart_hints";
inline constexpr const char* NewGameInterAnimation = "gsinter_new_animation_enable";
inline constexpr const char* StatsEnabled = "statistics_enabled";
inline constexpr const char* StatSilent = "statistics_silent";
inline constexpr const char* TrendEnabled = "trends_enabled";
}  // namespace ExtendedParams

// Keys of the stored preferences.
namespace PrefsConsts {
// Changing one of these texts cuts the game off from what players have already stored: the old
// value stays under the old key, and a reader gets its default instead. Upper and lower case count
// too, and the styles are mixed, so copy a key rather than retype it.
inline constexpr const char* InstallDateKey = "install_date";
inline constexpr const char* SyncThemeSwitch = "SyncThemeSwitch";
inline constexpr const char* Theme = "Theme";
inline constexpr const char* Settings = "Settings";
inline constexpr const char* StatisticsPeriod = "StatisticsPeriod";
inline constexpr const char* IsQpkForDcSaved = "IsQpkForDcSaved";
// Daily challenges, events and secret levels each have their own key, so their records of used
// levels don't overwrite one another.
inline constexpr const char* DcLevelUsedKey = "dailyChallengeLevelProviderLevelsUsed";
inline constexpr const char* LiveOpsLevelUsedKey = "liveopsLevelProviderLevelsUsed";
inline constexpr const char* SecretLevelUsedKey = "secretLevelProviderLevelsUsed";
inline constexpr const char* IsZendeskMyTicketsButtonActiveKey = "IsZendeskMyTicketsButtonActive";
// What an import from an earlier edition still has to bring: 0; 1 when there is nothing more.
inline constexpr const char* MainMigrationState = "MainMigrationState";
// The parts of the import have separate keys, so the state of one can change without touching the
// others.
inline constexpr const char* DailyChallengeMigrationState = "DailyChallenge_MigrationState";
inline constexpr const char* LiveopsMigrationState = "Liveops_MigrationState";
inline constexpr const char* AwardsMigrationState = "Awards_MigrationState";
inline constexpr const char* AwardsChallengesMigrationState = "AwardsChallenges_MigrationState";
inline constexpr const char* MigrationAwardsIosFixKey = "awards_migrate_ios_fixed";
// DebugUtils::IsDebug reads this as a bool and falls back to its caller's value.
inline constexpr const char* LevelDebugInfoKey = "LevelDebugInfo";
inline constexpr const char* SelectDebugKey = "SelectDifficultyDebug";
inline constexpr const char* SmartHintDebugKey = "SmartHintDbg";
inline constexpr const char* DebugOptionsKey = "DbgOption";
inline constexpr const char* IsStatsModuleDebugKey = "IsStatsModuleDebug";
// Not the same text as the remote key for statistics, "statistics_enabled". One names a stored
// preference and the other a configured value, so they can't stand in for each other.
inline constexpr const char* StatsEnabledKey = "StatsEnabled";
inline constexpr const char* IsStatsSilentKey = "IsStatsSilent";
inline constexpr const char* StatsTrendEnabledKey = "StatsTrendEnabled";
}  // namespace PrefsConsts

namespace DbConstants {
// Three different file names, so the current database, the earlier one and its backup can lie in
// the same folder.
inline constexpr const char* DbEngineName = "db.sqlite";
inline constexpr const char* DbNativeName = "sudoku.db";         // the earlier edition's
inline constexpr const char* BackupDbName = "sudoku_backup.db";  // the same after the import
// What that edition has left beside its games.
inline constexpr const char* EarlierSettings[] = {
    "com.orvane.cagegrid.free_preferences.xml",
    "com.orvane.cagegrid.free_game_data.xml",
    "com.orvane.cagegrid.free_android_analytics_data.xml",
    "com.orvane.cagegrid.free_ui_navigator.xml",
    "com.orvane.cagegrid.free_what_is_new_data.xml",
    "live_ops_segment_settings.xml",
    "start_message_settings.xml",
    "com.orvane.cagegrid.free.v2.kvstore.xml"};
}  // namespace DbConstants

namespace DebugConstants {  // log tags
// The brackets are part of the tag, so a search of the log for the whole tag skips lines that
// merely contain the word.
inline constexpr const char* MigrationTag = "[Migration]";
inline constexpr const char* TrendsTag = "[Trends]";
inline constexpr const char* InstallDateTag = "[InstallDate]";
}  // namespace DebugConstants

namespace ModuleConstants {
// A text, not a number: compared letter by letter, "3.13.3" would come before "3.9.0". Split it
// into its parts before ordering versions.
inline constexpr const char* Version = "3.13.3";
namespace Ads {
inline constexpr const char* DeepLinkUniversal = "orvanecagegrid://universal";
inline constexpr const char* DeepLinkLiveOps = "orvanecagegrid://liveops";
inline constexpr const char* DeepLinkTournaments = "orvanegrid://tournaments";
}  // namespace Ads
}  // namespace ModuleConstants

namespace CrossPromoConstants {
// An application id without a scheme, despite the constant's name, so it can't be opened as a link
// just as it is. The same id begins several of the file names in EarlierSettings.
inline constexpr const char* KillerAppUrl = "com.orvane.cagegrid.free";
}

}  // namespace puzzle
