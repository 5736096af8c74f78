#pragma once
#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/scene/clone.h"
#include "engine/scene/node.h"

namespace core {

// Takes the last component out of a list that is still there; null when there is none.
template <class T>
T* TakeLast(std::vector<engine::Ref<T>>& components) {
  while (!components.empty()) {
    T* const last = components.back().Get();
    components.pop_back();
    if (last) return last;
  }
  return nullptr;
}

// Components that are copied from one original and used again instead of being destroyed. Knows
// only the free ones. Without a parent they stand beside the original.
template <class T>
class ComponentPool {
 public:
  // With `adoptsChildren` what already stands below the parent is free for use, the first child
  // first.
  ComponentPool(T* original, engine::Node* parent, bool adoptsChildren = false)
      : _original(original), _parent(parent) {
    if (!original) throw std::invalid_argument("objectTemplate");
    if (!parent || !adoptsChildren) return;
    const std::vector<T*> found = parent->GetAllInChildren<T>();
    for (auto item = found.rbegin(); item != found.rend(); ++item) {
      if (&(*item)->Owner() == parent) continue;
      _free.push_back(*item);
      (*item)->Owner().SetActive(false);
    }
  }

  T& GetObject(engine::Node* parent, const std::string& name, bool activate) {
    T* item = TakeLast(_free);
    if (!item)
      item = engine::Clone(_original->Owner(), parent).template Get<T>();
    else if (parent)
      item->Owner().SetParent(parent);
    if (!name.empty()) item->Owner().Id = name;
    if (activate) item->Owner().SetActive(true);
    return *item;
  }
  T& GetObject(const std::string& name, bool activate) {
    return GetObject(_parent.Get(), name, activate);
  }
  T& GetObject(bool activate) { return GetObject(std::string(), activate); }

  void ReturnToPool(T* item) {
    if (!item || std::find(_free.begin(), _free.end(), item) != _free.end()) return;
    _free.push_back(item);
    item->Owner().SetActive(false);
  }
  void ReturnToPool(const std::vector<T*>& items) {
    for (T* item : items) ReturnToPool(item);
  }

 private:
  std::vector<engine::Ref<T>> _free;
  engine::Ref<T> _original;
  engine::Ref<engine::Node> _parent;
};

// The same, and it also knows those in use, in the order they were handed out.
template <class T>
class ComponentPoolExtended {
 public:
  using Items = std::vector<engine::Ref<T>>;

  // With `keepsStates` active children count as in use and stay as they are.
  ComponentPoolExtended(T* original, engine::Node* parent, bool adoptsChildren = false,
                        bool keepsStates = false)
      : _original(original), _parent(parent) {
    if (!original) throw std::invalid_argument("objectTemplate");
    if (!parent || !adoptsChildren) return;
    for (T* item : parent->GetAllInChildren<T>()) {
      if (&item->Owner() == parent) continue;
      const bool isUsed = keepsStates && item->Owner().IsActiveSelf();
      (isUsed ? _active : _free).push_back(item);
      if (!keepsStates) item->Owner().SetActive(false);
    }
  }

  const Items& Active() const { return _active; }
  T& ObjectTemplate() const { return *_original; }

  // The one in use at an index, or a further one.
  T& GetObjectAt(int index, bool activate) {
    if (index < std::ssize(_active)) return *_active.at(index);
    return GetObject(activate);
  }
  T& GetObject(bool activate) { return GetObject(std::string(), activate); }
  // The name is given only to a new copy.
  T& GetObject(const std::string& name, bool activate) {
    T* item = TakeLast(_free);
    if (!item) {
      item = engine::Clone(_original->Owner(), _parent.Get()).template Get<T>();
      if (!name.empty()) item->Owner().Id = name;
    }
    if (activate) item->Owner().SetActive(true);
    _active.push_back(item);
    return *item;
  }

  void ReturnToPool(T* item) {
    Free(item);
    const auto used = std::find(_active.begin(), _active.end(), item);
    if (used != _active.end()) _active.erase(used);
  }
  // Hands back the last ones until this many are in use.
  void ReturnToPool(int restCount) {
    while (std::ssize(_active) > std::max(restCount, 0)) {
      const engine::Ref<T> last = _active.back();
      _active.pop_back();
      if (last) Free(last.Get());
    }
  }
  void ReturnToPool(const std::vector<T*>& items) {
    for (T* item : items) ReturnToPool(item);
  }

 private:
  void Free(T* item) {
    _free.push_back(item);
    item->Owner().SetActive(false);
  }

  Items _free;
  Items _active;
  engine::Ref<T> _original;
  engine::Ref<engine::Node> _parent;
};

}  // namespace core
