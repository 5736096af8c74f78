/*
 * Keeps the values that the configuration plug-in sends and hands them out in the kind the caller
 * asks for. Initialize starts the plug-in at once or waits for ModuleInitialized. From then on
 * OnMessage takes each EConfigReceived, renews text and values together and raises ConfigUpdated.
 * Read looks up a key and leaves the rest to Convert; where that gives false, GetConfigValue
 * returns the caller's default.
 */
#include "services/config/lumo_config.h"

#include <cmath>

#include "core/storage/storage_errors.h"
#include "core/storage/value_text.h"
#include "services/bridge/lumo_app_info.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/lumo_native_android.h"

namespace services {
namespace {

using engine::Json;
using engine::Kind;

// Text that does not fit the type gives false, not an exception; only FormatError is caught.
bool FromText(std::string_view text, void* value, const engine::TypeInfo& type) {
  try {
    core::FromValueText(text, value, type, core::JsonProvider());
    return true;
  } catch (const core::FormatError&) {
    return false;
  }
}

template <class Number>
std::string NumberText(Number number) {
  return core::ToValueText(&number, engine::TypeOf<Number>(), core::JsonProvider());
}

bool FromNumber(double number, void* value, const engine::TypeInfo& type) {
  if (type.Kind == Kind::Real) return type.SetReal(value, number), true;
  // The nearest whole number; a half goes to the even one.
  const double whole = std::nearbyint(number);
  // The bound lies just below the largest 64-bit integer, since casting a larger double is
  // undefined. NaN fails the comparison as well.
  return std::abs(whole) < 9e18 && type.SetInteger(value, static_cast<std::int64_t>(whole));
}

// A value becomes the kind that was asked for, where that makes sense: 7 and "7" are both a number.
bool Convert(const Json& json, void* value, const engine::TypeInfo& type) {
  // Must come before the check of kinds, which would turn a record away.
  if (json.As<Json::Object>()) return engine::FromJson(json, value, type);
  const bool isNumber = type.Kind == Kind::Integer || type.Kind == Kind::Real;
  if (type.Kind != Kind::Text && type.Kind != Kind::Boolean && !isNumber) return false;
  // Counts as found but writes nothing, so a text stays as it was passed in: empty, when
  // GetConfigValue asks.
  if (json.IsNull()) return type.Kind == Kind::Text;
  if (const auto* text = json.As<std::string>()) return FromText(*text, value, type);
  // For a number a flag is 1 or 0; for a text it is "True" or "False", with a capital.
  if (const auto* flag = json.As<bool>())
    return isNumber ? FromNumber(*flag, value, type)
                    : FromText(*flag ? "True" : "False", value, type);

  const auto* whole = json.As<std::int64_t>();
  const auto* real = json.As<double>();
  if (!whole && !real) return false;  // a list
  if (type.Kind == Kind::Text)
    return FromText(whole ? NumberText(*whole) : NumberText(*real), value, type);
  if (type.Kind == Kind::Boolean) {
    *static_cast<bool*>(value) = whole ? *whole != 0 : *real != 0;
    return true;
  }
  // Goes straight to the integer, as a detour through double would lose digits beyond 2^53.
  if (whole && type.Kind == Kind::Integer) return type.SetInteger(value, *whole);
  return FromNumber(whole ? static_cast<double>(*whole) : *real, value, type);
}

}  // namespace

void LumoConfig::Initialize() {
  // A second call does nothing, whether the plug-in has started or still waits for the event.
  if (IsInitialized() || LumoAppInfo::ModuleInitialized.Has<&LumoConfig::Start>(this)) return;
  if (LumoAppInfo::AllowRequests())
    Start();
  else
    LumoAppInfo::ModuleInitialized.Add<&LumoConfig::Start>(this);
}

void LumoConfig::Start() {
  LumoAppInfo::ModuleInitialized.Remove<&LumoConfig::Start>(this);
  // Listens before the plug-in starts, so that its first delivery finds a listener.
  LumoDispatcherAndroid::RegisterListener<&LumoConfig::OnMessage>(this);
  LumoNativeAndroid::CallStatic(AndroidModule::Config, "ConfigInit");
  _isInitialized = true;
}

// The values come as a text within the message. A damaged message leaves none, so that everybody
// falls back to what they bring along.
void LumoConfig::OnMessage(const std::string& name, const std::string& data) {
  if (name != "EConfigReceived") return;
  const auto message = Json::Parse(data);
  // A message that is plain null keeps the present values, yet still counts as loaded and raises
  // the event. One that can't be parsed goes on and clears them.
  if (!message || !message->IsNull()) {
    const Json* config = message ? message->Find("config") : nullptr;
    const auto* text = config ? config->As<std::string>() : nullptr;
    auto values = text ? Json::Parse(*text) : std::nullopt;
    const bool isSound = values && values->As<Json::Object>();
    // Both change together, so that the text handed out matches the values that are read.
    _text = isSound ? *text : "";
    _values = isSound ? std::move(*values) : Json();
  }
  _isLoaded = true;
  ConfigUpdated.Raise();
}

bool LumoConfig::Read(std::string_view key, void* value, const engine::TypeInfo& type) const {
  const Json* found = _values.Find(key);
  return found && Convert(*found, value, type);
}

}  // namespace services
