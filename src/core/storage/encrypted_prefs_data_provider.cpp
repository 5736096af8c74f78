#include "core/storage/encrypted_prefs_data_provider.h"

#include <stdexcept>

#include "core/storage/base64.h"
#include "core/storage/storage_errors.h"
#include "core/storage/value_text.h"

namespace core {

EncryptedPrefsDataProvider::EncryptedPrefsDataProvider(const IJsonProvider* jsonProvider,
                                                       const ICryptoProvider* cryptoProvider,
                                                       engine::Preferences& preferences)
    : _jsonProvider(jsonProvider), _cryptoProvider(cryptoProvider), _preferences(preferences) {
  if (!jsonProvider) throw std::invalid_argument("jsonProvider");
  if (!cryptoProvider) throw std::invalid_argument("cryptoProvider");
}

void EncryptedPrefsDataProvider::Delete(std::string_view key) {
  _preferences.Delete(Encrypted(key));
}
void EncryptedPrefsDataProvider::DeleteAll() { _preferences.DeleteAll(); }
bool EncryptedPrefsDataProvider::HasKey(std::string_view key) const {
  return _preferences.Has(Encrypted(key));
}
void EncryptedPrefsDataProvider::ForceSave() { _preferences.Save(); }

void EncryptedPrefsDataProvider::WriteValue(std::string_view key, const void* value,
                                            const engine::TypeInfo& type) {
  _preferences.SetText(Encrypted(key), Encrypted(ToValueText(value, type, *_jsonProvider)));
}

bool EncryptedPrefsDataProvider::ReadValue(std::string_view key, void* value,
                                           const engine::TypeInfo& type) const {
  const std::string text = _preferences.GetText(Encrypted(key));
  if (text.empty()) return false;
  const auto bytes = FromBase64(text);
  if (!bytes) throw FormatError("An encrypted preference is no Base64");
  FromValueText(_cryptoProvider->DecryptString(*bytes), value, type, *_jsonProvider);
  return true;
}

// Not GetEncryptedString: a provider that encrypts nothing leaves Base64 here all the same.
std::string EncryptedPrefsDataProvider::Encrypted(std::string_view text) const {
  return ToBase64(_cryptoProvider->EncryptString(text));
}

}  // namespace core
