#include "engine/device/x11/event_order.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/extensions/XInput2.h>

#include <algorithm>
#include <utility>

namespace engine {
namespace {

bool IsKey(const SDL_Event& event) {
  return event.type == SDL_KEYDOWN || event.type == SDL_KEYUP || event.type == SDL_TEXTINPUT;
}
bool IsClick(const SDL_Event& event) {
  return event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_MOUSEBUTTONUP;
}

}  // namespace

EventOrder::EventOrder() {
  SDL_SetEventFilter(&EventOrder::Notice, this);
  SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
}
EventOrder::~EventOrder() {
  SDL_EventState(SDL_SYSWMEVENT, SDL_DISABLE);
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
  if ((IsKey(*event) || IsClick(*event)) && order._time != 0) {
    event->common.timestamp = order._time;
    // SDL says of a late click where the mouse is by now.
    if (IsClick(*event)) event->button.x = order._x, event->button.y = order._y;
  }
  // Released and pressed again at once, SDL takes it for one that is held.
  if (event->type == SDL_KEYDOWN && std::exchange(order._isPressedAnew, false))
    event->key.repeat = 0;
  return 1;
}

void EventOrder::Notice(const SDL_SysWMmsg& message) {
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
      _x = event.xbutton.x, _y = event.xbutton.y;
      _clickTime = 0;
      [[fallthrough]];
    case ButtonRelease:
      _time = Uint32(event.xbutton.time);
      break;
    case GenericEvent: {
      // This comes at once, whoever else the click is shown to first.
      if (event.xcookie.evtype != XI_RawButtonPress || !event.xcookie.data) break;
      const auto& click = *static_cast<const XIRawEvent*>(event.xcookie.data);
      if (click.detail > Button3) break;  // a wheel
      _clickTime = Uint32(click.time);
      _clickSeen = SDL_GetTicks();
      break;
    }
  }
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
