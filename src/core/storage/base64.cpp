/*
 * Converts bytes to Base64 text and back through OpenSSL's block functions. Decoding checks
 * length, padding and alphabet first, because EVP_DecodeBlock tolerates white space around the
 * text.
 */
#include "core/storage/base64.h"

#include <openssl/evp.h>

namespace core {

std::string ToBase64(const engine::Bytes& bytes) {
  // Each started group of three bytes takes four characters: 4 bytes need (4 + 2) / 3 * 4 = 8,
  // plus 1.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // and a zero, which the library adds
  const int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(),
                                     static_cast<int>(bytes.size()));
  text.resize(static_cast<std::size_t>(length));
  return text;
}

std::optional<engine::Bytes> FromBase64(std::string_view text) {
  constexpr std::string_view digits =
      "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  if (text.size() % 4 != 0) return std::nullopt;
  const std::size_t filling = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
  if (text.substr(0, text.size() - filling).find_first_not_of(digits) != text.npos)
    return std::nullopt;
  engine::Bytes bytes(text.size() / 4 * 3);
  if (EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(text.data()),
                      static_cast<int>(text.size())) < 0)
    return std::nullopt;
  // "LZQ=" decodes to 3 bytes with one filling, so 2 remain.
  bytes.resize(bytes.size() - filling);  // the library reads the filling as zeros
  return bytes;
}

}  // namespace core
