/*
 * Checks the digests of a short text against known values, the layout of the hexadecimal digits,
 * and the comparing and listing of real files in a test folder.
 */
#include "core/storage/hash_utils.h"

#include <gtest/gtest.h>

#include "engine/device/test_folder.h"

namespace {

using core::HashAlgorithmType;
using core::HashUtils;

// The value 9 lies outside the enum and has to give the same digest as MD5.
TEST(HashUtils, GivesThePublishedDigests) {
  const struct {
    HashAlgorithmType Algorithm;
    const char* Digest;
  } cases[] = {
      {HashAlgorithmType::MD5, "900150983cd24fb0d6963f7d28e17f72"},
      {static_cast<HashAlgorithmType>(9), "900150983cd24fb0d6963f7d28e17f72"},
      {HashAlgorithmType::SHA1, "a9993e364706816aba3e25717850c26c9cd0d89d"},
      {HashAlgorithmType::SHA256,
       "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad"},
      {HashAlgorithmType::SHA384,
       "cb00753f45a35e8bb5a03d699ac65007272c32ab0eded1631a8b605a43ff5bed"
       "8086072ba1e7cc2358baeca134c825a7"},
      {HashAlgorithmType::SHA512,
       "ddaf35a193617abacc417349ae20413112e6fa4e89a97ea20a9eeee64b55d39a"
       "2192992a274fc1a836ba3c23a3feebbd454d4423643ce80e2a9ac94fa54ca49f"},
  };
  for (const auto& [algorithm, digest] : cases) {
    EXPECT_EQ(HashUtils::GetHashDefaultEncoding("abc", algorithm), digest);
    EXPECT_EQ(HashUtils::GetHashUtf8Encoding("abc", algorithm), digest);
  }
  // The text is an "a" and one accented letter of two UTF-8 bytes; the bytes that get hashed are
  // 61 00 E9 00.
  EXPECT_EQ(HashUtils::GetHashUnicodeEncoding("a\xC3\xA9", HashAlgorithmType::MD5),
            "f8e59cada67feb754dc8cc1b62d73a9a");
}

TEST(HashUtils, GroupsDigits) {
  EXPECT_EQ(HashUtils::HashToString({0, 1, 0xAB, 0xFF, 9}, false, true), "0001ABFF 09");
}

TEST(HashUtils, ComparesFilesByWhatTheyHold) {
  const engine::TestFolder folder;
  // The files are longer than two read blocks of 16,384 bytes, so a and b are equal only if every
  // block counts, and c lacks just the last byte.
  engine::WriteWhole(folder.Path / "a", std::string(40'000, 'x'));
  engine::WriteWhole(folder.Path / "b", std::string(40'000, 'x'));
  engine::WriteWhole(folder.Path / "c", std::string(39'999, 'x'));
  engine::WriteWhole(folder.Path / "sub" / "d", std::string("x"));
  const auto same = [&](const char* first, const char* second) {
    return HashUtils::CompareFilesByHash(folder.Path, first, second, HashAlgorithmType::SHA1);
  };
  EXPECT_TRUE(same("a", "b"));
  EXPECT_FALSE(same("a", "c"));
  EXPECT_FALSE(same("missing", "missing"));

  const auto digests = HashUtils::GetHashAllFilesInDirectory(folder.Path, HashAlgorithmType::SHA1);
  ASSERT_TRUE(digests);
  // These are a, b and c; d lies one folder deeper and is left out.
  EXPECT_EQ(digests->size(), 3u);
  EXPECT_FALSE(HashUtils::GetHashAllFilesInDirectory(folder.Path / "no", HashAlgorithmType::MD5));
}

}  // namespace
