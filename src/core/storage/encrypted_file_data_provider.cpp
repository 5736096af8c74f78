/*
 * Stores each value as an encrypted text file. Writing turns the value into text, encrypts it and
 * saves it; reading runs the same steps backwards. A folder inside the application's assets is
 * read-only here.
 */
#include "core/storage/encrypted_file_data_provider.h"

#include <algorithm>
#include <stdexcept>

#include "core/storage/value_text.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"

namespace core {
namespace {

// The folder, once both providers are known to be there.
const std::filesystem::path& Check(const IJsonProvider* jsonProvider,
                                   const ICryptoProvider* cryptoProvider,
                                   const std::filesystem::path& prepath) {
  if (!jsonProvider) throw std::invalid_argument("jsonProvider");
  if (!cryptoProvider) throw std::invalid_argument("cryptoProvider");
  return prepath;
}

// Compares whole path components: "a/b" holds "a/b/c" but not "a/bc". Without the check for empty,
// an empty folder would hold every path.
bool LiesIn(const std::filesystem::path& path, const std::filesystem::path& folder) {
  return !folder.empty() && std::ranges::mismatch(folder, path).in1 == folder.end();
}

}  // namespace

// Check runs while the base class gets its argument, so a null provider throws before anything is
// built.
EncryptedFileDataProvider::EncryptedFileDataProvider(const IJsonProvider* jsonProvider,
                                                     const ICryptoProvider* cryptoProvider,
                                                     const std::filesystem::path& prepath,
                                                     std::string extension)
    : FolderDataProvider(Check(jsonProvider, cryptoProvider, prepath)),
      _jsonProvider(jsonProvider),
      _cryptoProvider(cryptoProvider),
      _extension(std::move(extension)),
      _isStreaming(LiesIn(prepath, engine::Folders::Get().Assets)) {}

bool EncryptedFileDataProvider::ReadValue(std::string_view key, void* value,
                                          const engine::TypeInfo& type) const {
  // An empty key names no file of its own: GetPath would give the bare folder or just the
  // extension.
  return !key.empty() && ReadFile(GetPath(key), value, type);
}

void EncryptedFileDataProvider::WriteFile(const std::filesystem::path& path, const void* value,
                                          const engine::TypeInfo& type) {
  // Writes to assets are dropped without an error.
  if (_isStreaming) return;
  // Stands outside the Guard, so an exception from the conversion goes to the caller directly.
  const std::string text = ToValueText(value, type, *_jsonProvider);
  engine::Guard("EncryptedFileDataProvider",
                [&] { Save(path, _cryptoProvider->EncryptString(text)); });
}

bool EncryptedFileDataProvider::ReadFile(const std::filesystem::path& path, void* value,
                                         const engine::TypeInfo& type) const {
  const auto bytes = engine::ReadBytes(path);
  if (!bytes) return false;
  // What decrypting throws passes through, and IDataProvider::Read reports it as Stored::Damaged.
  FromValueText(_cryptoProvider->DecryptString(*bytes), value, type, *_jsonProvider);
  return true;
}

std::filesystem::path EncryptedFileDataProvider::GetPath(std::string_view key) const {
  std::string name(key);
  // Appended, not replaced: key "v1.2" with extension "txt" gives "v1.2.txt".
  if (!_extension.empty()) name += '.' + _extension;
  return _prepath / name;
}

}  // namespace core
