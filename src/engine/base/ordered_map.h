#pragma once
#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine {

// A small map that keeps its entries in the order they were added, as designers wrote them.
template <class Key, class Value>
class OrderedMap {
 public:
  using Entry = std::pair<Key, Value>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> entries) : _entries(entries) {}

  // The value of a key, or null.
  const Value* Find(const Key& key) const {
    const auto found = std::ranges::find(_entries, key, &Entry::first);
    return found == _entries.end() ? nullptr : &found->second;
  }
  Value* Find(const Key& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
  bool Contains(const Key& key) const { return Find(key) != nullptr; }
  const Value& At(const Key& key) const {
    if (const Value* value = Find(key)) return *value;
    throw std::out_of_range("no such key in the map");
  }

  // The value of a key, added at the end when it is new.
  Value& operator[](const Key& key) {
    if (Value* value = Find(key)) return *value;
    return _entries.emplace_back(key, Value()).second;
  }
  bool Remove(const Key& key) {
    return std::erase_if(_entries, [&](const Entry& entry) { return entry.first == key; }) > 0;
  }
  void Clear() { _entries.clear(); }

  std::size_t Size() const { return _entries.size(); }
  bool IsEmpty() const { return _entries.empty(); }
  auto begin() { return _entries.begin(); }
  auto end() { return _entries.end(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }
  bool operator==(const OrderedMap&) const = default;

 private:
  std::vector<Entry> _entries;
};

}  // namespace engine
