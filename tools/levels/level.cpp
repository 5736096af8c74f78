/*
 * Converts levels to lines of text and back, reads and writes files of them, and checks how a
 * level is built. ParseLevel cuts the line word by word and passes the cage marks through
 * Renumber, so that the cages of a parsed level are numbered without gaps. A line that parses need
 * not be a sound level; that is for FaultOf to tell.
 */
#include "level.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "digits.h"

namespace levels {
namespace {

constexpr std::string_view Marks =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789"
    "!#$%&*+-./:;<=>?@^~";
// Each cell could be a cage of its own, so ToText may need 81 marks.
static_assert(Marks.size() >= CellCount);

// Cuts the next word off the line.
std::string_view NextWord(std::string_view& line) {
  // Without a space, find returns npos and the rest of the line is the word. Only one space is cut
  // off, so two in a row make an empty word, which NextCells refuses.
  const auto end = std::min(line.find(' '), line.size());
  const auto word = line.substr(0, end);
  line.remove_prefix(std::min(end + 1, line.size()));
  return word;
}

std::string_view NextCells(std::string_view& line, std::string_view allowed, const char* what) {
  const auto word = NextWord(line);
  if (word.size() != CellCount || word.find_first_not_of(allowed) != word.npos)
    throw std::invalid_argument(std::string("expected 81 ") + what);
  return word;
}

}  // namespace

std::vector<Cage> CagesOf(const Level& level) {
  // The highest number sets the size; a number below it that no cell has would give an empty cage
  // with sum 0.
  std::vector<Cage> cages(*std::ranges::max_element(level.Cages) + 1);
  for (int cell = 0; cell < CellCount; ++cell) {
    cages[level.Cages[cell]].Cells.Add(cell);
    cages[level.Cages[cell]].Sum += level.Solution[cell];
  }
  return cages;
}

CageMap Renumber(const CageMap& cages) {
  // Has room for every value of a byte, since ParseLevel passes the raw letters of the marks.
  // Cages 7 7 2 7 become 0 0 1 0.
  std::array<int, 256> numbers;
  numbers.fill(-1);
  int count = 0;
  CageMap result;
  for (int cell = 0; cell < CellCount; ++cell) {
    int& number = numbers[cages[cell]];
    if (number < 0) number = count++;
    result[cell] = static_cast<std::uint8_t>(number);
  }
  return result;
}

Level ParseLevel(std::string_view line) {
  const auto digits = NextCells(line, "123456789", "digits from 1 to 9");
  const auto givens = NextCells(line, "01", "times 0 or 1");
  const auto marks = NextCells(line, Marks, "cage marks");
  Level level;
  CageMap cages;
  for (int cell = 0; cell < CellCount; ++cell) {
    level.Solution[cell] = static_cast<std::uint8_t>(digits[cell] - '0');
    if (givens[cell] == '1') level.Givens.Add(cell);
    cages[cell] = static_cast<std::uint8_t>(marks[cell]);
  }
  level.Cages = Renumber(cages);
  const auto [end, error] = std::from_chars(line.data(), line.data() + line.size(), level.Id);
  // The id must use up the rest of the line, so "1x" is refused just as a missing, overflowing or
  // zero id is.
  if (error != std::errc() || end != line.data() + line.size() || level.Id < 1)
    throw std::invalid_argument("expected an id from 1 at the end");
  return level;
}

std::string ToText(const Level& level) {
  std::string digits, givens, marks;
  for (int cell = 0; cell < CellCount; ++cell) {
    digits += static_cast<char>('0' + level.Solution[cell]);
    givens += level.Givens.Has(cell) ? '1' : '0';
    // Marks are given out by cage number, so a line with the marks B B A comes back with A A B.
    marks += Marks[level.Cages[cell]];
  }
  return digits + ' ' + givens + ' ' + marks + ' ' + std::to_string(level.Id);
}

std::vector<Level> ReadLevels(const std::string& path) {
  std::ifstream file(path);
  if (!file) throw std::runtime_error("cannot read " + path);
  std::vector<Level> levels;
  for (std::string line; std::getline(file, line);) {
    try {
      levels.push_back(ParseLevel(line));
    } catch (const std::invalid_argument& error) {
      // Each earlier line gave one level, so their count plus one is the number of this line.
      // invalid_argument is no runtime_error, so a caller such as Examine would not catch it as it
      // is.
      throw std::runtime_error(path + ", line " + std::to_string(levels.size() + 1) + ": " +
                               error.what());
    }
  }
  return levels;
}

void WriteLevels(const std::string& path, const std::vector<Level>& levels) {
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  std::ofstream file(path);
  for (const Level& level : levels) file << ToText(level) << '\n';
  // Output is buffered, so a full disk may show only at the flush; a file that did not open is
  // noticed here too.
  if (!file.flush()) throw std::runtime_error("cannot write " + path);
}

std::string FaultOf(const Level& level) {
  for (int house = 0; house < HouseCount; ++house) {
    Digits digits = 0;
    // Nine cells make up AllDigits only if each digit from 1 to 9 occurs once.
    for (int cell : House(house)) digits |= Only(level.Solution[cell]);
    if (digits != AllDigits) return NameOfHouse(house) + " lacks a digit";
  }
  for (const Cage& cage : CagesOf(level)) {
    const std::string name = "the cage at " + NameOf(cage.Cells.First());
    Digits digits = 0;
    for (int cell : cage.Cells) digits |= Only(level.Solution[cell]);
    // A repeated digit sets the same bit again, which leaves the set smaller than the cage. The
    // houses come first, so every digit is from 1 to 9 by now and the set fits CountOf's table.
    if (CountOf(digits) != cage.Cells.Count()) return name + " repeats a digit";
    if (cage.Cells.Count() > LargestCage) return name + " is too large";
    if (!AreConnected(cage.Cells)) return name + " falls apart";
  }
  return {};
}

}  // namespace levels
