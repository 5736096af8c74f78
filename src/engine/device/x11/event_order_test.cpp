#include "engine/device/x11/event_order.h"

#include <gtest/gtest.h>

#include <chrono>
#include <string>
#include <thread>

// Last, because X's headers take words from all who come after.
#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/extensions/XInput2.h>

namespace {

// What the X server says comes first, and then what SDL makes of it.
class EventOrderTest : public testing::Test {
 protected:
  EventOrderTest() { SDL_Init(SDL_INIT_EVENTS); }
  ~EventOrderTest() override { SDL_Quit(); }

  static void Say(const XEvent& event) {
    SDL_SysWMmsg message{};
    message.subsystem = SDL_SYSWM_X11;
    message.msg.x11.event = event;
    SDL_Event notice{};
    notice.type = SDL_SYSWMEVENT;
    notice.syswm.msg = &message;
    SDL_PushEvent(&notice);
  }
  static void MakeClick(Time time) {
    XIRawEvent raw{};
    raw.time = time;
    raw.detail = Button1;
    XEvent event{};
    event.xcookie.type = GenericEvent;
    event.xcookie.evtype = XI_RawButtonPress;
    event.xcookie.data = &raw;
    Say(event);
  }
  static void BringClick(Time time, int x) {
    XEvent event{};
    event.xbutton.type = ButtonPress;
    event.xbutton.time = time;
    event.xbutton.x = x;
    Say(event);
    SDL_Event click{.type = SDL_MOUSEBUTTONDOWN};
    SDL_PushEvent(&click);
  }
  static void Key(int type, Time time, bool isRepeat = false) {
    XEvent event{};
    event.xkey.type = type;
    event.xkey.time = time;
    event.xkey.keycode = 14;
    Say(event);
    SDL_Event key{.type = SDL_KEYDOWN};
    key.key.repeat = isRepeat;
    if (type == KeyPress) SDL_PushEvent(&key);
  }
  // What comes next, in order.
  std::string Take() {
    std::string all;
    for (SDL_Event event; order.Next(event);)
      all += event.type == SDL_MOUSEBUTTONDOWN ? "click at " + std::to_string(event.button.x) + ", "
             : event.key.repeat                ? "held key, "
                                               : "key, ";
    return all;
  }

  engine::EventOrder order;
};

TEST_F(EventOrderTest, KeysWaitForTheClickBeforeThem) {
  Key(KeyPress, 100);
  MakeClick(100);
  Key(KeyPress, 100);
  std::thread windowManager([] {
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    BringClick(100, 7);
  });
  EXPECT_EQ(Take(), "key, click at 7, key, ");
  windowManager.join();
  MakeClick(200);  // on another window
  Key(KeyPress, 260);
  EXPECT_EQ(Take(), "key, ") << "it waits for ever";
}

TEST_F(EventOrderTest, AKeyThatWasReleasedIsNotHeld) {
  Key(KeyPress, 100);
  Key(KeyPress, 600, true);
  Key(KeyRelease, 630);
  Key(KeyPress, 631, true);
  EXPECT_EQ(Take(), "key, held key, key, ");
}

}  // namespace
