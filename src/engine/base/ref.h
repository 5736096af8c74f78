#pragma once
#include <atomic>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {

class Trackable;

// The small block that outlives an object and remembers whether it is still there.
class LifeMark {
 public:
  explicit LifeMark(Trackable* object) : _object(object) {}
  Trackable* Object() const { return _object; }
  bool IsFreed() const { return _isFreed; }
  void Hold() { _holders.fetch_add(1, std::memory_order_relaxed); }
  void Drop() {
    if (_holders.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
  }
  void End() { _object = nullptr; }
  void Free() { _isFreed = true; }

 private:
  Trackable* _object;
  bool _isFreed = false;
  std::atomic<int> _holders{1};
};

// Base of everything that a Ref or an Event may point at.
class Trackable {
 public:
  Trackable() = default;
  Trackable(const Trackable&) {}
  Trackable& operator=(const Trackable&) { return *this; }
  virtual ~Trackable() {
    Expire();
    if (!_mark) return;
    _mark->Free();
    _mark->Drop();
  }

  // True once the object counts as gone, though its memory may live until the end of the frame.
  bool IsGone() const { return _gone; }

 protected:
  // From now on every Ref to this object reads as empty.
  void Expire() {
    _gone = true;
    if (_mark) _mark->End();
  }

 private:
  friend class AnyRef;
  LifeMark* Mark() {
    if (!_mark) _mark = new LifeMark(_gone ? nullptr : this);
    return _mark;
  }

  LifeMark* _mark = nullptr;
  bool _gone = false;
};

// A Ref without its type; use Ref<T>.
class AnyRef {
 public:
  AnyRef() = default;
  explicit AnyRef(Trackable* object) : _mark(object ? object->Mark() : nullptr) {
    if (_mark) _mark->Hold();
  }
  AnyRef(const AnyRef& other) : _mark(other._mark) {
    if (_mark) _mark->Hold();
  }
  AnyRef(AnyRef&& other) noexcept : _mark(std::exchange(other._mark, nullptr)) {}
  AnyRef& operator=(AnyRef other) noexcept {
    std::swap(_mark, other._mark);
    return *this;
  }
  ~AnyRef() {
    if (_mark) _mark->Drop();
  }

  Trackable* Object() const { return _mark ? _mark->Object() : nullptr; }

  // True when it was set, and its object is gone.
  bool IsLost() const { return _mark && !_mark->Object(); }
  // True when not even the object's memory is there any more.
  bool IsFreed() const { return _mark && _mark->IsFreed(); }

 protected:
  // Fails for whoever uses an object that is not there. Out of line: it is wherever a Ref is used.
  [[noreturn, gnu::cold]] void ThrowEmpty(const std::type_info& type) const;

 private:
  LifeMark* _mark = nullptr;
};

// A reference that reads as empty once its object is gone; then using it throws.
template <class T>
class Ref : public AnyRef {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : AnyRef(const_cast<std::remove_const_t<T>*>(object)) {}
  template <class Other>
    requires std::is_convertible_v<Other*, T*>
  Ref(const Ref<Other>& other) : Ref(other.Get()) {}

  T* Get() const {
    // The cast is checked by the constructors; dynamic only where T derives virtually.
    Trackable* object = Object();
    if constexpr (requires { static_cast<T*>(object); }) {
      return static_cast<T*>(object);
    } else {
      return dynamic_cast<T*>(object);
    }
  }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (T* object = Get()) return *object;
    ThrowEmpty(typeid(T));
  }
  explicit operator bool() const { return Object() != nullptr; }
  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
};

// A reference that a template may leave unset.
template <class T>
struct OptionalRef : Ref<T> {
  using Ref<T>::Ref;
};

}  // namespace engine
