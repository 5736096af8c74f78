#pragma once
#include <string>
#include <string_view>

#include "engine/base/files.h"

namespace core {

// Encrypts texts and bytes. The same input always gives the same output, so that an encrypted name
// can be found again. What can't be done is an exception: std::invalid_argument for nothing at all,
// SerializationError for data that does not decrypt, FormatError for a text that is no Base64.
class ICryptoProvider {
 public:
  virtual ~ICryptoProvider() = default;
  virtual engine::Bytes EncryptString(std::string_view text) const = 0;
  virtual engine::Bytes EncryptBytes(const engine::Bytes& clearBytes) const = 0;
  virtual std::string DecryptString(const engine::Bytes& cipherBytes) const = 0;
  virtual engine::Bytes DecryptBytes(const engine::Bytes& cipherBytes) const = 0;
  // The encrypted text as Base64, and back.
  virtual std::string GetEncryptedString(std::string_view clearString) const = 0;
  virtual std::string GetDecryptedString(std::string_view cipherString) const = 0;
};

// The part of a provider that does not depend on the cipher. Its key comes from a password.
class CryptoProviderBase : public ICryptoProvider {
 public:
  // The salt of providers that are given none. Set it before the first of them is made: what was
  // encrypted with another salt can't be read.
  static inline std::string DefaultSalt = "cagegrid-salt";

  // So many random bytes, none of them 0: a salt of one's own.
  static engine::Bytes GetSalt(std::uint8_t length);

  engine::Bytes EncryptString(std::string_view text) const override;
  engine::Bytes EncryptBytes(const engine::Bytes& clearBytes) const override;
  std::string DecryptString(const engine::Bytes& cipherBytes) const override;
  engine::Bytes DecryptBytes(const engine::Bytes& cipherBytes) const override;
  std::string GetEncryptedString(std::string_view clearString) const override;
  std::string GetDecryptedString(std::string_view cipherString) const override;

 protected:
  // Throws std::invalid_argument for an empty password and for a salt of less than 8 bytes.
  CryptoProviderBase(std::string_view password, const engine::Bytes& salt);

  virtual engine::Bytes Decrypt(const engine::Bytes& cipherData, const engine::Bytes& key,
                                const engine::Bytes& iv) const = 0;
  virtual engine::Bytes Encrypt(const engine::Bytes& clearData, const engine::Bytes& key,
                                const engine::Bytes& iv) const = 0;

 private:
  engine::Bytes _keyBytes;
  engine::Bytes _iv;
};

// AES with a key of 256 bits, each block chained to the one before it.
class AesCryptoProvider : public CryptoProviderBase {
 public:
  explicit AesCryptoProvider(std::string_view password);
  AesCryptoProvider(std::string_view password, const engine::Bytes& salt);

 protected:
  engine::Bytes Decrypt(const engine::Bytes& cipherData, const engine::Bytes& key,
                        const engine::Bytes& iv) const override;
  engine::Bytes Encrypt(const engine::Bytes& clearData, const engine::Bytes& key,
                        const engine::Bytes& iv) const override;
};

// The same cipher under the name it had before it became the standard.
class RijndaelCryptoProvider : public AesCryptoProvider {
 public:
  using AesCryptoProvider::AesCryptoProvider;
};

// Encrypts nothing, for tests and for looking into files.
class MockCryptoProvider : public ICryptoProvider {
 public:
  engine::Bytes EncryptString(std::string_view text) const override;
  engine::Bytes EncryptBytes(const engine::Bytes& clearBytes) const override;
  std::string DecryptString(const engine::Bytes& cipherBytes) const override;
  engine::Bytes DecryptBytes(const engine::Bytes& cipherBytes) const override;
  std::string GetEncryptedString(std::string_view clearString) const override;
  std::string GetDecryptedString(std::string_view cipherString) const override;
};

}  // namespace core
