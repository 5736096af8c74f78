#pragma once
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/type_info.h"

namespace core {

// Services by the type they are asked for, usually an interface. A service that is handed over
// lives as long as the map; the last one in is the first to go.
class ServiceMap {
 public:
  ServiceMap() = default;
  ServiceMap(const ServiceMap&) = delete;
  ServiceMap& operator=(const ServiceMap&) = delete;
  ~ServiceMap() { Clear(); }

  // Binds a service that somebody else owns, or another type that an owned one answers to.
  template <class T>
  void Bind(T* service) {
    if (!_services.emplace(Key<T>(), service).second)
      throw std::logic_error(engine::ShortName(typeid(T)) + " is bound already");
  }
  // Binds a service and keeps it.
  template <class T, class Service>
  Service& Bind(std::unique_ptr<Service> service) {
    Service& bound = *service;
    Bind<T>(&bound);
    _owned.emplace_back(service.release(),
                        [](void* owned) { delete static_cast<Service*>(owned); });
    return bound;
  }

  // The service bound for a type, or null.
  template <class T>
  T* Find() const {
    const auto found = _services.find(Key<T>());
    return found == _services.end() ? nullptr : static_cast<T*>(found->second);
  }

  [[noreturn]] static void ThrowMissing(const std::type_info& type) {
    throw std::logic_error(engine::ShortName(type) + " is not there yet");
  }

  void Clear() {
    _services.clear();
    while (!_owned.empty()) _owned.pop_back();
  }

 private:
  // One address for each type: cheaper to compare than a type's name.
  template <class T>
  static const void* Key() {
    static const char key = 0;
    return &key;
  }

  std::unordered_map<const void*, void*> _services;
  std::vector<std::unique_ptr<void, void (*)(void*)>> _owned;
};

}  // namespace core
