#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/scene/node.h"

namespace engine {

class RoutineRunner;
class TweenRunner;

enum class LoadMode { Single, Additive };

// A part of the world that is loaded and unloaded as a whole.
class Scene : public Trackable {
 public:
  const std::string& Name() const { return _name; }
  Node& Root() const { return *_root; }  // as large as the screen; its children are the scene's roots
  const std::vector<Node*>& Roots() const { return _root->Children(); }

 private:
  friend class World;
  std::string _name;
  Node* _root = nullptr;
};

// A load or unload that was asked for; it happens between two frames.
struct SceneOperation : Trackable {
  bool IsDone = false;
  Ref<Scene> Result;       // of a load: the scene this very call made
  Event<Scene*> Done;      // null after an unload or a failed load
};

// Everything that is alive: scenes, what survives them, routines, tweens; and the order of a frame.
class World : public Trackable {
 public:
  static World& Get();      // the one made last; there must be one
  static World* Current();  // the same, or null
  World();
  ~World() override;

  // Scenes -------------------------------------------------------------------------------------
  // Loads the template "scenes/NAME"; a name with a folder stands for itself. Single replaces all other
  // scenes. OnCreate of what is in the scene runs before SceneLoaded, which comes before anything's
  // OnStart.
  std::shared_ptr<SceneOperation> Load(std::string name, LoadMode mode = LoadMode::Single);
  std::shared_ptr<SceneOperation> Unload(Scene& scene);
  Scene* ActiveScene() const { return _scenes.empty() ? nullptr : _scenes.front().get(); }
  const std::vector<std::unique_ptr<Scene>>& Scenes() const { return _scenes; }
  Scene* SceneOf(const Node& node) const;
  // Holds what survives loads; drawn over the scenes.
  Scene& Persistent() const { return *_persistent; }
  // What a scene's name stands for; the default instantiates its template. False: no such scene.
  std::function<bool(const std::string& name, Node& root)> BuildScene;

  Event<Scene*> BeforeUnload;
  Event<Scene*, LoadMode> SceneLoaded;

  // The first component of a type in everything that is loaded; null when there is none.
  template <class T>
  T* FindAny() const;

  // The screen ---------------------------------------------------------------------------------
  // World coordinates are canvas units from the screen's lower left corner.
  Vec2 ScreenPixels() const { return _screenPixels; }
  float PixelsPerUnit() const { return _pixelsPerUnit; }
  Vec2 ScreenSize() const { return _screenPixels / _pixelsPerUnit; }
  void SetScreen(Vec2 pixels, float pixelsPerUnit);
  Vec2 Snapped(Vec2 place) const;  // to the nearest corner of a pixel
  Event<> ScreenChanged;

  // A frame ------------------------------------------------------------------------------------
  // Updates, waits that are due, tweens, late updates, layout. The clock's frame has begun before.
  void Update();
  // End-of-frame waits; then frees what was destroyed and carries out loads.
  void EndFrame();
  // Brings the layout up to date now; runs by itself in every Update.
  void LayOutNow();
  // How long nothing will move by itself: 0 when the next frame has something to do.
  double SecondsUntilDue() const;
  // Lays out the nodes that asked for it; the ui folder puts its own here.
  std::function<void(const std::vector<Ref<Node>>&)> LayOut;

  // Whether something that is drawn has changed since the last call.
  bool TakeRedraw() { return std::exchange(_needsRedraw, false); }
  void Redraw();  // everything may have
  // Tells pictures apart, whoever makes them. What changes from here on comes too late for this one.
  static long BeginPicture() { return ++lastPicture; }
  // Whether scenes come or go at the end of this frame. What is seen now is half a screen, or old.
  bool IsLoading() const { return !_pending.empty(); }
  // Notices from the window, handed to every component.
  void Focus(bool focused);
  void Pause(bool paused);
  void Quit();

  TweenRunner& Tweens() const { return *_tweens; }

  // For counting what a screen costs.
  int NodeCount() const { return _nodeCount; }

 private:
  friend class Node;
  friend class Component;

  std::unique_ptr<Scene> MakeScene(std::string name);
  void CarryOutLoad(const std::string& name, LoadMode mode, SceneOperation& operation);
  void UnloadNow(Scene& scene);
  void Enlist(Component& component);
  void Delist(Component& component);
  void StartNewComponents();
  static void RunAll(std::vector<Component*>& list, void (Component::*callback)());
  bool TellSizes();
  void FreeDestroyed();
  static void TellEnd(Component& component);
  static void TellEnd(Node& node);
  template <class Action>
  void ForEachComponent(Action action);

  std::vector<std::unique_ptr<Scene>> _scenes;
  std::unique_ptr<Scene> _persistent;
  std::vector<std::function<void()>> _pending;  // loads and unloads, for the end of the frame

  std::vector<Node*> _destroyedNodes;
  std::vector<Component*> _destroyedComponents;
  std::vector<Ref<Component>> _unstarted;
  std::vector<Component*> _updating, _lateUpdating;  // null where one has left
  struct SizeWatch {
    Component* Watcher;
    Vec2 Size;
  };
  std::vector<SizeWatch> _sizeWatches;

  std::vector<Ref<Node>> _relayout;
  bool _isLayingOut = false;
  bool _isPlaceChanged = true;
  bool _needsRedraw = true;
  static inline long lastPicture = 0;

  std::unique_ptr<RoutineRunner> _routines;
  std::unique_ptr<TweenRunner> _tweens;
  Vec2 _screenPixels{750, 1624};
  float _pixelsPerUnit = 2;
  int _nodeCount = 0;
};

template <class T>
T* World::FindAny() const {
  for (const auto& scene : _scenes)
    if (T* found = scene->Root().GetInChildren<T>()) return found;
  return _persistent->Root().GetInChildren<T>();
}

}  // namespace engine
