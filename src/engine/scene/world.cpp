/*
 * Keeps the scenes of the present world as trees of nodes and drives their components, routines
 * and tweens frame by frame. Update starts new components, runs the callbacks and settles the
 * layout; EndFrame frees what was destroyed and then carries out the loads and unloads asked for.
 * Load and Unload therefore only queue their work and hand back an operation that tells when it is
 * done. Since callbacks may add, remove or destroy things, the lists here are swapped out, walked
 * by index or have places emptied instead of removed.
 */
#include "engine/scene/world.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/routine_runner.h"
#include "engine/scene/template.h"
#include "engine/scene/tween_runner.h"

namespace engine {
namespace {
// Not owned: the constructor points it at the newest world and the destructor clears it.
World* current = nullptr;
}

World* World::Current() { return current; }

// For callers that cannot do without a world; Current gives null instead of throwing.
World& World::Get() {
  if (!current) throw std::logic_error("there is no world yet");
  return *current;
}

World::World()
    : _routines(std::make_unique<RoutineRunner>()), _tweens(std::make_unique<TweenRunner>()) {
  // Stands before the first scene is made, so that whatever asks for the world meanwhile finds
  // this one.
  current = this;
  _persistent = MakeScene("");
  BuildScene = [](const std::string& name, Node& root) {
    // A name with a slash is used as it is; "town" becomes "scenes/town".
    const bool hasFolder = name.find('/') != name.npos;
    const Template* scene = Template::Named(hasFolder ? name : "scenes/" + name);
    return scene && scene->Instantiate(&root);
  };
}

World::~World() {
  // Another world may have been made since; what runs during the unloading has to reach this one.
  current = this;
  // Loads still waiting are dropped, and their operations are never marked done.
  _pending.clear();
  while (!_scenes.empty()) {
    const std::unique_ptr<Scene> scene = std::move(_scenes.back());
    _scenes.pop_back();
    UnloadNow(*scene);
  }
  // The persistent scene goes last, after all scenes that may rely on it.
  UnloadNow(*_persistent);
  // Only now, because each UnloadNow still uses both runners through FreeDestroyed.
  _tweens.reset();
  _routines.reset();
  current = nullptr;
}

// Scenes ----------------------------------------------------------------------------------------

std::unique_ptr<Scene> World::MakeScene(std::string name) {
  auto scene = std::make_unique<Scene>();
  // Copied before the next line moves the name away.
  scene->_name = name;
  scene->_root = &Node::Make(std::move(name));
  Node& root = *scene->_root;
  root.SetAnchors({0, 0}, {0, 0});
  root.SetPivot({0, 0});
  root.SetSizeDelta(ScreenSize());
  root._isWorldRoot = true;
  root.RefreshActivity();
  return scene;
}

// Nothing is built yet: the work runs in an EndFrame. The queue and the caller share the
// operation, so either may let go of it first.
std::shared_ptr<SceneOperation> World::Load(std::string name, LoadMode mode) {
  auto operation = std::make_shared<SceneOperation>();
  _pending.push_back(
      [this, name = std::move(name), mode, operation] { CarryOutLoad(name, mode, *operation); });
  return operation;
}

std::shared_ptr<SceneOperation> World::Unload(Scene& scene) {
  auto operation = std::make_shared<SceneOperation>();
  // The scene may be gone by the time this runs, hence the Ref and the search. The persistent
  // scene is not in the list and so cannot be unloaded this way.
  _pending.push_back([this, scene = Ref(&scene), operation] {
    const auto found = std::ranges::find(_scenes, scene.Get(), &std::unique_ptr<Scene>::get);
    if (scene && found != _scenes.end()) {
      const std::unique_ptr<Scene> unloaded = std::move(*found);
      _scenes.erase(found);
      UnloadNow(*unloaded);
    }
    // Done also where the scene was no longer found, so that nobody waits forever.
    operation->IsDone = true;
    operation->Done.Raise(nullptr);
  });
  return operation;
}

void World::CarryOutLoad(const std::string& name, LoadMode mode, SceneOperation& operation) {
  // Step 1: a single scene takes the place of all others.
  if (mode == LoadMode::Single) {
    // The list is emptied before the first scene is unloaded, so callbacks do not find half-ended
    // scenes in it. The old ones are gone even if the new one then fails to build.
    const std::vector<std::unique_ptr<Scene>> old = std::exchange(_scenes, {});
    for (const auto& scene : old) UnloadNow(*scene);
  }

  // Step 2: build it. Its root is in the world already, so OnCreate runs as the nodes come in.
  _scenes.push_back(MakeScene(name));
  Scene& scene = *_scenes.back();
  // Stays false if the building breaks off inside Guard, which leads to the same clearing up as a
  // plain failure.
  bool isBuilt = false;
  Guard("scene " + name, [&] { isBuilt = BuildScene(name, scene.Root()); });
  operation.IsDone = true;
  if (!isBuilt) {
    LogError("Scene '" + name + "' does not load");
    const std::unique_ptr<Scene> failed = std::move(_scenes.back());
    _scenes.pop_back();
    UnloadNow(*failed);
    // A null scene tells the listeners that the load failed; SceneLoaded is not raised at all.
    operation.Done.Raise(nullptr);
    return;
  }

  // Step 3: tell.
  operation.Result = &scene;
  // Listeners of the world hear of the scene before those of this one operation.
  SceneLoaded.Raise(&scene, mode);
  operation.Done.Raise(&scene);
}

// Listeners are told while the nodes are still there, then everything is freed at once instead of
// at the end of the frame. The caller must hold the Scene until this returns.
void World::UnloadNow(Scene& scene) {
  if (&scene != _persistent.get()) BeforeUnload.Raise(&scene);
  scene._root->_isWorldRoot = false;
  scene._root->Destroy();
  FreeDestroyed();
}

// Null for a node that hangs below no scene's root.
Scene* World::SceneOf(const Node& node) const {
  for (const auto& scene : _scenes)
    if (node.IsBelow(scene->Root())) return scene.get();
  return node.IsBelow(_persistent->Root()) ? _persistent.get() : nullptr;
}

void World::SetScreen(Vec2 pixels, float pixelsPerUnit) {
  // Without a change nothing is laid out or drawn anew, and ScreenChanged stays silent.
  if (_screenPixels == pixels && _pixelsPerUnit == pixelsPerUnit) return;
  _screenPixels = pixels;
  _pixelsPerUnit = pixelsPerUnit;
  const auto fill = [this](Node& root) {
    root.SetSizeDelta(ScreenSize());
    root.MarkStale();  // it may be as large, but in other pixels
  };
  fill(_persistent->Root());
  for (const auto& scene : _scenes) fill(scene->Root());
  Redraw();
  // Comes last, so that listeners find all roots at their new size.
  ScreenChanged.Raise();
}

// To the nearest whole pixel, given back in units: at 2 pixels per unit, 1.3 is 2.6 pixels, rounds
// to 3 and becomes 1.5.
Vec2 World::Snapped(Vec2 place) const {
  const Vec2 pixels = place * _pixelsPerUnit;
  return Vec2{std::round(pixels.X), std::round(pixels.Y)} / _pixelsPerUnit;
}

void World::Redraw() {
  for (const auto& scene : _scenes) scene->Root().Redraw();
  _persistent->Root().Redraw();
}

// A frame ---------------------------------------------------------------------------------------

void World::Update() {
  // The order matters: tweens move after OnUpdate and before OnLateUpdate, which thus sees their
  // new values, and the layout comes last to take in the changes of all of them.
  StartNewComponents();
  RunAll(_updating, &Component::OnUpdate);
  _routines->RunDue();
  _tweens->Step(Clock::Get().Delta(), Clock::Get().UnscaledDelta());
  RunAll(_lateUpdating, &Component::OnLateUpdate);
  LayOutNow();
}

void World::EndFrame() {
  _routines->RunEndOfFrame();
  // Before the queued actions, so that a load does not meet nodes already destroyed in this frame.
  FreeDestroyed();
  // A load may ask for further loads: those come after the next frame.
  for (const auto& action : std::exchange(_pending, {})) action();
}

// Zero means that a frame is needed at once. Otherwise the shortest wait of routines, tweens and
// components counts; emptied places in the lists are skipped.
double World::SecondsUntilDue() const {
  if (_needsRedraw || IsLoading() || !_unstarted.empty() || !_relayout.empty()) return 0;
  double least = std::min(_routines->SecondsUntilDue(), _tweens->SecondsUntilDue());
  for (const auto* components : {&_updating, &_lateUpdating})
    for (const Component* component : *components)
      if (component && least > 0) least = std::min(least, component->SecondsUntilDue());
  return least;
}

// The update lists hold bare pointers, so Delist has to come before the component is freed. The
// size is noted now, so that only later changes are told.
void World::Enlist(Component& component) {
  if (!component._isStarted) _unstarted.emplace_back(&component);
  if (component.Has(CostlyCallbacks::Update)) _updating.push_back(&component);
  if (component.Has(CostlyCallbacks::LateUpdate)) _lateUpdating.push_back(&component);
  if (component.Has(CostlyCallbacks::SizeChanged))
    _sizeWatches.push_back({&component, component.Owner().Size()});
}

// RunAll and TellSizes clear the emptied places once their walk is over. The list of unstarted
// ones needs no change, as it holds Refs and is checked when used.
void World::Delist(Component& component) {
  // Places are emptied, not removed: the lists may be walked right now.
  if (component.Has(CostlyCallbacks::Update)) std::ranges::replace(_updating, &component, nullptr);
  if (component.Has(CostlyCallbacks::LateUpdate))
    std::ranges::replace(_lateUpdating, &component, nullptr);
  if (component.Has(CostlyCallbacks::SizeChanged))
    for (SizeWatch& watch : _sizeWatches)
      if (watch.Watcher == &component) watch.Watcher = nullptr;
}

void World::StartNewComponents() {
  // The list is swapped out first: components enlisted by an OnStart wait for the next call.
  for (const Ref<Component>& component : std::exchange(_unstarted, {})) {
    if (!component || component->_isStarted || !component->_takesPart) continue;
    // Set before the callback, so a component that was listed twice still starts once.
    component->_isStarted = true;
    Guard("OnStart", [&] { component->OnStart(); });
  }
}

void World::RunAll(std::vector<Component*>& list, void (Component::*callback)()) {
  // Whoever joins meanwhile has its turn in the next frame.
  const std::size_t count = list.size();
  // Each place is read just before its call, since an earlier callback may have emptied it.
  for (std::size_t i = 0; i < count; ++i)
    if (Component* component = list[i]) Guard("update", [&] { (component->*callback)(); });
  std::erase(list, nullptr);
}

void World::LayOutNow() {
  // A call from within LayOut returns here; its wishes are taken up by the next round.
  if (_isLayingOut) return;
  // A new size may lead to further wishes; a circle of them must end somewhere.
  constexpr int mostRounds = 8;
  for (int round = 0; round < mostRounds; ++round) {
    std::vector<Ref<Node>> asked = std::exchange(_relayout, {});
    std::erase_if(asked, [](const Ref<Node>& node) { return !node; });
    // Cleared before the layout runs, so that a node can ask again during it.
    for (const Ref<Node>& node : asked) node->_isRelayoutAsked = false;
    if (!asked.empty() && LayOut) {
      _isLayingOut = true;
      Guard("layout", [&] { LayOut(asked); });
      _isLayingOut = false;
    }
    // TellSizes stands first because it must run in every round, even when new wishes are waiting
    // already.
    if (!TellSizes() && _relayout.empty()) return;
  }
}

bool World::TellSizes() {
  // Sizes are compared only after some place has changed; the flag is used up here.
  if (!std::exchange(_isPlaceChanged, false)) return false;
  bool isAnyTold = false;
  // A listener may ask for a layout at once, which comes here again, tells the others and shortens
  // the list. Of a further size of its own it hears afterwards, so that a circle of them ends.
  const std::size_t count = _sizeWatches.size();
  for (std::size_t i = 0; i < std::min(count, _sizeWatches.size()); ++i) {
    Component* watcher = _sizeWatches[i].Watcher;
    if (!watcher) continue;
    const Vec2 size = watcher->Owner().Size();
    if (size == _sizeWatches[i].Size) continue;
    // Raised again even if the watcher is listening right now, so that a later pass compares once
    // more and tells it then.
    _isPlaceChanged = true;
    if (watcher->_isListening) continue;
    // Noted before the callback: a nested pass would otherwise tell the others' news correctly but
    // compare this one with an outdated size.
    _sizeWatches[i].Size = size;
    watcher->_isListening = true;
    Guard("OnSizeChanged", [&] { watcher->OnSizeChanged(); });
    watcher->_isListening = false;
    isAnyTold = true;
  }
  std::erase_if(_sizeWatches, [](const SizeWatch& watch) { return !watch.Watcher; });
  return isAnyTold;
}

// Works in rounds, since ending things may destroy further ones; it returns when both lists stay
// empty.
void World::FreeDestroyed() {
  _routines->Sweep();
  while (!_destroyedComponents.empty() || !_destroyedNodes.empty()) {
    // Step 1: all are told, while all are still there. Whoever is told may destroy more.
    for (std::size_t component = 0, node = 0;;) {
      // Components come first, then nodes, then tweens whose owner is lost. After every call the
      // lists are looked at again from where they were left, so late additions are told too.
      if (component < _destroyedComponents.size())
        TellEnd(*_destroyedComponents[component++]);
      else if (node < _destroyedNodes.size())
        TellEnd(*_destroyedNodes[node++]);
      else if (!_tweens->EndLost())
        break;
    }

    // Step 2: they are freed.
    for (Component* component : std::exchange(_destroyedComponents, {}))
      std::erase_if(component->_owner->_components,
                    [&](const auto& owned) { return owned.get() == component; });
    // After the components, because freeing those still goes through their owner nodes.
    for (Node* node : std::exchange(_destroyedNodes, {})) delete node;
  }
}

void World::TellEnd(Component& component) {
  // The flag makes OnDestroy run once, even if a component is listed itself and also reached
  // through its node. One that was not created hears nothing.
  if (std::exchange(component._isCreated, false))
    Guard("OnDestroy", [&] { component.OnDestroy(); });
}

void World::TellEnd(Node& node) {
  // By index and with the size read anew, as an OnDestroy may change these lists.
  for (std::size_t i = 0; i < node._components.size(); ++i) TellEnd(*node._components[i]);
  for (std::size_t i = 0; i < node._children.size(); ++i) TellEnd(*node._children[i]);
}

// Notices ---------------------------------------------------------------------------------------

template <class Action>
void World::ForEachComponent(Action action) {
  // Collected in full before anyone is told, because an action may change the trees. The Refs let
  // those destroyed meanwhile be passed over.
  std::vector<Ref<Component>> all;
  const auto collect = [&](const auto& self, const Node& node) -> void {
    // An inactive node hides everything below it from the notice.
    if (!node.IsActive()) return;
    for (const auto& component : node.Components())
      if (component->IsActive()) all.emplace_back(component.get());
    for (const Node* child : node.Children()) self(self, *child);
  };
  collect(collect, _persistent->Root());
  for (const auto& scene : _scenes) collect(collect, scene->Root());
  for (const Ref<Component>& component : all)
    if (component) Guard("notice", [&] { action(*component); });
}

// Like Pause and Quit, reaches the components that are active when the notice begins; what one of
// them activates is not told.
void World::Focus(bool focused) {
  ForEachComponent([&](Component& component) { component.OnFocus(focused); });
}
void World::Pause(bool paused) {
  ForEachComponent([&](Component& component) { component.OnPause(paused); });
}
void World::Quit() {
  ForEachComponent([](Component& component) { component.OnQuit(); });
}

}  // namespace engine
