/*
 * Checks how an Event treats its handlers while it is being raised, after their listeners are gone
 * and when one throws. A Listener collects each letter it hears in Heard, so that text shows which
 * handlers ran and how often; the test of free functions counts calls instead.
 */
#include "engine/base/event.h"

#include <gtest/gtest.h>

namespace {

struct Listener : engine::Trackable {
  std::string Heard;
  engine::Event<char>* Source = nullptr;
  void Write(char letter) { Heard += letter; }
  // Changes the list in the middle of a raise: one Write goes and two come, so the list grows by
  // one.
  void LeaveAndInvite(char) {
    Source->Remove<&Listener::Write>(this);
    Source->Add<&Listener::Write>(this);
    Source->Add<&Listener::Write>(this);
  }
  void Throw(char) { throw std::runtime_error("on purpose"); }
};

TEST(Event, ARaiseWalksTheListAsItStood) {
  engine::Event<char> event;
  Listener listener;
  listener.Source = &event;
  event.Add<&Listener::LeaveAndInvite>(&listener);
  event.Add<&Listener::Write>(&listener);
  event.Raise('a');
  EXPECT_EQ(listener.Heard, "a") << "removed while raised: still runs; added: waits";
  // The list is now LeaveAndInvite, Write, Write. With the first taken out, 'b' is heard twice and
  // "a" becomes "abb".
  event.Remove<&Listener::LeaveAndInvite>(&listener);
  event.Raise('b');
  EXPECT_EQ(listener.Heard, "abb");
}

TEST(Event, SkipsListenersThatAreGoneAndSurvivesThoseThatThrow) {
  engine::Event<char> event;
  Listener stays;
  {
    Listener goes;
    event.Add<&Listener::Write>(&goes);
    event.Add<&Listener::Throw>(&stays);
  }
  event.Add<&Listener::Write>(&stays);
  event.Raise('x');
  EXPECT_EQ(stays.Heard, "x");
}

TEST(Event, KnowsListenersByTheirLivesNotByTheirPlaces) {
  engine::Event<char> event;
  std::optional<Listener> listener(std::in_place);
  event.Add<&Listener::Write>(&*listener);
  // Destroys the first listener and builds the second in the same storage, so both have the same
  // address.
  listener.emplace();
  EXPECT_FALSE(event.Has<&Listener::Write>(&*listener));
  event.Add<&Listener::Write>(&*listener);
  EXPECT_TRUE(event.Has<&Listener::Write>(&*listener));
  event.Raise('a');
  EXPECT_EQ(listener->Heard, "a");
}

TEST(Event, FunctionsEndWithTheirTokenOrTheirOwner) {
  engine::Event<> event;
  int calls = 0;
  auto owner = std::make_unique<Listener>();
  const auto token = event.Add(owner.get(), [&] { ++calls; });
  event.Add(owner.get(), [&] { calls += 10; });
  event.Remove(token);
  event.Raise();
  EXPECT_EQ(calls, 10);
  EXPECT_FALSE(event.IsEmpty());
  owner.reset();
  EXPECT_TRUE(event.IsEmpty());
  event.Raise();
  EXPECT_EQ(calls, 10);
}

}  // namespace
