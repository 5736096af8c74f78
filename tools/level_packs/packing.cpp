/*
 * Turns text files of generated killer levels into the packages the game loads. PackAll handles
 * the boards without cages first, then runs PackGrade for the five grades side by side: levels are
 * cut into packs, and the effort of solving each one is weighed to derive its win rates and time
 * limit. PackMonths is a separate way in, which returns twelve packs of daily levels as bytes and
 * writes no files. Failures are thrown, and reach the caller through the futures in PackAll.
 */
#include "packing.h"

#include <algorithm>
#include <cmath>
#include <future>
#include <span>
#include <stdexcept>

#include "../levels/difficulty.h"
#include "core/packages/qpk_package_writer.h"
#include "core/storage/binary_serializer.h"
#include "engine/base/json.h"
#include "other_boards.h"
#include "puzzle/model/board_collection.h"
#include "puzzle/progress/win_rate_storage.h"

namespace level_packs {
namespace {

namespace fs = std::filesystem;
using puzzle::LevelDifficulty;

// Ties together the name used for files and resources, the game's difficulty and the generator's,
// so a new grade is one more row in the table.
struct Grade {
  const char* Name;  // of its files
  LevelDifficulty Difficulty;
  levels::Difficulty Profile;
  int Minutes;  // for a level of middling weight
};
constexpr Grade Grades[] = {
    {"easy", LevelDifficulty::Easy, levels::Difficulty::Easy, 7},
    {"medium", LevelDifficulty::Medium, levels::Difficulty::Medium, 11},
    {"hard", LevelDifficulty::Hard, levels::Difficulty::Hard, 15},
    {"expert", LevelDifficulty::Expert, levels::Difficulty::Expert, 17},
    {"evil", LevelDifficulty::Evil, levels::Difficulty::Evil, 20},
};

puzzle::KillerBoard Convert(const levels::Level& level) {
  puzzle::KillerBoard board;
  board.Id = level.Id;
  for (int cell = 0; cell < levels::CellCount; ++cell) {
    const int digit = level.Solution[cell];
    board.IdealValues.push_back(digit);
    board.ConstValues.push_back(level.Givens.Has(cell) ? digit : 0);
    // Cages are numbered from 0, and Groups grows to the highest number met so far. A number that
    // no cell uses would leave an empty group.
    const std::size_t cage = level.Cages[cell];
    if (cage >= board.Groups.size()) board.Groups.resize(cage + 1);
    board.Groups[cage].push_back(cell);
  }
  return board;
}

void WritePackage(const fs::path& file, const std::string& resource, const engine::Bytes& content) {
  core::QPKPackageWriter package;
  if (!package.AddResource(resource, content) || !engine::WriteWhole(file, package.ToBytes()))
    throw std::runtime_error("can't write " + file.string());
}

void WriteText(const fs::path& file, const std::string& resource, const std::string& text) {
  WritePackage(file, resource, engine::ToBytes(text));
}

engine::Bytes Serialize(std::span<const levels::Level> all) {
  std::vector<puzzle::KillerBoard> boards;
  for (const levels::Level& level : all) boards.push_back(Convert(level));
  const auto content = core::BinarySerializer().Serialize(boards);
  if (!content) throw std::logic_error("levels can't be stored");
  return *content;
}

void PackLevels(std::span<const levels::Level> all, const fs::path& folder, const Grade& grade) {
  for (std::size_t first = 0; first < all.size(); first += LevelsInPack) {
    // The last pack takes what is left. If LevelsInPack were 100, 250 easy levels would give
    // easy_0 and easy_1 with 100 each and easy_2 with 50.
    const std::size_t count = std::min<std::size_t>(LevelsInPack, all.size() - first);
    const std::string name = std::string(grade.Name) + "_" + std::to_string(first / LevelsInPack);
    WriteLevelPack(folder / (name + ".qpk"), Serialize(all.subspan(first, count)));
  }
}

// How heavy a level is for its difficulty: from -1 for the lightest to 1 for the heaviest.
std::vector<double> Weigh(const std::vector<levels::Level>& all, const Grade& grade) {
  const levels::Profile& profile = levels::ProfileOf(grade.Profile);
  const double middle = (profile.Lightest + profile.Heaviest) / 2.0;
  std::vector<double> weights;
  for (const levels::Level& level : all) {
    const double effort = levels::SolveByReason(level, profile.Ceiling).Effort;
    // With a profile from 100 to 300 the middle is 200, so an effort of 250 weighs 0.5 and one of
    // 350 is held at 1. Heaviest must be greater than Lightest, or this divides by zero.
    weights.push_back(std::clamp((effort - middle) / (profile.Heaviest - middle), -1.0, 1.0));
  }
  return weights;
}

// The names in quotes are the keys in the JSON, which differ from the fields' own.
struct WinRate {
  int Id = 0;
  float Standard = 0, Daily = 0, Event = 0;
  using Described = engine::Fields<&WinRate::Id, engine::Named<&WinRate::Standard, "WinRate">,
                                   engine::Named<&WinRate::Daily, "WinRateDc">,
                                   engine::Named<&WinRate::Event, "WinRateLo">>;
};
struct WinRates {
  std::vector<WinRate> WinRateSequence;
  using Described = engine::Fields<&WinRates::WinRateSequence>;
};

void PackWinRates(const std::vector<double>& ordinary, const std::vector<double>& daily,
                  const Grade& grade, const fs::path& to,
                  const puzzle::WinRateStorageReduced& storage) {
  using puzzle::GameType;
  // A heavier level gets a lower rate, rounded to one decimal: a mean of 62.3 and a weight of 0.5
  // give 62.3 - 2 = 60.3.
  const auto rate = [&](GameType type, double weight) {
    constexpr double Spread = 4;  // no level looks easier than those of an easier grade
    const double mean = storage.GetMeanValue(puzzle::GameMode::Killer, type, grade.Difficulty);
    return static_cast<float>(std::round((mean - weight * Spread) * 10) / 10);
  };
  WinRates rates;
  // Daily levels share the rows of the ordinary ones by position. Where there are fewer of them,
  // Daily stays 0; any beyond the last ordinary level get no row.
  for (std::size_t i = 0; i < ordinary.size(); ++i) {
    WinRate& level = rates.WinRateSequence.emplace_back();
    level.Id = static_cast<int>(i) + 1;
    level.Standard = rate(GameType::Default, ordinary[i]);
    level.Event = rate(GameType::LiveOps, ordinary[i]);
    if (i < daily.size()) level.Daily = rate(GameType::DailyChallenge, daily[i]);
  }
  WriteText(to / "Android/WinRate" / storage.FolderName() / (std::string(grade.Name) + ".qpk"),
            grade.Name, engine::ToJson(rates));
}

void PackTimeLimits(const std::vector<double>& weights, const Grade& grade, const fs::path& to) {
  std::vector<int> minutes;
  // The heaviest level gets a quarter more time and the lightest a quarter less: 11 minutes become
  // 14 or 8 after rounding. A limit carries no id, so its position must match the level's.
  for (const double weight : weights)
    minutes.push_back(static_cast<int>(std::lround(grade.Minutes * (1 + weight / 4))));
  WriteText(to / "Android/DiffProgress" / (std::string(grade.Name) + ".qpk"), "data",
            engine::ToJson(minutes));
}

void PackGrade(const Grade& grade, const fs::path& from, const fs::path& to,
               const puzzle::WinRateStorageReduced& winRates) {
  const std::string file = std::string(grade.Name) + ".txt";
  std::vector<levels::Level> ordinary = levels::ReadLevels((from / file).string());
  const std::vector<levels::Level> daily = levels::ReadLevels((from / "daily" / file).string());
  // Secret levels follow the ordinary ones, with ids of their own.
  if (fs::exists(from / "secret" / file))
    for (levels::Level level : levels::ReadLevels((from / "secret" / file).string())) {
      // After 500 ordinary levels the first secret one gets 501, in step with PackWinRates, which
      // numbers its rows by position from 1.
      level.Id = static_cast<int>(ordinary.size()) + 1;
      ordinary.push_back(level);
    }
  PackLevels(ordinary, to / "levels/killer", grade);
  PackLevels(daily, to / "levels/killer_daily", grade);
  // Weighed after the secret levels have joined, so they get win rates and time limits too.
  const std::vector<double> weights = Weigh(ordinary, grade);
  PackWinRates(weights, Weigh(daily, grade), grade, to, winRates);
  PackTimeLimits(weights, grade, to);
}

}  // namespace

void WriteLevelPack(const fs::path& file, const engine::Bytes& levels) {
  WritePackage(file, puzzle::LevelPackResource, levels);
}

void PackAll(const fs::path& from, const fs::path& to) {
  PackOtherBoards(from, to);
  const auto winRates = puzzle::WinRateStorageReduced::Load();
  // Declared after winRates on purpose of lifetime: if a get() below throws, the remaining futures
  // wait for their tasks as they are destroyed, and that happens before the things the tasks refer
  // to are gone.
  std::vector<std::future<void>> packed;
  for (const Grade& grade : Grades)
    packed.push_back(std::async(std::launch::async, [&] { PackGrade(grade, from, to, winRates); }));
  // Passes on the exception of a grade that failed. The tasks don't get in each other's way, since
  // their file names begin with the grade's name.
  for (auto& done : packed) done.get();
}

std::vector<engine::Bytes> PackMonths(const fs::path& daily) {
  constexpr std::size_t Days = 31;
  // One package for each month, filled grade by grade, so a finished pack holds a resource for
  // every grade.
  std::vector<core::QPKPackageWriter> months(12);
  for (const Grade& grade : Grades) {
    const fs::path file = daily / (std::string(grade.Name) + ".txt");
    const std::vector<levels::Level> all = levels::ReadLevels(file.string());
    // 12 x 31 = 372 levels are needed, as each month takes 31 whatever its length: the second
    // starts at index 31, the last at 341. Checked first because subspan must not reach past the
    // end.
    if (all.size() < months.size() * Days)
      throw std::runtime_error(file.string() + " has too few levels");
    for (std::size_t i = 0; i < months.size(); ++i)
      if (!months[i].AddResource(grade.Name, Serialize(std::span(all).subspan(i * Days, Days))))
        throw std::logic_error("a month's levels are too long");
  }
  std::vector<engine::Bytes> packs;
  for (const core::QPKPackageWriter& month : months) packs.push_back(month.ToBytes());
  return packs;
}

}  // namespace level_packs
