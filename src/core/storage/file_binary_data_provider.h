#pragma once
#include <filesystem>
#include <string_view>

#include "engine/base/files.h"

namespace core {

// Raw bytes by key. Every failure is a plain false.
class IBinaryDataProvider {
 public:
  virtual ~IBinaryDataProvider() = default;
  virtual bool GetData(std::string_view key, engine::Bytes& data) const = 0;
  virtual bool SaveData(std::string_view key, const engine::Bytes& data) = 0;
  // Also true when there was nothing to remove.
  virtual bool RemoveData(std::string_view key) = 0;
  // Where the bytes of a key lie.
  virtual std::filesystem::path GetSaveKey(std::string_view key) const = 0;
};

// Which of the game's folders a provider uses.
enum class FileDataType { GameSave, GameContent, OpsSave, OpsContent };

// Keeps the bytes as files in a sub-folder of one of the game's folders.
class FileBinaryDataProvider : public IBinaryDataProvider {
 public:
  FileBinaryDataProvider(FileDataType dataType, const std::filesystem::path& subfolder);

  bool GetData(std::string_view key, engine::Bytes& data) const override;
  bool SaveData(std::string_view key, const engine::Bytes& data) override;
  bool RemoveData(std::string_view key) override;
  std::filesystem::path GetSaveKey(std::string_view key) const override;

 private:
  std::filesystem::path _path;
};

}  // namespace core
