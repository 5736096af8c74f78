#pragma once
#include <functional>

#include "core/container/scene_context.h"
#include "core/container/service_map.h"
#include "engine/base/event.h"
#include "engine/scene/world.h"

namespace core {

// The services that live for the whole run. The game's own subclass makes and binds them in
// InitContainer; everybody finds them, and those of the present scene:
//
//   core::Service<ISaveManager>().ClearAllData();
//   if (auto* tournaments = core::ProjectContext::GetInstance<TournamentsController>()) ...;
class ProjectContext : public engine::Component {
 public:
  // The one there is; found among the loaded components, or made from the template
  // "ProjectContext". While the program ends there is none any more, which is an exception.
  static ProjectContext& Instance();
  // Whether there is one already; never makes it.
  static bool IsProjectContext();

  // The service bound for a type, in the present scene before the project; null when there is none.
  template <class T>
  static T* GetInstance();

  // Raised once, when all project services are there.
  engine::Event<> ProjectContextInitialized;
  // Raised each time a scene's container has become the present one.
  engine::Event<> SceneContextInitialized;

  // Takes the container of the active scene as the present one.
  void UpdateSceneContext();
  // Forgets the present scene container if it is this one.
  void DestroySceneContext(const SceneContext& context);

  void OnCreate() override;
  void OnDestroy() override;

  // How the first one is made; the default instantiates the template.
  static inline std::function<void()> Make;

  // A service is found by the type it was bound for, and freed after those that came later. Each
  // module has a function that makes and binds what it consists of: `void
  // Install(ProjectContext&)`.
  template <class T>
  void Bind(T* service) {
    _managers.Bind<T>(service);
  }
  template <class T, class Service>
  Service& Bind(std::unique_ptr<Service> service) {
    return _managers.Bind<T>(std::move(service));
  }

 protected:
  virtual void InitContainer() = 0;
  bool IsInited() const { return _isInited; }

  // Frees the services now; a subclass calls it in its OnDestroy when they need what it holds.
  void ClearServices() { _managers.Clear(); }

 private:
  void Init();
  void OnSceneLoaded(engine::Scene* scene, engine::LoadMode mode);

  static inline engine::Ref<ProjectContext> _instance;
  static inline engine::Ref<engine::World> _endedIn;  // the world that has outlived its project
  ServiceMap _managers;
  engine::Ref<SceneContext> _sceneContext;
  bool _isInited = false;
};

template <class T>
T* ProjectContext::GetInstance() {
  ProjectContext& project = Instance();
  project.Init();
  if (SceneContext* scene = project._sceneContext.Get())
    if (T* service = scene->GetInstance<T>()) return service;
  return project._managers.Find<T>();
}

// The same for a service that is always there. Asked for too early, it is an exception.
template <class T>
T& Service() {
  if (T* service = ProjectContext::GetInstance<T>()) return *service;
  ServiceMap::ThrowMissing(typeid(T));
}

// The same where there may be no project at all, as in a tool or a small test: null then, too.
template <class T>
T* FindService() {
  return ProjectContext::IsProjectContext() ? ProjectContext::GetInstance<T>() : nullptr;
}

}  // namespace core
