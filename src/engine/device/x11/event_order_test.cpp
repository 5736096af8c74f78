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
  static void SetUpTestSuite() { SDL_Init(SDL_INIT_EVENTS); }
  static void TearDownTestSuite() { SDL_Quit(); }

  static void Say(const XEvent& event) {
    SDL_SysWMmsg message{};
    message.subsystem = SDL_SYSWM_X11;
    message.msg.x11.event = event;
    SDL_Event notice{};
    notice.type = SDL_SYSWMEVENT;
    notice.syswm.msg = &message;
    SDL_PushEvent(&notice);
  }
  static void Say(int type, void* data) {
    XEvent event{};
    event.xcookie.type = GenericEvent;
    event.xcookie.evtype = type;
    event.xcookie.data = data;
    Say(event);
  }
  static void MakeClick(Time time) {
    XIRawEvent raw{};
    raw.time = time;
    raw.detail = Button1;
    Say(XI_RawButtonPress, &raw);
  }
  static void BringClick(Time time, int x) {
    XEvent event{};
    event.xbutton.type = ButtonPress;
    event.xbutton.button = Button1;
    event.xbutton.time = time;
    event.xbutton.x = x;
    Say(event);
    PushClick(SDL_MOUSEBUTTONDOWN);
  }
  static void PushClick(Uint32 type, int x = 0) {
    SDL_Event click{.type = type};
    click.button.x = x;
    SDL_PushEvent(&click);
  }
  // Some versions of SDL listen to the mouse itself, and to the pointer that all mice move. What
  // they know already is no news to them.
  enum Device { Pointer = 2, Mouse = 4 };
  static void Hear(int type, Device device, bool isNews = true) {
    XIDeviceEvent event{};
    event.deviceid = device;
    event.sourceid = Mouse;
    event.detail = Button1;
    event.event_x = type == XI_ButtonPress ? 7 : 9;
    event.time = 100;
    Say(type, &event);
    if (isNews) PushClick(type == XI_ButtonPress ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP);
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
    for (SDL_Event event; order.Next(event);) {
      const std::string place = " at " + std::to_string(event.button.x);
      all += event.type == SDL_MOUSEBUTTONDOWN ? "click" + place
             : event.type == SDL_MOUSEBUTTONUP ? "release" + place
             : event.key.repeat                ? "held key"
                                               : "key";
      all += ", ";
    }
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

TEST_F(EventOrderTest, AClickThatIsHeardTwiceCountsOnce) {
  // Over before the window manager lets it pass; by then the mouse has gone on.
  Hear(XI_ButtonPress, Mouse);
  Hear(XI_ButtonRelease, Mouse);
  Hear(XI_ButtonPress, Pointer);
  Hear(XI_ButtonRelease, Pointer);
  EXPECT_EQ(Take(), "click at 7, release at 7, ");
  // Held for longer.
  Hear(XI_ButtonPress, Mouse);
  Hear(XI_ButtonPress, Pointer, false);
  EXPECT_EQ(Take(), "click at 7, ");
  Hear(XI_ButtonRelease, Mouse);
  Hear(XI_ButtonRelease, Pointer, false);
  EXPECT_EQ(Take(), "release at 7, ");
}

TEST_F(EventOrderTest, WithoutAnXServerClicksComeAsTheyAre) {
  PushClick(SDL_MOUSEBUTTONDOWN, 5);
  PushClick(SDL_MOUSEBUTTONUP, 6);
  EXPECT_EQ(Take(), "click at 5, release at 6, ");
}

}  // namespace
