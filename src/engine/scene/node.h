#pragma once
#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/motion.h"
#include "engine/scene/component.h"

namespace engine {

class Scene;
class World;

// A rectangle in the tree of everything there is. Its place is given relative to its parent:
//
//   AnchorMin, AnchorMax   two points of the parent, as parts of its size
//   SizeDelta              how much larger the node is than the rectangle between them
//   Position               where its pivot stands, measured from the same part of that rectangle
//   Pivot                  the point of the node that is placed, and that it turns and scales about
//
// y points up; lengths are canvas units.
class Node final : public Trackable {
 public:
  std::string Id;

  // A new node, 100 by 100 in the middle of its parent. Without a parent it stays outside the world,
  // inactive, until it gets one.
  static Node& Make(std::string id = {}, Node* parent = nullptr);
  // A new root of the active scene.
  static Node& MakeRoot(std::string id = {});
  ~Node() override;

  // The tree -----------------------------------------------------------------------------------
  Node* Parent() const { return _parent; }
  Node& Root();
  const std::vector<Node*>& Children() const { return _children; }  // drawn in this order
  bool IsBelow(const Node& other) const;                            // or the same

  enum class Keep { LocalPlace, WorldPlace };
  // A destroyed node can't be moved any more; what is put below one is destroyed too.
  void SetParent(Node* parent, Keep keep = Keep::LocalPlace);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // beyond the ends: the first, the last
  void MoveFirst() { SetSiblingIndex(0); }
  void MoveLast();

  // Takes the node out of the tree at once; it is freed at the end of the frame.
  void Destroy();
  void DestroyChildren();
  // From now on loading another scene leaves the node alone (root nodes only; others move to the root).
  void SurviveSceneLoads();

  // The first node with this id below this one, in the order they are drawn; null when there is none.
  Node* Find(std::string_view id) const;

  // Activity -----------------------------------------------------------------------------------
  bool IsActiveSelf() const { return _isActiveSelf; }
  bool IsActive() const { return _isActive; }  // it and everything above it
  void SetActive(bool active);

  // Components ---------------------------------------------------------------------------------
  template <std::derived_from<Component> T>
  T& Add();
  Component& Add(std::unique_ptr<Component> component);

  // The first component of a type: here, here or above, here or below (inactive nodes included).
  template <class T>
  T* Get() const;
  template <class T>
  T* GetInParents() const;
  template <class T>
  T* GetInChildren() const;
  // All of them, here and below, in the order they are drawn.
  template <class T>
  std::vector<T*> GetAllInChildren() const;
  const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

  // Place --------------------------------------------------------------------------------------
  Vec2 AnchorMin() const { return _anchorMin; }
  Vec2 AnchorMax() const { return _anchorMax; }
  Vec2 Pivot() const { return _pivot; }
  Vec2 Position() const { return _position; }
  Vec2 SizeDelta() const { return _sizeDelta; }
  float Rotation() const { return _rotation; }  // degrees, counter-clockwise
  Vec2 Scale() const { return _scale; }         // a negative x mirrors the node and all in it

  void SetAnchors(Vec2 min, Vec2 max);
  void SetPivot(Vec2 pivot);  // the node moves, its position stays
  void SetPosition(Vec2 position);
  void SetX(float x) { SetPosition({x, _position.Y}); }
  void SetY(float y) { SetPosition({_position.X, y}); }
  void SetSizeDelta(Vec2 delta);
  void SetRotation(float degrees);
  void SetScale(Vec2 scale);
  void SetScale(float both) { SetScale(Vec2{both, both}); }
  // It lies on whole pixels with all in it, also while it scrolls: large pictures are drawn much
  // faster there, but what moves slowly goes in jerks.
  void SetSnapped(bool isSnapped);
  bool IsSnapped() const { return _isSnapped; }

  // The distances of the lower left and upper right corners from their anchors.
  Vec2 OffsetMin() const { return _position - _sizeDelta * _pivot; }
  Vec2 OffsetMax() const { return _position + _sizeDelta * (Vec2{1, 1} - _pivot); }
  void SetOffsets(Vec2 min, Vec2 max);

  // Fills the parent but for these margins.
  void Fill(const Edges& margins = {});
  // Makes the node this large, whatever its anchors are.
  void SetSize(Vec2 size);
  void SetWidth(float width) { SetSize({width, Size().Y}); }
  void SetHeight(float height) { SetSize({Size().X, height}); }
  // Anchors one edge to the parent's same edge, this far in, with this length across.
  enum class Edge { Left, Right, Top, Bottom };
  void SetInset(Edge edge, float inset, float length);

  // What comes of it ---------------------------------------------------------------------------
  Vec2 Size() const;
  Rect LocalRect() const;             // around the pivot, which is its point (0, 0)
  const Matrix& ToWorld() const;      // from local points to the world's canvas units
  Vec2 WorldPosition() const { return ToWorld() * Vec2{}; }
  void SetWorldPosition(Vec2 position);
  Vec2 WorldScale() const;            // the product of all scales up to the root
  bool IsMirrored() const { return ToWorld().Determinant() < 0; }
  Vec2 ToLocal(Vec2 worldPoint) const { return ToWorld().Inverse() * worldPoint; }
  // Lower left, upper left, upper right, lower right.
  struct Corners {
    Vec2 Points[4];
  };
  Corners WorldCorners() const;
  Rect WorldBounds() const;           // the upright rectangle around the corners
  bool ContainsWorldPoint(Vec2 point) const { return LocalRect().Contains(ToLocal(point)); }

  // How it is moving from frame to frame.
  Motion Moves() const;

  // Notices to the frame: something drawn here changed, something the layout depends on changed.
  // Until then, or until something above it changes, the node is drawn as it was.
  void Redraw();
  void Relayout();
  // Whether it did so since a picture began (see World::BeginPicture), and whether any below it did.
  bool HasChangedSince(long picture) const { return _change >= picture; }
  bool HasChangedBelowSince(long picture) const { return _changeBelow >= picture; }

 private:
  friend class World;
  friend class Component;
  explicit Node(std::string id);

  void Detach();
  void RefreshActivity();
  void SwitchOff();
  void SwitchComponent(Component& component);
  void ExpireAll();
  void PlaceChanged(bool isSizeChanged, Motion motion = {true, true});
  void MarkStale();
  void Freshen() const;

  Node* _parent = nullptr;
  std::vector<Node*> _children;
  std::vector<std::unique_ptr<Component>> _components;

  bool _isActiveSelf = true;
  bool _isActive = false;
  bool _isWorldRoot = false;        // the root of a scene: active without a parent
  bool _isDestroyed = false;        // has been asked to go; what is below it has not
  bool _isRelayoutAsked = false;
  bool _isSnapped = false;

  Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
  Vec2 _position, _sizeDelta{100, 100}, _scale{1, 1};
  float _rotation = 0;

  MotionTrace _motion;
  // The last picture that a change here, or below, came too late for.
  long _change, _changeBelow = -1;

  // A stale node has only stale nodes below it, so marking stops at the first stale one.
  mutable bool _isStale = true;
  mutable Vec2 _size;
  mutable Matrix _toWorld;
};

// ------------------------------------------------------------------------------------------------

template <std::derived_from<Component> T>
T& Node::Add() {
  return static_cast<T&>(Add(MakeComponent<T>()));
}

template <class T>
T* Node::Get() const {
  for (const auto& component : _components)
    if (auto* found = dynamic_cast<T*>(component.get()); found && !component->IsGone()) return found;
  return nullptr;
}

template <class T>
T* Node::GetInParents() const {
  for (const Node* node = this; node; node = node->_parent)
    if (T* found = node->Get<T>()) return found;
  return nullptr;
}

template <class T>
T* Node::GetInChildren() const {
  if (T* found = Get<T>()) return found;
  for (const Node* child : _children)
    if (T* found = child->GetInChildren<T>()) return found;
  return nullptr;
}

template <class T>
std::vector<T*> Node::GetAllInChildren() const {
  std::vector<T*> all;
  const auto visit = [&](const auto& self, const Node& node) -> void {
    for (const auto& component : node._components)
      if (auto* found = dynamic_cast<T*>(component.get()); found && !component->IsGone())
        all.push_back(found);
    for (const Node* child : node._children) self(self, *child);
  };
  visit(visit, *this);
  return all;
}

}  // namespace engine
