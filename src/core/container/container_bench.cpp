/*
 * Measures how long it takes to find one service among the 60 of a project context while a scene
 * with its own context is loaded.
 */
#include <benchmark/benchmark.h>

#include "core/container/project_context.h"

namespace {

// Each number makes a distinct type, and so a distinct service to bind.
template <int>
struct Service {};

// As many services as the game has, and the few of a scene in front of them.
class Project : public core::ProjectContext {
  void InitContainer() override { BindAll(std::make_integer_sequence<int, 60>()); }
  template <int... Numbers>
  void BindAll(std::integer_sequence<int, Numbers...>) {
    (Bind<Service<Numbers>>(std::make_unique<Service<Numbers>>()), ...);
  }
};
class Scene : public core::SceneContext {
  void InitContainer() override { Bind<Service<100>>(std::make_unique<Service<100>>()); }
};

void FindProjectService(benchmark::State& state) {
  engine::World world;
  world.BuildScene = [](const std::string&, engine::Node& root) {
    engine::Node::Make("context", &root).Add<Scene>();
    return true;
  };
  // Both hooks are set before the scene is loaded.
  core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
  world.Load("Game");
  world.EndFrame();
  for (auto _ : state) benchmark::DoNotOptimize(core::ProjectContext::GetInstance<Service<30>>());
  // The hook is static and would otherwise outlive this benchmark.
  core::ProjectContext::Make = {};
}
BENCHMARK(FindProjectService);

}  // namespace
