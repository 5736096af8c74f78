#include "core/storage/generated_container.h"

#include <gtest/gtest.h>

#include <map>

namespace {

struct Started {
  int Id = 0;
  std::int16_t Difficulty = -1;
  using Serialized = core::LumoSerializerClass<2, core::LumoSerializerField<1, &Started::Id>,
                                               core::LumoSerializerField<2, &Started::Difficulty>>;
};
struct Won : Started {
  std::uint8_t Stars = 0;
  using Serialized = core::LumoSerializerClass<3, core::LumoSerializerField<3, &Won::Stars>,
                                               core::LumoSerializerField<1, &Won::Id>,
                                               core::LumoSerializerField<2, &Won::Difficulty>>;
};
struct Progress {
  int Streak = 0;
  std::int16_t Active = 0;
  Started LastStarted;
  Won LastWon;
  std::map<std::int16_t, int> Sums;
  std::map<std::int16_t, int> Levels;
  using Serialized =
      core::LumoSerializerContainer<1, 1, 1, core::LumoSerializerField<1, &Progress::Streak>,
                                    core::LumoSerializerField<2, &Progress::Active>,
                                    core::LumoSerializerField<3, &Progress::LastStarted>,
                                    core::LumoSerializerField<4, &Progress::LastWon>,
                                    core::LumoSerializerField<5, &Progress::Sums>,
                                    core::LumoSerializerField<6, &Progress::Levels>>;
};
using Container = core::GeneratedContainer<Progress>;

// "01 0A00" -> three bytes; blanks are there for the eye.
engine::Bytes Hex(std::string_view text) {
  engine::Bytes bytes;
  std::string digits;
  for (const char digit : text) {
    if (digit != ' ') digits += digit;
    if (digits.size() < 2) continue;
    bytes.push_back(static_cast<std::uint8_t>(std::stoi(digits, nullptr, 16)));
    digits.clear();
  }
  return bytes;
}

// A container whose description and content are given.
engine::Bytes Pack(const engine::Bytes& description, const engine::Bytes& content) {
  engine::Bytes bytes{1};
  core::SerializationHeader header;
  header.DescriptionLength = static_cast<std::uint16_t>(description.size());
  core::LumoSerializer::SerializeHeader(bytes, header);
  bytes.insert(bytes.end(), description.begin(), description.end());
  bytes.push_back(1);
  bytes.insert(bytes.end(), content.begin(), content.end());
  return bytes;
}

std::string FailureOf(const engine::Bytes& bytes) {
  try {
    Container::DeserializeContainer(bytes);
  } catch (const core::SerializationError& error) {
    return error.what();
  }
  return "";
}

TEST(GeneratedContainer, WritesEveryByteOfTheFormat) {
  Progress progress;
  progress.Streak = 0x01020304;
  progress.Active = -2;
  progress.LastStarted.Id = 5;
  progress.LastWon.Stars = 3;
  progress.Sums[4] = 7;
  const engine::Bytes expected =
      Hex("01 0100 0100 13000000 2000 33000000 1D000000 "  // the header
          "0106 01CC 02CA 0302 0403 05D3CACC 06D3CACC "    // the description: the root,
          "0202 01CC 02CA 0303 03C9 01CC 02CA "            // and the records in it
          "01 04030201 FEFF 05000000FFFF 0300000000FFFF "  // the content,
          "0100 040007000000 0000");                       // which ends with the maps
  EXPECT_EQ(Container::SerializeContainer(progress), expected);

  const auto read = Container::DeserializeContainer(expected);
  ASSERT_TRUE(read);
  EXPECT_EQ(Container::SerializeContainer(*read), expected);
}

TEST(GeneratedContainer, SkipsWhatANewerWriterAddedAndKeepsDefaultsForTheRest) {
  // Unknown fields of every type stand in front of the streak.
  const engine::Bytes description =
      Hex("0107 32D0 33D2D1C9 34D3D0D6 3509 36CE 01CC 37FA 0902 01C8 02D5");
  const engine::Bytes content =
      Hex("0200 6869 "                      // a text
          "0200 0100 09 0000 "              // a list of arrays of bytes
          "0100 0100 6B 0102030405060708 "  // a map from text to double
          "01 01020304 "                    // a record
          "0102030405060708 "               // a long number
          "2A000000");
  const auto read = Container::DeserializeContainer(Pack(description, content));
  ASSERT_TRUE(read);
  EXPECT_EQ(read->Streak, 42);
  EXPECT_EQ(read->LastStarted.Difficulty, -1);
}

TEST(GeneratedContainer, AMapKeepsOnlyWhatItsCounterHolds) {
  Progress progress;
  for (int i = 0; i < 65'536; ++i) progress.Sums[static_cast<std::int16_t>(i)] = i;
  const auto read = Container::DeserializeContainer(Container::SerializeContainer(progress));
  ASSERT_TRUE(read);
  EXPECT_TRUE(read->Sums.empty());
}

TEST(GeneratedContainer, SaysWhatIsWrongWithDamagedBytes) {
  engine::Bytes whole = Container::SerializeContainer(Progress());
  for (std::size_t length = 0; length < whole.size(); ++length)
    EXPECT_EQ(FailureOf({whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length)}),
              "The bytes end too early");
  whole[51] = 2;
  EXPECT_EQ(FailureOf(whole),
            "ProgressGeneratedContainer. DeserializeContent. wrong marker. has: 2, wait: 1");
  EXPECT_FALSE(Container::DeserializeContainerSafe(whole));
  whole[0] = 3;
  EXPECT_EQ(FailureOf(whole), "[Serializer] Required version not equal to supported. required 3");

  EXPECT_EQ(FailureOf(Pack({1, 1, 50, 77}, {})),
            "LumoSerializer.SkipCustomTypeItem Try skip unknown type with id: '77'");
  EXPECT_EQ(Container::DeserializeContainer(Pack({9, 0}, {})), std::nullopt);
}

TEST(GeneratedContainer, RefusesDescriptionsWithoutEnd) {
  engine::Bytes lists{1, 1, 50};
  lists.resize(60'000, 210);
  EXPECT_EQ(FailureOf(Pack(lists, {})), "A description nests its types too deeply");

  // A record that holds itself.
  EXPECT_EQ(FailureOf(Pack({1, 1, 50, 9, 9, 1, 1, 9}, {})), "The bytes nest too deeply");

  // Twenty records, each holding the next one four times, and none of them a single byte.
  engine::Bytes tower{1, 1, 50, 10};
  for (std::uint8_t id = 10; id < 30; ++id) {
    tower.insert(tower.end(), {id, 4});
    for (std::uint8_t field = 0; field < 4; ++field)
      tower.insert(tower.end(), {field, static_cast<std::uint8_t>(id + 1)});
  }
  tower.insert(tower.end(), {30, 0});
  EXPECT_EQ(FailureOf(Pack(tower, {})), "The bytes hold too many empty values");
}

}  // namespace
