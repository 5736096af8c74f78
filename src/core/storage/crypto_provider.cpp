/*
 * Encrypts and decrypts texts and bytes with AES-256-CBC under a key derived from a password. The
 * constructor of CryptoProviderBase derives key and vector once; the string methods then go
 * through the byte methods, which refuse empty input and call the virtual Encrypt or Decrypt. Both
 * AES overrides end in RunCipher. The mock stands apart and hands its input back.
 */
#include "core/storage/crypto_provider.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

#include "core/storage/base64.h"
#include "core/storage/storage_errors.h"

namespace core {
namespace {

// Rounds, key size and block size all shape the derived bytes: after a change to one of them, data
// encrypted earlier no longer decrypts.
constexpr int Rounds = 1000;
constexpr std::size_t KeySize = 32;
constexpr std::size_t BlockSize = 16;
constexpr std::size_t ShortestSalt = 8;

const engine::Bytes& NotEmpty(const engine::Bytes& bytes) {
  if (bytes.empty()) throw std::invalid_argument("there is nothing to encrypt or decrypt");
  return bytes;
}

// Runs the cipher over the data; what does not decrypt fails in the last step.
engine::Bytes RunCipher(const engine::Bytes& data, const engine::Bytes& key,
                        const engine::Bytes& iv, bool isEncrypting) {
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                           &EVP_CIPHER_CTX_free);
  // Padding adds 1 to 16 bytes when encrypting, so one spare block is enough: 16 bytes of input
  // become 32.
  engine::Bytes output(data.size() + BlockSize);
  int size = 0;
  int rest = 0;
  // The steps run in this order and stop at the first failure. The final call writes behind the
  // `size` bytes already there; when decrypting it also checks the padding.
  if (EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, key.data(), iv.data(),
                        isEncrypting) != 1 ||
      EVP_CipherUpdate(context.get(), output.data(), &size, data.data(),
                       static_cast<int>(data.size())) != 1 ||
      EVP_CipherFinal_ex(context.get(), output.data() + size, &rest) != 1)
    throw SerializationError("The data does not decrypt");
  // Encrypting "a" gives size 0 and rest 16; decrypting that block gives size 0 and rest 1.
  output.resize(static_cast<std::size_t>(size + rest));
  return output;
}

}  // namespace

CryptoProviderBase::CryptoProviderBase(std::string_view password, const engine::Bytes& salt) {
  if (password.empty()) throw std::invalid_argument("null or empty password");
  if (salt.empty()) throw std::invalid_argument("null or empty salt");
  if (salt.size() < ShortestSalt) throw std::invalid_argument("the salt is shorter than 8 bytes");
  // One derivation yields 48 bytes: the first 32 are the key, the last 16 the vector. Both depend
  // on password and salt alone, so equal providers can read each other's data.
  engine::Bytes derived(KeySize + BlockSize);
  if (PKCS5_PBKDF2_HMAC_SHA1(password.data(), static_cast<int>(password.size()), salt.data(),
                             static_cast<int>(salt.size()), Rounds,
                             static_cast<int>(derived.size()), derived.data()) != 1)
    throw std::runtime_error("The key can't be derived");
  // The vector must be copied out before the resize cuts it off.
  _iv.assign(derived.begin() + KeySize, derived.end());
  derived.resize(KeySize);
  _keyBytes = std::move(derived);
}

engine::Bytes CryptoProviderBase::GetSalt(std::uint8_t length) {
  engine::Bytes salt(length);
  // The bytes start as 0, so each is drawn at least once, and again for as long as it comes out 0.
  // A length of 0 gives an empty salt, which the constructor refuses.
  for (std::uint8_t& byte : salt)
    while (byte == 0)
      if (RAND_bytes(&byte, 1) != 1) throw std::runtime_error("There are no random bytes");
  return salt;
}

engine::Bytes CryptoProviderBase::EncryptString(std::string_view text) const {
  return EncryptBytes(engine::ToBytes(text));
}
engine::Bytes CryptoProviderBase::EncryptBytes(const engine::Bytes& clearBytes) const {
  return Encrypt(NotEmpty(clearBytes), _keyBytes, _iv);
}
std::string CryptoProviderBase::DecryptString(const engine::Bytes& cipherBytes) const {
  return engine::ToText(DecryptBytes(cipherBytes));
}
engine::Bytes CryptoProviderBase::DecryptBytes(const engine::Bytes& cipherBytes) const {
  return Decrypt(NotEmpty(cipherBytes), _keyBytes, _iv);
}
std::string CryptoProviderBase::GetEncryptedString(std::string_view clearString) const {
  return ToBase64(EncryptString(clearString));
}
// An empty text is valid Base64 for no bytes, so it fails later, in NotEmpty, with
// std::invalid_argument and not with FormatError.
std::string CryptoProviderBase::GetDecryptedString(std::string_view cipherString) const {
  const auto bytes = FromBase64(cipherString);
  if (!bytes) throw FormatError("The encrypted text is no Base64");
  return DecryptString(*bytes);
}

// DefaultSalt is read at this moment; setting it later does not change a provider that already
// exists.
AesCryptoProvider::AesCryptoProvider(std::string_view password)
    : AesCryptoProvider(password, engine::ToBytes(DefaultSalt)) {}
AesCryptoProvider::AesCryptoProvider(std::string_view password, const engine::Bytes& salt)
    : CryptoProviderBase(password, salt) {}

engine::Bytes AesCryptoProvider::Decrypt(const engine::Bytes& cipherData, const engine::Bytes& key,
                                         const engine::Bytes& iv) const {
  return RunCipher(cipherData, key, iv, false);
}
engine::Bytes AesCryptoProvider::Encrypt(const engine::Bytes& clearData, const engine::Bytes& key,
                                         const engine::Bytes& iv) const {
  return RunCipher(clearData, key, iv, true);
}

// Unlike the AES providers, the mock accepts empty input and throws nothing for it.
engine::Bytes MockCryptoProvider::EncryptString(std::string_view text) const {
  return engine::ToBytes(text);
}
engine::Bytes MockCryptoProvider::EncryptBytes(const engine::Bytes& clearBytes) const {
  return clearBytes;
}
std::string MockCryptoProvider::DecryptString(const engine::Bytes& cipherBytes) const {
  return engine::ToText(cipherBytes);
}
engine::Bytes MockCryptoProvider::DecryptBytes(const engine::Bytes& cipherBytes) const {
  return cipherBytes;
}
// No Base64 here either: the text stays readable as it is.
std::string MockCryptoProvider::GetEncryptedString(std::string_view clearString) const {
  return std::string(clearString);
}
std::string MockCryptoProvider::GetDecryptedString(std::string_view cipherString) const {
  return std::string(cipherString);
}

}  // namespace core
