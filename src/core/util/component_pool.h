#pragma once
#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/scene/clone.h"
#include "engine/scene/node.h"

namespace core {

// Components that are copied from one original and used again instead of being destroyed. Knows only the
// free ones.
template <class T>
class ComponentPool {
 public:
  // With `adoptsChildren` what already stands below the parent is free for use, the first child first.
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
    T* item = nullptr;
    if (!_free.empty()) {
      item = _free.back();
      _free.pop_back();
      item->Owner().SetParent(parent);
    } else {
      item = engine::Clone(_original->Owner(), parent).template Get<T>();
    }
    if (!name.empty()) item->Owner().Id = name;
    if (activate) item->Owner().SetActive(true);
    return *item;
  }
  T& GetObject(const std::string& name, bool activate) { return GetObject(_parent, name, activate); }
  T& GetObject(bool activate) { return GetObject(_parent, {}, activate); }

  void ReturnToPool(T* item) {
    if (!item || std::ranges::count(_free, item)) return;
    _free.push_back(item);
    item->Owner().SetActive(false);
  }
  void ReturnToPool(const std::vector<T*>& items) {
    for (T* item : items) ReturnToPool(item);
  }

 private:
  std::vector<T*> _free;
  T* _original;
  engine::Node* _parent;
};

// The same, and it also knows those in use, in the order they were handed out.
template <class T>
class ComponentPoolExtended {
 public:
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

  const std::vector<T*>& Active() const { return _active; }
  T& ObjectTemplate() const { return *_original; }

  // The one in use at an index, or a further one.
  T& GetObjectAt(int index, bool activate) {
    if (index < static_cast<int>(_active.size())) return *_active[index];
    return GetObject(activate);
  }
  T& GetObject(bool activate) { return GetObject(std::string(), activate); }
  // The name is given only to a new copy.
  T& GetObject(const std::string& name, bool activate) {
    T* item = nullptr;
    if (!_free.empty()) {
      item = _free.back();
      _free.pop_back();
    } else {
      item = engine::Clone(_original->Owner(), _parent).template Get<T>();
      if (!name.empty()) item->Owner().Id = name;
    }
    if (activate) item->Owner().SetActive(true);
    _active.push_back(item);
    return *item;
  }

  void ReturnToPool(T* item) {
    _free.push_back(item);
    item->Owner().SetActive(false);
    std::erase(_active, item);
  }
  // Hands back the last ones until this many are in use.
  void ReturnToPool(int restCount) {
    while (static_cast<int>(_active.size()) > std::max(restCount, 0)) ReturnToPool(_active.back());
  }
  void ReturnToPool(const std::vector<T*>& items) {
    for (T* item : std::vector<T*>(items)) ReturnToPool(item);
  }

 private:
  std::vector<T*> _free;
  std::vector<T*> _active;
  T* _original;
  engine::Node* _parent;
};

}  // namespace core
