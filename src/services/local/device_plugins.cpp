/*
 * Answers the game's device calls from the desktop's system information, the preferences and the
 * log. Structured answers are returned as JSON text, and outcomes that the game listens for are
 * sent with Reply from within the handler. Support, rating and small games open addresses in the
 * system; only support falls back on the game's own pages when it has none.
 */
#include "services/local/device_plugins.h"

#include "core/container/project_context.h"
#include "core/util/application_utils.h"
#include "core/util/text_extensions.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/device/device_profile.h"
#include "engine/device/folders.h"
#include "engine/device/preferences.h"
#include "engine/device/system.h"
#include "menus/contract/i_support_pages.h"
#include "services/bridge/state_message.h"

namespace services {
namespace {

using engine::Json;
namespace system_info = engine::system_info;

// Since 1970, in milliseconds.
std::int64_t InstallDate() {
  auto& preferences = engine::Preferences::Get();
  constexpr const char* Key = "LumoUtilsPlugin.InstallDate";
  // The creation time of the player's folder is taken once, turned from seconds into milliseconds
  // and stored. Later calls return the stored value, even if the folder's own time has changed.
  if (!preferences.Has(Key))
    preferences.SetInteger(
        Key, system_info::CreationTime(engine::Folders::Get().Persistent).UnixSeconds() * 1000);
  return preferences.GetInteger(Key);
}

// "pt-BR" -> {"Code":"pt","Country":"BR"}
std::string Languages() {
  Json::Array languages;
  for (const std::string& name : system_info::PreferredLanguages()) {
    // A name without a dash gets its length here instead of npos, so "pt" is all code and has an
    // empty country. Only the first dash splits.
    const auto dash = std::min(name.find('-'), name.size());
    languages.push_back(Json(
        Json::Object{{"Code", {name.substr(0, dash)}},
                     {"Country", {dash < name.size() ? name.substr(dash + 1) : std::string()}}}));
  }
  return Json(Json::Object{{"Languages", {std::move(languages)}}}).ToText();
}

}  // namespace

LumoUtilsPlugin::LumoUtilsPlugin() {
  On("GetInstallDate", &InstallDate);
  On("GetPreferredLanguages", &Languages);
  On("GetPreferredLanguagesObsolete",
     [] { return core::Joined(system_info::PreferredLanguages(), ","); });
  // A desktop that gives no answer counts as light.
  On("NativeIsDarkMode", [] { return system_info::IsDesktopDark().value_or(false); });
  On("NativeGetDeviceScale", [] { return engine::DeviceProfile::Current().PixelsPerUnit; });
  // Read at each call, so the parameters may also be set after the plug-in is made.
  On("GetLaunchParameters", [] { return LaunchParameters; });
  On("SetStatusBarStyle", [](bool) {});  // a window has no such bar
  // The desktop asks nobody; who wants no reminders tells it so.
  On("RequestNotificationPermission", [] {
    Reply("EPermissionRequestResult",
          R"({"permission":"android.permission.POST_NOTIFICATIONS","result":true})");
  });
}

StabilityPlugin::StabilityPlugin() {
  On("GetAvailableDiskMemoryBytes",
     [] { return system_info::FreeDiskBytes(engine::Folders::Get().Persistent); });
}

SudokuUtilsPlugin::SudokuUtilsPlugin() {
  On("GetMemoryParams", [] {
    // The system counts in megabytes and the answer in bytes: the threshold is 200 * 1048576 =
    // 209715200. Just that much is not yet low, a megabyte less is. The 64-bit type keeps the
    // products from overflowing from 2048 megabytes on.
    constexpr std::int64_t Megabyte = 1 << 20, Threshold = 200 * Megabyte;
    const std::int64_t available = system_info::AvailableMemoryMegabytes() * Megabyte;
    return Json(Json::Object{{"available", {available}},
                             {"total", {system_info::TotalMemoryMegabytes() * Megabyte}},
                             {"threshold", {Threshold}},
                             {"isLowMemory", {available < Threshold}}})
        .ToText();
  });
}

EngineUtilsPlugin::EngineUtilsPlugin(const OnlineSettings& settings) {
  constexpr const char* ReadKey = "EngineUtilsPlugin.ReadMessages";
  const std::string page = settings.Page("support");
  // Only a reference here, but the handler that captures it by value gets a copy of the whole
  // list.
  const std::vector<std::string>& messages = settings.Messages;
  On("ShowHelpCenter", [page](const std::string&) {
    if (page.empty())
      core::Service<menus::ISupportPages>().ShowHelpCenter();
    else
      engine::OpenAddress(page);
  });
  On("ShowUserTickets", [page, messages](const std::string&) {
    // Opening the tickets marks all messages as read by storing their number, also when the page
    // opens in the browser.
    engine::Preferences::Get().SetInteger(ReadKey, std::ssize(messages));
    if (page.empty())
      core::Service<menus::ISupportPages>().ShowUserTickets(messages);
    else
      engine::OpenAddress(page);
  });
  // The caller names the reply that it wants the number of unread messages under.
  On("CheckTicketsInZendeskFromEngine",
     [count = std::ssize(messages)](const std::string&, const std::string& method) {
       const auto read = engine::Preferences::Get().GetInteger(ReadKey);
       // With 5 messages and 3 read the reply is "2". If the list has become shorter than the
       // stored number, the reply stays at "0".
       Reply(method, std::to_string(std::max<std::int64_t>(0, count - read)));
     });
  // Needs at least one preferred language, since front() of an empty list is undefined.
  On("GetLocale", [] { return system_info::PreferredLanguages().front(); });
  // Taking the link empties it, so a link is handed out once.
  On("GetDeepLink", [] { return std::exchange(DeepLink, ""); });
  On("IsAppInstalled", [](const std::string&) { return false; });
  // The return type is spelled out because a body that only throws would make it void.
  On("OpenApp", [](const std::string&) -> bool { throw PluginError("there are no apps here"); });
}

RateDialogPlugin::RateDialogPlugin(const OnlineSettings& settings) {
  On("RateInit", [] {});
  On("RateDialogShow", [url = settings.Address("rate")](const std::string&) {
    // False means that no page was opened, and then no state is sent either. Otherwise both states
    // follow at once, without waiting for the player.
    if (url.empty() || !engine::OpenAddress(url)) return false;
    Reply("ERDialogStateChanged", SimpleStateMessage::Of("shown"));
    Reply("ERDialogStateChanged", SimpleStateMessage::Of("closed"));
    return true;
  });
}

MiniGamesPlugin::MiniGamesPlugin() {
  On("MiniGamesInit", [] {});
  On("MiniGameShow",
     [](const std::string& url, const std::string&, const std::string&, const std::string&) {
       // The state goes between the quotes as it is, so it must be a plain word that needs no
       // escaping. Mistakes and time are 0 in every message.
       const auto tell = [](const std::string& state) {
         Reply("EMiniGameCallback", R"({"State":")" + state + R"(","Mistakes":0,"Time_1s":0})");
       };
       // An address that can't be opened is told as a missing connection, and neither "started"
       // nor "closed" follows.
       if (!engine::OpenAddress(url)) return tell("no_connection");
       tell("started");
       tell("closed");  // the browser does not say when it is
     });
}

// Reports become ordinary log lines, and so reach the ring that CrashFile writes out once it is
// watching.
CrashlyticsPlugin::CrashlyticsPlugin() {
  // The calls stand in the text, too.
  On("LogEngineException", [](const std::string& text, const std::string& /*frames*/) {
    engine::LogInfo("reported: " + text);
  });
  On("LogToFirebase", [](const std::string& log) { engine::LogInfo(log); });
  On("SetFirebaseCustomValue",
     [](const std::string& key, const std::string& value) { engine::LogInfo(key + ": " + value); });
}

}  // namespace services
