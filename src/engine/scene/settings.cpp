/*
 * Fills a record from a JSON file in the assets, guided by the record's type description. FromJson
 * does the filling; a second walk over the same JSON then looks for names that the record lacks.
 * Whatever goes wrong ends as one message that begins with the file's name.
 */
#include "engine/scene/settings.h"

#include "engine/base/files.h"
#include "engine/base/game_file.h"
#include "engine/base/json.h"
#include "engine/device/folders.h"

namespace engine {
namespace {

const TypeInfo* FieldType(const TypeInfo& type, std::string_view name) {
  for (const FieldInfo& field : type.Fields)
    if (field.Name == name) return &field.Type();
  // A type's own fields come before those of its base, up the whole chain.
  return type.Base ? FieldType(*type.Base, name) : nullptr;
}

// The record that a pointer's text describes: it may name one derived from the pointer's own.
const TypeInfo& PointedType(const Json& json, const TypeInfo& pointer) {
  // Without "$type", or when it is no text or names no known type, the pointer's declared element
  // type applies.
  const Json* name = json.Find("$type");
  const auto* text = name ? name->As<std::string>() : nullptr;
  const TypeInfo* type = text ? FindType(*text) : nullptr;
  return type ? *type : pointer.Element();
}

// Complains about the first name that a record does not have; empty when it has them all.
std::string FindUnknownName(const Json& json, const TypeInfo& type) {
  if (type.Kind == Kind::Optional) return FindUnknownName(json, type.Element());
  if (type.Kind == Kind::Pointer) return FindUnknownName(json, PointedType(json, type));
  if (type.Kind == Kind::Literal) return {};  // free JSON may hold any
  std::string unknown;
  if (const auto* items = json.As<Json::Array>()) {
    for (const Json& item : *items)
      if (unknown = FindUnknownName(item, type.Element()); !unknown.empty()) break;
  } else if (const auto* members = json.As<Json::Object>()) {
    for (const auto& [name, value] : *members) {
      if (name == "$type") continue;
      // A map's keys are free, so only its values are checked.
      const TypeInfo* member = type.Kind == Kind::Map ? &type.Element() : FieldType(type, name);
      if (!member) return std::string(type.Name) + " has no field '" + name + "'";
      if (unknown = FindUnknownName(value, *member); !unknown.empty()) break;
    }
  }
  return unknown;
}

}  // namespace

bool LoadSettings(const std::string& name, void* record, const TypeInfo& type) {
  const auto text = ReadText(Folders::Get().Assets / name);
  // Stands when there is no text, as Parse is then not called.
  std::string error = "is missing";
  const std::optional<Json> json = text ? Json::Parse(*text, &error) : std::nullopt;
  if (json && FromJson(*json, record, type, &error)) {
    // The record is already filled here, so after a false its contents are not to be used.
    error = FindUnknownName(*json, type);
    if (error.empty()) return true;
  }
  ReportBrokenGameFile(name + ": " + error);
  return false;
}

}  // namespace engine
