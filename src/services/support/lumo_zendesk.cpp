/*
 * Opens the support pages through a plug-in and keeps the number of unread answers. Parameters
 * gather in _customKeys, the player's test groups among them, and go along as JSON whenever a page
 * is shown. A count is asked for with one call and arrives later in OnMessage, which stores it and
 * raises UpdateMessagesCount; _isRequested keeps a second question back meanwhile.
 */
#include "services/support/lumo_zendesk.h"

#include "core/util/color_extensions.h"
#include "core/util/text_extensions.h"
#include "engine/base/json.h"
#include "services/ab/lumo_ab_controller.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/lumo_native_android.h"

namespace services {
namespace {

constexpr const char* AbGroupsKey = "1001";  // the field of the support desk that takes the groups

}  // namespace

using core::ToStringHexRGBA;
using engine::Color;

void ZendeskTheme::Bar::SetBackgroundColor(const Color& color) {
  backgroundColor = ToStringHexRGBA(color);
}
void ZendeskTheme::Bar::SetTintColor(const Color& color) { tintColor = ToStringHexRGBA(color); }
void ZendeskTheme::NavigationBar::SetTextColor(const Color& color) {
  textColor = ToStringHexRGBA(color);
}

std::vector<ZendeskTheme> LumoZendesk::SetupThemes() {
  constexpr Color Black{0, 0, 0, 1}, Grey{0.5f, 0.5f, 0.5f, 1};
  ZendeskTheme theme;
  // The navigation bar is a Bar too, so one loop over base pointers colours both; its text colour
  // is its own and is set after.
  for (ZendeskTheme::Bar* bar :
       std::initializer_list<ZendeskTheme::Bar*>{&theme.searchBar, &theme.navigationBar}) {
    bar->SetBackgroundColor(Black);
    bar->SetTintColor(Grey);
  }
  theme.navigationBar.SetTextColor(engine::White);
  return {theme};
}

void LumoZendesk::Initialize(LumoAbController& tests) {
  if (std::exchange(_isInitialized, true)) return;
  LumoDispatcherAndroid::RegisterListener<&LumoZendesk::OnMessage>(this);
  // The event tells only of later changes, so the present groups are taken here.
  SetAbGroups(tests.ActualGroups());
  tests.ActualGroupsUpdated.Add<&LumoZendesk::SetAbGroups>(this);
  RequestUnreadMessagesCount();
}

void LumoZendesk::SetAbGroups(const std::vector<std::string>& groups) {
  // The same key is written each time, so new groups replace the old: g1 and g2 are sent as
  // "g1,g2".
  SetCustomParameter(AbGroupsKey, core::Joined(groups, ","));
}

void LumoZendesk::Show(const char* method) {
  if (!_isInitialized) return;
  // The player may read answers on these pages, so a new count may be asked for even if the last
  // question is still open.
  _isRequested = false;
  LumoNativeAndroid::CallStatic(AndroidModule::EngineUtils, method, engine::ToJson(_customKeys));
}

void LumoZendesk::RequestUnreadMessagesCount() {
  // Before Initialize the exchange is not reached, so a call that comes too early does not block
  // later ones.
  if (!_isInitialized || std::exchange(_isRequested, true)) return;
  // The last argument is the name under which the answer comes back; OnMessage compares with the
  // same text.
  LumoNativeAndroid::CallStatic(AndroidModule::EngineUtils, "CheckTicketsInZendeskFromEngine",
                                "LumoZendesk", "OnUnreadMessagesCount");
}

void LumoZendesk::OnMessage(const std::string& name, const std::string& data) {
  if (name != "OnUnreadMessagesCount") return;
  // Cleared before the answer is looked at, so an unusable one does not block the next question.
  _isRequested = false;
  const auto count = core::ParseInteger(data);
  // Neither text that is no number nor -1 is a count. The last known one stays, and no event is
  // raised.
  if (!count || *count == -1) return;
  MessagesCount = static_cast<int>(*count);
  UpdateMessagesCount.Raise(MessagesCount);
}

}  // namespace services
