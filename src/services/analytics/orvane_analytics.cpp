/*
 * Builds the JSON of one analytics event piece by piece and hands it to the Android plug-ins. The
 * Add methods all end in AddJson, which puts a key and a ready value behind an opening brace; the
 * closing brace goes only onto a copy, in Send and DictionaryToJson. Dictionaries pass through
 * AddAny to the same methods, so events built either way follow the same quoting and escaping.
 */
#include "services/analytics/orvane_analytics.h"

#include "core/storage/value_text.h"
#include "core/util/text_extensions.h"
#include "services/bridge/lumo_native_android.h"

namespace services {
namespace {

std::string Escaped(std::string_view text) {
  constexpr std::string_view Special = "\t\n\r\"\\", Letters = "tnr\"\\";
  std::string escaped;
  for (const char c : text) {
    // The two strings run in parallel: a line end is found at 1 and Letters[1] is n, so it becomes
    // a backslash and an n.
    const auto index = Special.find(c);
    if (index == Special.npos)
      escaped += c;
    else
      escaped.append(1, '\\').append(1, Letters[index]);
  }
  return escaped;
}

}  // namespace

OrvaneAnalytics& OrvaneAnalytics::AddJson(std::string_view key, std::string_view json) {
  if (json.empty()) return *this;
  // The text starts as a lone brace, so a size above 1 means that a parameter is already there and
  // a comma must follow it.
  if (_json.size() > 1) _json += ',';
  _json.append("\"").append(key).append("\":").append(json);
  return *this;
}

OrvaneAnalytics& OrvaneAnalytics::AddText(std::string_view key, std::string_view value) {
  // The quotes make even an empty text two characters long, so AddJson keeps its key.
  return AddJson(key, "\"" + Escaped(value) + "\"");
}

OrvaneAnalytics& OrvaneAnalytics::AddPlain(std::string_view key, const void* value,
                                           const engine::TypeInfo& type) {
  // Lower case matters for flags, since JSON knows true and false only in that form.
  return AddJson(key, core::ToLower(core::ToValueText(value, type, core::JsonProvider())));
}

OrvaneAnalytics& OrvaneAnalytics::AddParamWithValidation(std::string_view key,
                                                         std::string_view value) {
  std::string valid(value);
  // A backslash stays here and is escaped by AddText.
  std::erase_if(valid, [](char c) {
    return std::string_view("\t\n\f\r\"").find(c) != std::string_view::npos;
  });
  return AddText(key, valid);
}

OrvaneAnalytics& OrvaneAnalytics::AddAny(std::string_view key, const engine::Json& value) {
  return std::visit(
      [&]<class T>(const T& held) -> OrvaneAnalytics& {
        // Null becomes an empty text, and a list or an object becomes a quoted one: [1] is sent as
        // "[1]".
        if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>)
          return AddParam(key, held);
        else
          return AddText(key, value.IsNull() ? "" : value.ToText());
      },
      value.Value);
}

void OrvaneAnalytics::Send(bool withConsentParams) {
  SendEvent(_eventId, _json + "}", withConsentParams);
}

std::string OrvaneAnalytics::DictionaryToJson(const Dictionary& arguments) {
  OrvaneAnalytics all("");
  for (const auto& [key, value] : arguments) all.AddAny(key, value);
  return all._json.size() > 1 ? all._json + "}" : "";
}

void OrvaneAnalytics::SendEvent(const std::string& eventId, const Dictionary& arguments) {
  const std::string json = DictionaryToJson(arguments);
  // The plug-in gets an object even when the dictionary is empty.
  SendEvent(eventId, json.empty() ? "{}" : json);
}

// Without a plug-in for them, events go nowhere.
void OrvaneAnalytics::SendEvent(const std::string& eventId, const std::string& json,
                                bool withConsentParams) {
  // The analytics plug-in must be there even for an event that goes to the consent plug-in.
  if (!LumoNativeAndroid::Has(AndroidModule::Analytics)) return;
  if (withConsentParams)
    LumoNativeAndroid::CallStatic(AndroidModule::Consent, "SendEventWithConsentParams", eventId);
  else
    LumoNativeAndroid::CallStatic(AndroidModule::Analytics, "AnalyticsSendEvent", eventId, json);
}

void OrvaneAnalytics::SetCommonParam(const std::string& key, const std::string& value) {
  if (LumoNativeAndroid::Has(AndroidModule::Analytics))
    LumoNativeAndroid::CallStatic(AndroidModule::Analytics, "AnalyticsSetProperty", key, value);
}
void OrvaneAnalytics::RemoveCommonParam(const std::string& key) {
  LumoNativeAndroid::CallStatic(AndroidModule::Analytics, "AnalyticsRemoveProperty", key);
}
void OrvaneAnalytics::SetFirebaseCustomValue(const std::string& key, const std::string& value) {
  LumoNativeAndroid::CallStatic(AndroidModule::Crashlytics, "SetFirebaseCustomValue", key, value);
}
void OrvaneAnalytics::LogToFirebase(const std::string& log) {
  LumoNativeAndroid::CallStatic(AndroidModule::Crashlytics, "LogToFirebase", log);
}

}  // namespace services
