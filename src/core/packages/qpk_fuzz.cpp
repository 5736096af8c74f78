#include "core/packages/qpk_package_parser.h"

// Opens any bytes as a package and reads all that is in it.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  constexpr std::uint32_t Longest = 1 << 16;  // longer ones only take time
  core::QPKPackageParser package;
  if (!package.Initialize(engine::Bytes(data, data + size))) return 0;
  for (const core::QPKCategoryHeader& category : package.Categories())
    if (package.CategoryCount(category.HashName) < 0) __builtin_trap();
  for (const core::QPKResourceHeader& resource : package.Resources()) {
    if (resource.Length > Longest) continue;
    std::string error;
    if (!package.ResourceBytes(resource.HashName, &error) && error.empty()) __builtin_trap();
  }
  return 0;
}
