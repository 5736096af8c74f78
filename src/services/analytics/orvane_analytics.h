#pragma once
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/json.h"

namespace services {

// An event of the game's analytics, written as it is built:
//
//   OrvaneAnalytics::Create("g_screen").AddParam("screen", "settings").AddParam("count", 3).Send();
//
// Numbers and flags stand plain in its JSON, everything else between quotes; enumerations by name.
class OrvaneAnalytics {
 public:
  static OrvaneAnalytics Create(std::string eventId) { return OrvaneAnalytics(std::move(eventId)); }
  template <class Enum>
  requires std::is_enum_v<Enum>
  static OrvaneAnalytics Create(Enum eventId) { return OrvaneAnalytics(engine::EnumName(eventId)); }

  template <class T>
  OrvaneAnalytics& AddParam(std::string_view key, const T& value) {
    if constexpr (std::is_enum_v<T>)
      return AddText(key, engine::EnumName(value));
    else if constexpr (std::is_arithmetic_v<T>)
      return AddPlain(key, &value, engine::TypeOf<T>());
    else
      return AddText(key, value);
  }
  // JSON as it stands; nothing when it is empty.
  OrvaneAnalytics& AddJson(std::string_view key, std::string_view json);
  // A text without its quotes, tabs and line ends.
  OrvaneAnalytics& AddParamWithValidation(std::string_view key, std::string_view value);

  // With the parameters of consent, those of the event stay behind.
  void Send(bool withConsentParams = false);

  // One parameter by these rules, and a dictionary of them: empty when there are none.
  template <class T>
  static std::string FormatValue(std::string_view key, const T& value, bool isCommaRequired) {
    return (isCommaRequired ? "," : "") + Create("").AddParam(key, value)._json.substr(1);
  }
  using Dictionary = engine::OrderedMap<std::string, engine::Json>;
  static std::string DictionaryToJson(const Dictionary& arguments);

  // The same for values that stand in a dictionary, and for JSON that is ready.
  static void SendEvent(const std::string& eventId, const Dictionary& arguments);
  static void SendEvent(const std::string& eventId, const std::string& json,
                        bool withConsentParams = false);

  // Stands in every event from now on.
  static void SetCommonParam(const std::string& key, const std::string& value);
  static void RemoveCommonParam(const std::string& key);
  // Go into the next crash report.
  static void SetFirebaseCustomValue(const std::string& key, const std::string& value);
  static void LogToFirebase(const std::string& log);

 private:
  explicit OrvaneAnalytics(std::string eventId) : _eventId(std::move(eventId)) {}
  OrvaneAnalytics& AddAny(std::string_view key, const engine::Json& value);
  OrvaneAnalytics& AddText(std::string_view key, std::string_view value);
  OrvaneAnalytics& AddPlain(std::string_view key, const void* value, const engine::TypeInfo& type);

  std::string _eventId;
  std::string _json = "{";
};

}  // namespace services
