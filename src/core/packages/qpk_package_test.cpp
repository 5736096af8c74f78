/*
 * Packs resources with the writer and reads them back, then damages single bytes of finished
 * packages to see what the parser refuses, what it fills up and what it reports. The damage is
 * done at fixed offsets, so these tests depend on the layout: a header of 13 bytes, then 12 for
 * the one resource, then its content. Most packages stay in memory; the round trip also goes
 * through a file.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "core/packages/hash_value.h"
#include "core/packages/qpk_package_parser.h"
#include "core/packages/qpk_package_writer.h"
#include "engine/device/test_folder.h"

namespace {

using core::HashValue;
using core::QPKDataType;
using core::QPKPackageParser;
using core::QPKPackageWriter;
using engine::Bytes;

// Where the first resource's header begins: its hash is at +0, its offset at +4, its length at +8,
// and the content follows at +12.
constexpr std::size_t FirstResource = 13;  // without categories

Bytes Content(std::string_view text) { return engine::ToBytes(text); }

Bytes PackageWith(std::string_view name, const Bytes& content,
                  QPKDataType type = QPKDataType::Compressed) {
  QPKPackageWriter writer(type);
  EXPECT_TRUE(writer.AddResource(name, content));
  return writer.ToBytes();
}

// Overwrites four bytes in the little-endian order of the format, lowest byte first.
void SetNumber(Bytes& bytes, std::size_t offset, std::uint32_t number) {
  for (int i = 0; i < 4; ++i) bytes[offset + i] = static_cast<std::uint8_t>(number >> (8 * i));
}

TEST(QPKPackage, GivesBackWhatWasPacked) {
  const Bytes large(100'000, 'x');
  for (const QPKDataType type : {QPKDataType::Compressed, QPKDataType::Uncompressed}) {
    QPKPackageWriter writer(type);
    writer.AddCategory("Sudoku", 3);
    ASSERT_TRUE(writer.AddResource("Sudoku/Config", Content("levels")));
    // Uncompressed, this one and the next both begin at offset 6, right behind "levels". IsWhole
    // has to pick the longer of the two.
    ASSERT_TRUE(writer.AddResource("empty", {}));
    ASSERT_TRUE(writer.AddResource("Füße", large));
    // Lookups return the first entry with a hash, so a second could never be reached.
    EXPECT_FALSE(writer.AddResource("empty", Content("hidden behind the first")));

    const engine::TestFolder folder;
    const auto path = folder.Path / "package.qpk";
    ASSERT_TRUE(engine::WriteWhole(path, writer.ToBytes()));
    QPKPackageParser fromFile, fromMemory;
    ASSERT_TRUE(fromFile.Initialize(path));
    ASSERT_TRUE(fromMemory.Initialize(writer.ToBytes()));
    for (QPKPackageParser* package : {&fromFile, &fromMemory}) {
      EXPECT_TRUE(package->IsWhole());
      EXPECT_EQ(package->ResourceBytes("Füße"), large);
      EXPECT_EQ(package->ResourceBytes("Sudoku/Config"), Content("levels"));
      EXPECT_EQ(package->ResourceBytes("empty"), Bytes());
      EXPECT_EQ(package->ResourceBytes("missing"), std::nullopt);
      EXPECT_TRUE(package->ContainsHash(HashValue::Hash("empty")));
      EXPECT_EQ(package->CategoryCount(HashValue::Hash("Sudoku")), 3);
      // A resource's name is no category, though both are stored as hashes.
      EXPECT_EQ(package->CategoryCount(HashValue::Hash("empty")), -1);
    }
  }
}

TEST(QPKPackage, OpensOnlyWholePackages) {
  EXPECT_FALSE(QPKPackageParser().Initialize(std::filesystem::path("/no/such/file.qpk")));
  // A directory exists, but is no file to read from.
  EXPECT_FALSE(QPKPackageParser().Initialize(std::filesystem::path("/")));
  // Nothing was added, yet it opens, thanks to the bytes the writer puts behind the header.
  EXPECT_TRUE(QPKPackageParser().Initialize(QPKPackageWriter().ToBytes()));

  // Uncompressed, so that the size is known exactly: 13 for the header, 12 for the table, 4 for
  // the text.
  const Bytes whole = PackageWith("a", Content("text"), QPKDataType::Uncompressed);
  ASSERT_EQ(whole.size(), 13u + 12 + 4);
  // Cut right behind the tables there is nothing left to open, though the tables are complete.
  for (std::size_t length = 0; length <= 13 + 12; ++length)
    EXPECT_FALSE(QPKPackageParser().Initialize(Bytes(whole.begin(), whole.begin() + length)))
        << length;
  // The low bytes of the two numbers a package starts with; one more makes 2021 out of 2020, or
  // 1001 out of 1000.
  for (const std::size_t magic : {0, 2}) {
    Bytes other = whole;
    ++other[magic];
    EXPECT_FALSE(QPKPackageParser().Initialize(other)) << magic;
  }
}

TEST(QPKPackage, DoesNotBelieveCounts) {
  // Where the header keeps the number of categories and the number of resources.
  for (const std::size_t count : {5, 9}) {
    Bytes package = PackageWith("a", Content("text"));
    SetNumber(package, count, 0xFFFFFFFF);
    EXPECT_FALSE(QPKPackageParser().Initialize(package)) << count;
  }
}

TEST(QPKPackage, FillsWithZerosWhatIsMissing) {
  for (const QPKDataType type : {QPKDataType::Compressed, QPKDataType::Uncompressed}) {
    Bytes package = PackageWith("a", Content("text"), type);
    // The table now promises 6 bytes where 4 were packed.
    SetNumber(package, FirstResource + 8, 6);
    QPKPackageParser parser;
    ASSERT_TRUE(parser.Initialize(package));
    EXPECT_EQ(parser.ResourceBytes("a"), Content(std::string_view("text\0\0", 6)));
    EXPECT_FALSE(parser.IsWhole());

    // The offset this time. The same parser is opened again, so nothing of the first package may
    // remain in it.
    SetNumber(package, FirstResource + 4, 0xFFFFFFFF);
    ASSERT_TRUE(parser.Initialize(package));
    EXPECT_EQ(parser.ResourceBytes("a"), Bytes(6)) << "an offset behind the end";
  }
}

TEST(QPKPackage, TellsDamagedResourcesFromMissingOnes) {
  Bytes tooLong = PackageWith("a", Content("text"));
  // One byte more than the longest length that is accepted.
  SetNumber(tooLong, FirstResource + 8, (64u << 20) + 1);
  Bytes noGzip = PackageWith("a", Content("text"));
  // The first byte of the gzip stream, by which it is recognized.
  noGzip[FirstResource + 12] = 0;
  Bytes wrongCheckSum = PackageWith("a", Content("text"));
  // A gzip stream ends with four bytes of check sum and four of length, so the fifth from the end
  // belongs to the check sum. The text itself still unpacks completely.
  ++wrongCheckSum[wrongCheckSum.size() - 5];
  for (const Bytes& package : {tooLong, noGzip, wrongCheckSum}) {
    QPKPackageParser parser;
    ASSERT_TRUE(parser.Initialize(package));
    std::string error;
    EXPECT_EQ(parser.ResourceBytes("b", &error), std::nullopt);
    // Missing is not damaged: the error is left alone.
    EXPECT_EQ(error, "");
    EXPECT_EQ(parser.ResourceBytes("a", &error), std::nullopt);
    EXPECT_NE(error, "");
    EXPECT_FALSE(parser.IsWhole());
  }
}

}  // namespace
