/*
 * Keeps the tree of nodes, works out which components take part, and turns anchors, pivot, scale
 * and rotation into world matrices. Changes of activity or parent go through RefreshActivity or
 * SwitchOff to SwitchComponent, which runs the callbacks. Changes of place go through
 * PlaceChanged, which marks the node and those below it stale; Freshen computes the matrix when
 * somebody asks for it. Destroyed nodes are handed to the World's list rather than deleted here,
 * since callbacks may still be running in them.
 */
#include "engine/scene/node.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/routine_runner.h"
#include "engine/scene/world.h"

namespace engine {

Node::Node(std::string id) : Id(std::move(id)), _change(World::lastPicture) {
  ++World::Get()._nodeCount;
}

Node::~Node() {
  // A child's destructor does not take it out of this list, so the loop can walk it directly. The
  // World may already have gone, hence Current and the test below.
  for (Node* child : _children) delete child;
  if (World* world = World::Current()) --world->_nodeCount;
}

Node& Node::Make(std::string id, Node* parent) {
  Node* node = new Node(std::move(id));
  if (parent) node->SetParent(parent);
  return *node;
}

Node& Node::MakeRoot(std::string id) {
  World& world = World::Get();
  const Scene& scene = world.ActiveScene() ? *world.ActiveScene() : world.Persistent();
  return Make(std::move(id), &scene.Root());
}

// The tree --------------------------------------------------------------------------------------

Node& Node::Root() {
  Node* node = this;
  while (node->_parent) node = node->_parent;
  return *node;
}

bool Node::IsBelow(const Node& other) const {
  for (const Node* node = this; node; node = node->_parent)
    if (node == &other) return true;
  return false;
}

void Node::SetParent(Node* parent, Keep keep) {
  if (parent == _parent) return;
  if (_isDestroyed || IsGone())
    throw std::logic_error("node '" + Id + "' is destroyed and can't be moved");
  // A node put below one that is gone is destroyed too, so the caller's reference then leads to a
  // node waiting to be freed.
  if (parent && parent->IsGone()) return Destroy();
  if (parent && parent->IsBelow(*this))
    throw std::logic_error("node '" + Id + "' can't stand below itself");
  // Read before Detach, since both depend on the old parent.
  const Vec2 place = keep == Keep::WorldPlace ? WorldPosition() : Vec2{};
  const Vec2 scale = keep == Keep::WorldPlace ? WorldScale() : Vec2{1, 1};

  Detach();
  _parent = parent;
  if (parent) parent->_children.push_back(this);
  PlaceChanged(true);

  if (keep == Keep::WorldPlace) {
    const Vec2 outer = parent ? parent->WorldScale() : Vec2{1, 1};
    // Scale is a product up the tree: a world scale of 2 below an outer scale of 4 needs 0.5 here.
    // With a zero on either axis no scale would do, so the old one stays.
    if (outer.X != 0 && outer.Y != 0) SetScale({scale.X / outer.X, scale.Y / outer.Y});
    SetWorldPosition(place);
  }
  // Comes last, so that callbacks find the node in its new place.
  RefreshActivity();
}

void Node::Detach() {
  if (!_parent) return;
  // Both notices go out while the link still stands, because Redraw marks the nodes above by
  // following _parent.
  _parent->Relayout();
  Redraw();
  std::erase(_parent->_children, this);
  _parent = nullptr;
}

int Node::SiblingIndex() const {
  if (!_parent) return 0;
  return static_cast<int>(std::ranges::find(_parent->_children, this) - _parent->_children.begin());
}

void Node::SetSiblingIndex(int index) {
  if (!_parent) return;
  auto& siblings = _parent->_children;
  const int old = SiblingIndex();
  index = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (index == old) return;
  // The index is the final place: moving A to 2 in A B C D leaves B C D, then gives B C A D.
  siblings.erase(siblings.begin() + old);
  siblings.insert(siblings.begin() + index, this);
  Relayout();
  Redraw();
}

void Node::MoveLast() {
  if (_parent) SetSiblingIndex(static_cast<int>(_parent->_children.size()) - 1);
}

void Node::Destroy() {
  if (_isWorldRoot) throw std::logic_error("a scene is unloaded, not destroyed");
  if (IsGone() || std::exchange(_isDestroyed, true)) return;
  // The order matters. Callbacks find the node already out of the tree, and SwitchOff must precede
  // ExpireAll because SwitchComponent skips what is gone, which would lose OnDisable.
  Detach();
  SwitchOff();
  ExpireAll();
  World::Get()._destroyedNodes.push_back(this);
}

void Node::DestroyChildren() {
  const std::vector<Node*> children = _children;
  for (std::size_t i = children.size(); i-- > 0;)
    if (children[i]->_parent == this) children[i]->Destroy();
}

void Node::ExpireAll() {
  Expire();
  for (const auto& component : _components) component->Expire();
  for (Node* child : _children) child->ExpireAll();
}

void Node::SurviveSceneLoads() { SetParent(&World::Get().Persistent().Root()); }

Node* Node::Find(std::string_view id) const {
  for (Node* child : _children) {
    if (child->Id == id) return child;
    // Goes deep before it goes on, so a match below the first child wins over the second child
    // itself.
    if (Node* found = child->Find(id)) return found;
  }
  return nullptr;
}

// Activity --------------------------------------------------------------------------------------

void Node::SetActive(bool active) {
  if (_isActiveSelf == active) return;
  _isActiveSelf = active;
  if (_parent) _parent->Relayout();
  RefreshActivity();
}

// Callbacks may change the tree: whoever has left or was switched back by then is left alone.
// Nothing is freed before they have all returned.
void Node::RefreshActivity() {
  // Without a parent a node is active only as the root of a scene.
  const bool isActive = _isActiveSelf && (_parent ? _parent->_isActive : _isWorldRoot);
  if (isActive == _isActive) return;
  if (!isActive) return SwitchOff();
  _isActive = true;
  Redraw();
  // Counts by index because a callback may add components and so move the vector's storage; the
  // new ones get their turn too.
  for (std::size_t i = 0; i < _components.size() && _isActive; ++i)
    SwitchComponent(*_components[i]);
  const std::vector<Node*> children = _children;
  for (Node* child : children)
    if (child->_parent == this) child->RefreshActivity();
}

// Also goes through what is off already: a callback may destroy a node that is only half switched
// off.
void Node::SwitchOff() {
  if (std::exchange(_isActive, false)) Redraw();
  for (std::size_t i = 0; i < _components.size() && !_isActive; ++i) {
    Component& component = *_components[i];
    SwitchComponent(component);
    // Also runs for components that took no part: disabling one does not stop its routines, but
    // deactivating its node does.
    World::Get()._routines->StopAll(component);
  }
  const std::vector<Node*> children = _children;
  for (Node* child : children)
    if (child->_parent == this && !_isActive) child->SwitchOff();
}

void Node::SwitchComponent(Component& component) {
  if (component.IsGone()) return;
  if (_isActive && !component._isCreated && !component._isDestroyed) {
    // Set before the callback, so that a call that leads back here does not create the component
    // twice.
    component._isCreated = true;
    Guard("OnCreate", [&] { component.OnCreate(); });
  }
  // Worked out after OnCreate, which may have changed the answer. If it calls SetEnabled(false),
  // takesPart is false, equals the old value, and OnEnable does not run.
  const bool takesPart = _isActive && component._isEnabled && !component._isDestroyed;
  if (takesPart == component._takesPart) return;
  component._takesPart = takesPart;
  Redraw();
  if (takesPart) {
    World::Get().Enlist(component);
    Guard("OnEnable", [&] { component.OnEnable(); });
  } else {
    World::Get().Delist(component);
    Guard("OnDisable", [&] { component.OnDisable(); });
  }
}

Component& Node::Add(std::unique_ptr<Component> component) {
  Component& added = *component;
  // The owner must be set before SwitchComponent, as OnCreate may already ask for it.
  added._owner = this;
  _components.push_back(std::move(component));
  SwitchComponent(added);
  // The node's own ExpireAll may have run before this component was there.
  if (IsGone()) added.Expire();
  Relayout();
  return added;
}

// Place -----------------------------------------------------------------------------------------

void Node::SetAnchors(Vec2 min, Vec2 max) {
  if (_anchorMin == min && _anchorMax == max) return;
  _anchorMin = min;
  _anchorMax = max;
  PlaceChanged(true);
}

void Node::SetPivot(Vec2 pivot) {
  if (_pivot == pivot) return;
  _pivot = pivot;
  PlaceChanged(false);
}

void Node::SetPosition(Vec2 position) {
  if (_position == position) return;
  const Motion motion = Motion::Between(_position, position);
  _position = position;
  PlaceChanged(false, motion);
}

void Node::SetSizeDelta(Vec2 delta) {
  if (_sizeDelta == delta) return;
  const Motion motion = Motion::Between(_sizeDelta, delta);
  _sizeDelta = delta;
  PlaceChanged(true, motion);
}

void Node::SetRotation(float degrees) {
  if (_rotation == degrees) return;
  _rotation = degrees;
  PlaceChanged(false);
}

void Node::SetScale(Vec2 scale) {
  if (_scale == scale) return;
  _scale = scale;
  PlaceChanged(false, {true, true, true});
}

void Node::SetSnapped(bool isSnapped) {
  if (_isSnapped == isSnapped) return;
  _isSnapped = isSnapped;
  PlaceChanged(false);
}

void Node::SetOffsets(Vec2 min, Vec2 max) {
  SetSizeDelta(max - min);
  // The pivot lies its own part of the way between the corners: offsets 10 and 50 with pivot 0.25
  // give size delta 40 and position 20.
  SetPosition(min + (max - min) * _pivot);
}

void Node::Fill(const Edges& margins) {
  SetAnchors({0, 0}, {1, 1});
  SetOffsets({margins.Left, margins.Bottom}, {-margins.Right, -margins.Top});
}

void Node::SetSize(Vec2 size) {
  const Vec2 parent = _parent ? _parent->Size() : Vec2{};
  // Solves the size formula in Freshen for the delta: width 50 in a parent 200 wide, with anchors
  // 0 and 1, needs -150. If the parent changes size later, so does the node.
  SetSizeDelta(size - parent * (_anchorMax - _anchorMin));
}

void Node::SetInset(Edge edge, float inset, float length) {
  const bool isAcross = edge == Edge::Left || edge == Edge::Right;
  const bool isFar = edge == Edge::Right || edge == Edge::Top;
  const float anchor = isFar ? 1 : 0;
  const float pivot = isAcross ? _pivot.X : _pivot.Y;
  // From the far edge inward is negative. Right edge, inset 10, length 40, pivot 0.25: the pivot
  // stands at -10 - 30 = -40, which puts the right edge at -10.
  const float place = isFar ? -inset - length * (1 - pivot) : inset + length * pivot;
  if (isAcross) {
    SetAnchors({anchor, _anchorMin.Y}, {anchor, _anchorMax.Y});
    SetSizeDelta({length, _sizeDelta.Y});
    SetX(place);
  } else {
    SetAnchors({_anchorMin.X, anchor}, {_anchorMax.X, anchor});
    SetSizeDelta({_sizeDelta.X, length});
    SetY(place);
  }
}

void Node::PlaceChanged(bool isSizeChanged, Motion motion) {
  _motion.Note(motion, Clock::Get().Frame());
  MarkStale();
  World::Get()._isPlaceChanged = true;
  Redraw();
  if (isSizeChanged) Relayout();
}

Motion Node::Moves() const { return _motion.At(Clock::Get().Frame()); }

void Node::MarkStale() {
  // Stopping here is sound because Freshen brings the parent up to date first, so no fresh node
  // stands below a stale one.
  if (_isStale) return;
  _isStale = true;
  for (Node* child : _children) child->MarkStale();
}

void Node::Freshen() const {
  if (!_isStale) return;
  Rect outer;
  Matrix outerToWorld;
  if (_parent) {
    outer = _parent->LocalRect();
    outerToWorld = _parent->ToWorld();
  }
  _size = (_anchorMax - _anchorMin) * outer.Size() + _sizeDelta;
  // Between differing anchors the pivot picks the point to measure from: anchors 0.2 and 0.6 with
  // pivot 0.5 give 0.4 of the parent.
  const Vec2 anchor = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
  const Vec2 place = outer.Min() + outer.Size() * anchor + _position;
  // The matrices apply from right to left: a point is scaled, then turned, both about the pivot,
  // and then moved.
  Matrix toParent = Matrix::Move(place);
  if (_rotation != 0) toParent = toParent * Matrix::Turn(_rotation);
  if (_scale != Vec2{1, 1}) toParent = toParent * Matrix::Scale(_scale);
  _toWorld = outerToWorld * toParent;
  if (_isSnapped) {
    const Vec2 corner = _toWorld * (-_pivot * _size);
    // The shift goes in front, in world units, so that the lower left corner lands on the snapped
    // point; children inherit it through this matrix.
    _toWorld = Matrix::Move(World::Get().Snapped(corner) - corner) * _toWorld;
  }
  _isStale = false;
}

Vec2 Node::Size() const {
  Freshen();
  return _size;
}

Rect Node::LocalRect() const {
  Freshen();
  return {-_pivot.X * _size.X, -_pivot.Y * _size.Y, _size.X, _size.Y};
}

const Matrix& Node::ToWorld() const {
  Freshen();
  return _toWorld;
}

void Node::SetWorldPosition(Vec2 position) {
  const Vec2 wanted = _parent ? _parent->ToLocal(position) : position;
  const Vec2 present = _parent ? _parent->ToLocal(WorldPosition()) : WorldPosition();
  // Position counts from the anchors, not from the parent's pivot, so the difference is added:
  // position 10, now at 30, wanted at 50, gives 30.
  SetPosition(_position + wanted - present);
}

Vec2 Node::WorldScale() const {
  Vec2 scale = _scale;
  for (const Node* node = _parent; node; node = node->_parent) scale = scale * node->_scale;
  return scale;
}

Node::Corners Node::WorldCorners() const {
  const Rect rect = LocalRect();
  const Matrix& toWorld = ToWorld();
  return {{toWorld * Vec2{rect.X, rect.Y}, toWorld * Vec2{rect.X, rect.Top()},
           toWorld * Vec2{rect.Right(), rect.Top()}, toWorld * Vec2{rect.Right(), rect.Y}}};
}

Rect Node::WorldBounds() const {
  const Corners corners = WorldCorners();
  // Starts from a real corner; starting from zero would stretch the bounds to the world's origin.
  Vec2 min = corners.Points[0], max = min;
  for (const Vec2 point : corners.Points) {
    min = {std::min(min.X, point.X), std::min(min.Y, point.Y)};
    max = {std::max(max.X, point.X), std::max(max.Y, point.Y)};
  }
  return Rect::Between(min, max);
}

void Node::Redraw() {
  _change = World::lastPicture;
  // Where one is marked, all above it are.
  for (Node* node = _parent; node && node->_changeBelow != _change; node = node->_parent)
    node->_changeBelow = _change;
  // A node just switched off is no longer active, but its parent must still be drawn without it.
  if (_isActive || _parent) World::Get()._needsRedraw = true;
}

void Node::Relayout() {
  World& world = World::Get();
  // One entry is enough while the flag stands, and what the layout itself moves must not ask for
  // another layout.
  if (_isRelayoutAsked || world._isLayingOut || IsGone()) return;
  _isRelayoutAsked = true;
  world._relayout.emplace_back(this);
}

}  // namespace engine
