#pragma once
#include <SDL_events.h>

#include <deque>

namespace engine {

// Hands out the window's events as the player made them. Many window managers keep each click for a
// moment, and on a busy machine the keys that were pressed after it overtake it.
class EventOrder {
 public:
  EventOrder();  // once SDL has begun
  ~EventOrder();
  EventOrder(const EventOrder&) = delete;

  // False when there are no more.
  bool Next(SDL_Event& event);

 private:
  static int Notice(void* self, SDL_Event* event);
  void Notice(const SDL_SysWMmsg& message);
  void Click(bool isPressed, unsigned button, Uint32 time, int x, int y);
  void Take();
  bool WaitsForClick(const SDL_Event& event) const;

  std::deque<SDL_Event> _events;
  // Times are the X server's, in milliseconds; 0 where there is none.
  Uint32 _time = 0;       // of what it tells now
  int _x = 0, _y = 0;     // where the mouse was at that time
  Uint32 _clickTime = 0;  // of a click that was made, but has not come yet
  Uint32 _clickSeen = 0;  // when that was, by SDL's clock
  unsigned _releasedKey = 0;
  bool _isPressedAnew = false;
  bool _isClickTold = false;  // by the server: what SDL makes of it is not needed
};

}  // namespace engine
