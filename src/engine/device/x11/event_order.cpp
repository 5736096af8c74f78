#include "engine/device/x11/event_order.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/extensions/XInput2.h>

#include <algorithm>
#include <memory>
#include <utility>

namespace engine {
namespace {

bool IsKey(const SDL_Event& event) {
  return event.type == SDL_KEYDOWN || event.type == SDL_KEYUP || event.type == SDL_TEXTINPUT;
}
bool IsClick(const SDL_Event& event) {
  return event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP;
}

// Some versions of SDL forget what a filter writes into an event, so one of our own goes through
// the queue as the content of another.
constexpr Uint32 Parcel = SDL_USEREVENT + 1;

void Send(const SDL_Event& event) {
  auto content = std::make_unique<SDL_Event>(event);
  SDL_Event parcel{.type = Parcel};
  parcel.user.data1 = content.get();
  if (SDL_PushEvent(&parcel) == 1) (void)content.release();
}

SDL_Event Unpack(const SDL_Event& parcel) {
  return *std::unique_ptr<SDL_Event>(static_cast<SDL_Event*>(parcel.user.data1));
}

}  // namespace

EventOrder::EventOrder() {
  SDL_SetEventFilter(&EventOrder::Notice, this);
  SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
}
EventOrder::~EventOrder() {
  SDL_EventState(SDL_SYSWMEVENT, SDL_DISABLE);
  Take();  // what is still on its way belongs to nobody else
  SDL_SetEventFilter(nullptr, nullptr);
}

// The server's own word comes right before what SDL makes of it, and is needed only here.
int EventOrder::Notice(void* self, SDL_Event* event) {
  auto& order = *static_cast<EventOrder*>(self);
  if (event->type == SDL_SYSWMEVENT) {
    order.Notice(*event->syswm.msg);
    return 0;
  }
  if (event->type == SDL_MOUSEMOTION) order._x = event->motion.x, order._y = event->motion.y;
  if (IsClick(*event) && std::exchange(order._isClickTold, false)) return 0;
  if (!(IsKey(*event) || IsClick(*event)) || order._time == 0) return 1;
  SDL_Event corrected = *event;
  corrected.common.timestamp = order._time;
  // Released and pressed again at once, SDL takes it for one that is held.
  if (event->type == SDL_KEYDOWN && std::exchange(order._isPressedAnew, false))
    corrected.key.repeat = 0;
  Send(corrected);
  return 0;
}

void EventOrder::Notice(const SDL_SysWMmsg& message) {
  _isClickTold = false;
  if (message.subsystem != SDL_SYSWM_X11) return;
  const XEvent& event = message.msg.x11.event;
  switch (event.type) {
    case KeyPress:
    case KeyRelease:
      _isPressedAnew = event.type == KeyPress && event.xkey.keycode == _releasedKey;
      _releasedKey = event.type == KeyRelease ? event.xkey.keycode : 0;
      // What comes after a click is later, also within a millisecond.
      _time = Uint32(event.xkey.time) + (event.xkey.time == _clickTime);
      break;
    case ButtonPress:
    case ButtonRelease: {
      const XButtonEvent& click = event.xbutton;
      _isClickTold = true;
      Click(event.type == ButtonPress, click.button, Uint32(click.time), click.x, click.y);
      break;
    }
    case GenericEvent: {
      const int type = event.xcookie.evtype;
      if (!event.xcookie.data) break;
      if (type == XI_RawButtonPress) {
        // This comes at once, whoever else the click is shown to first.
        const auto& click = *static_cast<const XIRawEvent*>(event.xcookie.data);
        if (click.detail > Button3) break;  // a wheel
        _clickTime = Uint32(click.time);
        _clickSeen = SDL_GetTicks();
      } else if (type == XI_ButtonPress || type == XI_ButtonRelease) {
        // Some versions of SDL listen to each mouse as well, and hear a click before it is let
        // pass. It counts when it comes from the pointer that all of them move.
        const auto& click = *static_cast<const XIDeviceEvent*>(event.xcookie.data);
        _isClickTold = true;
        if (click.deviceid != click.sourceid)
          Click(type == XI_ButtonPress, unsigned(click.detail), Uint32(click.time),
                int(click.event_x), int(click.event_y));
      }
      break;
    }
  }
}

// Takes the place of SDL's own, which may come twice. A release is told late, too, and by then the
// server says of it where the mouse has gone since.
void EventOrder::Click(bool isPressed, unsigned button, Uint32 time, int x, int y) {
  if (button > Button3) return;  // a wheel
  if (isPressed) _clickTime = 0, _x = x, _y = y;
  _time = time;
  SDL_Event click{};
  click.button.type = isPressed ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP;
  click.button.timestamp = time;
  click.button.button = Uint8(button);
  click.button.state = isPressed ? SDL_PRESSED : SDL_RELEASED;
  click.button.x = _x;
  click.button.y = _y;
  Send(click);
}

bool EventOrder::Next(SDL_Event& event) {
  Take();
  while (!_events.empty() && WaitsForClick(_events.front())) {
    SDL_WaitEventTimeout(nullptr, 1);
    Take();
  }
  if (_events.empty()) return false;
  event = _events.front();
  _events.pop_front();
  return true;
}

void EventOrder::Take() {
  SDL_PumpEvents();
  SDL_Event event;
  while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) > 0) {
    if (event.type == Parcel) event = Unpack(event);
    const auto place = std::ranges::find_if(_events, [&](const SDL_Event& other) {
      return IsClick(event) && IsKey(other) && other.common.timestamp > event.common.timestamp;
    });
    _events.insert(place, event);
  }
}

// Not for long: it may have been meant for another window.
bool EventOrder::WaitsForClick(const SDL_Event& event) const {
  constexpr Uint32 Patience = 500;
  return IsKey(event) && _clickTime != 0 && event.common.timestamp > _clickTime &&
         SDL_GetTicks() - _clickSeen < Patience;
}

}  // namespace engine
