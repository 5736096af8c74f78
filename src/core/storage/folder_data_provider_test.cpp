#include "core/storage/folder_data_provider.h"

#include <gtest/gtest.h>

#include "core/storage/binary_file_data_provider.h"
#include "core/storage/compress_data_provider.h"
#include "core/storage/compressed_binary_file_data_provider.h"
#include "core/storage/encrypted_file_data_provider.h"
#include "core/storage/encrypted_prefs_data_provider.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"

namespace {

namespace fs = std::filesystem;

struct Tally {
  virtual ~Tally() = default;
  int Score = 0;
  using Described = engine::Fields<&Tally::Score>;
};
struct UnknownTally : Tally {};
const bool TallyRegistered = engine::Register<Tally>();

class FolderDataProviderTest : public testing::Test {
 protected:
  FolderDataProviderTest() {
    _listener = engine::AddLogListener(
        [this](engine::LogLevel, std::string_view line) { Log += std::string(line) + "\n"; });
  }
  ~FolderDataProviderTest() override { engine::RemoveLogListener(_listener); }

  const engine::TestFolder Folder;
  const core::JsonProvider Json;
  const core::AesCryptoProvider Crypto{"secret"};
  std::string Log;

 private:
  int _listener;
};

// What all of them do alike.
void UseAsStore(core::IPathDataProvider& provider, const fs::path& folder) {
  EXPECT_EQ(provider.GetValue("key", 7), 7);
  provider.SetValue("key", std::string(1000, 'x'));
  provider.SetValue("key", 5);
  EXPECT_EQ(provider.GetValue("key", 7), 5);
  EXPECT_TRUE(provider.HasKey("key"));

  EXPECT_EQ(provider.GetValueByFullPath(folder / "elsewhere", 7), 7);
  provider.SetValueByFullPath(folder / "elsewhere", std::string("text"));
  EXPECT_EQ(provider.GetValueByFullPath<std::string>(folder / "elsewhere"), "text");

  fs::create_directory(folder / "sub");
  provider.SetValue("sub/key", true);
  provider.SetValue("other", true);
  provider.Delete("key");
  provider.Delete("key");
  EXPECT_FALSE(provider.HasKey("key"));
  provider.DeleteAll();
  EXPECT_FALSE(provider.HasKey("other"));
  EXPECT_TRUE(provider.GetValue("sub/key", false));
}

TEST_F(FolderDataProviderTest, EveryKindKeepsItsValuesAsFiles) {
  core::BinaryFileDataProvider binary(Folder.Path / "made" / "binary");
  UseAsStore(binary, Folder.Path / "made" / "binary");

  core::CompressedBinaryFileDataProvider compressed(Folder.Path / "compressed");
  EXPECT_THROW(compressed.SetValue("key", 1), fs::filesystem_error);
  fs::create_directory(Folder.Path / "compressed");
  UseAsStore(compressed, Folder.Path / "compressed");

  fs::create_directory(Folder.Path / "encrypted");
  core::EncryptedFileDataProvider encrypted(&Json, &Crypto, Folder.Path / "encrypted", "dat");
  UseAsStore(encrypted, Folder.Path / "encrypted");
}

TEST_F(FolderDataProviderTest, AValueThatCannotBeStoredLeavesTheOldOne) {
  core::BinaryFileDataProvider binary(Folder.Path);
  core::CompressedBinaryFileDataProvider compressed(Folder.Path);
  for (core::IPathDataProvider* provider :
       std::initializer_list<core::IPathDataProvider*>{&binary, &compressed}) {
    provider->SetValue("key", std::make_unique<Tally>());
    Log.clear();
    provider->SetValue("key", std::unique_ptr<Tally>(new UnknownTally));
    EXPECT_TRUE(Log.starts_with("Failed to serialize. Reason: "));
    EXPECT_TRUE(provider->GetValue<std::unique_ptr<Tally>>("key"));
  }
}

TEST_F(FolderDataProviderTest, BinaryFilesTellDamageFromOtherTypes) {
  core::BinaryFileDataProvider provider(Folder.Path);
  EXPECT_EQ(provider.GetValueByFullPath(Folder.Path / "key", 7), 7);
  EXPECT_EQ(Log, "");
  EXPECT_EQ(provider.GetValue("key", 7), 7);
  EXPECT_NE(Log, "");
  Log.clear();

  provider.SetValue("key", 5);
  EXPECT_TRUE(provider.GetValue("key", true)) << "another type";
  engine::Bytes file = provider.GetValue<engine::Bytes>("key");
  EXPECT_EQ(file, engine::ReadBytes(Folder.Path / "key"));
  file.push_back(9);
  engine::WriteWhole(Folder.Path / "key", file);
  EXPECT_EQ(provider.GetValue("key", 7), 5);
  file.resize(9);
  engine::WriteWhole(Folder.Path / "key", file);
  EXPECT_EQ(provider.GetValue("key", 7), 7);
  EXPECT_TRUE(Log.starts_with("Failed to deserialize. Reason: "));

  EXPECT_THROW(provider.SetValue("sub/key", 1), fs::filesystem_error);
  EXPECT_THROW(core::BinaryFileDataProvider(""), std::invalid_argument);
}

TEST_F(FolderDataProviderTest, CompressedFilesAreGzip) {
  using Provider = core::CompressedBinaryFileDataProvider;
  Provider provider(Folder.Path);
  const engine::Bytes value{1, 2, 3};
  provider.SetValue("key", value);
  auto file = engine::ReadBytes(Folder.Path / "key");
  ASSERT_TRUE(file);
  EXPECT_EQ(*file, Provider::SerializeToBytes(value));
  EXPECT_EQ((*file)[0], 0x1F);
  EXPECT_EQ((*file)[1], 0x8B);
  file->push_back(0);
  EXPECT_EQ(Provider::DeserializeBytes<engine::Bytes>(*file), value);

  const auto unsound = Provider::SerializeToBytes(std::unique_ptr<Tally>(new UnknownTally));
  EXPECT_EQ(Provider::DeserializeBytes(unsound, 7), 7);
  file->resize(file->size() / 2);
  EXPECT_EQ(Provider::DeserializeBytes(*file, value), value);
  engine::WriteWhole(Folder.Path / "key", std::string("no gzip"));
  EXPECT_EQ(provider.GetValue("key", 7), 7);
}

TEST_F(FolderDataProviderTest, EncryptedFilesNeverFailToWrite) {
  core::EncryptedFileDataProvider provider(&Json, &Crypto, Folder.Path, "");
  provider.SetValue("key", std::string("text"));
  EXPECT_EQ(engine::ReadBytes(Folder.Path / "key"), Crypto.EncryptString("text"));
  provider.SetValue("key", std::string());
  EXPECT_NE(Log, "");
  EXPECT_EQ(provider.GetValue<std::string>("key"), "text");
  provider.SetValue("no/folder", 1);
  EXPECT_EQ(provider.GetValue("", 7), 7);

  const core::AesCryptoProvider other("other");
  core::EncryptedFileDataProvider stranger(&Json, &other, Folder.Path, "");
  EXPECT_EQ(stranger.GetValue<std::string>("key", "otherwise"), "otherwise");
  EXPECT_THROW(core::EncryptedFileDataProvider(nullptr, nullptr, "", ""), std::invalid_argument);
}

TEST_F(FolderDataProviderTest, EncryptedFilesAmongTheAssetsAreOnlyRead) {
  const fs::path assets = std::exchange(engine::Folders::Get().Assets, Folder.Path);
  core::EncryptedFileDataProvider provider(&Json, &Crypto, Folder.Path / "sub", "");
  fs::create_directory(Folder.Path / "sub");
  engine::WriteWhole(Folder.Path / "sub" / "key", Crypto.EncryptString("5"));
  provider.SetValue("key", 6);
  EXPECT_EQ(provider.GetValue("key", 7), 5);
  engine::Folders::Get().Assets = assets;
}

TEST_F(FolderDataProviderTest, EncryptedPreferencesAreFoundWithTheSamePassword) {
  engine::Preferences preferences;
  core::EncryptedPrefsDataProvider written(&Json, &Crypto, preferences);
  written.SetValue("key", 1.5f);
  EXPECT_EQ(preferences.GetText(Crypto.GetEncryptedString("key")),
            Crypto.GetEncryptedString("1.5"));

  const core::AesCryptoProvider same("secret");
  const core::AesCryptoProvider other("other");
  EXPECT_EQ(core::EncryptedPrefsDataProvider(&Json, &same, preferences).GetValue("key", 0.0f),
            1.5f);
  EXPECT_FALSE(core::EncryptedPrefsDataProvider(&Json, &other, preferences).HasKey("key"));
  EXPECT_THROW(written.SetValue("key", std::string()), std::invalid_argument);

  const core::MockCryptoProvider plain;
  core::EncryptedPrefsDataProvider(&Json, &plain, preferences).SetValue("key", true);
  EXPECT_EQ(preferences.GetText("a2V5"), "VHJ1ZQ==");
  written.DeleteAll();
  EXPECT_FALSE(preferences.Has("a2V5"));
}

TEST(GZipCompressDataProvider, CompressesAndBack) {
  const core::GZipCompressDataProvider provider;
  for (const std::size_t size : {0, 1, 3'000'000}) {
    engine::Bytes data(size);
    for (std::size_t i = 0; i < size; ++i) data[i] = static_cast<std::uint8_t>(i * i >> 7);
    EXPECT_EQ(provider.Decompress(provider.Compress(data)), data);
  }
  EXPECT_EQ(provider.Decompress({}), std::nullopt);
}

}  // namespace
