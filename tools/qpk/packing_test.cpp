/*
 * Packs, unpacks and lists packages in a temporary folder. The first test makes a round trip and
 * looks at names and counts on the way, the second gives each command something that isn't there,
 * and the third writes manifests whose paths lead elsewhere and checks that nothing lands beside
 * the target.
 */
#include "packing.h"

#include <gtest/gtest.h>

#include <fstream>

#include "content_manifest.h"
#include "core/packages/hash_value.h"
#include "core/packages/qpk_package_parser.h"
#include "core/packages/qpk_package_writer.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/device/test_folder.h"

namespace {

namespace fs = std::filesystem;
using core::HashValue;

class Packing : public testing::Test {
 protected:
  engine::TestFolder _testFolder;
  // Built from _testFolder, so it must be declared after it.
  fs::path _folder = _testFolder.Path;
  fs::path _package = _folder / "Events.qpk";
};

TEST_F(Packing, AFolderComesBackAsItWas) {
  // Picked for the edges: a nested folder, a doubled extension, an empty file and a name without
  // an extension.
  const std::pair<const char*, std::string_view> files[] = {
      {"Sudoku/Config.json", "levels"}, {"Sudoku/deep/a.json.json", ""}, {"readme", "text"}};
  for (const auto& [path, text] : files) engine::WriteWhole(_folder / "in" / path, text);
  engine::WriteWhole(_folder / "in/Sudoku/.gitkeep", std::string_view());
  // The slash at the end is part of the test: names and categories must come out the same with it.
  ASSERT_TRUE(qpk::Pack(_folder / "in/", _package));

  core::QPKPackageParser parser;
  ASSERT_TRUE(parser.Initialize(_package));
  EXPECT_EQ(parser.ResourceBytes("Sudoku/Config")->size(), 6u);
  EXPECT_TRUE(parser.ContainsHash(HashValue::Hash("Sudoku/deep/a")));
  // ".gitkeep" is not among the resources, though the count of its folder below includes it.
  EXPECT_EQ(parser.Resources().size(), 3u);
  EXPECT_EQ(parser.CategoryCount(HashValue::Hash("")), 1);
  EXPECT_EQ(parser.CategoryCount(HashValue::Hash("Sudoku")), 2);
  EXPECT_EQ(parser.CategoryCount(HashValue::Hash("Sudoku/deep")), 1);

  ASSERT_TRUE(qpk::Unpack(_package, _folder / "out"));
  for (const auto& [path, text] : files) EXPECT_EQ(engine::ReadText(_folder / "out" / path), text);
}

TEST_F(Packing, RefusesWhatIsNoFolderOrNoPackage) {
  EXPECT_FALSE(qpk::Pack(_folder / "missing", _package));
  // Pack has failed above, so there is no package at this path.
  EXPECT_FALSE(qpk::Unpack(_package, _folder / "out"));
  EXPECT_FALSE(qpk::List(_package));
}

TEST_F(Packing, NeverWritesOutsideTheFolder) {
  core::QPKPackageWriter writer;
  ASSERT_TRUE(writer.AddResource("a", {'x'}));
  engine::WriteWhole(_package, writer.ToBytes());
  const fs::path out = _folder / "out", outside = _folder / "outside";
  fs::create_directories(out);
  fs::create_directories(outside);
  fs::create_directory_symlink(outside, out / "link");

  ASSERT_TRUE(qpk::Unpack(_package, out)) << "without names";
  // With no manifest to name it, the resource is written under the hash of "a".
  EXPECT_TRUE(fs::exists(out / "29EEC818"));
  // In turn: up and out, the same behind a folder that doesn't exist, through the link, the folder
  // itself, and the one above it.
  for (const std::string path : {"/../outside/a", "/b/../../outside/a", "/link/a", "/", "/.."}) {
    qpk::QpkContentData manifest;
    manifest.Resources = {{"a", path}};
    engine::WriteWhole(qpk::ManifestPath(_package), engine::ToJson(manifest));
    EXPECT_FALSE(qpk::Unpack(_package, out)) << path;
    EXPECT_TRUE(fs::is_empty(outside)) << path;
  }
  // An absolute path counts from the folder.
  qpk::QpkContentData manifest;
  manifest.Resources = {{"a", (outside / "a").string()}};
  engine::WriteWhole(qpk::ManifestPath(_package), engine::ToJson(manifest));
  // Lands below "out", under the whole of the absolute path, so it succeeds and the outer folder
  // stays empty.
  EXPECT_TRUE(qpk::Unpack(_package, out));
  EXPECT_TRUE(fs::is_empty(outside));
}

}  // namespace
