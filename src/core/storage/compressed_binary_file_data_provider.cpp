/*
 * Stores values as gzip files around the binary object format. Writing encodes and then
 * compresses, and reading undoes this in reverse order. Pack and Unpack do the same in memory for
 * the static templates in the header, where ReadStored catches what Unpack throws.
 */
#include "core/storage/compressed_binary_file_data_provider.h"

#include "core/storage/compress_data_provider.h"
#include "core/storage/object_reader.h"

namespace core {

CompressedBinaryFileDataProvider::CompressedBinaryFileDataProvider(std::filesystem::path prepath)
    : FolderDataProvider(std::move(prepath)) {}

void CompressedBinaryFileDataProvider::WriteFile(const std::filesystem::path& path,
                                                 const void* value, const engine::TypeInfo& type) {
  // A value that can't be encoded leaves here without a call to Save.
  if (const auto bytes = Encode(value, type))
    Save(path, GZipCompressDataProvider().Compress(*bytes));
}

bool CompressedBinaryFileDataProvider::ReadFile(const std::filesystem::path& path, void* value,
                                                const engine::TypeInfo& type) const {
  const auto bytes = engine::ReadBytes(path);
  // Damage is thrown from Unpack, so false means only that the file could not be read.
  if (bytes) Unpack(*bytes, value, type);
  return bytes.has_value();
}

engine::Bytes CompressedBinaryFileDataProvider::Pack(const void* value,
                                                     const engine::TypeInfo& type) {
  // A value without a form is an empty stream, which reads as damaged.
  return GZipCompressDataProvider().Compress(Encode(value, type).value_or(engine::Bytes()));
}

void CompressedBinaryFileDataProvider::Unpack(const engine::Bytes& bytes, void* value,
                                              const engine::TypeInfo& type) {
  const auto stream = GZipCompressDataProvider().Decompress(bytes);
  // Decompress gives nothing for an empty file; ReadObject then gets an empty stream, which counts
  // as damaged.
  ReadObject(stream.value_or(engine::Bytes()), value, type);
}

}  // namespace core
