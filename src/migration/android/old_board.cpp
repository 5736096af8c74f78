/*
 * Turns the texts of old boards and solutions into numbers, and gives nothing as soon as one part
 * can't be read. The killer parser cuts off the cages and leaves the cells to the common one,
 * which tells a begun board from one that was not by its brackets. Numbers are checked against a
 * limit that depends on the size of the board, so later code may use cells and cages as indexes.
 * Whether a board fits its solution is not checked here.
 */
#include "migration/android/old_board.h"

#include <algorithm>

#include "core/util/text_extensions.h"

namespace migration {

// The 6 x 6 board has two boxes side by side and three one above the other, so each is 3 wide and
// 2 high. ParseLite relies on the 9 x 9 board being the second.
const BoardType BoardType::Values[3] = {{6, 2, 3}, {9, 3, 3}, {16, 4, 4}};

namespace {

using Numbers = std::vector<int>;

constexpr int CountLiteCells = 81;

// Below a limit; nothing for anything else.
std::optional<int> ReadNumber(std::string_view text, int limit) {
  // The range is checked before the cast, so a huge number is refused and not cut down to a small
  // one.
  const auto number = core::ParseInteger(text);
  return number && *number >= 0 && *number < limit ? std::optional(static_cast<int>(*number))
                                                   : std::nullopt;
}

// The parts of a text that are not empty.
std::vector<std::string> Parts(std::string_view text, char between) {
  std::vector<std::string> parts = core::Split(text, between);
  std::erase(parts, "");
  return parts;
}

std::optional<Numbers> ReadNumbers(const std::vector<std::string>& parts, int limit) {
  Numbers numbers;
  for (const std::string& part : parts) {
    const auto number = ReadNumber(part, limit);
    if (!number) return std::nullopt;
    numbers.push_back(*number);
  }
  return numbers;
}

// For size 9, "7|1,3|1|0" gives the value 7, the notes 1 and 3, and a cell that may be changed.
// The fourth part must be there but is not read, and further parts are ignored.
std::optional<CellData> ParseCell(const std::string& field, int size) {
  const std::vector<std::string> parts = core::Split(field, '|');
  if (parts.size() < 4) return std::nullopt;
  std::vector<std::string> notes = Parts(parts[1], ',');
  // A lone "-" stands for no notes.
  std::erase(notes, "-");
  const auto value = ReadNumber(parts[0], size + 1);
  auto note = ReadNumbers(notes, size + 1);
  if (!value || !note) return std::nullopt;
  return CellData{.Value = *value, .Note = std::move(*note), .Editable = parts[2] == "1"};
}

std::optional<CellsCollection> ParseFull(std::string_view text) {
  std::vector<std::string> fields;
  // "(40)" gives "40". "()" gives an empty field that still counts, because its closing bracket
  // keeps the part from being dropped.
  for (const std::string& part : Parts(text, '(')) fields.push_back(part.substr(0, part.find(')')));
  const int count = static_cast<int>(fields.size());
  // The number of fields alone tells the size: 81 or 82 mean 9 x 9, where the 82nd is the selected
  // cell.
  const auto* const type = std::ranges::find_if(BoardType::Values, [&](const BoardType& type) {
    return count == type.CountCells() || count == type.CountCells() + 1;
  });
  if (type == std::end(BoardType::Values)) return std::nullopt;

  CellsCollection board{.Type = *type};
  for (int i = 0; i < type->CountCells(); ++i) {
    auto cell = ParseCell(fields[i], type->Size);
    if (!cell) return std::nullopt;
    board.Cells.push_back(std::move(*cell));
  }
  if (count > type->CountCells() && !fields.back().empty()) {
    const auto selected = ReadNumber(fields.back(), type->CountCells());
    if (!selected) return std::nullopt;
    board.Cells[*selected].Selected = true;
  }
  return board;
}

std::optional<CellsCollection> ParseLite(std::string_view text) {
  // A longer text is accepted, and what follows the 81 digits is ignored.
  if (text.size() < CountLiteCells) return std::nullopt;
  CellsCollection board{.Type = BoardType::Values[1]};
  for (const char digit : text.substr(0, CountLiteCells)) {
    if (digit < '0' || digit > '9') return std::nullopt;
    board.Cells.push_back({.Value = digit - '0', .Editable = digit == '0'});
  }
  return board;
}

}  // namespace

std::optional<CellsCollection> CellCollectionConverter::Parse(std::string_view text) {
  return text.find(")(") == text.npos ? ParseLite(text) : ParseFull(text);
}

std::optional<CellsCollection> CellCollectionKillerConverter::Parse(std::string_view text) {
  constexpr std::string_view line = "---cages_delimiter---";
  const std::size_t end = text.find(line);
  auto board = CellCollectionConverter::Parse(text.substr(0, end));
  // Without the line the board is returned with no cages, and the caller has to decide whether
  // that will do.
  if (!board || end == text.npos) return board;
  for (const std::string& cage : Parts(text.substr(end + line.size()), '|')) {
    auto cells = ReadNumbers(Parts(cage, ','), board->Type.CountCells());
    if (!cells) return std::nullopt;
    board->Groups.push_back(std::move(*cells));
  }
  return board;
}

std::optional<Numbers> SolutionConverter::Parse(std::string_view text) {
  constexpr int Limit = 100;
  // Answers of two digits need the commas: "12" without one is read as 1 and 2. The length is not
  // checked, and an empty text gives an empty list.
  if (text.find(',') != text.npos) return ReadNumbers(core::Split(text, ','), Limit);
  Numbers digits;
  for (const char digit : text) {
    if (digit < '0' || digit > '9') return std::nullopt;
    digits.push_back(digit - '0');
  }
  return digits;
}

}  // namespace migration
