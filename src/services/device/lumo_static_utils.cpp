/*
 * Answers questions about the device through static calls to the LumoUtils module, with no object
 * to create or initialize first.
 */
#include "services/device/lumo_static_utils.h"

#include "services/bridge/lumo_native_android.h"

namespace services {
namespace {

template <class Result>
Result Ask(const char* method) {
  return LumoNativeAndroid::CallStatic<Result>(AndroidModule::LumoUtils, method);
}

}  // namespace

bool LumoStaticUtils::IsDarkMode() { return Ask<bool>("NativeIsDarkMode"); }
float LumoStaticUtils::GetDeviceScale() { return Ask<float>("NativeGetDeviceScale"); }
std::string LumoStaticUtils::GetLaunchParametersJson() {
  return Ask<std::string>("GetLaunchParameters");
}
engine::Json LumoStaticUtils::GetLaunchParametersDictionary() {
  // Text that does not parse becomes a default Json, so a caller sees no difference between broken
  // options and that value.
  return engine::Json::Parse(GetLaunchParametersJson()).value_or(engine::Json());
}

}  // namespace services
