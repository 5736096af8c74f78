/*
 * Computes digests of texts and files with OpenSSL and writes them as hexadecimal digits. Texts
 * reach the Digest class in one piece and come back as digits, while files pass through it block
 * by block and stay raw bytes for listing or comparing. An OpenSSL call that fails throws
 * std::runtime_error; a file that can't be opened or read gives an empty optional.
 */
#include "core/storage/hash_utils.h"

#include <openssl/evp.h>
#include <unicode/unistr.h>

#include <fstream>
#include <memory>
#include <stdexcept>

namespace core {
namespace {

// MD5 shares the default with values outside the enum, so a new algorithm without a case here
// would be computed as MD5.
const EVP_MD* MethodOf(HashAlgorithmType algorithm) {
  switch (algorithm) {
    case HashAlgorithmType::SHA1: return EVP_sha1();
    case HashAlgorithmType::SHA256: return EVP_sha256();
    case HashAlgorithmType::SHA384: return EVP_sha384();
    case HashAlgorithmType::SHA512: return EVP_sha512();
    default: return EVP_md5();
  }
}

// A digest that takes its input piece by piece.
class Digest {
 public:
  // The context already belongs to _context when Check runs, so it is freed even if the
  // constructor throws.
  explicit Digest(HashAlgorithmType algorithm) : _context(EVP_MD_CTX_new(), &EVP_MD_CTX_free) {
    Check(EVP_DigestInit_ex(_context.get(), MethodOf(algorithm), nullptr));
  }
  void Add(const void* data, std::size_t size) {
    Check(EVP_DigestUpdate(_context.get(), data, size));
  }
  // Makes room for the longest digest, then cuts it to the size OpenSSL reports, such as 20 bytes
  // for SHA1.
  engine::Bytes Finish() {
    engine::Bytes digest(EVP_MAX_MD_SIZE);
    unsigned size = 0;
    Check(EVP_DigestFinal_ex(_context.get(), digest.data(), &size));
    digest.resize(size);
    return digest;
  }

 private:
  static void Check(int result) {
    if (result != 1) throw std::runtime_error("The digest is not available");
  }
  std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> _context;
};

std::string DigestText(std::string_view bytes, HashAlgorithmType algorithm) {
  Digest digest(algorithm);
  digest.Add(bytes.data(), bytes.size());
  return HashUtils::HashToString(digest.Finish());
}

std::optional<engine::Bytes> DigestOfFile(const std::filesystem::path& path,
                                          HashAlgorithmType algorithm) {
  // For writing too: a file that the player may not change has no digest.
  std::fstream file(path, std::ios::in | std::ios::out | std::ios::binary);
  if (!file) return std::nullopt;
  Digest digest(algorithm);
  char block[16'384];
  // A short last block makes read fail, but gcount still tells how many bytes came. 40,000 bytes
  // arrive as 16,384, 16,384 and 7,232; the next read brings none and ends the loop.
  while (file.read(block, sizeof block) || file.gcount() > 0)
    digest.Add(block, static_cast<std::size_t>(file.gcount()));
  // The end of the file sets only the eof and fail bits; the bad bit means a read error, after
  // which the digest would cover just a part.
  if (file.bad()) return std::nullopt;
  return digest.Finish();
}

}  // namespace

std::string HashUtils::GetHashDefaultEncoding(std::string_view source,
                                              HashAlgorithmType algorithm) {
  return DigestText(source, algorithm);
}

std::string HashUtils::GetHashUtf8Encoding(std::string_view source, HashAlgorithmType algorithm) {
  return DigestText(source, algorithm);
}

std::string HashUtils::GetHashUnicodeEncoding(std::string_view source,
                                              HashAlgorithmType algorithm) {
  const icu::StringPiece piece(source.data(), static_cast<std::int32_t>(source.size()));
  const icu::UnicodeString text = icu::UnicodeString::fromUTF8(piece);
  std::string bytes;
  // Each UTF-16 unit gives two bytes: "a" becomes 61 00, and a character beyond U+FFFF takes four
  // through its surrogate pair.
  for (std::int32_t i = 0; i < text.length(); ++i) {
    bytes += static_cast<char>(text[i] & 0xFF);
    bytes += static_cast<char>(text[i] >> 8);
  }
  return DigestText(bytes, algorithm);
}

std::optional<std::vector<std::optional<engine::Bytes>>> HashUtils::GetHashAllFilesInDirectory(
    const std::filesystem::path& path, HashAlgorithmType algorithm) {
  std::error_code error;
  if (!std::filesystem::is_directory(path, error)) return std::nullopt;
  std::vector<std::optional<engine::Bytes>> digests;
  for (const auto& entry : std::filesystem::directory_iterator(path, error))
    if (entry.is_regular_file()) digests.push_back(DigestOfFile(entry.path(), algorithm));
  return digests;
}

bool HashUtils::CompareFilesByHash(const std::filesystem::path& first,
                                   const std::filesystem::path& second,
                                   HashAlgorithmType algorithm) {
  const auto digest = DigestOfFile(first, algorithm);
  // Without the first test two missing files would count as equal, as two empty optionals are.
  return digest && digest == DigestOfFile(second, algorithm);
}

bool HashUtils::CompareFilesByHash(const std::filesystem::path& folder, std::string_view firstName,
                                   std::string_view secondName, HashAlgorithmType algorithm) {
  return CompareFilesByHash(folder / firstName, folder / secondName, algorithm);
}

// The high half of a byte comes first: 0xAB gives a, then b. With spaces, a 20-byte digest gets
// five blanks, the last one at the very end.
std::string HashUtils::HashToString(const engine::Bytes& digest, bool isLowerCase,
                                    bool withSpaces) {
  const char* digits = isLowerCase ? "0123456789abcdef" : "0123456789ABCDEF";
  std::string text;
  for (std::size_t i = 0; i < digest.size(); ++i) {
    text += digits[digest[i] >> 4];
    text += digits[digest[i] & 15];
    if (withSpaces && i % 4 == 3) text += ' ';
  }
  return text;
}

}  // namespace core
