#include "services/support/lumo_zendesk.h"

#include "core/util/text_extensions.h"
#include "engine/base/json.h"
#include "services/ab/lumo_ab_controller.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/lumo_native_android.h"

namespace services {
namespace {

constexpr const char* AbGroupsKey = "1001";  // the field of the support desk that takes the groups

}  // namespace

void LumoZendesk::Initialize(LumoAbController& tests) {
  if (std::exchange(_isInitialized, true)) return;
  LumoDispatcherAndroid::RegisterListener<&LumoZendesk::OnMessage>(this);
  SetAbGroups(tests.ActualGroups());
  tests.ActualGroupsUpdated.Add<&LumoZendesk::SetAbGroups>(this);
  RequestUnreadMessagesCount();
}

void LumoZendesk::SetAbGroups(const std::vector<std::string>& groups) {
  std::string all;
  for (const std::string& group : groups) all += (all.empty() ? "" : ",") + group;
  SetCustomParameter(AbGroupsKey, all);
}

void LumoZendesk::Show(const char* method) {
  if (!_isInitialized) return;
  _isRequested = false;
  LumoNativeAndroid::CallStatic(AndroidModule::EngineUtils, method, engine::ToJson(_customKeys));
}

void LumoZendesk::RequestUnreadMessagesCount() {
  if (!_isInitialized || std::exchange(_isRequested, true)) return;
  LumoNativeAndroid::CallStatic(AndroidModule::EngineUtils, "CheckTicketsInZendeskFromEngine",
                                "LumoZendesk", "OnUnreadMessagesCount");
}

void LumoZendesk::OnMessage(const std::string& name, const std::string& data) {
  if (name != "OnUnreadMessagesCount") return;
  _isRequested = false;
  const auto count = core::ParseInteger(data);
  if (!count || *count == -1) return;
  MessagesCount = static_cast<int>(*count);
  UpdateMessagesCount.Raise(MessagesCount);
}

}  // namespace services
