#include "prover.h"

#include <algorithm>
#include <span>
#include <vector>

#include "balance.h"
#include "digits.h"

namespace levels {
namespace {

// Longer sums cut too little to be worth their time.
constexpr int LongestSum = 6;
static_assert(LongestSum >= LargestCage);

// The digits of these cells make Total. A cell that counts against the others is held with the
// digit that is missing to ten, so that all of them add up.
struct SumRule {
  int Total = 0;
  int Count = 0;
  std::span<const Digits> Combinations;  // given when all of the cells lie in one house
  std::array<std::uint8_t, LongestSum> Cells{};
  std::array<bool, LongestSum> IsTenMinus{};

  void Add(int cell, bool tenMinus) {
    Cells[Count] = static_cast<std::uint8_t>(cell);
    IsTenMinus[Count++] = tenMinus;
  }
};

// The sums of the cages and those that follow at the borders of the blocks, each once.
std::vector<SumRule> SumRulesOf(const Level& level) {
  const std::vector<Cage> cages = CagesOf(level);
  std::vector<Balance> balances;
  for (const Cage& cage : cages) {
    Balance balance{cage.Cells - level.Givens, {}, cage.Sum};
    for (int cell : cage.Cells& level.Givens) balance.Total -= level.Solution[cell];
    balances.push_back(balance);
  }
  const Scales scales(cages);
  for (int block = 0; block < static_cast<int>(Blocks().size()); ++block)
    balances.push_back(scales.Weigh(block, level.Givens, level.Solution));

  std::vector<SumRule> rules;
  std::vector<CellSet> seen;
  for (const Balance& balance : balances) {
    const CellSet cells = balance.Cells();
    if (cells.IsEmpty() || cells.Count() > LongestSum) continue;
    if (std::ranges::find(seen, cells) != seen.end()) continue;
    seen.push_back(cells);
    SumRule rule;
    rule.Total = balance.Total + 10 * balance.Outside.Count();
    if (balance.Outside.IsEmpty())
      for (int house : HousesOf(cells.First()))
        if (cells.IsWithin(House(house)))
          rule.Combinations = Combinations(cells.Count(), rule.Total);
    for (int cell : balance.Inside) rule.Add(cell, false);
    for (int cell : balance.Outside) rule.Add(cell, true);
    rules.push_back(rule);
  }
  std::ranges::stable_sort(rules, {}, &SumRule::Count);  // short sums tell most
  return rules;
}

// A search that narrows the digits of each cell as far as the rules go, then tries one cell.
class Search {
 public:
  explicit Search(const Level& level) : _level(level), _rules(SumRulesOf(level)) {
    for (int rule = 0; rule < static_cast<int>(_rules.size()); ++rule)
      for (int i = 0; i < _rules[rule].Count; ++i) {
        const int cell = _rules[rule].Cells[i];
        _rulesOf[cell][rule / 64] |= std::uint64_t{1} << (rule % 64);
        _weight[cell] += 12 / _rules[rule].Count;
      }
  }

  std::optional<Grid> Run() {
    State state;
    state.Open.fill(AllDigits);
    for (int rule = 0; rule < static_cast<int>(_rules.size()); ++rule)
      state.Rules[rule / 64] |= std::uint64_t{1} << (rule % 64);
    for (int cell : _level.Givens)
      if (!Keep(state, cell, Only(_level.Solution[cell]))) return std::nullopt;
    if (Explore(state)) return _found;
    return std::nullopt;
  }

 private:
  // A bit for each rule. There are a hundred odd blocks, and the more cages a level has, the fewer
  // of them cross a border.
  using RuleSet = std::array<std::uint64_t, 3>;

  struct State {
    std::array<Digits, CellCount> Open;
    CellSet Fresh;             // cells with one digit whose peers do not know of it yet
    RuleSet Rules{};           // sums to look at again
    std::uint32_t Houses = 0;  // houses to look at again
  };

  // Leaves the cell no other digits than these; false when none is left.
  bool Keep(State& state, int cell, Digits digits) {
    const Digits left = state.Open[cell] & digits;
    if (left == state.Open[cell]) return true;
    state.Open[cell] = left;
    if (!left) {
      ++_weight[cell];
      return false;
    }
    for (int word = 0; word < 3; ++word) state.Rules[word] |= _rulesOf[cell][word];
    for (int house : HousesOf(cell)) state.Houses |= 1u << house;
    if (IsSingle(left)) state.Fresh.Add(cell);
    return true;
  }

  bool Narrow(State& state) {
    for (;;) {
      if (!state.Fresh.IsEmpty()) {
        if (!TellPeers(state)) return false;
      } else if (state.Houses) {
        const int house = std::countr_zero(state.Houses);
        state.Houses &= state.Houses - 1;
        if (!PlaceInHouse(state, house)) return false;
      } else if (const int rule = TakeRule(state); rule >= 0) {
        if (!_rules[rule].Combinations.empty() && !KeepCombinations(state, _rules[rule]))
          return false;
        if (!KeepSum(state, _rules[rule])) return false;
      } else {
        return true;
      }
    }
  }

  static int TakeRule(State& state) {
    for (int word = 0; word < 3; ++word)
      if (state.Rules[word]) {
        const int bit = std::countr_zero(state.Rules[word]);
        state.Rules[word] &= state.Rules[word] - 1;
        return word * 64 + bit;
      }
    return -1;
  }

  bool TellPeers(State& state) {
    const int cell = state.Fresh.First();
    state.Fresh.Remove(cell);
    const auto others = static_cast<Digits>(~state.Open[cell]);
    for (int peer : Peers(cell))
      if (!Keep(state, peer, others)) return false;
    return true;
  }

  // Digits that fit only one cell of the house go there.
  bool PlaceInHouse(State& state, int house) {
    Digits once = 0, twice = 0;
    for (int cell : TheBoard.HouseCells[house]) {
      twice |= once & state.Open[cell];
      once |= state.Open[cell];
    }
    if (once != AllDigits) return false;
    once &= ~twice;
    if (!once) return true;
    for (int cell : TheBoard.HouseCells[house])
      if (const Digits digits = state.Open[cell] & once; digits && !Keep(state, cell, digits))
        return false;
    return true;
  }

  // Keeps the digits of those combinations that every cell can take part in.
  bool KeepCombinations(State& state, const SumRule& rule) {
    Digits all = 0, kept = 0;
    for (int i = 0; i < rule.Count; ++i) all |= state.Open[rule.Cells[i]];
    for (Digits digits : rule.Combinations) {
      if (digits & ~all) continue;
      bool fits = true;
      for (int i = 0; i < rule.Count; ++i) fits &= (state.Open[rule.Cells[i]] & digits) != 0;
      if (fits) kept |= digits;
    }
    if (kept == all) return true;
    for (int i = 0; i < rule.Count; ++i)
      if (!Keep(state, rule.Cells[i], kept)) return false;
    return true;
  }

  using OpenDigits = std::array<Digits, LongestSum>;

  // While the sum lies well between the extremes, every digit still has its chance.
  static bool HasRoom(const SumRule& rule, const OpenDigits& open) {
    int lows = 0, highs = 0, widest = 0;
    for (int i = 0; i < rule.Count; ++i) {
      const int low = Lowest(open[i]), high = Highest(open[i]);
      lows += low, highs += high, widest = std::max(widest, high - low);
    }
    return widest <= highs - rule.Total && widest <= rule.Total - lows;
  }

  // Keeps the digits for which the other cells can make up the rest of the sum. Sets of sums are
  // held as bits, so that adding a digit to all of them is one shift.
  bool KeepSum(State& state, const SumRule& rule) {
    if (rule.Total < 0 || rule.Total > 9 * LongestSum) return false;
    OpenDigits open;
    for (int i = 0; i < rule.Count; ++i) {
      const Digits digits = state.Open[rule.Cells[i]];
      open[i] = rule.IsTenMinus[i] ? Tables.TenMinus[digits] : digits;
    }
    if (HasRoom(rule, open)) return true;

    // Back from the end: the sums of the first cells that the others can complete.
    std::array<std::uint64_t, LongestSum + 1> wanted;
    wanted[rule.Count] = std::uint64_t{1} << rule.Total;
    for (int i = rule.Count; i-- > 0;) {
      wanted[i] = 0;
      for (Digits left = open[i]; left; left &= left - 1)
        wanted[i] |= wanted[i + 1] >> Lowest(left);
    }
    // Forth from the start: the sums the first cells can make.
    std::uint64_t reached = 1;
    for (int i = 0; i < rule.Count; ++i) {
      Digits kept = 0;
      std::uint64_t next = 0;
      for (Digits left = open[i]; left; left &= left - 1) {
        const std::uint64_t sums = reached << Lowest(left);
        next |= sums;
        if (sums & wanted[i + 1]) kept |= left & -left;
      }
      reached = next;
      if (kept != open[i] &&
          !Keep(state, rule.Cells[i], rule.IsTenMinus[i] ? Tables.TenMinus[kept] : kept))
        return false;
    }
    return true;
  }

  bool Explore(State& state) {
    if (!Narrow(state)) return false;
    const int cell = PickCell(state);
    if (cell < 0) return IsOther(state);
    // Second solutions mostly lie close to the level's own, so its digit is tried first.
    const Digits own = state.Open[cell] & Only(_level.Solution[cell]);
    if (own && Try(state, cell, own)) return true;
    for (Digits left = state.Open[cell] & ~own; left; left &= left - 1)
      if (Try(state, cell, left & -left)) return true;
    return false;
  }

  bool Try(const State& state, int cell, Digits digit) {
    State next = state;
    return Keep(next, cell, digit) && Explore(next);
  }

  // A cell with few digits that matters much; -1 when every cell has its digit.
  int PickCell(const State& state) const {
    int best = -1, bestSquare = 0, bestWeight = 0;
    for (int cell = 0; cell < CellCount; ++cell) {
      const int count = CountOf(state.Open[cell]);
      if (count == 1) continue;
      const int square = count * count, weight = 4 + _weight[cell];
      if (best >= 0 && square * bestWeight >= bestSquare * weight) continue;
      best = cell, bestSquare = square, bestWeight = weight;
    }
    return best;
  }

  bool IsOther(const State& state) {
    for (int cell = 0; cell < CellCount; ++cell)
      _found[cell] = static_cast<std::uint8_t>(Lowest(state.Open[cell]));
    return _found != _level.Solution;
  }

  const Level& _level;
  std::vector<SumRule> _rules;
  std::array<RuleSet, CellCount> _rulesOf{};
  Grid _found{};

  // How much a cell matters: the sums it takes part in, and how often it was left without a digit.
  std::array<int, CellCount> _weight{};
};

}  // namespace

std::optional<Grid> FindOtherSolution(const Level& level) { return Search(level).Run(); }

}  // namespace levels
