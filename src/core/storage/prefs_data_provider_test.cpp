/*
 * Checks which texts PrefsDataProvider leaves among the preferences and what it makes of them when
 * reading, including damaged, empty and foreign ones. The fixture's Stored writes a value under
 * "key" and returns the raw text, so formats are compared exactly. Shape and Star, registered by a
 * static initializer, serve as a base and a derived record behind a shared pointer. The last test
 * needs no fixture, as it tries EngineJsonProvider alone.
 */
#include "core/storage/prefs_data_provider.h"

#include <gtest/gtest.h>

#include <cfloat>
#include <cmath>

namespace {

enum class Difficulty { Easy, Medium, Hard };
struct Shape {
  virtual ~Shape() = default;
  int Sides = 0;
  using Described = engine::Fields<&Shape::Sides>;
};
struct Star : Shape {
  bool IsFilled = true;
  using Described = engine::Extends<Shape, &Star::IsFilled>;
};
struct Result {
  std::string Name;
  std::map<Difficulty, int> Counts;
  std::map<engine::DateTime, int> Days;
  std::shared_ptr<Shape> Award;
  using Described = engine::Fields<&Result::Name, &Result::Counts, &Result::Days, &Result::Award>;
};
const bool ShapesRegistered = engine::Register<Shape, Star>();

class PrefsDataProviderTest : public testing::Test {
 protected:
  // The text that a value leaves among the preferences.
  template <class T>
  std::string Stored(const T& value) {
    Provider.SetValue("key", value);
    return Preferences.GetText("key");
  }

  // The order matters: members are built from the top down, and Provider takes the other two.
  engine::Preferences Preferences;
  core::JsonProvider Json;
  core::PrefsDataProvider Provider{&Json, Preferences};
};

TEST_F(PrefsDataProviderTest, StoresRealNumbersWithSevenDigits) {
  // The cases sit on both sides of each switch of notation: 0.0001 stays plain while 0.00001 gets
  // an exponent, and 1234567 fits seven digits while 16777216 is rounded to 1.677722E+07.
  const struct {
    float Value;
    const char* Text;
  } cases[] = {
      {0.5f, "0.5"},
      {1.0f / 3, "0.3333333"},
      {0.0001f, "0.0001"},
      {0.00001f, "1E-05"},
      {-0.000012f, "-1.2E-05"},
      {1234567, "1234567"},
      {-100, "-100"},
      {16777216, "1.677722E+07"},
      {9999999.5f, "1E+07"},
      {0, "0"},
      {1234.5f, "1234.5"},
      {FLT_MAX, "3.402823E+38"},
      {NAN, "NaN"},
      {-INFINITY, "-Infinity"},
  };
  for (const auto& [value, text] : cases) EXPECT_EQ(Stored(value), text);
  EXPECT_EQ(Stored(0.1), "0.1");
  EXPECT_EQ(Stored(1e15), "1E+15");

  // Seven digits don't bring every float back: a third is stored as 0.3333333, which reads as a
  // different float.
  Provider.SetValue("third", 1.0f / 3);
  EXPECT_EQ(Provider.GetValue("third", 0.0f), 0.3333333f);
  EXPECT_NE(Provider.GetValue("third", 0.0f), 1.0f / 3);
}

TEST_F(PrefsDataProviderTest, StoresPlainValuesAsTextAndTheRestAsJson) {
  EXPECT_EQ(Stored(true), "True");
  EXPECT_EQ(Stored(std::int64_t{-5}), "-5");
  EXPECT_EQ(Stored(UINT64_MAX), "18446744073709551615");
  EXPECT_EQ(Provider.GetValue("key", std::uint64_t{0}), UINT64_MAX);
  // A text is stored raw, without quotes or escapes, whereas the date below keeps the quotes of
  // JSON.
  EXPECT_EQ(Stored(std::string("a \"b\"")), "a \"b\"");
  EXPECT_EQ(Stored(Difficulty::Hard), "2");
  EXPECT_EQ(Stored(engine::DateTime::FromUnix(0)), "\"1970-01-01T00:00:00Z\"");

  Result result{"x",
                {{Difficulty::Hard, 3}},
                {{engine::DateTime::FromParts(2026, 2, 1), 4}},
                std::make_shared<Star>()};
  // As a map key the enumeration appears by its name, while alone it was stored as 2. The Star
  // writes its own field but no type, so Award is left out of the comparisons below.
  EXPECT_EQ(Stored(result), R"({"Name":"x","Counts":{"Hard":3},"Days":{"2026-02-01T00:00:00":4},)"
                            R"("Award":{"Sides":0,"IsFilled":true}})");
  const auto read = Provider.GetValue<Result>("key");
  EXPECT_EQ(read.Counts, result.Counts);
  EXPECT_EQ(read.Days, result.Days);
}

TEST_F(PrefsDataProviderTest, AnEmptyTextCountsAsNothingButNullDoesNot) {
  Provider.SetValue("text", std::string());
  EXPECT_TRUE(Provider.HasKey("text"));
  EXPECT_EQ(Provider.GetValue<std::string>("text", "default"), "default");

  Provider.SetValue("record", std::optional<Shape>());
  EXPECT_EQ(Preferences.GetText("record"), "null");
  // The stored null wins over the default that holds a Shape, so the optional comes back empty.
  EXPECT_FALSE(Provider.GetValue("record", std::optional(Shape())));
}

TEST_F(PrefsDataProviderTest, ATextThatIsNoSuchValueIsToldFromNone) {
  const auto read = [&]<class T>(const char* text, T otherwise) {
    Preferences.SetText("key", text);
    return Provider.GetValue("key", otherwise);
  };
  const auto isDamaged = [&]<class T>(const char* text, T value) {
    Preferences.SetText("key", text);
    return Provider.Read("key", value) == core::Stored::Damaged;
  };
  EXPECT_EQ(read(" tRUE ", false), true);
  EXPECT_EQ(read(" +12 ", 0), 12);
  EXPECT_EQ(read("1.5E+03", 0.0f), 1500);
  // Passes because the default comes back, not because 1 means true; the next check shows that the
  // text counts as damaged.
  EXPECT_EQ(read("1", true), true);
  EXPECT_TRUE(isDamaged("1", false));
  // One more than the largest 32-bit int.
  EXPECT_TRUE(isDamaged("2147483648", 0));
  EXPECT_TRUE(isDamaged("-1", 0u));
  EXPECT_TRUE(isDamaged("+-1", 0));
  EXPECT_TRUE(isDamaged("1,5", 0.0f));
  EXPECT_TRUE(isDamaged("inf", 0.0f));
  EXPECT_TRUE(isDamaged("{", Shape()));
  EXPECT_TRUE(isDamaged("5", Shape()));
  EXPECT_FALSE(isDamaged("", Shape()));

  Shape shape;
  shape.Sides = 3;
  // The first Sides is sound and the second is not, so a record filled in place would be left with
  // 4.
  Preferences.SetText("key", R"({"Sides":4,"Sides":"many"})");
  EXPECT_FALSE(Provider.ReadRecord("key", shape));
  EXPECT_EQ(shape.Sides, 3) << "no half of a damaged record";
  // The damaged text has moved to a key of its own, which leaves the old key free.
  EXPECT_EQ(Preferences.GetText("key.damaged"), R"({"Sides":4,"Sides":"many"})");
  EXPECT_FALSE(Preferences.Has("key"));
}

TEST_F(PrefsDataProviderTest, DeletesAlsoWhatOthersWrote) {
  Preferences.SetInteger("other", 1);
  Provider.SetValue("own", 1);
  Provider.Delete("own");
  EXPECT_FALSE(Provider.HasKey("own"));
  EXPECT_TRUE(Provider.HasKey("other"));
  Provider.DeleteAll();
  EXPECT_FALSE(Preferences.Has("other"));
}

TEST(EngineJsonProvider, BringsDerivedRecordsBackAsSuch) {
  const core::EngineJsonProvider json;
  const std::shared_ptr<Shape> star = std::make_shared<Star>();
  const std::string text = json.ToJson(star);
  // Unlike the text of the Star above, this one names the type, and so a Star can be made where a
  // Shape is asked for.
  EXPECT_EQ(text, R"({"$type":"Star","Sides":0,"IsFilled":true})");
  EXPECT_TRUE(dynamic_cast<Star*>(json.FromJson<std::shared_ptr<Shape>>(text).get()));
}

}  // namespace
