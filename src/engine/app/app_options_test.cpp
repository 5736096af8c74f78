/*
 * Checks AppOptions::Parse from outside, with three options that stand for those of a game: one
 * with a value, one for links and one without a value. The first test wants an error that names
 * the word at fault, the second wants each value where it belongs.
 */
#include "engine/app/app_options.h"

#include <gtest/gtest.h>

namespace {

using engine::AppOptions;

AppOptions Parse(std::vector<std::string> arguments) {
  // Parse begins at argument 1, so a program name has to stand before the others. It is inserted
  // before the pointers are taken, because inserting may move the strings.
  arguments.insert(arguments.begin(), "cagegrid");
  std::vector<char*> texts;
  for (std::string& argument : arguments) texts.push_back(argument.data());
  return AppOptions::Parse(int(texts.size()), texts.data(),
                           {{"--level", "NAME", "starts it"},
                            {"--link", "LINK", "opens it"},
                            {"--plain", "", "starts little"}});
}

TEST(AppOptions, SaysWhatItDoesNotUnderstand) {
  const struct {
    std::vector<std::string> Arguments;
    const char* Named;
  } cases[] = {{{"--levle", "3"}, "--levle"},
               {{"3"}, "3"},
               {{"--level"}, "--level"},
               {{"--device", "watch"}, "watch"}};
  // The cases are an unknown name, a word without an option, a missing value and an unknown
  // device.
  for (const auto& [arguments, named] : cases) {
    try {
      Parse(arguments);
      ADD_FAILURE() << named << " was accepted";
    } catch (const engine::WrongOption& wrong) {
      EXPECT_NE(std::string(wrong.what()).find(named), std::string::npos) << wrong.what();
    }
  }
}

TEST(AppOptions, TakesItsOwnAndThoseOfTheGame) {
  const AppOptions options = Parse({"--device", "phone", "--level", "3", "--data", "/tmp/x"});
  EXPECT_EQ(options.Device, "phone");
  EXPECT_EQ(options.Data, "/tmp/x");
  EXPECT_EQ(options.Find("--level"), "3");
  EXPECT_FALSE(options.Find("--plain"));
  const AppOptions plain = Parse({"--plain", "game://place", "--level", "3"});
  // The optional holds an empty text here, which is not the same as holding nothing.
  EXPECT_TRUE(plain.Find("--plain"));
  EXPECT_EQ(plain.Find("--link"), "game://place");
  EXPECT_EQ(plain.Find("--level"), "3");
  // Parse returns at "--help", so the unknown option behind it raises no error.
  EXPECT_TRUE(Parse({"--help", "--whatever"}).IsHelpWanted);
}

}  // namespace
