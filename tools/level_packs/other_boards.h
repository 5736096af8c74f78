#pragma once
#include <filesystem>

namespace level_packs {

// Packs the levels of the boards without cages, which are there to be tried out:
//
//   levels/others/classic_easy.qpk ...  a pack for each kind
//   levels/others/regions.json          the patterns of the jigsaws
void PackOtherBoards(const std::filesystem::path& from, const std::filesystem::path& to);

}  // namespace level_packs
