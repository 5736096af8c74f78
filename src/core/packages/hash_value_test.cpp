/*
 * Pins the hash to known numbers: packages store it in place of names, so a different result would
 * leave their resources impossible to find.
 */
#include "core/packages/hash_value.h"

#include <gtest/gtest.h>

namespace {

TEST(HashValue, IsTheSameOnEveryMachineAndForever) {
  // Eleven units need just the last step; twelve go through the loop once first.
  const std::pair<std::string_view, std::uint32_t> cases[] = {
      {"", 0xBD49D10D},
      {"abc", 0x251E4793},
      {"elevenchars", 0xF7BA464C},
      {"twelve chars", 0x6130C319},
      {"Sudoku/Config", 0x7580C9CF},
      {"dc_notification_title10 and more text", 0x14ACFBBA},
      {"Füße/日本", 0x5D0E5359},  // over UTF-16 units, not over the bytes
      {"🏆", 0x92B86077}};
  for (const auto& [name, hash] : cases) EXPECT_EQ(core::HashValue::Hash(name), hash) << name;
}

}  // namespace
