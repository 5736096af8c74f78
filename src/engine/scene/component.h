#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>

#include "engine/base/clock.h"
#include "engine/base/fields.h"
#include "engine/base/ref.h"
#include "engine/scene/routine.h"

namespace engine {

class Node;
class Painter;

// What gives a node behaviour. Override the callbacks that are needed; those that are not cost
// nothing. They run in this order:
//
//   OnCreate     once, when the node is first active: inside Instantiate or Add for most
//   OnEnable     each time the component begins to take part
//   OnStart      once, before its first OnUpdate
//   OnUpdate     every frame;  OnLateUpdate  every frame, after all tweens have moved
//   OnDisable    each time it stops taking part
//   OnDestroy    once, before it is freed; only if it was created
class Component : public Trackable {
 public:
  using RecordRoot = Component;
  using Described = Fields<>;

  Component() = default;
  ~Component() override;
  Component(const Component&) = delete;
  Component& operator=(const Component&) = delete;

  Node& Owner() const { return *_owner; }

  // Its own switch, and whether it takes part: that needs the node and all above it active too.
  bool IsEnabled() const { return _isEnabled; }
  void SetEnabled(bool enabled);
  bool IsActive() const { return _takesPart; }

  // Frees the component at the end of the frame; every Ref to it is empty at once.
  void Destroy();

  // Starts a routine that ends with this component, or when its node is deactivated. The first step
  // runs inside this call.
  RoutineHandle Start(Routine routine);
  void StopAllRoutines();

  // The name by which templates and the driver know the class.
  std::string TypeName() const;

  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}

  // How long OnUpdate and OnLateUpdate will have nothing to do, unless there is input. While nobody
  // is due no frames run, and the machine rests. Those who watch others look here whether these
  // have changed: the layout comes last in a frame.
  virtual double SecondsUntilDue() const { return 0; }

  virtual void OnSizeChanged() {}             // the node's rectangle has another size than before
  virtual void OnFocus(bool /*focused*/) {}  // the window got or lost the keyboard
  virtual void OnPause(bool /*paused*/) {}   // the window was minimised or shown again
  virtual void OnQuit() {}                    // the program ends in order

  // Draws the node itself, in its local coordinates; its children follow.
  virtual void OnDraw(Painter&) {}
  // Stand around the drawing of the node and all below it: opacity, clipping, order. False from the
  // first leaves all of it out, and then the second does not run.
  virtual bool OnDrawBegin(Painter&) { return true; }
  virtual void OnDrawEnd(Painter&) {}

  // Layout: what the node of this component would like to be. Below 0 means no opinion.
  struct Wish {
    float Min = -1;
    float Preferred = -1;
    float Flexible = -1;
    int Priority = 0;  // the highest priority with an opinion decides
  };
  virtual Wish WidthWish() { return {}; }
  virtual Wish HeightWish() { return {}; }

 protected:
  // Say so when something changed that is drawn, or that the layout depends on. What is drawn is
  // kept until then.
  void Redraw();
  void Relayout();

 private:
  friend class Node;
  friend class World;
  friend class Renderer;
  bool Has(std::uint8_t callback) const { return _callbacks & callback; }

  Node* _owner = nullptr;
  bool _isEnabled = true;
  bool _takesPart = false;
  bool _isCreated = false;
  bool _isStarted = false;
  bool _isListening = false;    // is being told of its size
  bool _isDestroyed = false;    // has been asked to go
  std::uint8_t _callbacks = 0;  // which of the costly callbacks the class overrides

  template <class T>
  friend std::unique_ptr<T> MakeComponent();
};

// ------------------------------------------------------------------------------------------------

// The callbacks that cost something for every component that has them.
struct CostlyCallbacks {
  enum : std::uint8_t { Update = 1, LateUpdate = 2, Draw = 4, DrawAround = 8, SizeChanged = 16 };

  // Which of them T or one of its bases overrides. A class derived from T may name what is protected
  // in T, and the type of a member's address names the class that declares it.
  template <class T>
  struct Probe : T {
    template <class Function, class Inherited>
    static constexpr std::uint8_t If(Function, Inherited, std::uint8_t bit) {
      return std::is_same_v<Function, Inherited> ? 0 : bit;
    }
    static constexpr std::uint8_t All() {
      return If(&Probe::OnUpdate, &Component::OnUpdate, Update) |
             If(&Probe::OnLateUpdate, &Component::OnLateUpdate, LateUpdate) |
             If(&Probe::OnDraw, &Component::OnDraw, Draw) |
             If(&Probe::OnDrawBegin, &Component::OnDrawBegin, DrawAround) |
             If(&Probe::OnSizeChanged, &Component::OnSizeChanged, SizeChanged);
    }
  };
};

template <class T>
std::unique_ptr<T> MakeComponent() {
  auto component = std::make_unique<T>();
  component->_callbacks = CostlyCallbacks::Probe<T>::All();
  return component;
}

}  // namespace engine
