/*
 * Checks the AES providers against a fixed ciphertext, the use of the default salt, the exception
 * for each kind of bad input, and the random salt.
 */
#include "core/storage/crypto_provider.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <stdexcept>

#include "core/storage/storage_errors.h"

namespace {

// Eight bytes, the shortest salt that the constructor accepts.
const engine::Bytes Salt{'s', 'a', 'l', 't', 's', 'a', 'l', 't'};

TEST(CryptoProvider, EncryptsAsAnyOtherProgramWouldWithTheSamePassword) {
  // PBKDF2 with HMAC-SHA1 and 1000 rounds gives key and vector; then AES-256 in CBC mode.
  const core::AesCryptoProvider aes("secret", Salt);
  // A fixed result: it breaks if the rounds, the key derivation, the cipher mode or the padding
  // change.
  EXPECT_EQ(aes.GetEncryptedString("a"), "LZQyJTUtgZq+IllEAMknnQ==");
  const core::RijndaelCryptoProvider rijndael("secret", Salt);
  EXPECT_EQ(rijndael.GetDecryptedString("LZQyJTUtgZq+IllEAMknnQ=="), "a");

  // A full block still gets padding, which takes a second block.
  EXPECT_EQ(aes.EncryptBytes(engine::Bytes(16)).size(), 32u);
  EXPECT_EQ(aes.DecryptBytes(aes.EncryptBytes(engine::Bytes(16, 7))), engine::Bytes(16, 7));
}

TEST(CryptoProvider, TheDefaultSaltCountsWhereNoneIsGiven) {
  const std::string& salt = core::CryptoProviderBase::DefaultSalt;
  EXPECT_EQ(core::AesCryptoProvider("secret").GetEncryptedString("a"),
            core::AesCryptoProvider("secret", {salt.begin(), salt.end()}).GetEncryptedString("a"));
}

TEST(CryptoProvider, RefusesWhatItCannotEncryptOrDecrypt) {
  EXPECT_THROW(core::AesCryptoProvider("", Salt), std::invalid_argument);
  EXPECT_THROW(core::AesCryptoProvider("x", {}), std::invalid_argument);
  EXPECT_THROW(core::AesCryptoProvider("x", engine::Bytes(7, 1)), std::invalid_argument);

  const core::AesCryptoProvider aes("secret", Salt);
  EXPECT_THROW(aes.GetEncryptedString(""), std::invalid_argument);
  EXPECT_THROW(aes.DecryptBytes({}), std::invalid_argument);
  // 15 bytes are no whole block; 16 zero bytes are one, but their decrypted padding is wrong.
  EXPECT_THROW(aes.DecryptBytes(engine::Bytes(15)), core::SerializationError);
  EXPECT_THROW(aes.DecryptBytes(engine::Bytes(16)), core::SerializationError);
  // In turn: a length that is no multiple of 4, a foreign character, "=" in front, "=" in the
  // middle, and three "=", of which only two count as filling.
  for (const char* text : {"LZQ", "LZQ*", "=LZQ", "L=Q=", "L==="})
    EXPECT_THROW(aes.GetDecryptedString(text), core::FormatError) << text;
}

TEST(CryptoProvider, MakesSaltWithoutZeros) {
  const engine::Bytes salt = core::CryptoProviderBase::GetSalt(255);
  EXPECT_EQ(salt.size(), 255u);
  EXPECT_EQ(std::ranges::count(salt, 0), 0);
  // Two draws of 255 random bytes are practically never equal.
  EXPECT_NE(salt, core::CryptoProviderBase::GetSalt(255));
}

}  // namespace
