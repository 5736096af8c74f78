/*
 * Writes records to JSON, reads them back and compares texts, then feeds in texts that must be
 * refused. Each record names its fields in Described, which the type information behind ToJson and
 * FromJson is built from. The cases cover nested kinds of values, free JSON inside a record, the
 * wording of errors, and limits on depth and size.
 */
#include "engine/base/json.h"

#include <gtest/gtest.h>

#include "engine/base/color.h"

namespace {

enum class Size { Small, Large };

// The virtual destructor lets a Circle be deleted through a unique_ptr to Shape, and makes the
// type polymorphic, so that its real type can be found at run time.
struct Shape {
  virtual ~Shape() = default;
  std::string Name;
  using Described = engine::Fields<&Shape::Name>;
};
struct Circle : Shape {
  float Radius = 0;
  using Described = engine::Extends<Shape, &Circle::Radius>;
};
struct Picture {
  engine::OrderedMap<Size, int> Counts;
  std::vector<std::unique_ptr<Shape>> Shapes;
  std::optional<engine::Color> Back;
  engine::DateTime Made;
  Size Format = Size::Small;
  using Described = engine::Fields<&Picture::Counts, &Picture::Shapes, &Picture::Back,
                                   &Picture::Made, &Picture::Format>;
};
struct Report {
  std::string Name;
  engine::Json Details;
  std::vector<engine::Json> More;
  using Described = engine::Fields<&Report::Name, &Report::Details, &Report::More>;
};
// Runs while statics are set up, before a test starts, so that "Circle" in "$type" can be looked
// up.
const bool Registered = engine::Register<Shape, Circle>();

TEST(Json, RecordsOfEveryKindSurviveTheRoundTrip) {
  Picture picture;
  // Large goes in before Small, against the order of the enumeration, so the expected text shows
  // that insertion order is kept.
  picture.Counts[Size::Large] = 3;
  picture.Counts[Size::Small] = 1;
  auto circle = std::make_unique<Circle>();
  circle->Name = "a \"round\" one";
  // Must be written as a float: widened to double first, it would come out as 0.10000000149011612.
  circle->Radius = 0.1f;
  picture.Shapes.push_back(std::move(circle));
  picture.Shapes.push_back(nullptr);
  picture.Made = engine::DateTime::FromParts(2026, 2, 28, 23, 59, 1, engine::DateTimeKind::Utc);
  picture.Format = Size::Large;

  const std::string text = engine::ToJson(picture);
  EXPECT_EQ(text,
            R"({"Counts":{"Large":3,"Small":1},)"
            R"("Shapes":[{"$type":"Circle","Name":"a \"round\" one","Radius":0.1},null],)"
            R"("Back":null,"Made":"2026-02-28T23:59:01Z","Format":1})");
  // Picture has no comparison of its own, so the second text stands in for one: equal texts mean
  // that nothing written was lost.
  const auto read = engine::FromJson<Picture>(text);
  ASSERT_TRUE(read);
  EXPECT_EQ(engine::ToJson(*read), text);
}

TEST(Json, ARecordKeepsFreeJsonAsItIs) {
  const std::string text =
      R"({"Name":"end","Details":{"b":[1,-2.5,18446744073709551615,null,"x\ny"],"a":{"b":true}},)"
      R"("More":[null,"{}",[],{}]})";
  const auto read = engine::FromJson<Report>(text);
  ASSERT_TRUE(read);
  EXPECT_EQ(engine::ToJson(*read), text);
  // A fresh Json holds the first alternative of its variant, nullptr_t, and so is written as null.
  EXPECT_EQ(engine::ToJson(Report()), R"({"Name":"","Details":null,"More":[]})");
}

TEST(Json, SaysWhereATextDoesNotFit) {
  // An error is the path to the value, joined by points with list places in brackets, then a colon
  // and the reason. At the outermost value there is no path.
  const struct {
    const char* Text;
    const char* Error;
  } cases[] = {
      {R"({"Counts":{"Large":"x"}})", "Counts.Large: a whole number expected"},
      {R"({"Counts":{"Huge":1}})", "Counts: 'Huge' is no key here"},
      {R"({"Shapes":[{"$type":"Picture"}]})", "Shapes.[0]: not a type that can stand here"},
      {R"({"Back":"red"})", "Back: a Color expected"},
      {R"([1])", "an object expected"},
  };
  for (const auto& [text, expected] : cases) {
    std::string error;
    EXPECT_FALSE(engine::FromJson<Picture>(text, &error)) << text;
    EXPECT_EQ(error, expected);
  }
}

TEST(Json, RefusesTextsWithoutEnd) {
  // A million open brackets would exhaust the stack of a parser that recursed without a limit.
  EXPECT_FALSE(engine::Json::Parse(std::string(1'000'000, '[')));
  // Every second zero becomes a comma, which with the closing "0]" gives a well-formed flat list
  // of 4,500,001 numbers. It is one level deep, so the depth limit alone cannot refuse it.
  std::string zeros(9'000'000, '0');
  for (std::size_t i = 1; i < zeros.size(); i += 2) zeros[i] = ',';
  EXPECT_FALSE(engine::Json::Parse("[" + zeros + "0]"));
  // Exactly 64 levels are still accepted.
  EXPECT_TRUE(engine::Json::Parse(std::string(64, '[') + std::string(64, ']')));
}

}  // namespace
