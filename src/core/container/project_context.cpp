#include "core/container/project_context.h"

#include "engine/scene/template.h"

namespace core {

using engine::World;

ProjectContext& ProjectContext::Instance() {
  if (!_instance) _instance = World::Get().FindAny<ProjectContext>();
  if (!_instance) {
    if (Make) {
      Make();
    } else if (const auto* context = engine::Template::Named("ProjectContext")) {
      context->Instantiate(&World::Get().Persistent().Root());
    }
  }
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
  if (std::exchange(_isInited, true)) return;
  Owner().Id = "ProjectContext";
  InitContainer();
  UpdateSceneContext();
  World::Get().SceneLoaded.Add<&ProjectContext::OnSceneLoaded>(this);
  ProjectContextInitialized.Raise();
}

void ProjectContext::OnDestroy() { ClearServices(); }

void ProjectContext::UpdateSceneContext() {
  OnSceneLoaded(World::Get().ActiveScene(), engine::LoadMode::Single);
}

void ProjectContext::DestroySceneContext(const SceneContext& context) {
  if (_sceneContext == &context) _sceneContext = nullptr;
}

void ProjectContext::OnSceneLoaded(engine::Scene* scene, engine::LoadMode mode) {
  if (mode != engine::LoadMode::Single || !scene) return;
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
  if (ProjectContext::IsProjectContext()) ProjectContext::Instance().DestroySceneContext(*this);
  _managers.Clear();
}

}  // namespace core
