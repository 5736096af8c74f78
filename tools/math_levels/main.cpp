// Makes and looks at the codes that levels of the math puzzle are known by.
#include <charconv>
#include <iostream>
#include <iterator>
#include <random>
#include <set>
#include <stdexcept>
#include <vector>

#include "math_levels.h"
#include "math_puzzle/generator/level_text.h"

namespace {

using math_puzzle::MathPuzzleGenerator;
using math_puzzle::MpGenParams;

constexpr const char* Usage =
    R"(usage: math_levels COMMAND, with codes or text as words or from the standard input

  check [CODE ...]      finds codes that are none, come twice, or have no level at once
  show [CODE ...]       draws levels
  make [--size 11] [--mirror x|y|xy] [--turned 1] [--emptiness 6] [--largest 50] [--longest 5]
       [--seed N] [--count 1]
                        answers codes; emptiness is in twentieths, an equation's length in numbers
  translate [TEXT ...]  writes "16+.=38" as the characters of a level
)";

using Words = std::vector<std::string>;

// Takes the whole text or throws: from_chars stops at the x of "12x", short of the text's end, and
// reports an error for an empty text or a number too large for an int. Both limits are allowed
// themselves.
int ParseNumber(const std::string& text, int least, int most) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || number < least || number > most)
    throw std::invalid_argument("not a number from " + std::to_string(least) + " to " +
                                std::to_string(most) + ": " + text);
  return number;
}

// Goes through all codes rather than stopping at the first fault, and answers 1 if there was one.
// A code can be told of twice, as a repeated one is still checked for its level.
int Check(const Words& codes) {
  std::set<std::string> seen;
  int faults = 0;
  const auto tell = [&](const std::string& code, const std::string& fault) {
    std::cout << code << ' ' << fault << '\n';
    ++faults;
  };
  for (const std::string& code : codes) {
    const auto params = MpGenParams::Decode(code);
    // Only a code that decodes gets as far as the generator. A level that took several attempts
    // carries the parameters it was made with, and their code is the one to use.
    const auto level = params ? MathPuzzleGenerator::GenerateField(*params) : std::nullopt;
    if (!seen.insert(code).second) tell(code, "is there already");
    if (!params)
      tell(code, "is no code");
    else if (!level)
      tell(code, "has no level");
    else if (level->Attempts > 1)
      tell(code, "is better written " + level->Params.Encode());
  }
  if (faults == 0) std::cout << "All " << codes.size() << " levels are there.\n";
  return faults == 0 ? 0 : 1;
}

int Show(const Words& codes) {
  for (const std::string& code : codes) {
    const auto level = MathPuzzleGenerator::GenerateLevel(code);
    if (!level) throw std::invalid_argument(code + " has no level");
    std::cout << code << '\n' << math_levels::Draw(*level) << '\n';
  }
  return 0;
}

constexpr int Most = std::numeric_limits<int>::max();

struct Wishes {
  MpGenParams Params;
  int Count = 1;
};

// Reads options as pairs of name and value, so i moves by two, and a name at the very end has no
// value to go with it. Of an option given twice the last counts.
Wishes ReadWishes(const Words& options) {
  constexpr int Byte = 255;
  std::random_device random;
  Wishes wishes{{.size = 11, .emptyPerc = 6, .maxValue = 50, .maxLenght = 5}};
  MpGenParams& params = wishes.Params;
  params.seed = std::uniform_int_distribution(1, Most)(random);
  std::string mirror;
  bool isTurned = false;
  for (std::size_t i = 0; i < options.size(); i += 2) {
    const std::string& name = options[i];
    if (i + 1 == options.size()) throw std::invalid_argument(name + " needs a value");
    const std::string& value = options[i + 1];
    // Uses the value of this round, so that each option only states its limits. A size is made odd
    // by setting its lowest bit: 10 becomes 11, and 11 stays.
    const auto number = [&](int least, int most) { return ParseNumber(value, least, most); };
    // clang-format off
    if (name == "--size") params.size = number(5, 33) | 1;  // the last line has numbers, too
    else if (name == "--mirror") mirror = value;
    else if (name == "--turned") isTurned = number(0, 1);
    else if (name == "--emptiness") params.emptyPerc = number(0, Byte);
    else if (name == "--largest") params.maxValue = number(2, Byte);
    else if (name == "--longest") params.maxLenght = number(0, Byte);
    else if (name == "--seed") params.seed = number(1, Most);
    else if (name == "--count") wishes.Count = number(1, 1000);
    else throw std::invalid_argument("unknown option " + name);
    // clang-format on
  }
  // Packed only after the loop, since mirror and turn may come in either order. Just the letters x
  // and y count: "xy" sets both, and no --mirror sets neither.
  const auto mirrors = [&](char axis) { return mirror.find(axis) != mirror.npos; };
  params.symOpts = MpGenParams::PackSymOptions(mirrors('x'), mirrors('y'), false, isTurned);
  return wishes;
}

int Make(const Words& options) {
  auto [params, count] = ReadWishes(options);
  for (; count > 0; --count) {
    const auto level = MathPuzzleGenerator::GenerateField(params);
    if (!level) return 1;
    std::cout << level->Params.Encode() << '\n';
    // Goes on behind the seed the level came back with, not the one asked for: if that was 7 and 9
    // came back, 10 is next. After the largest seed it starts again at 1, within the range of
    // --seed.
    params.seed = level->Params.seed == Most ? 1 : level->Params.seed + 1;
  }
  return 0;
}

Words ReadWords() { return {std::istream_iterator<std::string>(std::cin), {}}; }

int Run(const std::string& command, const Words& words) {
  if (command == "make") return Make(words);
  if (command == "check") return Check(words.empty() ? ReadWords() : words);
  if (command == "show") return Show(words.empty() ? ReadWords() : words);
  if (command == "translate") {
    std::string text;
    for (const std::string& word : words) text += word;
    // Unlike ReadWords this keeps the spaces and line ends of the input; words from the command
    // line are joined without any.
    if (words.empty()) text.assign(std::istreambuf_iterator<char>(std::cin), {});
    std::cout << math_puzzle::ToUtf8(math_puzzle::TranslateLevel(text)) << '\n';
    return 0;
  }
  std::cerr << Usage;
  return 2;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    // With no command count is 1, and both ends of the range are arguments + 1, which makes an
    // empty list instead of one that starts behind its end.
    return Run(count > 1 ? arguments[1] : "", {arguments + std::min(count, 2), arguments + count});
  } catch (const std::exception& error) {
    std::cerr << "math_levels: " << error.what() << '\n';
    return 2;
  }
}
