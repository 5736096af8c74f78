#pragma once
#include "core/container/service_map.h"
#include "engine/scene/component.h"

namespace core {

// The services of one scene; they end with it. Stands on one of the scene's root nodes.
class SceneContext : public engine::Component {
 public:
  // The service bound here for a type, or null. The first look-up binds them all.
  template <class T>
  T* GetInstance() {
    Initialize();
    return _managers.Find<T>();
  }

  // Binds the services, once.
  void Initialize();
  bool IsInitialized() const { return _isInitialized; }

  void OnCreate() override;
  void OnDestroy() override;  // an override calls this one first

 protected:
  virtual void InitContainer() = 0;

  template <class T>
  void Bind(T* service) { _managers.Bind<T>(service); }
  template <class T, class Service>
  Service& Bind(std::unique_ptr<Service> service) { return _managers.Bind<T>(std::move(service)); }

 private:
  ServiceMap _managers;
  bool _isInitialized = false;
};

}  // namespace core
