/*
 * Packs a folder into a package, and lists or unpacks one. Packer walks the folders and fills the
 * package and its manifest side by side; Pack then writes both. The package knows its resources
 * only by hash, so Unpack and List load the manifest into Names to get names back, and fall back
 * to the hash where it has none. Unpack sends every such name through PathInside before it writes.
 */
#include "packing.h"

#include <algorithm>
#include <cstdio>
#include <limits>
#include <map>

#include "content_manifest.h"
#include "core/packages/hash_value.h"
#include "core/packages/qpk_package_parser.h"
#include "core/packages/qpk_package_writer.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

namespace qpk {
namespace {

namespace fs = std::filesystem;

bool Fail(const std::string& reason) {
  engine::LogError(reason);
  return false;
}

class Packer {
 public:
  explicit Packer(const fs::path& folder) : _root(folder) {
    // The added dot makes "in/" and "in" both end up as "in"; the file name of "in/" alone is
    // empty.
    Manifest.PackageName = fs::weakly_canonical(folder / ".").filename().string();
  }

  // First a folder's files, then its category, then the folders in it; always in the same order, so
  // that the same content makes the same package.
  bool AddFolder(const fs::path& folder) {
    std::vector<fs::path> files, folders;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
      if (entry.is_regular_file()) files.push_back(entry.path());
      // Linked folders are left out, so a link to a folder above can't make the walk go round
      // forever.
      if (entry.is_directory() && !entry.is_symlink()) folders.push_back(entry.path());
    }
    std::ranges::sort(files);
    std::ranges::sort(folders);

    for (const fs::path& file : files)
      if (!AddFile(file)) return false;
    // The package stores the count in 16 bits, so 65,535 is the most that fits. Files that AddFile
    // skips, such as ".gitkeep", are counted too.
    if (files.size() > std::numeric_limits<std::uint16_t>::max())
      return Fail("Too many files in " + folder.string());
    // The root's category is the empty string; those below are named by their path from it, as in
    // "Sudoku/deep".
    const std::string category = folder == _root ? "" : folder.lexically_relative(_root).string();
    Package.AddCategory(category, static_cast<std::uint16_t>(files.size()));
    Manifest.Categories.push_back({category, static_cast<int>(files.size())});
    return std::ranges::all_of(folders, [&](const fs::path& below) { return AddFolder(below); });
  }

  core::QPKPackageWriter Package;
  QpkContentData Manifest;

 private:
  bool AddFile(const fs::path& file) {
    const std::string fileName = file.filename().string();
    // Skips names whose only dot comes first. ".a.json" has a later dot and is packed.
    if (fileName.rfind('.') == 0) return true;  // ".gitkeep" is an extension without a name
    const std::string path = file.lexically_relative(_root).string();
    const std::string extension = file.extension().string();
    std::string name = path;
    // Cuts the extension out wherever it occurs, not just at the end: "deep/a.json.json" becomes
    // "deep/a", and "b.txt/c.txt" becomes "b/c". The manifest keeps the full path, from which
    // unpacking restores the file.
    for (std::size_t at; !extension.empty() && (at = name.find(extension)) != name.npos;)
      name.erase(at, extension.size());

    const auto content = engine::ReadBytes(file);
    if (!content) return Fail("Can't read " + file.string());
    if (!Package.AddResource(name, *content))
      return Fail(file.string() + " is too large, or shares its name's hash with another file");
    Manifest.Resources.push_back({name, "/" + path});
    return true;
  }

  fs::path _root;
};

std::string HashText(std::uint32_t hash) {
  // Eight hex digits and the closing zero.
  char text[9];
  std::snprintf(text, sizeof text, "%08X", hash);
  return text;
}

// Names by their hashes, as far as a manifest beside the package tells them.
struct Names {
  std::map<std::uint32_t, std::string> Categories, Resources, Paths;

  explicit Names(const fs::path& package) {
    const auto text = engine::ReadText(ManifestPath(package));
    const auto manifest = text ? engine::FromJson<QpkContentData>(*text) : std::nullopt;
    // Without a readable manifest the maps stay empty, and Of answers with hashes.
    if (!manifest) return;
    // The slash in front is for display, so that the root shows as "/" and not as nothing.
    for (const QpkContentCategory& category : manifest->Categories)
      Categories[core::HashValue::Hash(category.Category)] = "/" + category.Category;
    for (const QpkContentResource& resource : manifest->Resources) {
      const std::uint32_t hash = core::HashValue::Hash(resource.Name);
      Resources[hash] = resource.Name;
      Paths[hash] = resource.Path;
    }
  }
  static std::string Of(const std::map<std::uint32_t, std::string>& names, std::uint32_t hash) {
    const auto found = names.find(hash);
    return found == names.end() ? HashText(hash) : found->second;
  }
};

// Where a file goes; nothing when dots or links would lead it out of the folder.
std::optional<fs::path> PathInside(const fs::path& folder, const fs::path& path) {
  std::error_code error;
  const fs::path root = fs::canonical(folder, error);
  // A path that starts with a slash would replace the root when joined to it, so only its relative
  // part is used. Links and dots are then resolved as far as the path exists, and what doesn't
  // exist yet is kept.
  const fs::path target = fs::weakly_canonical(root / path.relative_path(), error);
  // Compares whole parts of the paths, not letters: for the root "/a/out" the target "/a/out2/x"
  // already differs at "out2". The whole root has to match, and something must follow it, as the
  // folder itself is no place for a file.
  const auto [rootEnd, rest] =
      std::mismatch(root.begin(), root.end(), target.begin(), target.end());
  if (error || rootEnd != root.end() || rest == target.end()) return std::nullopt;
  return target;
}

}  // namespace

bool Pack(const fs::path& folder, const fs::path& package) {
  if (!fs::is_directory(folder)) return Fail("Wrong QpkData Directory");
  Packer packer(folder);
  // Each step runs only if the one before worked: a folder that can't be packed leaves an existing
  // package as it was, and the manifest comes last.
  return packer.AddFolder(folder) && engine::WriteWhole(package, packer.Package.ToBytes()) &&
         engine::WriteWhole(ManifestPath(package), engine::ToJson(packer.Manifest, 2) + "\n");
}

bool Unpack(const fs::path& package, const fs::path& folder) {
  core::QPKPackageParser parser;
  if (!parser.Initialize(package)) return Fail(package.string() + " is no package");
  // Added up in 64 bits so that the sum can't wrap round, and compared before anything is written.
  std::uint64_t size = 0;
  for (const auto& resource : parser.Resources()) size += resource.Length;
  if (size > std::numeric_limits<std::uint32_t>::max()) return Fail("That would fill the disk");

  const Names names(package);
  // Has to exist before PathInside, which resolves the folder's real path.
  fs::create_directories(folder);
  for (const auto& resource : parser.Resources()) {
    const std::string name = Names::Of(names.Paths, resource.HashName);
    const auto target = PathInside(folder, name);
    // Stops at the first bad name; files written before it stay.
    if (!target) return Fail(name + " leads out of the folder");
    const auto content = parser.ResourceBytes(resource.HashName);
    if (!content || !engine::WriteWhole(*target, *content)) return false;
  }
  return true;
}

bool List(const fs::path& package) {
  core::QPKPackageParser parser;
  if (!parser.Initialize(package)) return Fail(package.string() + " is no package");
  const Names names(package);
  for (const auto& category : parser.Categories())
    std::printf("%10d files  %s\n", category.Count,
                Names::Of(names.Categories, category.HashName).c_str());
  for (const auto& resource : parser.Resources())
    std::printf("%10u bytes  %s  %s\n", resource.Length, HashText(resource.HashName).c_str(),
                Names::Of(names.Resources, resource.HashName).c_str());
  return true;
}

}  // namespace qpk
