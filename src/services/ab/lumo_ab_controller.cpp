/*
 * Keeps the player's group for each test as the native side reports it. Initialize leads to Start,
 * at once or when the module is ready; Start lets the subclass add tests, listens, and then asks
 * for the groups. The first message opens GetGroup to callers, and later ones only update groups
 * and raise their events.
 */
#include "services/ab/lumo_ab_controller.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "services/bridge/lumo_app_info.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/lumo_native_android.h"

namespace services {

void LumoAbController::Initialize() {
  if (std::exchange(_isInitialized, true)) return;
  if (LumoAppInfo::AllowRequests())
    Start();
  else
    LumoAppInfo::ModuleInitialized.Add<&LumoAbController::Start>(this);
}

void LumoAbController::Start() {
  // Unsubscribes, so that a later ModuleInitialized does not register the listener a second time.
  LumoAppInfo::ModuleInitialized.Remove<&LumoAbController::Start>(this);
  OnInitialize();
  // Listens before the request goes out, so that the reply can't be missed.
  LumoDispatcherAndroid::RegisterListener<&LumoAbController::OnMessage>(this);
  if (LumoDispatcherAndroid::IsModuleAtLeast("3.16"))
    LumoNativeAndroid::CallStatic(AndroidModule::Ab, "AbTestInit");
  else
    LumoNativeAndroid::CallStatic(AndroidModule::Ab, "AbTestInit", "{\"logs\":False}");
}

// The game waits for the first message, so even a damaged one starts the tests: then all groups are
// empty.
void LumoAbController::OnMessage(const std::string& name, const std::string& data) {
  if (name != "EABTestUpdated") return;
  using Groups = engine::OrderedMap<std::string, std::string>;
  const auto groups = engine::FromJson<Groups>(data);
  if (!groups) engine::LogError("[ab] can't read the groups: " + data);
  for (const auto& [test, group] : groups.value_or(Groups())) SetGroup(test, group);

  // Only registered tests without an entry become empty; a test that a later message leaves out
  // keeps its group.
  for (auto test = _tests.rbegin(); test != _tests.rend(); ++test)
    if (!_groups.Contains(*test)) SetGroup(*test, "");
  // The flag is set before the event, so its listeners may call GetGroup. During the first
  // message's SetGroup calls it is still false, and GetGroup throws.
  if (std::exchange(_isAllTestsStarted, true)) return;
  OnAllTestsStarted();
  AllTestsStarted.Raise();
}

void LumoAbController::SetGroup(const std::string& testName, const std::string& group) {
  _groups[testName] = group;
  GroupUpdated.Raise(testName, group);
  // Raised for each test, so a message with three groups sends the list at least three times.
  ActualGroupsUpdated.Raise(ActualGroups());
}

std::string LumoAbController::GetGroup(const std::string& testName) {
  if (!_isAllTestsStarted) throw LumoAbInitializationException();
  if (const std::string* group = _groups.Find(testName)) return *group;
  const auto group =
      LumoNativeAndroid::CallStatic<std::string>(AndroidModule::Ab, "GetAbTestGroup", testName);
  // An empty reply is not stored, so the next call asks the native side again.
  if (!group.empty()) {
    _groups[testName] = group;
    ActualGroupsUpdated.Raise(ActualGroups());
  }
  return group;
}

std::vector<std::string> LumoAbController::ActualGroups() const {
  std::vector<std::string> groups;
  for (const auto& [test, group] : _groups)
    if (!group.empty()) groups.push_back(group);
  return groups;
}

}  // namespace services
