#include "puzzle/progress/level_difficulty_resolver.h"

#include <gtest/gtest.h>

#include "core/container/project_context.h"
#include "core/storage/prefs_data_provider.h"
#include "puzzle/progress/game_profile_manager.h"

namespace puzzle {
namespace {

using Games = IStatisticsProvider::CompletedGames;

struct Statistics : IStatisticsProvider {
  // Static, so that tests can set it without reaching for the instance the container owns. It
  // outlives a test, so each test that depends on it must fill it first.
  static inline Games Completed;
  void GetCompletedGames(CompletedGames& output, int days,
                         const std::set<LevelDifficulty>&) override {
    // The resolver has to ask for the games of seven days.
    EXPECT_EQ(days, 7);
    output = Completed;
  }
  std::optional<StatisticsData> GetStatistics(GameMode, LevelDifficulty, Date, Date) override {
    return {};
  }
  std::optional<StatisticsData> GetDcStatistics(GameMode, Date, Date) override { return {}; }
  void ClearStatistics(GameMode, LevelDifficulty) override {}
  void ClearDcStatistics(GameMode) override {}
  bool IsStatisticsExists(GameMode, LevelDifficulty, Date, Date) override { return false; }
  bool IsDcStatisticsExists(GameMode, Date, Date) override { return false; }
  bool IsDbExists() override { return false; }
};
struct Project : core::ProjectContext {
  void InitContainer() override {
    Bind<IStatisticsProvider>(std::make_unique<Statistics>());
    // The profile manager is built on this provider, so the provider has to be bound first.
    auto& data =
        Bind<core::IDataProvider>(std::make_unique<core::PrefsDataProvider>(&_json, _preferences));
    Bind<GameProfileManager>(std::make_unique<GameProfileManager>(data));
  }

 private:
  core::JsonProvider _json;
  engine::Preferences _preferences;
};

class DifficultyResolverTest : public testing::Test {
 protected:
  // Members are constructed before this body runs, so the world is there when the root is made.
  DifficultyResolverTest() { engine::Node::MakeRoot().Add<Project>(); }
  engine::World world;
};

constexpr auto Easy = LevelDifficulty::Easy, Medium = LevelDifficulty::Medium,
               Hard = LevelDifficulty::Hard, Expert = LevelDifficulty::Expert;

TEST_F(DifficultyResolverTest, TheLevelIsWhatIsWonMostUnlessHarderOnesAreWonNearlyAsOften) {
  const struct {
    Games Completed;
    LevelDifficulty Level;
  } cases[] = {
      {{}, Medium},
      {{{Expert, 2}}, Medium},
      {{{Easy, 5}, {Expert, 4}}, Expert},
      {{{Medium, 5}, {Hard, 3}}, Medium},
      {{{Easy, 1}, {Medium, 1}, {Hard, 1}}, Hard},
      {{{Easy, 9}, {Medium, 9}, {Hard, 1}}, Easy},
  };
  StandardLevelDifficultyResolver resolver;
  for (const auto& [completed, level] : cases) {
    Statistics::Completed = completed;
    EXPECT_EQ(resolver.UserLevel(), level) << testing::PrintToString(completed.size());
  }
}

TEST_F(DifficultyResolverTest, TheNextLevelLiesNearIt) {
  using Resolver = FavoriteLevelDifficultyResolver;
  const struct {
    LevelDifficulty Favorite;
    float Draw;
    LevelDifficulty Next;
  } cases[] = {{Easy, 65, Easy},      {Easy, 65.1f, Medium}, {Medium, 100, Hard}, {Hard, 1, Medium},
               {Hard, 80.1f, Expert}, {Expert, 0.1f, Hard},  {Expert, 0, Easy}};
  for (const auto& [favorite, draw, next] : cases)
    EXPECT_EQ(
        Resolver::GetDifficultyFromProbabilitySet(Resolver::GetProbabilitySet(favorite), draw),
        next)
        << engine::EnumName(favorite) << " " << draw;
  EXPECT_THROW(Resolver::GetProbabilitySet(LevelDifficulty::Evil), std::out_of_range);

  // Ten Easy wins make Easy the favorite, whose set has two weights above zero: 65 and 35. Of 2000
  // draws about 1300 are Easy, with a standard deviation near 21, so a margin of 150 leaves chance
  // almost no room to fail the test.
  Statistics::Completed = {{Easy, 10}};
  StandardLevelDifficultyResolver resolver;
  std::map<LevelDifficulty, int> drawn;
  for (int i = 0; i < 2000; ++i) ++drawn[resolver.GetNextDifficulty()];
  EXPECT_EQ(drawn.size(), 2u);
  EXPECT_NEAR(drawn[Easy], 1300, 150);
}

TEST_F(DifficultyResolverTest, ThePlayerIsAsGoodAsBeforeADayOff) {
  struct Remembering : StandardLevelDifficultyResolver {
    // Passes a key, which the resolver itself doesn't do in its own call.
    LevelDifficulty Of(const Games& games) const { return CalculateUserLevel(games, "skill"); }
  } resolver;
  EXPECT_EQ(resolver.Of({{Expert, 9}}), Medium) << "still new";
  // From here on the player is no longer new. The order of the checks matters: one Expert win sets
  // the level, and the last line expects a fresh resolver without games to know it, so it can't be
  // kept in the object.
  core::Service<GameProfileManager>().SetData({.TotalFinishedMainLevels = 3});
  EXPECT_EQ(resolver.Of({}), Medium);
  EXPECT_EQ(resolver.Of({{Expert, 1}}), Expert);
  EXPECT_EQ(Remembering().Of({}), Expert);
}

TEST_F(DifficultyResolverTest, TooFewGamesGiveTheBasicDifficulty) {
  struct Careful : StandardLevelDifficultyResolver {
    bool HasEnoughGames(const CompletedGames& data) const override {
      return GetTotalCompletedGames(data) >= 3;
    }
    LevelDifficulty BasicDifficulty() const override { return Hard; }
  } resolver;
  Statistics::Completed = {{Easy, 2}};
  // Two games are below the three required. Repeated because a single Hard could be luck: drawn at
  // 70 percent, twenty in a row would come up about once in 1250 runs.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(resolver.GetNextDifficulty(), Hard);
}

}  // namespace
}  // namespace puzzle
