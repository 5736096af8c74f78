#pragma once
#include "core/storage/data_provider.h"
#include "core/storage/json_provider.h"
#include "engine/device/preferences.h"

namespace core {

// Keeps every value as one text among the game's preferences. Written to the disk with them.
class PrefsDataProvider : public IDataProvider {
 public:
  explicit PrefsDataProvider(const IJsonProvider* jsonProvider,
                             engine::Preferences& preferences = engine::Preferences::Get());

  void Delete(std::string_view key) override;
  // Also the preferences that others wrote.
  void DeleteAll() override;
  bool HasKey(std::string_view key) const override;
  void ForceSave() override;

  void WriteValue(std::string_view key, const void* value, const engine::TypeInfo& type) override;
  bool ReadValue(std::string_view key, void* value, const engine::TypeInfo& type) const override;

 private:
  const IJsonProvider* _jsonProvider;
  engine::Preferences& _preferences;
};

}  // namespace core
