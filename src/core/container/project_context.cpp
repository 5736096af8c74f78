/*
 * Keeps one project container for the program and, beside it, a reference to the container of the
 * present scene. Instance reuses, finds or makes the project; OnCreate registers it, and Init
 * binds its services, adopts the active scene and then listens for later loads. Scene containers
 * report their own creation and end, which keeps that reference current.
 */
#include "core/container/project_context.h"

#include "core/util/main_thread_dispatcher.h"
#include "engine/scene/template.h"

namespace core {

using engine::World;

ProjectContext& ProjectContext::Instance() {
  if (_instance) return *_instance;
  if (_endedIn) throw std::logic_error("the project context is gone");
  _instance = World::Get().FindAny<ProjectContext>();
  // Make hands nothing back: the new component enters itself in _instance from its OnCreate.
  if (!_instance && Make) Make();
  if (!_instance)
    if (const auto* context = engine::Template::Named("ProjectContext"))
      context->Instantiate(&World::Get().Persistent().Root());
  if (!_instance) throw std::logic_error("there is no project context");
  return *_instance;
}

bool ProjectContext::IsProjectContext() { return static_cast<bool>(_instance); }

void ProjectContext::OnCreate() {
  if (!_instance) _instance = this;
  if (_instance != this) {
    Owner().Destroy();
    return;
  }
  Owner().SurviveSceneLoads();
  Init();
}

void ProjectContext::Init() {
  // Set before the work, so a service that looks up another one during InitContainer does not
  // start it all over.
  if (std::exchange(_isInited, true)) return;
  Owner().Id = "ProjectContext";
  MainThreadDispatcher::Initialize();  // services may have workers
  InitContainer();
  UpdateSceneContext();
  World::Get().SceneLoaded.Add<&ProjectContext::OnSceneLoaded>(this);
  ProjectContextInitialized.Raise();
}

void ProjectContext::OnDestroy() {
  // A second one, which has only taken itself away, ends nothing.
  if (!_instance) _endedIn = &World::Get();
  // When the real project ends, _endedIn is set by now, so a service that calls Instance while it
  // is freed gets the exception and no new project.
  ClearServices();
}

void ProjectContext::UpdateSceneContext() {
  OnSceneLoaded(World::Get().ActiveScene(), engine::LoadMode::Single);
}

void ProjectContext::DestroySceneContext(const SceneContext& context) {
  if (_sceneContext == &context) _sceneContext = nullptr;
}

void ProjectContext::OnSceneLoaded(engine::Scene* scene, engine::LoadMode mode) {
  if (mode != engine::LoadMode::Single || !scene) return;
  // Roots without a container leave null here, which drops the one of the previous scene.
  for (const engine::Node* root : scene->Roots()) {
    _sceneContext = root->Get<SceneContext>();
    if (_sceneContext) break;
  }
  if (!_sceneContext) return;
  _sceneContext->Initialize();
  SceneContextInitialized.Raise();
}

void SceneContext::Initialize() {
  if (!std::exchange(_isInitialized, true)) InitContainer();
}

void SceneContext::OnCreate() { ProjectContext::Instance().UpdateSceneContext(); }

void SceneContext::OnDestroy() {
  // Asked first, because Instance would make a project or throw.
  if (ProjectContext::IsProjectContext()) ProjectContext::Instance().DestroySceneContext(*this);
  _managers.Clear();
}

}  // namespace core
