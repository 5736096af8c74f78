/*
 * Hands the JSON work to the engine: the two providers differ only in how they write, and share
 * one reader that turns a failed parse into FormatError with the engine's message.
 */
#include "core/storage/json_provider.h"

#include "core/storage/storage_errors.h"
#include "engine/base/json.h"

namespace core {

void IJsonProvider::FromJson(std::string_view json, void* value,
                             const engine::TypeInfo& type) const {
  std::string error;
  if (!engine::FromJson(json, value, type, &error)) throw FormatError(error);
}

std::string JsonProvider::ToJson(const void* value, const engine::TypeInfo& type) const {
  return engine::ToJson(value, type, -1, engine::TypeNames::LeftOut);
}

std::string EngineJsonProvider::ToJson(const void* value, const engine::TypeInfo& type) const {
  return engine::ToJson(value, type);
}

}  // namespace core
