/*
 * Looks up a level's time limit in a list from its difficulty's installed package, with a fixed
 * limit as the fallback. The constructor starts the copying; a list is read when it is first asked
 * for and then kept in memory.
 */
#include "puzzle/progress/diff_progress_time_limits.h"

#include "engine/base/json.h"
#include "puzzle/progress/difficulty_name.h"

namespace puzzle {
namespace {

// The installed copy carries a version, so that those of earlier games are told apart.
std::string PackageOf(LevelDifficulty difficulty) { return LowerCaseName(difficulty) + "_v2.qpk"; }

}  // namespace

DiffProgressTimeLimitManager::DiffProgressTimeLimitManager() : _packages("Android/DiffProgress") {
  std::vector<std::string> installed;
  for (const auto difficulty :
       {LevelDifficulty::Easy, LevelDifficulty::Medium, LevelDifficulty::Hard,
        LevelDifficulty::Expert, LevelDifficulty::Evil}) {
    installed.push_back(PackageOf(difficulty));
    _packages.CopyFile(LowerCaseName(difficulty) + ".qpk", installed.back());
  }
  // By now the list must hold every current name, since it tells the packages to keep from the
  // outdated ones.
  _packages.DeleteOthers("", installed);
}

int DiffProgressTimeLimitManager::GetTime(int levelId, LevelDifficulty difficulty) {
  if (levelId <= 0) return GetDefaultTime(difficulty);
  const std::vector<int>& limits = ListOf(difficulty);
  // With three limits, level 3 takes index 2 and level 4 takes index 0 again. The check for an
  // empty list also keeps the remainder from dividing by zero.
  return limits.empty() ? GetDefaultTime(difficulty) : limits[(levelId - 1) % limits.size()];
}

const std::vector<int>& DiffProgressTimeLimitManager::ListOf(LevelDifficulty difficulty) {
  std::vector<int>& limits = _cache[difficulty];
  std::error_code error;
  // An empty list is not final: a package that is still absent, or whose text didn't parse, is
  // tried again on the next call.
  if (limits.empty() &&
      std::filesystem::exists(_packages.GetFilePath(PackageOf(difficulty)), error)) {
    const std::string json = _packages.GetResourceString(PackageOf(difficulty), "data");
    limits = engine::FromJson<std::vector<int>>(json).value_or(std::vector<int>());
  }
  return limits;
}

int DiffProgressTimeLimitManager::GetDefaultTime(LevelDifficulty difficulty) {
  switch (difficulty) {
    case LevelDifficulty::Easy:
      return 7;
    case LevelDifficulty::Medium:
      return 11;
    case LevelDifficulty::Hard:
    case LevelDifficulty::Evil:
      return 15;
    case LevelDifficulty::Expert:
      return 17;
    default:
      // Difficulties without a case of their own, such as Fast, end here.
      return 10;
  }
}

}  // namespace puzzle
