#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/base/files.h"

namespace level_packs {

// Turns the levels of a folder into what the game reads, below another folder:
//
//   levels/killer/easy_0.qpk ...        ordinary levels, a hundred in a pack; then secret ones
//   levels/killer_daily/easy_0.qpk ...  levels for the days
//   Android/WinRate/Killer/easy.qpk     how many players win each level
//   Android/DiffProgress/easy.qpk       in how many minutes a level should be solved
//
// A level that takes more effort than its neighbours is won less often and gives more time.
void PackAll(const std::filesystem::path& from, const std::filesystem::path& to);

// A package of levels, as the game reads it.
void WriteLevelPack(const std::filesystem::path& file, const engine::Bytes& levels);

inline constexpr int LevelsInPack = 100;

// The levels for the days of each month, January first, out of the folder of daily levels. A
// package has a resource for each difficulty, "easy" to "evil", and in it a level for each of 31
// days.
std::vector<engine::Bytes> PackMonths(const std::filesystem::path& daily);

}  // namespace level_packs
