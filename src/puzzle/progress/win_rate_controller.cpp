/*
 * Finds the share of players who win a level in installed JSON packages, and takes the storage's
 * mean where a package gives no usable number. The constructor starts the copying and removes
 * outdated copies. Each question then opens and parses the package anew, so a copy that arrives
 * later is used without any notice.
 */
#include "puzzle/progress/win_rate_controller.h"

#include <algorithm>

#include "engine/base/json.h"

namespace puzzle {
namespace {

struct LevelWinRateReduced {
  int Id = 0;
  float WinRate = 0;
  float WinRateDc = 0;
  float WinRateLo = 0;

  float GetWinRate(GameType type) const {
    switch (type) {
      case GameType::LiveOps:
        return WinRateLo;
      case GameType::DailyChallenge:
        return WinRateDc;
      default:
        return WinRate;
    }
  }
  using Described =
      engine::Fields<&LevelWinRateReduced::Id, &LevelWinRateReduced::WinRate,
                     &LevelWinRateReduced::WinRateDc, &LevelWinRateReduced::WinRateLo>;
};

struct WinRateSequenceReducedData {
  std::vector<LevelWinRateReduced> WinRateSequence;
  using Described = engine::Fields<&WinRateSequenceReducedData::WinRateSequence>;
};

// The installed copies carry a version, so that those of earlier games are told apart.
std::string InstalledName(const std::string& name) { return name + "_v3.qpk"; }

// Lies outside the accepted range, so GetWinRate treats it like any other unusable rate.
constexpr float Missing = -1;

}  // namespace

WinRateController::WinRateController(WinRateStorageReduced storage)
    : _storage(std::move(storage)), _packages("Android/WinRate") {
  std::vector<std::string> installed;
  for (const std::string& name : _storage.GetAllFileNames()) {
    // Every name that must survive is gathered here, as DeleteOthers below clears the folder of
    // the rest.
    installed.push_back(InstalledName(name));
    _packages.CopyFile(name + ".qpk", installed.back());
  }
  _packages.DeleteOthers(_storage.FolderName(), installed);
}

float WinRateController::GetWinRate(GameMode gameMode, GameType gameType,
                                    LevelDifficulty difficulty, int levelId) const {
  const std::string fileName = _storage.GetFileName(gameMode, difficulty);
  const float rate = fileName.empty() || _storage.FolderName().empty()
                         ? Missing
                         : GetWinRateFromJson(fileName, levelId, gameType);
  // Both bounds are excluded: a rate of exactly 0 or 100 gives the mean too.
  return rate > 0 && rate < 100 ? rate : _storage.GetMeanValue(gameMode, gameType, difficulty);
}

float WinRateController::GetWinRateFromJson(const std::string& fileName, int levelId,
                                            GameType gameType) const {
  // Folder "Killer" and file "easy" make "Killer/easy_v3.qpk"; inside the package the entry is
  // called just "easy".
  const std::string package = InstalledName(_storage.FolderName() + "/" + fileName);
  std::error_code error;
  // With the error code a failing file system does not throw but counts as missing.
  if (!std::filesystem::exists(_packages.GetFilePath(package), error)) return Missing;  // not yet
  const std::string json = _packages.GetResourceString(package, fileName);
  const auto rates = engine::FromJson<WinRateSequenceReducedData>(json);
  // A damaged package ends here when its text does not parse, and the mean is used.
  if (!rates) return Missing;
  const auto found = std::ranges::find(rates->WinRateSequence, levelId, &LevelWinRateReduced::Id);
  return found == rates->WinRateSequence.end() ? Missing : found->GetWinRate(gameType);
}

}  // namespace puzzle
