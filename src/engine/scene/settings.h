#pragma once
#include <optional>
#include <string>

#include "engine/base/type_info.h"

namespace engine {

// Reads a settings file of the assets ("settings/score.json") into a record. Nothing, and one clear
// line in the log, when it is missing or does not fit. A name that the record does not have is a
// misfit too: somebody has mistyped it.
template <class T>
std::optional<T> LoadSettings(const std::string& name);
bool LoadSettings(const std::string& name, void* record, const TypeInfo& type);

// ------------------------------------------------------------------------------------------------

template <class T>
std::optional<T> LoadSettings(const std::string& name) {
  std::optional<T> record(std::in_place);
  if (!LoadSettings(name, &*record, TypeOf<T>())) record.reset();
  return record;
}

}  // namespace engine
