/*
 * Turns the statistics into bytes and back. Each stored class names its fields once, in Each, and
 * three visitors go through that same list: Describer notes the types, Writer appends the values
 * and Reader fills them in. The file has a version, the descriptions of the classes, one byte that
 * says it is whole, and then the root record with the others inside it. Values carry no names,
 * just counts and lengths where needed, so the order of the fields is the format. Reader compares
 * the stored number of fields with its own to cope with other editions.
 */
#include "stats/record/stats_serializer.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "core/util/little_endian.h"

namespace stats {
namespace {

using engine::Bytes;

// How a value is stored. Smaller numbers are classes: a record of theirs stands in that place.
namespace Code {
// The numbers go on from 200, so String is 208 and List 210. They are written into files: a new
// one belongs at the end, as one in the middle would shift those after it. Class ids share the
// same byte and must stay below 200.
enum : std::uint8_t {
  Bool = 200,
  Byte,
  Short,
  UShort,
  Int,
  UInt,
  Long,
  ULong,
  String,
  Array,
  List,
  Dictionary,
  Char,
  Float,
  Double
};
}  // namespace Code

// A number that has only two bytes in the file, and stops at the largest.
template <class Number>
struct AsShort {
  Number& Value;
};
template <class Number>
AsShort(Number&) -> AsShort<Number>;

// A list together with the class that says how its records are stored. The class can't be told
// from the record, since StatsMemoryItem is stored in four different ways.
template <class Class, class Records>
struct ListOf {
  Records& Items;
};
template <class Class, class Records>
ListOf<Class, Records> List(Records& items) {
  return {items};
}

// The classes and their fields, in the order of the file ------------------------------------------

void EachResult(auto& item, auto&& field) {
  // Part of the four classes that hold a StatsMemoryItem, and in the middle of each. A field added
  // here would shift the ones behind it, and files that exist would be misread.
  field(item.HasScore);
  field(item.BestScore);
  field(item.AverageScore);
  field(item.HasTime);
  field(item.BestTimeMs);
  field(item.AverageTimeMs);
}

// The streaks are not stored for single days, so they don't come back after reading.
struct DayItem {
  static constexpr std::uint8_t Id = 2;
  using Record = StatsMemoryItem;
  static void Each(auto& item, auto&& field) {
    field(item.ActualizeDateUnixSeconds);
    field(item.ActualizeSource);
    field(item.StartSummaryDate);
    field(item.GameType);
    field(item.Difficulty);
    // Two bytes are enough for a day: 70'000 games would be written as 65'535.
    field(AsShort{item.GamesStarted});
    field(AsShort{item.GamesFinished});
    field(AsShort{item.GamesWon});
    EachResult(item, field);
    field(AsShort{item.GamesWonNoMistake});
  }
};

// Has no StartSummaryDate, as these records are not divided by day and have 0 there.
struct OverallItem {
  static constexpr std::uint8_t Id = 3;
  using Record = StatsMemoryItem;
  static void Each(auto& item, auto&& field) {
    field(item.ActualizeDateUnixSeconds);
    field(item.ActualizeSource);
    field(item.GameType);
    field(item.Difficulty);
    field(item.GamesStarted);
    field(item.GamesFinished);
    field(item.GamesWon);
    EachResult(item, field);
    field(item.GamesWonNoMistake);
    field(item.BestWinStreak);
    field(item.CurrentWinStreak);
    field(item.BestWinStreakNoMistake);
    field(item.CurrentWinStreakNoMistake);
  }
};

// Of all games that share their difficulty, or their kind.
void EachShared(auto& item, auto& key, auto&& field) {
  field(item.ActualizeDateUnixSeconds);
  field(item.ActualizeSource);
  // Just the key that the list is divided by is stored. The other one keeps the value of a new
  // record when the file is read.
  field(key);
  field(item.GamesStarted);
  field(item.GamesFinished);
  field(item.GamesWon);
  EachResult(item, field);
  field(item.BestWinStreak);
  field(item.CurrentWinStreak);
  // Stands behind the two streaks, but before them in OverallItem. Fields are known by their place
  // alone, so the two orders can't be made alike without misreading the files there are.
  field(item.GamesWonNoMistake);
  field(item.BestWinStreakNoMistake);
  field(item.CurrentWinStreakNoMistake);
}
struct SharedDifficultItem {
  static constexpr std::uint8_t Id = 4;
  using Record = StatsMemoryItem;
  static void Each(auto& item, auto&& field) { EachShared(item, item.Difficulty, field); }
};
struct SharedModeItem {
  static constexpr std::uint8_t Id = 5;
  using Record = StatsMemoryItem;
  static void Each(auto& item, auto&& field) { EachShared(item, item.GameType, field); }
};

struct Collapsed {
  static constexpr std::uint8_t Id = 6;
  using Record = StatsMemoryCollapsed;
  static void Each(auto& item, auto&& field) {
    field(item.ActualizeDateUnixSeconds);
    field(item.ActualizeSource);
    field(item.TotalWinsWithoutMistake);
    field(item.BestWinStreak);
    field(item.CurrentWinStreak);
    field(item.BestNoMistakeStreak);
    field(item.CurrentNoMistakeStreak);
    field(item.DcCupsWon);
    field(item.EventsAwardsEarned);
    field(item.EventsParticipated);
    field(item.GamesStarted);
    field(item.GamesFinished);
    field(item.GamesWon);
  }
};

struct DcCup {
  static constexpr std::uint8_t Id = 7;
  using Record = StatsDataEarnedDcCups;
  static void Each(auto& cup, auto&& field) {
    field(cup.Year);
    field(cup.Month);
  }
};
struct EventAward {
  static constexpr std::uint8_t Id = 8;
  using Record = StatsDataEarnedEventAwards;
  static void Each(auto& award, auto&& field) {
    field(award.EventId);
    field(award.AwardType);
    field(award.AwardId);
  }
};
struct TournamentPosition {
  static constexpr std::uint8_t Id = 9;
  using Record = StatsDataEarnedTournamentPosition;
  static void Each(auto& result, auto&& field) {
    field(result.TournamentId);
    field(result.Position);
  }
};

struct Root {
  static constexpr std::uint8_t Id = 1;
  using Record = StatsData;
  static void Each(auto& data, auto&& field) {
    field(data.Version);
    field(data.ActualizeDateUnixSeconds);
    field(List<DayItem>(data.Data));
    field(List<OverallItem>(data.DataOverall));
    field(List<SharedDifficultItem>(data.DataOverallSharedDifficult));
    field(List<SharedModeItem>(data.DataOverallSharedMode));
    field(data.DataCollapsed);
    field(data.ParticipatedEvents);
    field(List<DcCup>(data.EarnedDcCups));
    field(List<EventAward>(data.EarnedEventAwards));
    field(data.FirstYear);
    field(data.FirstMonth);
    field(data.FirstDay);
    field(data.StackableAwardEvents);
    field(data.ParticipatedTournaments);
    field(List<TournamentPosition>(data.EarnedTournamentPositions));
  }
};

// Hands over an empty object of each class, for its type alone. A class left out here would have
// no description in the file, and Reader would then take its own fields for the stored ones.
template <class Action>
void ForEachClass(Action action) {
  action(Root());
  action(DayItem());
  action(OverallItem());
  action(SharedDifficultItem());
  action(SharedModeItem());
  action(Collapsed());
  action(DcCup());
  action(EventAward());
  action(TournamentPosition());
}

// The description at the beginning of the file ----------------------------------------------------

struct FieldDescription {
  // A Code, or the id of a class whose record stands in that place.
  std::uint8_t Type = 0;
  std::vector<std::uint8_t> Elements;  // of collections
};
using ClassDescription = std::vector<FieldDescription>;

// Looks at the types of the fields and not at their values, so any record of the class will do.
// The code given to a type must have the same width as what Writer puts for it, or another edition
// that skips the field loses its place.
struct Describer {
  ClassDescription Fields;

  void operator()(const bool&) { Add(Code::Bool); }
  void operator()(const std::uint8_t&) { Add(Code::Byte); }
  void operator()(const ActualizeSource&) { Add(Code::Byte); }
  void operator()(const std::int32_t&) { Add(Code::Int); }
  void operator()(const std::uint32_t&) { Add(Code::UInt); }
  void operator()(const std::uint64_t&) { Add(Code::ULong); }
  void operator()(const std::string&) { Add(Code::String); }
  void operator()(const StatsMemoryCollapsed&) { Add(Collapsed::Id); }
  void operator()(const std::vector<std::string>&) { Add(Code::List, {Code::String}); }
  template <class Number>
  void operator()(const AsShort<Number>&) {
    Add(Code::UShort);
  }
  template <class Class, class Records>
  void operator()(const ListOf<Class, Records>&) {
    Add(Code::List, {Class::Id});
  }

 private:
  void Add(std::uint8_t type, std::vector<std::uint8_t> elements = {}) {
    Fields.push_back({type, std::move(elements)});
  }
};

template <class Class>
const ClassDescription& Describe() {
  // Made at the first call for each class and kept, since ReadRecord asks for it with each record.
  static const ClassDescription description = [] {
    Describer describer;
    typename Class::Record record;
    Class::Each(record, describer);
    return describer.Fields;
  }();
  return description;
}

// Writing -----------------------------------------------------------------------------------------

constexpr std::uint16_t HeaderVersion = 1;
constexpr std::uint8_t IsWhole = 1;
constexpr std::size_t LongestList = 65'535, LongestText = 32'767;

// Of longer lists the newest are kept.
auto Newest(const auto& items) {
  // New records are appended, so the last ones are the newest: of 65'540 the first 5 are dropped.
  // The count then fits its two bytes.
  return std::span(items).last(std::min(items.size(), LongestList));
}

class Writer {
 public:
  Bytes Result;

  void operator()(const bool& value) { Put<std::uint8_t>(value); }
  void operator()(const std::uint8_t& value) { Put(value); }
  void operator()(const ActualizeSource& value) { Put(static_cast<std::uint8_t>(value)); }
  void operator()(const std::int32_t& value) { Put(static_cast<std::uint32_t>(value)); }
  void operator()(const std::uint32_t& value) { Put(value); }
  void operator()(const std::uint64_t& value) { Put(value); }
  void operator()(const std::string& text) {
    // Converted first, because the length has to be that of the letters written, which can be
    // fewer than the bytes of the text.
    const std::string letters = ToAscii(text);
    Put(static_cast<std::uint16_t>(letters.size()));
    Result.insert(Result.end(), letters.begin(), letters.end());
  }
  void operator()(const StatsMemoryCollapsed& totals) { Collapsed::Each(totals, *this); }
  void operator()(const std::vector<std::string>& texts) {
    const auto newest = Newest(texts);
    Put(static_cast<std::uint16_t>(newest.size()));
    for (const std::string& text : newest) (*this)(text);
  }
  template <class Number>
  void operator()(const AsShort<Number>& number) {
    Put(static_cast<std::uint16_t>(std::min<std::uint32_t>(number.Value, LongestList)));
  }
  template <class Class, class Records>
  void operator()(const ListOf<Class, Records>& list) {
    const auto newest = Newest(list.Items);
    Put(static_cast<std::uint16_t>(newest.size()));
    for (const auto& record : newest) Class::Each(record, *this);
  }
  template <class Number>
  void Put(Number value) {
    core::AppendLittleEndian(Result, value);
  }

 private:
  // A letter beyond ASCII becomes a question mark.
  static std::string ToAscii(const std::string& text) {
    std::string ascii;
    // In UTF-8 a letter beyond ASCII begins with a byte from 0xC0 on, and those from 0x80 to 0xBF
    // continue it. So the two bytes C3 A9 become one question mark and not two. The text is cut
    // after that, to a length that is still positive in the signed two bytes that Reader takes.
    for (const char letter : text) {
      const auto byte = static_cast<std::uint8_t>(letter);
      if (byte < 0x80) ascii += letter;
      if (byte >= 0xC0) ascii += '?';
    }
    return ascii.substr(0, LongestText);
  }
};

// Reading -----------------------------------------------------------------------------------------

class Reader {
 public:
  // Keeps a view and no copy, so the bytes must outlive the reader.
  explicit Reader(std::span<const std::uint8_t> bytes) : _bytes(bytes) {}

  template <class Number>
  Number Take() {
    const Number number = core::ReadLittleEndian<Number>(Peek(sizeof(Number)), 0);
    Skip(sizeof(Number));
    return number;
  }
  void ReadDescription();

  // As many fields as the file has of the class; those that are unknown here are passed over.
  template <class Class>
  void ReadRecord(typename Class::Record& record) {
    // With 5 fields here and 3 in the file, three are read and the other two keep their values.
    // With 7 in the file, five are read and the last two skipped. Types are not compared, so a
    // known field must keep its place and its width. A class that the file doesn't describe is
    // read as it is here.
    const ClassDescription& own = Describe<Class>();
    const auto described = _classes.find(Class::Id);
    const ClassDescription& stored = described == _classes.end() ? own : described->second;
    std::size_t read = 0;
    Class::Each(record, [&](auto&& field) {
      if (read++ < stored.size()) (*this)(field);
    });
    // Nothing follows the last field of the root, so nobody has to know how long that one is.
    constexpr std::size_t Unread = Class::Id == Root::Id ? 1 : 0;
    for (std::size_t i = own.size(); i + Unread < stored.size(); ++i) SkipField(stored[i]);
  }

  void operator()(bool& value) { value = Take<std::uint8_t>() == 1; }
  void operator()(std::uint8_t& value) { value = Take<std::uint8_t>(); }
  void operator()(ActualizeSource& value) { value = ActualizeSource{Take<std::uint8_t>()}; }
  void operator()(std::int32_t& value) { value = static_cast<std::int32_t>(Take<std::uint32_t>()); }
  void operator()(std::uint32_t& value) { value = Take<std::uint32_t>(); }
  void operator()(std::uint64_t& value) { value = Take<std::uint64_t>(); }
  void operator()(std::string& text) {
    // TakeTextLength first moves past the two bytes of the length, so Peek begins at the letters.
    // They stay readable until the text has been copied and Skip moves on.
    const auto letters = Peek(TakeTextLength());
    text.assign(letters.begin(), letters.end());
    std::ranges::replace_if(
        text, [](char letter) { return letter < 0; }, '?');
    Skip(letters.size());
  }
  void operator()(StatsMemoryCollapsed& totals) { ReadRecord<Collapsed>(totals); }
  void operator()(std::vector<std::string>& texts) {
    texts.resize(Take<std::uint16_t>());
    for (std::string& text : texts) (*this)(text);
  }
  template <class Number>
  void operator()(const AsShort<Number>& number) {
    number.Value = Take<std::uint16_t>();
  }
  template <class Class, class Records>
  void operator()(const ListOf<Class, Records>& list) {
    list.Items.resize(Take<std::uint16_t>());
    for (auto& record : list.Items) ReadRecord<Class>(record);
  }

 private:
  std::span<const std::uint8_t> Peek(std::size_t length) const {
    if (length > _bytes.size()) throw std::runtime_error("the file ends too early");
    return _bytes.first(length);
  }
  // Goes through Peek for its check of the length, as subspan beyond the end is undefined.
  void Skip(std::size_t length) { _bytes = _bytes.subspan(Peek(length).size()); }
  // Texts that were never set have the length -1.
  std::size_t TakeTextLength() {
    // FF FF is -1 and gives an empty text; FE FF is -2 and can't be a length.
    const auto length = static_cast<std::int16_t>(Take<std::uint16_t>());
    if (length < -1) throw std::runtime_error("a text of no length");
    return static_cast<std::size_t>(std::max<int>(length, 0));
  }
  void SkipField(const FieldDescription& field) {
    if (field.Elements.empty()) return SkipValue(field.Type);
    const auto count = static_cast<std::int16_t>(Take<std::uint16_t>());
    for (int i = 0; i < count; ++i)
      for (const std::uint8_t element : field.Elements) SkipValue(element);
  }
  void SkipValue(std::uint8_t type) {
    switch (type) {
      case Code::Bool:
      case Code::Byte:
        return Skip(1);
      case Code::Short:
      case Code::UShort:
      case Code::Char:
        return Skip(2);
      case Code::Int:
      case Code::UInt:
      case Code::Float:
        return Skip(4);
      case Code::Long:
      case Code::ULong:
      case Code::Double:
        return Skip(8);
      case Code::String:
        return Skip(TakeTextLength());
      // Class ids end up here too, as SkipValue has no way to measure a record. A later edition
      // may thus add plain values, texts and collections of these, while a list of records can be
      // passed over just as the last field of the root, which ReadRecord doesn't skip.
      default:
        throw std::runtime_error("a field of an unknown kind");
    }
  }

  std::span<const std::uint8_t> _bytes;
  std::map<std::uint8_t, ClassDescription> _classes;
};

void Reader::ReadDescription() {
  Take<std::uint16_t>();  // every edition so far reads every file
  for (int classes = Take<std::uint16_t>(); classes > 0; --classes) {
    const auto id = Take<std::uint8_t>();
    ClassDescription fields(Take<std::uint8_t>());
    for (FieldDescription& field : fields) {
      field.Type = Take<std::uint8_t>();
      const bool isList = field.Type == Code::Array || field.Type == Code::List;
      // An array or a list has one kind of element, a dictionary two, which SkipField passes over
      // in turn for each entry.
      field.Elements.resize(isList ? 1 : field.Type == Code::Dictionary ? 2 : 0);
      for (std::uint8_t& element : field.Elements) element = Take<std::uint8_t>();
    }
    _classes.emplace(id, std::move(fields));  // the first one counts
  }
}

}  // namespace

Bytes StatsSerializer::Serialize(const StatsData& data) {
  Writer writer;
  writer.Result.reserve(1024 + data.Data.size() * 40);
  writer.Put(HeaderVersion);
  std::uint16_t classes = 0;
  // The number of classes stands before them, so they are gone through twice.
  ForEachClass([&](auto) { ++classes; });
  writer.Put(classes);
  ForEachClass([&]<class Class>(Class) {
    const ClassDescription& fields = Describe<Class>();
    writer.Put(Class::Id);
    writer.Put(static_cast<std::uint8_t>(fields.size()));
    for (const FieldDescription& field : fields) {
      writer.Put(field.Type);
      for (const std::uint8_t element : field.Elements) writer.Put(element);
    }
  });
  writer.Put(IsWhole);
  // Everything else hangs on the root, so this one call writes all the records. It must come last,
  // as Reader needs the descriptions before the first value.
  Root::Each(data, writer);
  // A member of a local object is not moved by itself on return; without the move all the bytes
  // would be copied.
  return std::move(writer.Result);
}

std::optional<StatsData> StatsSerializer::Deserialize(const Bytes& bytes) {
  Reader reader(bytes);
  reader.ReadDescription();
  // Can be asked only now, since the descriptions before it differ in length. Bytes that end too
  // early throw from Peek instead, so callers have to handle both ways of failing.
  if (reader.Take<std::uint8_t>() != IsWhole) return std::nullopt;
  StatsData data;
  reader.ReadRecord<Root>(data);
  return data;
}

}  // namespace stats
