/*
 * Turns the player's groups into answers for the game. Answers that draw on several tests, or are
 * asked by others, go through Cached, which keeps them until the group controller reports a
 * change. Finding an answer may itself fetch a group and so clear the cache midway.
 */
#include "services/ab/app_specific_ab_test_controller.h"

#include "core/util/screen_utils.h"

namespace services {

AppSpecificAbTestController::AppSpecificAbTestController(LumoAbController& tests) : _tests(tests) {
  _tests.ActualGroupsUpdated.Add<&AppSpecificAbTestController::ResetCache>(this);
}

// Answering may ask for a group for the first time, which empties the cache: so it is stored after
// that.
bool AppSpecificAbTestController::Cached(const std::string& key,
                                         const std::function<bool()>& answer) {
  const auto known = _cache.find(key);
  if (known != _cache.end()) return known->second;
  const bool is = answer();
  return _cache[key] = is;
}

bool AppSpecificAbTestController::IsOldFromNative() {
  // True for everyone outside ab_engine_old_on, so also for a player in no group.
  return Cached("IsOldFromNative", [this] { return !Is(ab_engine_old::ab_engine_old_on); });
}

bool AppSpecificAbTestController::IsOldTestsOut() {
  return Cached("IsOldTestsOut", [this] {
    // The empty parentheses give the first member of each enumeration, which GetGroup also returns
    // for an empty or unknown group. All seven tests must be at it.
    return Is(ab_native_engine()) && Is(ab_native_engine_v3_new()) &&
           Is(ab_native_engine_v4_new()) && Is(ab_native_engine_old()) &&
           Is(ab_native_engine2_old()) && Is(ab_native_engine3_old()) &&
           Is(ab_native_engine_v5_new());
  });
}

bool AppSpecificAbTestController::IsNewUser() {
  // Tablets follow their own rule, asked before the cache, so a phone's stored answer is not used
  // for them.
  if (core::ScreenUtils::IsTablet()) return IsOldFromNative();
  return Cached("IsNewUser", [this] {
    return Is(ab_native_engine_v3_new::ab_native_engine_v3_new_as2) ||
           Is(ab_native_engine_v4_new::ab_native_engine_v4_new_as2) ||
           Is(ab_native_engine_v5_new::ab_native_engine_v5_new_on) ||
           Is(ab_native_engine_v3_new::ab_native_engine_v3_new_as1) ||
           Is(ab_native_engine_v4_new::ab_native_engine_v4_new_as1) || IsOldTestsOut();
  });
}

int AppSpecificAbTestController::DiffProgressType() const {
  // The member's position counts: stars1 is 2 and gives 1, games is 4 and gives 3, while out (0)
  // and off (1) both give 0.
  const int group = static_cast<int>(_tests.GetGroup<ab_diffprogress_new>());
  return group >= 2 ? group - 1 : 0;
}

}  // namespace services
