/*
 * Pins down the edge cases of the helpers for collections, enumerations, text and time. Most tests
 * pair an ordinary input with empty, negative or oversized ones and expect a fallback, an empty
 * optional or an exception. They share no data, but one of them replaces the global locale for a
 * moment and has to put it back.
 */
#include <gtest/gtest.h>

#include <locale>
#include <set>

#include "core/util/collection_extensions.h"
#include "core/util/enum_extensions.h"
#include "core/util/text_extensions.h"
#include "core/util/time_extensions.h"

namespace {

using engine::DateTime;
using engine::DateTimeKind;

// The single bits can be combined to values without a name, such as 3 or 6. The negative member is
// there for the sorting test.
enum class Sides { None = 0, Left = 1, Right = 2, Top = 4, Unknown = -1 };

TEST(CollectionExtensions, TheFirstOfEqualElementsWins) {
  using Entry = std::pair<int, char>;
  const auto key = [](const Entry& entry) { return entry.first; };
  EXPECT_EQ(core::MaxElement(std::vector<Entry>{{3, 'a'}, {7, 'b'}, {7, 'c'}}, key).second, 'b');
  EXPECT_EQ(core::MinElement(std::vector<Entry>{{5, 'a'}, {2, 'b'}, {2, 'c'}}, key).second, 'b');
  EXPECT_THROW(core::MaxElement(std::vector<Entry>(), key), std::invalid_argument);

  // "ab" is held first; "cde" is not above "d", but "fgh" is and takes its place. From then on the
  // condition fails, since the chosen text is no longer "ab".
  const std::vector<std::string> texts{"ab", "cde", "fgh", "afar"};
  EXPECT_EQ(
      core::SelectByCondition(
          texts, [](const auto& chosen, const auto& text) { return chosen == "ab" && text > "d"; }),
      "fgh");
  // "afar" begins with the same letter as "ab" and is dropped, as the earlier one stays.
  EXPECT_EQ(core::DistinctBy(texts, [](const std::string& text) { return text[0]; }),
            (std::vector<std::string>{"ab", "cde", "fgh"}));
}

TEST(CollectionExtensions, RandomReachesEveryElementThatFits) {
  std::set<int> seen, seenEven;
  // With even draws, the chance that a thousand of them miss one of four elements is about 0.75 to
  // the power of 1000, so a failure here is not bad luck.
  for (int i = 0; i < 1000; ++i) {
    seen.insert(core::Random(std::vector<int>{1, 2, 3, 4}));
    seenEven.insert(core::Random(std::vector<int>{1, 2, 3, 4}, [](int n) { return n % 2 == 0; }));
  }
  EXPECT_EQ(seen, (std::set<int>{1, 2, 3, 4}));
  EXPECT_EQ(seenEven, (std::set<int>{2, 4}));
  EXPECT_EQ(core::Random(std::vector<int>(), 7), 7);
}

TEST(CollectionExtensions, TakesOutWhatIsThere) {
  std::vector<int> list{1, 2, 3};
  // Index 3 is just past the end and -1 before the start. Both give the fallback and leave the
  // list whole, which the next two lines rely on.
  EXPECT_EQ(core::GetValueAndRemove(list, 3, -1), -1);
  EXPECT_EQ(core::GetValueAndRemove(list, -1, -1), -1);
  EXPECT_EQ(core::GetLastAndRemove(list), 3);
  EXPECT_EQ(core::GetFirstAndRemove(list), 1);
  EXPECT_FALSE(core::AddOnce(list, 2));
  EXPECT_TRUE(core::AddOnce(list, 5));
  EXPECT_EQ(list, (std::vector<int>{2, 5}));
  EXPECT_EQ(core::SplitList(std::vector<int>{1, 2, 3, 4, 5, 6, 7}, 3),
            (std::vector<std::vector<int>>{{1, 2, 3}, {4, 5, 6}, {7}}));
}

TEST(EnumExtensions, OneTestWantsAllBitsTheOtherAny) {
  // 6 is Right and Top, 5 is Left and Top, so they share only Top. HasFlag is content with one
  // shared bit, HasFlagFast wants all of them. None has no bits: there is nothing to share, but
  // nothing is lacking either.
  const auto both = static_cast<Sides>(6), leftAndTop = static_cast<Sides>(5);
  EXPECT_TRUE(core::HasFlag(both, leftAndTop));
  EXPECT_FALSE(core::HasFlagFast(both, leftAndTop));
  EXPECT_TRUE(core::HasFlagFast(both, Sides::Top));
  EXPECT_FALSE(core::HasFlag(both, Sides::None));
  EXPECT_TRUE(core::HasFlagFast(both, Sides::None));
}

TEST(EnumExtensions, NegativeMembersComeLast) {
  // Members are sorted as unsigned 64-bit numbers, where -1 is the largest.
  EXPECT_EQ(
      core::GetEnumValues<Sides>(),
      (std::vector<Sides>{Sides::None, Sides::Left, Sides::Right, Sides::Top, Sides::Unknown}));
}

TEST(EnumExtensions, CountsLowBitsAndStartsAgainBeyondTheNumber) {
  EXPECT_EQ(core::CountBits(std::uint8_t{255}, 4), 4);
  // A byte is looked at in 32 positions, and those above its own eight bits are zero.
  EXPECT_EQ(core::CountBits(std::uint8_t{255}, 32), 8);
  // Position 32 wraps round to bit 0 of a 32-bit number, which is counted twice. A 64-bit number
  // has a position 32 of its own, so the next line expects 1.
  EXPECT_EQ(core::CountBits(std::uint32_t{1}, 33), 2);
  EXPECT_EQ(core::CountBits(std::uint64_t{1}, 33), 1);
}

TEST(TextExtensions, ReadsMembersByNameAndNumber) {
  EXPECT_EQ(core::ParseToEnum<Sides>("Right"), Sides::Right);
  EXPECT_EQ(core::ParseToEnum<Sides>("Left, Right"), static_cast<Sides>(3));
  EXPECT_EQ(core::ParseToEnum<Sides>(" +4 "), Sides::Top);
  // The last text is 2 to the power of 32 plus 1; cut down to 32 bits it would pass for Left.
  for (const char* bad : {"", "right", "Left,", "Left|Right", "+-4", "4294967297"})
    EXPECT_EQ(core::ParseToEnum<Sides>(bad), std::nullopt) << bad;
}

TEST(TextExtensions, FoldedWordsAreFoundHoweverTheyAreTyped) {
  // The first two are the same word, once with a ready-made letter and once with an A or a
  // followed by a combining mark. Both have to fold to the same text.
  for (const auto& [text, folded] : {std::pair{"KÄFIGE", "kafige"},
                                     {"Ka\u0308fige", "kafige"},
                                     {"Straße", "strasse"},
                                     {"أَلعابي", "العابي"}})
    EXPECT_EQ(core::Folded(text), folded);
}

TEST(TextExtensions, TagsDoNotDependOnTheLanguage) {
  struct Comma : std::numpunct<char> {
    char do_decimal_point() const override { return ','; }
  };
  // The locale owns the facet and deletes it. The old one is restored even if the comparison
  // fails, because EXPECT_EQ lets the test go on.
  const std::locale before = std::locale::global(std::locale(std::locale(), new Comma));
  EXPECT_EQ(core::ToStringSized("x", 1.5f), "<size=1.5>x</size>");
  std::locale::global(before);
  // Channels are clamped to 0 and 1 before they are written: -1 gives 00 and 2 gives FF. A half is
  // rounded up to 80.
  EXPECT_EQ(core::ToStringColorize("x", {1, 0.5f, -1, 2}), "<color=#FF8000FF>x</color>");
}

TEST(TimeExtensions, DatesArePackedAsDigits) {
  const DateTime time = DateTime::FromParts(2021, 3, 4, 5, 6, 7);
  // The extra ticks are only part of a second, so the number still ends in 07.
  EXPECT_EQ(core::ToSecondsPrecision({time.Ticks + 8'900'000, DateTimeKind::Utc}), 20210304050607);
  EXPECT_EQ(core::FromSecondsPrecision(20210304050607), time);
  const DateTime otherwise = DateTime::FromParts(1999, 1, 1);
  // The first three have a month 13, a 31st of April and an hour 24.
  for (const std::int64_t bad :
       {std::int64_t{20211304050607}, std::int64_t{20210431000000}, std::int64_t{20210304240000},
        std::int64_t{0}, std::int64_t{-1}, std::int64_t{-20210304050607}, INT64_MAX, INT64_MIN})
    EXPECT_EQ(core::FromSecondsPrecision(bad, otherwise), otherwise) << bad;
}

TEST(TimeExtensions, WeeksBeginOnMonday) {
  // The first of January 2024 is a Monday, and the seventh is the Sunday that closes the same
  // week.
  const DateTime monday = DateTime::FromParts(2024, 1, 1);
  EXPECT_EQ(core::GetThisWeekMondayDate(DateTime::FromParts(2024, 1, 1, 5)), monday);
  EXPECT_EQ(core::GetThisWeekMondayDate(DateTime::FromParts(2024, 1, 7, 23)), monday);
  EXPECT_EQ(core::ToStringSafe(monday), "20240101");
}

TEST(TimeExtensions, FileTimesCountFrom1601) {
  const DateTime utc = DateTime::FromUnix(0);
  EXPECT_EQ(core::ToFileTimeUtcString(utc), "116444736000000000");
  EXPECT_EQ(core::ToFileTimeUtcString(utc.ToLocal()), "116444736000000000");
  // Only the ticks are passed on here, without a kind, and they are expected to be read as local
  // time.
  EXPECT_EQ(core::ToFileTimeString({utc.ToLocal().Ticks}), "116444736000000000");
  EXPECT_EQ(core::GetDateTimeFromFileUtc("116444736000000000"), utc);
  EXPECT_EQ(core::FromFileTimeString("116444736000000000").ToUtc(), utc);
  EXPECT_THROW(core::ToFileTimeUtcString(DateTime::FromParts(1600, 12, 31)), std::out_of_range);

  const DateTime otherwise = DateTime::FromParts(1999, 1, 1);
  // Text that is no number counts as zero and gives the start of the count, not the fallback.
  // Empty, negative and far too large values do give the fallback.
  EXPECT_EQ(core::GetDateTimeFromFileUtc("abc", otherwise), DateTime::FromParts(1601, 1, 1));
  for (const char* bad : {"", "-5", "9223372036854775807"})
    EXPECT_EQ(core::GetDateTimeFromFileUtc(bad, otherwise), otherwise) << bad;
}

}  // namespace
