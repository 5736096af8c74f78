/*
 * Checks when RxProperty calls its listeners, and how it writes its value as text.
 */
#include "core/util/rx_property.h"

#include <gtest/gtest.h>

#include <vector>

namespace core {
namespace {

struct Listener : engine::Trackable {
  void Hear(int value) { Heard.push_back(value); }
  std::vector<int> Heard;
};

TEST(RxPropertyTest, TellsTheValueAtOnceAndAtEverySet) {
  RxProperty<int> property;
  Listener early, silent;
  // Nobody listens yet, so this 5 reaches `early` only through the immediate call in Subscribe.
  property = 5;
  property.Subscribe<&Listener::Hear>(&early);
  property.Subscribe<&Listener::Hear>(&silent, true);
  property.Subscribe<&Listener::Hear>(static_cast<Listener*>(nullptr));
  property = 5;
  property.Unsubscribe<&Listener::Hear>(&early);
  property = 6;
  // The first 5 came on subscribing, the second from setting an equal value; the 6 came after it
  // had unsubscribed. `silent` missed only the call on subscribing.
  EXPECT_EQ(early.Heard, (std::vector{5, 5}));
  EXPECT_EQ(silent.Heard, (std::vector{5, 6}));

  property.UnsubscribeAll();
  property = 7;
  EXPECT_EQ(property, 7);
  EXPECT_EQ(silent.Heard.size(), 2u);
}

TEST(RxPropertyTest, WritesItsValueAsText) {
  enum class Grade { Easy, Hard };
  RxProperty<bool> flag;
  RxProperty<Grade> grade;
  RxProperty<float> time;
  time = 1.5f;
  EXPECT_EQ(flag.ToString() + " " + grade.ToString() + " " + time.ToString(), "False Easy 1.5");
}

}  // namespace
}  // namespace core
