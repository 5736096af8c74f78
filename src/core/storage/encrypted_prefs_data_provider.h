#pragma once
#include "core/storage/crypto_provider.h"
#include "core/storage/data_provider.h"
#include "core/storage/json_provider.h"
#include "engine/device/preferences.h"

namespace core {

// Keeps every value among the game's preferences, its name and its text encrypted. Providers with
// the same password and salt find each other's values.
class EncryptedPrefsDataProvider : public IDataProvider {
 public:
  EncryptedPrefsDataProvider(const IJsonProvider* jsonProvider,
                             const ICryptoProvider* cryptoProvider,
                             engine::Preferences& preferences = engine::Preferences::Get());

  void Delete(std::string_view key) override;
  // Also the preferences that others wrote.
  void DeleteAll() override;
  bool HasKey(std::string_view key) const override;
  void ForceSave() override;

  void WriteValue(std::string_view key, const void* value, const engine::TypeInfo& type) override;
  bool ReadValue(std::string_view key, void* value, const engine::TypeInfo& type) const override;

 private:
  std::string Encrypted(std::string_view text) const;

  const IJsonProvider* _jsonProvider;
  const ICryptoProvider* _cryptoProvider;
  engine::Preferences& _preferences;
};

}  // namespace core
