/*
 * Checks the stored form of the statistics: what is written comes back equal, the bytes stay as
 * they are, and files of other editions still open. A file begins with descriptions of its classes
 * and their fields, and the values follow. The tests edit both parts by hand, so the offsets into
 * the values depend on what Example holds. Reading ends in one of three ways: the data, nothing,
 * or a std::runtime_error.
 */
#include "stats/record/stats_serializer.h"

#include <gtest/gtest.h>

namespace stats {
namespace {

StatsData Example() {
  StatsData data;
  data.Version = 1;
  data.Data = {{.StartSummaryDate = 86400, .GameType = 1, .Difficulty = 6, .GamesStarted = 3},
               {.GamesWon = 2, .HasScore = true, .BestScore = 70000, .AverageScore = 5}};
  // 100'000 needs more than 16 bits: the totals keep it, while GamesStarted of a day stops at
  // 65'535.
  data.DataOverall = {{.GamesWon = 100'000, .CurrentWinStreakNoMistake = 4}};
  data.DataOverallSharedDifficult = {{.Difficulty = 3, .BestWinStreak = 9}};
  data.DataOverallSharedMode = {{.GameType = 2, .GamesWonNoMistake = 8}};
  data.DataCollapsed.GamesWon = 77;
  data.ParticipatedEvents = {"17", ""};
  data.EarnedDcCups = {{2026, 3}};
  data.EarnedEventAwards = {{"17", -1, "medal"}};
  data.FirstYear = 2026;
  data.EarnedTournamentPositions = {{"t", 4}};
  return data;
}

TEST(StatsSerializerTest, WhatIsWrittenIsRead) {
  EXPECT_EQ(StatsSerializer::Deserialize(StatsSerializer::Serialize(Example())), Example());
}

TEST(StatsSerializerTest, TheFormIsFixed) {
  const engine::Bytes file = StatsSerializer::Serialize({});
  ASSERT_EQ(file.size(), 229u);
  const engine::Bytes start{1,   0,   9,   0,   1,   16,  204, 207, 210, 2,   210, 3,
                            210, 4,   210, 5,   6,   210, 208, 210, 7,   210, 8,   204,
                            204, 204, 210, 208, 210, 208, 210, 9,   2,   15,  205, 201,
                            205, 201, 201, 203, 203, 203, 200, 205, 205, 200, 205, 205,
                            203, 3,   18,  205, 201, 201, 201, 205, 205, 205, 200};
  EXPECT_EQ(engine::Bytes(file.begin(), file.begin() + start.size()), start);
  EXPECT_EQ(file[135], 1);
}

TEST(StatsSerializerTest, WhatDoesNotFitIsCut) {
  StatsData data = Example();
  data.Data.resize(1);
  // Stops at the limit instead of wrapping round, which would give 70'000 - 65'536 = 4'464.
  data.Data[0].GamesStarted = 70'000;
  data.ParticipatedEvents = {"caf\u00e9", std::string(40'000, 'x')};
  data.DataOverall.assign(70'000, {});
  // Marks the last entry to show which end is cut: it is still the last of the 65'535, so the
  // surplus goes from before it.
  data.DataOverall.back().GamesWon = 5;
  const auto read = StatsSerializer::Deserialize(StatsSerializer::Serialize(data));
  ASSERT_TRUE(read);
  EXPECT_EQ(read->Data[0].GamesStarted, 65'535u);
  EXPECT_EQ(read->ParticipatedEvents[0], "caf?");
  EXPECT_EQ(read->ParticipatedEvents[1].size(), 32'767u);
  EXPECT_EQ(read->DataOverall.size(), 65'535u);
  EXPECT_EQ(read->DataOverall.back().GamesWon, 5u);
  // A field left alone still reads whole, which it could not if a written length differed from
  // what follows it.
  EXPECT_EQ(read->EarnedTournamentPositions, data.EarnedTournamentPositions);
}

// Files of other editions: byte 5 is how many fields the root has, from byte 32 the day's class.
class OtherEditionsTest : public testing::Test {
 protected:
  engine::Bytes file = StatsSerializer::Serialize(Example());
  void Insert(std::size_t at, std::initializer_list<std::uint8_t> bytes) {
    file.insert(file.begin() + static_cast<std::ptrdiff_t>(at), bytes);
  }
};

TEST_F(OtherEditionsTest, AnEarlierOneHasFewerFields) {
  file[5] = 6;
  // The first six fields stay described. Bytes 16 to 31 told of the other ten, and without them
  // the day's class moves up to byte 16. The values of those ten stay behind in the file, unread.
  file.erase(file.begin() + 16, file.begin() + 32);
  const auto read = StatsSerializer::Deserialize(file);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->DataOverallSharedMode, Example().DataOverallSharedMode);
  EXPECT_EQ(read->DataCollapsed, StatsMemoryCollapsed());
  EXPECT_TRUE(read->EarnedDcCups.empty());
}

TEST_F(OtherEditionsTest, ALaterOneHasMore) {
  constexpr std::size_t FirstDay = 136 + 12 + 2, DaySize = 37;
  // From back to front, so that each insertion leaves the earlier offsets true: 224, then 187,
  // then 49. Both days get four more bytes at their end, and the class gets the field that
  // explains them; without it the second day would be read from the bytes added to the first.
  Insert(FirstDay + 2 * DaySize, {1, 2, 3, 4});
  Insert(FirstDay + DaySize, {1, 2, 3, 4});
  Insert(49, {204});
  file[33] = 16;
  EXPECT_EQ(StatsSerializer::Deserialize(file), Example());
}

TEST_F(OtherEditionsTest, ARecordThatCantBePassedOverIsOnlyBornAtTheEnd) {
  file.push_back(9);  // what no reader here understands
  // A 17th field is described after the others, and its value is the last byte. Nothing has to be
  // found behind it, so reading can stop there.
  Insert(32, {7});
  file[5] = 17;
  EXPECT_EQ(StatsSerializer::Deserialize(file), Example());
  file[32] = 210;
  Insert(33, {10});  // a list of them
  EXPECT_EQ(StatsSerializer::Deserialize(file), Example());
  // Now an 18th field follows. Where its value begins depends on the length of the unknown one
  // before it, so the whole file is refused.
  Insert(34, {204});
  file[5] = 18;
  EXPECT_THROW(StatsSerializer::Deserialize(file), std::runtime_error);
}

TEST_F(OtherEditionsTest, DamagedFilesAreToldApart) {
  for (std::size_t length = 0; length < file.size(); ++length)
    EXPECT_THROW(StatsSerializer::Deserialize({file.begin(), file.begin() + length}),
                 std::runtime_error)
        << length;
  // A whole file that holds no data gives nothing instead of an exception, unlike one that was cut
  // short.
  file[135] = 0;
  EXPECT_FALSE(StatsSerializer::Deserialize(file));
}

}  // namespace
}  // namespace stats
