#include "core/storage/file_binary_data_provider.h"

#include <gtest/gtest.h>

#include "engine/device/folders.h"
#include "engine/device/test_folder.h"

namespace {

using core::FileBinaryDataProvider;
using core::FileDataType;

class FileBinaryDataProviderTest : public testing::Test {
 protected:
  FileBinaryDataProviderTest() { std::swap(engine::Folders::Get().Persistent, _persistent); }
  ~FileBinaryDataProviderTest() override {
    std::swap(engine::Folders::Get().Persistent, _persistent);
  }
  const engine::TestFolder _folder;

 private:
  std::filesystem::path _persistent = _folder.Path / "data/";
};

TEST_F(FileBinaryDataProviderTest, FindsTheFolderOfEachType) {
  const struct {
    FileDataType Type;
    const char* Path;
  } cases[] = {
      {FileDataType::GameSave, "data/save/sub/key"},
      {FileDataType::GameContent, "OrvaneData/resources/game/sub/key"},
      {FileDataType::OpsSave, "data/save/ops/sub/key"},
      {FileDataType::OpsContent, "OrvaneData/resources/ops/sub/key"},
  };
  for (const auto& [type, path] : cases)
    EXPECT_EQ(FileBinaryDataProvider(type, "sub").GetSaveKey("key"), _folder.Path / path);
  try {
    FileBinaryDataProvider(static_cast<FileDataType>(4), "");
    FAIL();
  } catch (const std::invalid_argument& error) {
    EXPECT_STREQ(error.what(), "There is no save path for type: 4");
  }
}

TEST_F(FileBinaryDataProviderTest, EveryFailureIsAPlainFalse) {
  FileBinaryDataProvider provider(FileDataType::GameSave, "sub");
  engine::Bytes data{9};
  EXPECT_FALSE(provider.GetData("key", data));
  EXPECT_TRUE(data.empty());
  EXPECT_FALSE(provider.RemoveData("key")) << "its folder is missing";

  EXPECT_TRUE(provider.SaveData("key", {1, 2, 3}));
  EXPECT_TRUE(provider.SaveData("key", {4}));
  EXPECT_TRUE(provider.GetData("key", data));
  EXPECT_EQ(data, engine::Bytes{4});
  EXPECT_FALSE(provider.SaveData("key/below", {1})) << "a file stands where a folder should be";

  EXPECT_TRUE(provider.RemoveData("key"));
  EXPECT_TRUE(provider.RemoveData("key"));
  EXPECT_FALSE(provider.GetData("key", data));
}

}  // namespace
