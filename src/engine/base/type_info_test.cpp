/*
 * Tests what TypeOf tells about a few small types: names, the way to fields of a base, pointers to
 * derived records, and whole numbers of each size. The types at the top are shaped to meet the
 * special cases of the lookup, such as renamed and private fields, a record that contains itself
 * and enumerators far apart. Config and Killer are registered while the program starts, because
 * the pointer test looks Killer up by name.
 */
#include "engine/base/type_info.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/base/color.h"
#include "engine/base/json.h"

namespace {

// Covers the edges of the search: a value below zero, a gap from 2 to 5, and 4096 = 1 << 12, which
// is found only as a power of two.
enum class Mode { Undefined = -1, Classic, Killer, Evil = 6, Flag = 4096 };

struct Config {
  virtual ~Config() = default;
  Mode Kind = Mode::Classic;
  std::vector<std::vector<int>> Groups;
  static constexpr std::string_view StoredName = "Game.Config";
  using Described = engine::Fields<&Config::Kind, engine::Named<&Config::Groups, "cages">>;
};

class Killer : public Config {
 public:
  int Sum() const { return _sum; }

 private:
  // Private, yet it can be described, since Described stands inside the class, where &Killer::_sum
  // may be named.
  int _sum = 5;

 public:
  using Described = engine::Extends<Config, &Killer::_sum>;
};

// Contains itself through Children: describing it works only as long as element types are fetched
// late.
struct Tree {
  std::unique_ptr<Config> Root;
  std::vector<Tree> Children;
  engine::OrderedMap<Mode, std::optional<double>> Values;
  using Described = engine::Fields<&Tree::Root, &Tree::Children, &Tree::Values>;
};

template <class Board>
struct Storage {
  std::vector<Board> Boards;
  using Described = engine::Fields<&Storage::Boards>;
};

const bool ConfigsRegistered = engine::Register<Config, Killer>();

TEST(TypeInfo, TellsNamesOfRecordsFieldsAndMembers) {
  const engine::TypeInfo& killer = engine::TypeOf<Killer>();
  EXPECT_EQ(killer.Name, "Killer");
  // Index 0 is Killer's own first field; those of Config are reached through Base.
  EXPECT_EQ(killer.Fields[0].Name, "_sum");
  ASSERT_TRUE(killer.Base);
  EXPECT_EQ(killer.Base->Name, "Game.Config");
  EXPECT_EQ(killer.Base->Fields[0].Name, "Kind");
  EXPECT_EQ(killer.Base->Fields[1].Name, "cages");
  EXPECT_EQ(engine::TypeOf<Storage<engine::Color>>().Fields[0].Name, "Boards");

  EXPECT_EQ(engine::EnumValues<Mode>().size(), 5u);
  EXPECT_EQ(engine::EnumName(Mode::Undefined), "Undefined");
  EXPECT_EQ(engine::EnumName(Mode::Flag), "Flag");
  // 3 falls into the gap, so the number itself is expected.
  EXPECT_EQ(engine::EnumName(static_cast<Mode>(3)), "3");
  EXPECT_EQ(engine::EnumFrom<Mode>("Evil"), Mode::Evil);
  EXPECT_EQ(engine::EnumFrom<Mode>("evil"), std::nullopt);
}

TEST(TypeInfo, ReachesFieldsOfABaseThroughADerivedRecord) {
  Killer killer;
  void* record = &killer;
  const engine::FieldInfo* field = engine::TypeOf<Killer>().FindField("cages", record);
  ASSERT_TRUE(field);
  // The address is asked with the same record variable that went through FindField; field and
  // record belong together.
  EXPECT_EQ(field->Address(record), &killer.Groups);
}

TEST(TypeInfo, PointersHoldDerivedRecordsAndRefuseStrangers) {
  Tree tree;
  const engine::TypeInfo& pointer = engine::TypeOf<std::unique_ptr<Config>>();
  const engine::TypeInfo& killer = *engine::FindType("Killer");
  // On success the tree owns the new Killer and deletes it through Config's virtual destructor.
  ASSERT_TRUE(pointer.Pointer->Adopt(&tree.Root, killer.New(), killer));
  EXPECT_EQ(pointer.Pointer->DynamicType(&tree.Root), &killer);
  EXPECT_EQ(dynamic_cast<Killer&>(*tree.Root).Sum(), 5);

  Tree stranger;
  // The stranger lives on the stack, so a refusal must not take it over; otherwise it would be
  // deleted twice.
  EXPECT_FALSE(pointer.Pointer->Adopt(&tree.Root, &stranger, engine::TypeOf<Tree>()));
}

// Sends the ends of the range and two values between them through text, JSON and std::int64_t,
// then tries texts that must be refused.
template <class Number>
void ExpectWholeNumbers() {
  using Limits = std::numeric_limits<Number>;
  const engine::TypeInfo& type = engine::TypeOf<Number>();
  SCOPED_TRACE(type.Name);
  // For unsigned types -3 wraps to a value near the top: 253 for std::uint8_t.
  for (const Number number : {Limits::min(), Number(-3), Number(0), Limits::max()}) {
    const std::string text = std::to_string(number);
    EXPECT_EQ(type.IntegerText(&number), text);
    // 7 is none of the numbers tried, so a call that reports success but writes nothing is caught.
    Number read = 7;
    EXPECT_TRUE(type.ParseInteger(&read, text)) << text;
    EXPECT_EQ(read, number);
    EXPECT_EQ(engine::FromJson<Number>(engine::ToJson(number)), number);
    // The two large std::uint64_t values do not fit the signed 64 bits of SetInteger.
    if (!std::in_range<std::int64_t>(number)) continue;
    EXPECT_TRUE(type.SetInteger(&(read = 7), type.GetInteger(&number)));
    EXPECT_EQ(read, number);
  }
  Number kept = 7;
  // An added zero makes ten times the limit: "-1280" and "1270" for std::int8_t. Unsigned types
  // have 0 as their minimum, so they get a negative number instead.
  const std::string below = std::is_signed_v<Number> ? std::to_string(Limits::min()) + "0" : "-4";
  for (const std::string& text : {below, std::to_string(Limits::max()) + "0", std::string("1x")}) {
    EXPECT_FALSE(type.ParseInteger(&kept, text)) << text;
    EXPECT_FALSE(engine::FromJson<Number>(text)) << text;
  }
  EXPECT_EQ(type.SetInteger(&kept, -4), std::is_signed_v<Number>);
}

TEST(TypeInfo, WholeNumbersOfEverySizeKeepTheirValueOrAreRefused) {
  ExpectWholeNumbers<std::int8_t>();
  ExpectWholeNumbers<std::uint8_t>();
  ExpectWholeNumbers<std::int16_t>();
  ExpectWholeNumbers<std::uint16_t>();
  ExpectWholeNumbers<std::int32_t>();
  ExpectWholeNumbers<std::uint32_t>();
  ExpectWholeNumbers<std::int64_t>();
  ExpectWholeNumbers<std::uint64_t>();
}

}  // namespace
