/*
 * Maps names to files below one folder and saves, swaps, checks and reads the packages there.
 * Every operation goes through PathOf, directly or by way of Has, so a name it turns down touches
 * no file. A new version is saved under its staged name first and then renamed over the old one by
 * Replace.
 */
#include "core/content/pack_folder.h"

#include <algorithm>

#include "core/packages/hash_value.h"
#include "core/packages/qpk_package_parser.h"
#include "engine/base/log.h"

namespace core {

namespace fs = std::filesystem;

std::optional<fs::path> PackFolder::PathOf(std::string_view name) const {
  const fs::path path(name);
  const auto leadsUp = [](const fs::path& part) { return part == ".." || part == "."; };
  // An absolute path has to go because joining it would discard the folder. A name such as "map/"
  // has no file part. Parts are compared whole, so "a..b" is fine.
  if (path.empty() || path.is_absolute() || !path.has_filename() ||
      std::ranges::any_of(path, leadsUp))
    return std::nullopt;
  return _folder / path;
}

bool PackFolder::Has(std::string_view name) const {
  const auto path = PathOf(name);
  std::error_code error;
  return path && fs::is_regular_file(*path, error);
}

bool PackFolder::Save(std::string_view name, const engine::Bytes& pack) const {
  const auto path = PathOf(name);
  return path && engine::WriteWhole(*path, pack);
}

std::string PackFolder::ForFileName(std::string text) {
  const auto isOdd = [](char c) {
    const bool isLetter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    return !isLetter && !(c >= '0' && c <= '9') && c != '.' && c != '-';
  };
  // Different texts can end up alike: "1:2" and "1/2" both become "1_2".
  std::ranges::replace_if(text, isOdd, '_');
  return text;
}

bool PackFolder::Replace(std::string_view name, std::string_view staged) const {
  const auto path = PathOf(name), from = PathOf(staged);
  // Has is true only for a name with a path, so from holds a value below.
  if (!path || !Has(staged)) return false;
  std::error_code error;
  fs::rename(*from, *path, error);
  if (error) engine::LogError("Not replaced: " + path->string() + ": " + error.message());
  return !error;
}

bool PackFolder::Remove(std::string_view name) const {
  const auto path = PathOf(name);
  // Nothing to delete counts as done, and so does a file that is missing already, for which
  // fs::remove sets no error.
  if (!path) return true;
  std::error_code error;
  fs::remove(*path, error);
  if (error) engine::LogError("Not deleted: " + path->string() + ": " + error.message());
  return !error;
}

bool PackFolder::IsSound(std::string_view name) const {
  QPKPackageParser package;
  // Has comes first, which makes it right to dereference PathOf. Each resource is then really
  // read; a package without resources passes.
  return Has(name) && package.Initialize(*PathOf(name)) && package.IsWhole() &&
         std::ranges::all_of(package.Resources(), [&](const QPKResourceHeader& resource) {
           return package.ResourceBytes(resource.HashName).has_value();
         });
}

std::optional<engine::Bytes> PackFolder::Read(std::string_view name, std::uint32_t resource) const {
  QPKPackageParser package;
  // A missing file and a package that can't be opened both give nothing, just as an unknown
  // resource does.
  if (!Has(name) || !package.Initialize(*PathOf(name))) return std::nullopt;
  return package.ResourceBytes(resource);
}

std::optional<engine::Bytes> PackFolder::Read(std::string_view name,
                                              std::string_view resource) const {
  return Read(name, HashValue::Hash(resource));
}

}  // namespace core
