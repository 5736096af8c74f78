/*
 * Tells missing values from damaged ones by turning a reader's exceptions into Stored::Damaged,
 * and moves damaged records to another key.
 */
#include "core/storage/data_provider.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

namespace core {

Stored ReadStored(std::string_view name, const std::function<bool()>& read) {
  try {
    return read() ? Stored::Value : Stored::Nothing;
  } catch (const std::exception& error) {
    engine::LogError("Failed to deserialize. Reason: " + std::string(error.what()) + " (" +
                     std::string(name) + ")");
    return Stored::Damaged;
  }
}

void IDataProvider::SetAside(std::string_view key) {
  // The copy must come before Delete, which removes its source.
  SetValue(std::string(key) + ".damaged", GetValue<std::string>(key));
  Delete(key);
  engine::HasFoundDamage = true;
}

}  // namespace core
