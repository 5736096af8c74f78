#pragma once
#include <filesystem>

namespace qpk {

// Packs a folder and all below it. The file "Sudoku/Config.json" becomes the resource
// "Sudoku/Config", each folder a category. False, and a line in the log, when that fails.
bool Pack(const std::filesystem::path& folder, const std::filesystem::path& package);

// Writes the resources of a package as files again, under their hashes where their names are not
// known. Nothing is ever written outside the folder, whatever the package and its manifest say.
bool Unpack(const std::filesystem::path& package, const std::filesystem::path& folder);

// Prints what is in a package.
bool List(const std::filesystem::path& package);

}  // namespace qpk
