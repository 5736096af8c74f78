/*
 * Tests the object writer and reader against each other and against streams put together by hand
 * in the record format of the .NET BinaryFormatter. Round trips show that nothing is lost, and the
 * hand-made streams show that the layout fits what other programs write. The remaining tests
 * expect exceptions for wrong types, cut streams, small streams that would cost huge amounts of
 * work, and objects that can't be written. The records below are shared by these tests and are
 * registered before any of them runs.
 */
#include <gtest/gtest.h>

#include "core/storage/object_reader.h"
#include "core/storage/object_writer.h"
#include "core/storage/storage_errors.h"
#include "core/util/little_endian.h"
#include "engine/base/json.h"

namespace {

enum class Mode { Classic, Killer = 7 };

struct Cell {
  int X = -1;
  int Y = -1;
  static constexpr bool IsValue = true;
  using Described = engine::Fields<&Cell::X, &Cell::Y>;
};

struct Snapshot {
  std::vector<int> Cells;
  Cell Selected;
  static constexpr std::string_view StoredName = "Game.Undo.Snapshot";
  using Described = engine::Fields<&Snapshot::Cells, &Snapshot::Selected>;
};

// Heard counts the calls of OnDeserialized. It isn't among the described fields, so it starts at 0
// in every object that is read.
struct Settings {
  virtual ~Settings() = default;
  int Heard = 0;
  void OnDeserialized() { ++Heard; }
  static constexpr std::string_view StoredName = "Game.Settings";
  using Described = engine::Fields<>;
};
struct LocalSettings : Settings {
  bool Limit = false;
  static constexpr std::string_view StoredName = "Game.LocalSettings";
  using Described = engine::Extends<Settings, &LocalSettings::Limit>;
};

// Own and Same may point to one object, which the reader has to restore as one object and not as
// two equal ones.
struct Level {
  virtual ~Level() = default;
  std::shared_ptr<Settings> Own;
  std::shared_ptr<Settings> Same;
  Mode Kind = Mode::Classic;
  std::deque<bool> Rewarded;
  std::optional<bool> Fast;
  std::optional<Mode> Other;
  engine::Stack<Snapshot> History;
  engine::List<int> Filled;
  std::string Title;
  engine::DateTime Day;
  int _hints = 1;
  static constexpr std::string_view StoredName = "Game.Level";
  using Described = engine::Fields<&Level::Own, &Level::Same, &Level::Kind, &Level::Rewarded,
                                   &Level::Fast, &Level::Other, &Level::History, &Level::Filled,
                                   &Level::Title, &Level::Day, &Level::_hints>;
};
// Both _hints fields are stored. The stream tells them apart by calling the one of the base
// "Level+_hints".
struct KillerLevel : Level {
  std::vector<std::vector<int>> Groups;
  std::map<std::string, std::vector<double>> Times;
  std::int64_t _hints = 0;  // hides the field of the base
  static constexpr std::string_view StoredName = "Game.Killer+Level";
  using Described =
      engine::Extends<Level, &KillerLevel::Groups, &KillerLevel::Times, &KillerLevel::_hints>;
};

// Nests in two ways, by pointer and by value. The streams further down use this for a circle, a
// tower of arrays and a very deep chain.
struct Node {
  std::shared_ptr<Node> Next;
  std::vector<Node> Children;
  using Described = engine::Fields<&Node::Next, &Node::Children>;
};

// Initialising this constant registers the types at start-up, before gtest runs a test. Settings
// or levels held by a base pointer depend on it: an unregistered type is refused on writing.
const bool FormatRegistered =
    engine::Register<Settings, LocalSettings, Level, KillerLevel, Snapshot, Node>();

TEST(ObjectFormat, AWholeLevelSurvivesTheRoundTrip) {
  KillerLevel level;
  auto settings = std::make_shared<LocalSettings>();
  settings->Limit = true;
  level.Own = level.Same = settings;
  level.Kind = Mode::Killer;
  level.Rewarded = {true, false, true};
  level.Fast = false;
  level.History.Push({{1, 2, 3}, {4, 5}});
  level.History.Push({{}, {}});
  level.Filled = {80, 0};
  // A length above 127 no longer fits one byte of the format, which keeps seven bits of it per
  // byte.
  level.Title = std::string(200, 'x');
  level.Day = engine::DateTime::FromParts(2026, 2, 28, 1, 2, 3, engine::DateTimeKind::Utc);
  level.Level::_hints = 3;
  // Needs more than 32 bits, so a field cut to int would show.
  level._hints = std::int64_t{1} << 40;
  level.Groups = {{0, 1}, {}, {2}};
  level.Times["easy"] = {0.5, -1e300};
  level.Times["hard"] = {};

  // Stored through a pointer to the base, so the stream itself has to say that the object is a
  // KillerLevel.
  const std::unique_ptr<Level> stored = std::make_unique<KillerLevel>(level);
  const auto read = core::ReadObject<std::unique_ptr<Level>>(core::WriteObject(stored));
  const auto* killer = dynamic_cast<KillerLevel*>(read.get());
  ASSERT_TRUE(killer);
  ASSERT_TRUE(dynamic_cast<LocalSettings*>(killer->Own.get()));
  EXPECT_TRUE(static_cast<LocalSettings&>(*killer->Own).Limit);
  EXPECT_EQ(killer->Own, killer->Same);
  // Two pointers lead to the settings, yet they are told only once that they have been read.
  EXPECT_EQ(killer->Own->Heard, 1);
  EXPECT_EQ(killer->Kind, Mode::Killer);
  EXPECT_EQ(killer->Rewarded, level.Rewarded);
  EXPECT_EQ(killer->Fast, false);
  EXPECT_EQ(killer->Other, std::nullopt);
  ASSERT_EQ(killer->History.size(), 2u);
  // Index 0 is the snapshot that was pushed first, so the order of the stack is kept as well.
  EXPECT_EQ(killer->History[0].Cells, (std::vector{1, 2, 3}));
  EXPECT_EQ(killer->History[0].Selected.Y, 5);
  // The second snapshot was pushed with an empty Cell, which has the defaults of -1 and not zeros.
  EXPECT_EQ(killer->History[1].Selected.X, -1);
  EXPECT_EQ(killer->Filled, level.Filled);
  EXPECT_EQ(killer->Title, level.Title);
  EXPECT_EQ(killer->Day, level.Day);
  EXPECT_EQ(killer->Day.Kind, engine::DateTimeKind::Utc);
  EXPECT_EQ(killer->Level::_hints, 3);
  EXPECT_EQ(killer->_hints, level._hints);
  EXPECT_EQ(killer->Groups, level.Groups);
  EXPECT_EQ(killer->Times, level.Times);
}

template <class T>
void ExpectSameAfterReading(const T& value) {
  EXPECT_EQ(core::ReadObject<T>(core::WriteObject(value)), value);
}

// The numbers sit at the edges: 0xFFFFFFFF would turn into -1 as a signed int, and -1 shifted by
// 40 doesn't fit 32 bits.
TEST(ObjectFormat, ValuesOnTheirOwnSurviveTheRoundTrip) {
  ExpectSameAfterReading(true);
  ExpectSameAfterReading(-5);
  ExpectSameAfterReading(0xFFFF'FFFFu);
  ExpectSameAfterReading(std::int64_t{-1} << 40);
  ExpectSameAfterReading(0.1f);
  ExpectSameAfterReading(Mode::Killer);
  ExpectSameAfterReading(std::string("Gr\xC3\xBC\xC3\x9F"));
  ExpectSameAfterReading(engine::DateTime::FromUnix(1'800'000'000));
  ExpectSameAfterReading(std::vector<std::string>{"a", ""});
  ExpectSameAfterReading(std::optional<int>());
  ExpectSameAfterReading(engine::Bytes{1, 2, 255});

  const auto free = engine::Json::Parse(R"({"b":[1,null],"a":"x"})");
  const auto read =
      core::ReadObject<std::vector<engine::Json>>(core::WriteObject(std::vector{*free}));
  // Compared as text, which covers the nested null and the order of the keys too.
  EXPECT_EQ(read.at(0).ToText(), free->ToText());
}

// Puts a stream together record by record, as other programs write them.
class Stream {
 public:
  // Every stream opens with these 17 bytes. The first 1 is the number of the root object, which is
  // why the outermost record in each test is number 1.
  Stream() { Byte(0).Number(1).Number(-1).Number(1).Number(0); }
  Stream& Byte(int byte) { return _bytes.push_back(static_cast<std::uint8_t>(byte)), *this; }
  Stream& Number(int number) {
    core::AppendLittleEndian(_bytes, static_cast<std::uint32_t>(number));
    return *this;
  }
  // Writes the length as a single byte, which is right up to 127 characters; longer texts would
  // need a second length byte.
  Stream& Text(std::string_view text) {
    Byte(static_cast<int>(text.size()));
    _bytes.insert(_bytes.end(), text.begin(), text.end());
    return *this;
  }
  // Adds the end mark to the stream itself and returns a copy, so it should be called once per
  // stream.
  engine::Bytes End() { return Byte(11)._bytes; }

 private:
  engine::Bytes _bytes;
};

// A lone number is stored as an object of class System.Int32 with one member, m_value. The bytes 0
// and 8 mark that member as a plain 32-bit number.
TEST(ObjectFormat, WritesANumberAsEveryReaderKnowsIt) {
  Stream stream;
  stream.Byte(4).Number(1).Text("System.Int32").Number(1).Text("m_value");
  stream.Byte(0).Byte(8).Number(42);
  EXPECT_EQ(core::WriteObject(42), stream.End());
}

// The members stand in another order than the fields, one is unknown, and Title has the name a C#
// compiler gives to the field behind a property. The reader has to match by name and not by
// position.
TEST(ObjectFormat, ReadsWhatAnotherWriterMadeOfALevel) {
  Stream stream;
  stream.Byte(12).Number(2).Text("Game, Version=0.0.0.0");
  stream.Byte(5).Number(1).Text("Game.Killer+Level").Number(6);
  for (const char* name :
       {"_hints", "Unknown", "<Title>k__BackingField", "Level+_hints", "Filled", "Kind"})
    stream.Text(name);
  // One kind for each of the six names, in the same order: number, object, text, number, library
  // class, own class.
  for (const int kind : {0, 2, 1, 0, 3, 4}) stream.Byte(kind);
  // Only four kinds need more detail: 9 and 8 are the 64-bit and 32-bit types of the two _hints,
  // then follow the class of the list and the enum with its library 2.
  stream.Byte(9).Byte(8);
  stream.Text("System.Collections.Generic.List`1[[System.Int32]]").Text("Game.Mode").Number(2);
  stream.Number(2);                         // the library of the level itself
  // One 64-bit number, low half first, which makes 5.
  stream.Number(5).Number(0);               // _hints of the level itself
  stream.Byte(9).Number(7);                 // an unknown object, further down
  stream.Byte(6).Number(3).Text("Killer");  // the title
  stream.Number(9);                         // _hints of the base
  stream.Byte(9).Number(4);                 // the list, further down
  // The enum lies in place as a record of its own. The 2 at the end of this line is its library;
  // its value, the 7 of Killer, comes next.
  stream.Byte(5).Number(-5).Text("Game.Mode").Number(1).Text("value__").Byte(0).Byte(8).Number(2);
  stream.Number(7);
  // An array of a text, many nulls, the text again, and a typed number.
  stream.Byte(16).Number(7).Number(304);
  // With the typed value on the next line this fills the array exactly: 1 text + 1 null + 300
  // nulls + 1 reference + 1 value = 304. The reader must count this right even though the member
  // is unknown, or it loses its place.
  stream.Byte(6).Number(8).Text("?").Byte(13).Byte(1).Byte(14).Number(300).Byte(9).Number(8);
  stream.Byte(8).Byte(1).Byte(1);
  // The list has room for four numbers and holds two.
  stream.Byte(4).Number(4).Text("System.Collections.Generic.List`1[[System.Int32]]").Number(3);
  stream.Text("_items").Text("_size").Text("_version").Byte(7).Byte(0).Byte(0);
  // The three 8s are the types of the array's elements, of _size and of _version. Then come the
  // values: array number 6, size 2, version 9. Only the size tells that 11 and 12 count and the
  // two zeros don't.
  stream.Byte(8).Byte(8).Byte(8).Byte(9).Number(6).Number(2).Number(9);
  stream.Byte(15).Number(6).Number(4).Byte(8).Number(11).Number(12).Number(0).Number(0);

  engine::Bytes bytes = stream.End();
  bytes.push_back(0xFF);  // what stands behind the stream does not count
  const auto level = core::ReadObject<KillerLevel>(bytes);
  EXPECT_EQ(level._hints, 5);
  EXPECT_EQ(level.Level::_hints, 9);
  EXPECT_EQ(level.Title, "Killer");
  EXPECT_EQ(level.Filled, (engine::List<int>{11, 12}));
  EXPECT_EQ(level.Kind, Mode::Killer);
  EXPECT_EQ(level.Fast, std::nullopt);  // not in the stream
}

// No registered type is called "Old.Settings". The binder maps library and name to LocalSettings;
// without it the same bytes are refused.
TEST(ObjectFormat, ABinderGivesOldNamesNewRecords) {
  Stream stream;
  stream.Byte(12).Number(2).Text("Old");
  stream.Byte(5).Number(1).Text("Old.Settings").Number(1).Text("Limit").Byte(0).Byte(1).Number(2);
  stream.Byte(1);
  const engine::Bytes old = stream.End();
  const core::TypeBinder binder = [](std::string_view library, std::string_view name) {
    return library == "Old" && name == "Old.Settings" ? &engine::TypeOf<LocalSettings>() : nullptr;
  };
  EXPECT_TRUE(core::ReadObject<LocalSettings>(old, binder).Limit);
  EXPECT_THROW(core::ReadObject<LocalSettings>(old), core::SerializationError);
}

// An intact stream of another type raises WrongTypeError. An empty optional or a null pointer
// counts as another type too when the caller asks for a plain value.
TEST(ObjectFormat, TellsAnotherTypeFromDamage) {
  const engine::Bytes number = core::WriteObject(1);
  EXPECT_THROW(core::ReadObject<bool>(number), core::WrongTypeError);
  EXPECT_THROW(core::ReadObject<std::string>(number), core::WrongTypeError);
  EXPECT_THROW(core::ReadObject<Level>(number), core::SerializationError);
  EXPECT_THROW(core::ReadObject<Level>(core::WriteObject(Snapshot())), core::WrongTypeError);
  EXPECT_THROW(core::ReadObject<int>(core::WriteObject(std::optional<int>())),
               core::WrongTypeError);
  EXPECT_THROW(core::ReadObject<Level>(core::WriteObject(std::unique_ptr<Level>())),
               core::WrongTypeError);
  EXPECT_THROW(core::ReadObject<std::vector<int>>(core::WriteObject(std::vector<float>{1})),
               core::WrongTypeError);
}

// Tries every length from 0 to one byte less than the whole, so even a stream that lacks just the
// end mark has to fail. The length is printed to find the place.
TEST(ObjectFormat, RefusesEveryStreamThatIsCutShort) {
  KillerLevel level;
  level.Own = std::make_shared<LocalSettings>();
  level.History.Push({{1, 2}, {}});
  level.Times["easy"] = {1};
  const engine::Bytes whole = core::WriteObject(level);
  for (std::size_t length = 0; length < whole.size(); ++length) {
    const engine::Bytes cut(whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length));
    EXPECT_THROW(core::ReadObject<KillerLevel>(cut), core::SerializationError) << length;
  }
}

// Opens a Node whose members are a reference and an array.
Stream& OpenNode(Stream& stream) {
  // Object 1 is left open: whoever calls this has to add the values of Next and Children, in that
  // order.
  stream.Byte(12).Number(2).Text("Game").Byte(5).Number(1).Text("Node").Number(2);
  stream.Text("Next").Text("Children").Byte(4).Byte(2).Text("Node").Number(2).Number(2);
  return stream;
}

TEST(ObjectFormat, RefusesStreamsThatWantMoreThanTheyAre) {
  // An object that contains itself.
  Stream circle;
  // Next refers to object 1, the node that is still being read, and 10 is a null for Children.
  OpenNode(circle).Byte(9).Number(1).Byte(10);
  EXPECT_THROW(core::ReadObject<Node>(circle.End()), core::SerializationError);

  // Thirty arrays, each holding the next one ten times.
  Stream tower;
  // Array 100 + i holds ten references to node 200 + i, whose children are array 101 + i. Children
  // are held by value, so each reference becomes a copy: about two kilobytes would grow to 10 to
  // the power of 29 nodes on the last level.
  OpenNode(tower).Byte(10).Byte(9).Number(101);
  for (int i = 1; i < 30; ++i) {
    tower.Byte(16).Number(100 + i).Number(10);
    for (int child = 0; child < 10; ++child) tower.Byte(9).Number(200 + i);
    tower.Byte(1).Number(200 + i).Number(1).Byte(10).Byte(9).Number(101 + i);
  }
  tower.Byte(16).Number(130).Number(0);
  EXPECT_THROW(core::ReadObject<Node>(tower.End()), core::SerializationError);

  // Thirty thousand times the same value, which has ten thousand members.
  Stream fat;
  // Element 1 is a full enum object with 9,999 null members before value__; the other 29,999
  // elements just refer to it. Walking all members for each reference would make 300 million
  // steps.
  fat.Byte(16).Number(1).Number(30'000).Byte(4).Number(2).Text("Mode").Number(10'000);
  for (int i = 1; i < 10'000; ++i) fat.Text("x");
  fat.Text("value__");
  for (int i = 1; i < 10'000; ++i) fat.Byte(2);
  fat.Byte(0).Byte(8);
  for (int i = 1; i < 10'000; ++i) fat.Byte(10);
  fat.Number(0);
  for (int i = 1; i < 30'000; ++i) fat.Byte(9).Number(2);
  EXPECT_THROW(core::ReadObject<std::vector<Mode>>(fat.End()), core::SerializationError);

  // A few bytes that stand for two thousand million nulls.
  Stream nulls;
  // The length of the array and the run of nulls agree, so nothing is damaged here; only a limit
  // on the amount can stop it.
  nulls.Byte(16).Number(1).Number(0x7FFF'FFFF).Byte(14).Number(0x7FFF'FFFF);
  EXPECT_THROW(core::ReadObject<std::vector<std::string>>(nulls.End()), core::SerializationError);

  // Objects inside objects without end.
  Stream deep;
  OpenNode(deep);
  // Each node opens inside Next of the one before and none is completed. The reader must give up
  // on the depth before 99,997 nested levels use up the stack.
  for (int i = 3; i < 100'000; ++i) deep.Byte(1).Number(i).Number(1);
  EXPECT_THROW(core::ReadObject<Node>(deep.End()), core::SerializationError);
}

TEST(ObjectFormat, RefusesToWriteWhatItCouldNotRead) {
  // Inherits the stored name of Settings but isn't registered, so writing it under that name would
  // lose its real type.
  struct Unregistered : Settings {};
  EXPECT_THROW(core::WriteObject(std::shared_ptr<Settings>(std::make_shared<Unregistered>())),
               core::SerializationError);
  Node chain;
  // Builds the chain from the inside out: each round moves the chain so far into a new node's
  // Next, which ends in 100 nested levels.
  for (int i = 0; i < 100; ++i) {
    auto next = std::make_shared<Node>(std::move(chain));
    chain = Node{std::move(next), {}};
  }
  EXPECT_THROW(core::WriteObject(chain), core::SerializationError);
}

}  // namespace
