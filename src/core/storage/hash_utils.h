#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/files.h"

namespace core {

enum class HashAlgorithmType { MD5, SHA1, SHA256, SHA384, SHA512 };

// Digests of texts and files. An algorithm that is none of the above counts as MD5.
class HashUtils {
 public:
  // The digest of a text in UTF-8, as lower-case hexadecimal digits.
  static std::string GetHashDefaultEncoding(std::string_view source, HashAlgorithmType algorithm);
  static std::string GetHashUtf8Encoding(std::string_view source, HashAlgorithmType algorithm);
  // The same of its UTF-16 form, lower byte first.
  static std::string GetHashUnicodeEncoding(std::string_view source, HashAlgorithmType algorithm);

  // The digests of all files that lie directly in a folder, an empty one for a file that can't be
  // opened for reading and writing. Nothing when there is no such folder.
  static std::optional<std::vector<std::optional<engine::Bytes>>> GetHashAllFilesInDirectory(
      const std::filesystem::path& path, HashAlgorithmType algorithm);

  // Whether both files are there and have the same digest.
  static bool CompareFilesByHash(const std::filesystem::path& first,
                                 const std::filesystem::path& second, HashAlgorithmType algorithm);
  static bool CompareFilesByHash(const std::filesystem::path& folder, std::string_view firstName,
                                 std::string_view secondName, HashAlgorithmType algorithm);

  // A digest as hexadecimal digits; with a blank behind every fourth byte where that is wanted.
  static std::string HashToString(const engine::Bytes& digest, bool isLowerCase = true,
                                  bool withSpaces = false);
};

}  // namespace core
