/*
 * Checks placeholders and number patterns through the public functions, with the default
 * separators and with others. Failing input matters as much as good input: Format leaves the
 * placeholder standing, while FormatNumber falls back to the plain number.
 */
#include "core/util/text_format.h"

#include <gtest/gtest.h>

namespace {

using namespace core;

TEST(TextFormat, FillsPlaceholders) {
  const std::string name = "Anna";
  EXPECT_EQ(Format("{0} of {1}", 3, 12), "3 of 12");
  EXPECT_EQ(Format("{1}{0}{1}, {2}", name, "-", 0.1f), "-Anna-, 0.1");
  EXPECT_EQ(Format("{0:00}:{1:00}, {2:D2} {3:X2} {3:x}", 7, 125, 7, 171), "07:125, 07 AB ab");
  EXPECT_EQ(FormatWith({"\u202F", ","}, "{0:N0} {1:0.##} {2}", 1234567, 3.456, 2.5),
            "1\u202F234\u202F567 3,46 2,5");
}

TEST(TextFormat, LeavesWhatItCannotFill) {
  // The reasons differ: no such index, no closing brace, a number pattern on a text, more than 20
  // digits, an index too large for int, or a pattern that ICU refuses.
  for (const char* text : {"{3}", "{", "}", "{}", "{a}", "{-1}", "{0", "{0:?}", "{1:00}", "{0:N99}",
                           "{99999999999}", "{0:0#}", "a } b { c", "<color=#{2}>"})
    EXPECT_EQ(Format(text, 5, "text"), text);
  EXPECT_EQ(Format("{{0}} {{{0}}} }}", 5), "{0} {5} }");
  EXPECT_EQ(Format("{0} {x {0}", 5), "5 {x 5");
}

TEST(TextFormat, WritesNumbersByPatterns) {
  // 2.675 is stored slightly below that value, yet gives 2.68, because its decimal text is
  // rounded.
  const struct {
    double Number;
    const char* Pattern;
    const char* Text;
  } cases[] = {
      {0, "N0", "0"},
      {999.5, "N0", "1,000"},
      {-1234.5, "N1", "-1,234.5"},
      {2.675, "F2", "2.68"},
      {1e15, "N0", "1,000,000,000,000,000"},
      {50, "0.##", "50"},
      {33.3333, "0.##", "33.33"},
      {0.125, "0.##", "0.13"},
      {-0.001, "0.00", "0.00"},
      {12345.6, "#,##0.00", "12,345.60"},
      {1.5, "?", "1.5"},
      {1.5, "D2", "1.5"},
  };
  for (const auto& each : cases)
    EXPECT_EQ(FormatNumber(each.Number, each.Pattern), each.Text) << each.Pattern;
  EXPECT_EQ(FormatNumber(0.145f, "0.00"), "0.15");  // what a float is written as, not what it is
  // The magnitude of this number does not fit into a signed 64-bit integer.
  EXPECT_EQ(FormatNumber(INT64_MIN, "N0"), "-9,223,372,036,854,775,808");
}

}  // namespace
