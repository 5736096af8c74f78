/*
 * Pins down the order in which signals call their handlers and what disposing a subscription or a
 * whole listener does. The listener writes each call into one text, and Take reads and empties it,
 * so every expectation covers just what happened since the last one.
 */
#include "core/util/signal.h"

#include <gtest/gtest.h>

namespace {

struct SignalListener : core::DisposableObject {
  std::string Heard;
  std::function<void()> AtB;
  void OnA(int number) { Heard.append("a").append(std::to_string(number)); }
  void OnB(int number) {
    Heard.append("b").append(std::to_string(number));
    if (AtB) AtB();
  }
  void OnDispose() override { Heard += "."; }
  std::string Take() { return std::exchange(Heard, {}); }
};

TEST(SignalTest, HandlersAreCalledAsOftenAsTheyWereAdded) {
  core::Signal<int> signal;
  signal.Invoke(0);
  SignalListener listener;
  const auto first = signal.Subscribe<&SignalListener::OnA>(&listener);
  signal.Subscribe<&SignalListener::OnB>(&listener);
  signal.Subscribe<&SignalListener::OnA>(&listener);
  signal.Invoke(1);
  EXPECT_EQ(listener.Take(), "a1b1a1");
  first->Dispose();
  signal.Invoke(2);
  EXPECT_EQ(listener.Take(), "a2b2") << "the last equal one goes";
  // The action runs again and takes away the other OnA, although that one was added by a separate
  // call.
  first->Dispose();
  signal.Invoke(3);
  EXPECT_EQ(listener.Take(), "b3");

  // OnB removes itself while the signal is being raised; the OnA behind it must still hear 4.
  listener.AtB = [&] { signal.Unsubscribe<&SignalListener::OnB>(&listener); };
  signal.Subscribe<&SignalListener::OnA>(&listener);
  signal.Invoke(4);
  signal.Invoke(5);
  EXPECT_EQ(listener.Take(), "b4a4a5");
}

TEST(SignalTest, ADisposableObjectLetsGoOfAllItHas) {
  SignalListener listener;
  auto signal = std::make_unique<core::Signal<int>>();
  listener.Subscribe<&SignalListener::OnA>(*signal, &listener);
  listener.Subscribe([&] { listener.Heard += "+"; }, [&] { listener.Heard += "-"; });
  // Disposed turns true after the loop, so the first run adds "late" and the second adds nothing
  // more.
  listener.AddDisposable([&] {
    if (!listener.Disposed()) listener.AddDisposable([&] { listener.Heard += "late"; });
  });
  EXPECT_THROW(listener.AddDisposable(std::unique_ptr<core::IDisposable>()), std::invalid_argument);
  signal->Invoke(1);
  listener.Dispose();
  signal->Invoke(2);
  EXPECT_EQ(listener.Take(), "+a1-late.");
  EXPECT_TRUE(listener.Disposed());

  signal.reset();
  listener.Dispose();
  EXPECT_EQ(listener.Take(), "-late.") << "everything again, but for signals that are gone";
}

}  // namespace
