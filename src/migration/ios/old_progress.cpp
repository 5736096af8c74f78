/*
 * Turns a board file of the earlier iOS edition into a board of this one. Read finds the file and
 * checks its length, FromBytes decodes time, digits and notes and refuses what can't be a board,
 * and IsOf compares the result with a puzzle. ToLevelData then builds the new form, so a caller
 * should ask IsOf first: the file itself doesn't say which puzzle it belongs to.
 */
#include "migration/ios/old_progress.h"

#include <algorithm>
#include <bit>

#include "core/util/text_format.h"
#include "engine/base/log.h"
#include "puzzle/progress/game_constants.h"

namespace migration {

namespace fs = std::filesystem;

namespace {

constexpr int Side = puzzle::GameConstants::DefaultMaxNumber;

// The lowest byte comes first: 0x87, 0xD6, 0x12 give 0x12D687, which is 1234567. The caller sees
// to it that all the bytes are there.
std::int64_t ReadNumber(const engine::Bytes& bytes, std::size_t at, std::size_t size) {
  std::uint64_t number = 0;
  for (std::size_t i = 0; i < size; ++i) number |= std::uint64_t{bytes[at + i]} << 8 * i;
  return static_cast<std::int64_t>(number);
}

}  // namespace

fs::path GameProgressDTO::GetProgressPath(const fs::path& folder,
                                          std::optional<engine::DateTime> day) {
  return folder / (day ? core::Format("save_dc_{0}_{1}_{2}", day->Year(), day->Month(), day->Day())
                       : "save_st");
}

// A missing file is no error and leaves no warning. When the size can't be told, file_size answers
// the greatest number, which counts as a wrong size.
std::optional<GameProgressDTO> GameProgressDTO::Read(const fs::path& file) {
  std::error_code error;
  if (!fs::is_regular_file(file, error)) return std::nullopt;
  const auto size = fs::file_size(file, error);
  const auto bytes = size == SizeOf ? engine::ReadBytes(file) : std::nullopt;
  auto progress = bytes ? FromBytes(*bytes) : std::nullopt;
  if (!progress)
    engine::LogWarning("Can't parse progress. Size: " + std::to_string(size) +
                       " A path: " + file.string());
  return progress;
}

// Its cells stand there column by column.
std::optional<GameProgressDTO> GameProgressDTO::FromBytes(const engine::Bytes& bytes) {
  // 24 bytes of head and 81 cells of 11 bytes make the 915 of SizeOf.
  constexpr std::size_t TimeAt = 4, CellsAt = 24, CellSize = 11;
  constexpr std::int64_t LongestTime = 10'000'000'000'000;  // whole seconds still fit into an int
  if (bytes.size() != SizeOf) return std::nullopt;
  GameProgressDTO progress;
  // A damaged time is brought into range and doesn't cost the player his board.
  progress.Time = std::clamp<std::int64_t>(ReadNumber(bytes, TimeAt, 8), 0, LongestTime);
  for (int i = 0; i < Side * Side; ++i) {
    const std::uint8_t* stored = &bytes[CellsAt + CellSize * static_cast<std::size_t>(i)];
    // Turns columns into rows: the stored cell 1 goes to 1 % 9 * 9 + 1 / 9 = 9, the start of the
    // second row.
    CellDataDTO& cell = progress.Cells[static_cast<std::size_t>(i % Side * Side + i / Side)];
    cell.Number = stored[0];
    if (cell.Number > Side) return std::nullopt;
    // An empty cell can't be locked: ToLevelData would make it 0 + 9, a 9 that the player has set.
    cell.IsConstant = stored[1] == 1 && cell.Number > 0;
    for (int digit = 1; digit <= Side; ++digit) cell.Notes |= (stored[digit + 1] != 0) << digit;
  }
  return progress;
}

int GameProgressDTO::TotalNotes() const {
  int notes = 0;
  for (const CellDataDTO& cell : Cells) notes += std::popcount(static_cast<unsigned>(cell.Notes));
  return notes;
}

// All that is given can't be changed, and what can't is right.
bool GameProgressDTO::IsOf(const puzzle::LevelConfig& level) const {
  // The size is checked first, as the loop reads 81 cells of the puzzle.
  if (!puzzle::IsSound(level) || level.Width != Side || level.Height != Side) return false;
  for (std::size_t i = 0; i < Cells.size(); ++i) {
    const bool isGiven = level.CellsVisibilityData[i] != 0;
    if (Cells[i].IsConstant ? Cells[i].Number != level.CellsData[i] : isGiven) return false;
  }
  return true;
}

// A locked digit is stored with 9 added, so 6 becomes 15, and 1 to 9 remain for what the player
// may change.
std::unique_ptr<puzzle::LevelData> GameProgressDTO::ToLevelData() const {
  auto data = std::make_unique<puzzle::ClassicLevelData>();
  for (const CellDataDTO& cell : Cells) {
    data->Cells.push_back(cell.Number + (cell.IsConstant ? Side : 0));
    data->Edits.push_back(cell.Notes);
  }
  data->Statistics.TimePlayed = data->Statistics.LastActionTime =
      static_cast<float>(static_cast<double>(Time) / TimeUnit);
  return data;
}

}  // namespace migration
