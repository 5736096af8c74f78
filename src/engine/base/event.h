#pragma once
#include <algorithm>
#include <concepts>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/log.h"
#include "engine/base/ref.h"

namespace engine {

// A list of handlers that are called in the order they were added.
//
//   Event<float> Tick;
//   Tick.Add<&StatusBar::OnTick>(this);     // may be added twice, then runs twice
//   Tick.Remove<&StatusBar::OnTick>(this);  // takes the last equal one away
//   Tick.Raise(0.5f);
//
// A raise walks the list as it stood when it began: what a handler adds waits for the next raise,
// what it removes still runs in this one. Listeners that are gone are skipped.
template <class... Arguments>
class Event {
 public:
  using Function = std::function<void(Arguments...)>;
  using Token = long;

  template <auto Method, std::derived_from<Trackable> Listener>
  void Add(Listener* listener) {
    Append({AnyRef(listener), &Call<Method, Listener>, nullptr, 0});
  }

  template <auto Method, std::derived_from<Trackable> Listener>
  void Remove(Listener* listener) {
    RemoveLast(
        [&](const Handler& handler) { return handler.Is(listener, &Call<Method, Listener>); });
  }

  template <auto Method, std::derived_from<Trackable> Listener>
  bool Has(Listener* listener) const {
    return _handlers && std::ranges::any_of(*_handlers, [&](const Handler& handler) {
             return handler.Is(listener, &Call<Method, Listener>);
           });
  }

  // A function that ends with its owner; the token removes it earlier.
  Token Add(Trackable* owner, Function function) {
    Append({AnyRef(owner), nullptr, std::make_shared<Function>(std::move(function)), ++_lastToken});
    return _lastToken;
  }
  void Remove(Token token) {
    RemoveLast([&](const Handler& handler) { return handler.Id == token && token != 0; });
  }

  void RemoveAll(const Trackable* listener) {
    if (_handlers)
      std::erase_if(Own(),
                    [&](const Handler& handler) { return handler.Life.Object() == listener; });
  }
  void Clear() { _handlers.reset(); }
  bool IsEmpty() const { return !_handlers || _handlers->empty(); }

  // Whatever one handler throws is logged, and the others still run.
  void Raise(Arguments... arguments) const {
    const auto handlers = _handlers;
    if (!handlers) return;
    for (const Handler& handler : *handlers) {
      Trackable* listener = handler.Life.Object();
      if (!listener) continue;
      Guard("event handler", [&] {
        if (handler.Method) handler.Method(listener, arguments...);
        else (*handler.Free)(arguments...);
      });
    }
  }

 private:
  using MethodCall = void (*)(Trackable*, Arguments...);
  struct Handler {
    AnyRef Life;  // of the listener: its place alone may be somebody else's by now
    MethodCall Method;
    std::shared_ptr<Function> Free;
    Token Id;
    bool Is(const Trackable* listener, MethodCall method) const {
      return Life.Object() == listener && Method == method;
    }
  };

  template <auto Method, class Listener>
  static void Call(Trackable* listener, Arguments... arguments) {
    (static_cast<Listener*>(listener)->*Method)(arguments...);
  }

  // The list is copied before a change while a raise still walks it.
  std::vector<Handler>& Own() {
    if (!_handlers) _handlers = std::make_shared<std::vector<Handler>>();
    else if (_handlers.use_count() > 1)
      _handlers = std::make_shared<std::vector<Handler>>(*_handlers);
    return *_handlers;
  }
  void Append(Handler handler) {
    auto& handlers = Own();
    std::erase_if(handlers, [](const Handler& old) { return !old.Life.Object(); });
    handlers.push_back(std::move(handler));
  }
  template <class Test>
  void RemoveLast(Test test) {
    if (!_handlers) return;
    const auto found = std::find_if(_handlers->rbegin(), _handlers->rend(), test);
    if (found == _handlers->rend()) return;
    const auto index = std::distance(found, _handlers->rend()) - 1;
    auto& handlers = Own();
    handlers.erase(handlers.begin() + index);
  }

  std::shared_ptr<std::vector<Handler>> _handlers;
  Token _lastToken = 0;
};

}  // namespace engine
