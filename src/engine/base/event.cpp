/*
 * Keeps the handlers of an event and calls them in the order in which they were added. Each
 * handler refers to a listener that may vanish; it is then passed over, and leaves the list at a
 * later Append. The list is shared: CallAll holds on to it while it walks, and all changes go
 * through Own, which makes a copy in that case. So handlers may add and remove others, even
 * themselves, in the middle of a raise.
 */
#include "engine/base/event.h"

#include <algorithm>

#include "engine/base/log.h"

namespace engine {

// The list is copied before a change while a raise still walks it.
std::vector<EventHandlers::Handler>& EventHandlers::Own() {
  if (!_handlers)
    _handlers = std::make_shared<std::vector<Handler>>();
  else if (_handlers.use_count() > 1)
    _handlers = std::make_shared<std::vector<Handler>>(*_handlers);
  return *_handlers;
}

void EventHandlers::Append(Handler handler) {
  auto& handlers = Own();
  // Clearing here keeps the list from growing when listeners vanish without removing themselves.
  std::erase_if(handlers, [](const Handler& old) { return !old.Life.Object(); });
  handlers.push_back(std::move(handler));
}

template <class Test>
void EventHandlers::RemoveLast(Test test) {
  if (!_handlers) return;
  // Searched from the back, so of two equal handlers the one added last goes first.
  const auto found = std::find_if(_handlers->rbegin(), _handlers->rend(), test);
  if (found == _handlers->rend()) return;
  // Kept as an index because Own may replace the list, and the iterator would still point into the
  // old one. With three handlers and a match on the last, the distance is 3 and the index 2.
  const auto index = std::distance(found, _handlers->rend()) - 1;
  auto& handlers = Own();
  handlers.erase(handlers.begin() + index);
}

void EventHandlers::AddMethod(Trackable* listener, AnyMethod method) {
  Append({AnyRef(listener), method, nullptr, 0});
}

EventHandlers::Token EventHandlers::AddFree(Trackable* owner, std::shared_ptr<void> function) {
  // Counted up before use, so the first token is 1, and 0 is left to the handlers that are
  // methods.
  Append({AnyRef(owner), nullptr, std::move(function), ++_lastToken});
  return _lastToken;
}

void EventHandlers::RemoveMethod(const Trackable* listener, AnyMethod method) {
  RemoveLast([&](const Handler& handler) {
    return handler.Life.Object() == listener && handler.Method == method;
  });
}

void EventHandlers::Remove(Token token) {
  // Without the test for 0, an empty token would remove the method added last.
  RemoveLast([&](const Handler& handler) { return handler.Id == token && token != 0; });
}

void EventHandlers::RemoveAll(const Trackable* listener) {
  if (_handlers)
    std::erase_if(Own(), [&](const Handler& handler) { return handler.Life.Object() == listener; });
}

bool EventHandlers::HasMethod(const Trackable* listener, AnyMethod method) const {
  return _handlers && std::ranges::any_of(*_handlers, [&](const Handler& handler) {
           return handler.Life.Object() == listener && handler.Method == method;
         });
}

bool EventHandlers::IsEmpty() const {
  return !_handlers || std::ranges::none_of(*_handlers, [](const Handler& handler) {
    return handler.Life.Object() != nullptr;
  });
}

void EventHandlers::CallAll(Caller call, void* arguments) const {
  // This second pointer is what Own sees in the use count. A handler added during the raise waits
  // for the next one, and a removed one is still called in this one if its listener lives.
  const auto handlers = _handlers;
  if (!handlers) return;
  // The listener is looked up right before its call, since a handler before it may have destroyed
  // it.
  for (const Handler& handler : *handlers)
    if (Trackable* listener = handler.Life.Object())
      Guard("event handler", [&] { call(arguments, handler, listener); });
}

}  // namespace engine
