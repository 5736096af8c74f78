#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/ref.h"

namespace engine {

// The handlers of an event, whatever they are called with.
class EventHandlers {
 public:
  using Token = long;

  void Remove(Token token);
  void RemoveAll(const Trackable* listener);
  void Clear() { _handlers.reset(); }
  bool IsEmpty() const;  // nobody hears it any more

 protected:
  using AnyMethod = void (*)();  // a function of another type, which only its event knows
  struct Handler {
    AnyRef Life;  // of the listener: its place alone may be somebody else's by now
    AnyMethod Method;
    std::shared_ptr<void> Free;  // a function without a method
    Token Id;
  };
  using Caller = void (*)(void* arguments, const Handler& handler, Trackable* listener);

  void AddMethod(Trackable* listener, AnyMethod method);
  Token AddFree(Trackable* owner, std::shared_ptr<void> function);
  void RemoveMethod(const Trackable* listener, AnyMethod method);
  bool HasMethod(const Trackable* listener, AnyMethod method) const;
  void CallAll(Caller call, void* arguments) const;

 private:
  std::vector<Handler>& Own();
  void Append(Handler handler);
  template <class Test>
  void RemoveLast(Test test);

  std::shared_ptr<std::vector<Handler>> _handlers;
  Token _lastToken = 0;
};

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
class Event : public EventHandlers {
 public:
  using Function = std::function<void(Arguments...)>;

  template <auto Method, std::derived_from<Trackable> Listener>
  void Add(Listener* listener) {
    AddMethod(listener, Erased<Method, Listener>());
  }
  template <auto Method, std::derived_from<Trackable> Listener>
  void Remove(Listener* listener) {
    RemoveMethod(listener, Erased<Method, Listener>());
  }
  template <auto Method, std::derived_from<Trackable> Listener>
  bool Has(Listener* listener) const {
    return HasMethod(listener, Erased<Method, Listener>());
  }

  // A function that ends with its owner; the token removes it earlier.
  Token Add(Trackable* owner, Function function) {
    return AddFree(owner, std::make_shared<Function>(std::move(function)));
  }
  using EventHandlers::Remove;

  // Whatever one handler throws is logged, and the others still run.
  void Raise(Arguments... arguments) const {
    auto call = [&](const Handler& handler, Trackable* listener) {
      if (handler.Method)
        reinterpret_cast<MethodCall>(handler.Method)(listener, arguments...);
      else
        (*static_cast<Function*>(handler.Free.get()))(arguments...);
    };
    CallAll([](void* self, const Handler& handler,
               Trackable* listener) { (*static_cast<decltype(call)*>(self))(handler, listener); },
            &call);
  }

 private:
  using MethodCall = void (*)(Trackable*, Arguments...);

  template <auto Method, class Listener>
  static void Call(Trackable* listener, Arguments... arguments) {
    (static_cast<Listener*>(listener)->*Method)(arguments...);
  }
  template <auto Method, class Listener>
  static AnyMethod Erased() {
    return reinterpret_cast<AnyMethod>(&Call<Method, Listener>);
  }
};

}  // namespace engine
