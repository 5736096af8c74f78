#pragma once
#include <functional>
#include <memory>
#include <stdexcept>
#include <vector>

#include "engine/base/event.h"

namespace core {

// Something that is to be undone or let go of at a given moment.
class IDisposable {
 public:
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;
};

// Runs an action, each time it is disposed.
class DisposableAction : public IDisposable {
 public:
  explicit DisposableAction(std::function<void()> onDispose) : _onDispose(std::move(onDispose)) {}
  void Dispose() override {
    if (_onDispose) _onDispose();
  }

 private:
  std::function<void()> _onDispose;
};

// An event that is handed around as an object of its own, so that who raises it and who hears it
// need not know each other.
//
//   Signal<int> scored;
//   scored.Action.Add<&Banner::OnScored>(banner);
//   scored.Invoke(120);
template <class... Arguments>
class Signal : public engine::Trackable {
 public:
  engine::Event<Arguments...> Action;

  void Invoke(Arguments... arguments) const { Action.Raise(arguments...); }

  // Adds a handler now; disposing the answer takes one such handler away.
  template <auto Method, class Listener>
  std::unique_ptr<IDisposable> Subscribe(Listener* listener) {
    Action.template Add<Method>(listener);
    return std::make_unique<DisposableAction>([signal = engine::Ref<Signal>(this), listener] {
      if (signal) signal->template Unsubscribe<Method>(listener);
    });
  }
  template <auto Method, class Listener>
  void Unsubscribe(Listener* listener) {
    Action.template Remove<Method>(listener);
  }
};

// Base of objects that collect what is to be undone when they end. Whoever owns one calls Dispose.
//
//   Subscribe<&Fireworks::OnLevelResolved>(signals.LevelResolved, this);
class DisposableObject : public engine::Trackable, public IDisposable {
 public:
  // True once Dispose has run.
  bool Disposed() const { return _isDisposed; }

  template <class T>
  T& AddDisposable(std::unique_ptr<T> disposable) {
    if (!disposable) throw std::invalid_argument("disposable");
    T& added = *disposable;
    _disposables.push_back(std::move(disposable));
    return added;
  }
  void AddDisposable(std::function<void()> action) {
    AddDisposable(std::make_unique<DisposableAction>(std::move(action)));
  }

  // Adds the handler now and takes it away in the end.
  template <auto Method, class... Arguments, class Listener>
  void Subscribe(Signal<Arguments...>& signal, Listener* listener) {
    AddDisposable(signal.template Subscribe<Method>(listener));
  }
  // The same for anything else that comes in pairs.
  void Subscribe(const std::function<void()>& subscribe, std::function<void()> unsubscribe) {
    subscribe();
    AddDisposable(std::move(unsubscribe));
  }

  // Disposes everything in the order it was added, also what is added meanwhile. The list stays: a
  // second call disposes it all again.
  void Dispose() override {
    for (std::size_t i = 0; i < _disposables.size(); ++i) _disposables[i]->Dispose();
    OnDispose();
    _isDisposed = true;
  }

 protected:
  virtual void OnDispose() {}

 private:
  std::vector<std::unique_ptr<IDisposable>> _disposables;
  bool _isDisposed = false;
};

}  // namespace core
