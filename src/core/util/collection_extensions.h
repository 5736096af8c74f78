#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <ranges>
#include <stdexcept>
#include <unordered_set>
#include <utility>
#include <vector>

namespace core {

// A number from 0 to count - 1, each as likely as the others.
std::size_t RandomIndex(std::size_t count);

// The element with the largest or smallest key; the first of several. Without elements there is
// none, which is an exception.
template <std::ranges::forward_range Source, class Key>
std::ranges::range_value_t<Source> MaxElement(const Source& source, Key key) {
  if (std::ranges::empty(source)) throw std::invalid_argument("no elements");
  return *std::ranges::max_element(source, {}, key);
}
template <std::ranges::forward_range Source, class Key>
std::ranges::range_value_t<Source> MinElement(const Source& source, Key key) {
  if (std::ranges::empty(source)) throw std::invalid_argument("no elements");
  return *std::ranges::min_element(source, {}, key);
}

// The element that is left when each in turn takes the place of the one before it where
// condition(chosen, element) holds.
template <std::ranges::forward_range Source, class Condition>
std::ranges::range_value_t<Source> SelectByCondition(const Source& source, Condition condition) {
  if (std::ranges::empty(source)) throw std::invalid_argument("no elements");
  auto chosen = std::ranges::begin(source);
  for (auto element = chosen; element != std::ranges::end(source); ++element)
    if (element != chosen && std::invoke(condition, *chosen, *element)) chosen = element;
  return *chosen;
}

// The first element of each key, in their order.
template <std::ranges::forward_range Source, class Key>
std::vector<std::ranges::range_value_t<Source>> DistinctBy(const Source& source, Key key) {
  std::unordered_set<std::decay_t<decltype(std::invoke(key, *std::ranges::begin(source)))>> seen;
  std::vector<std::ranges::range_value_t<Source>> distinct;
  for (const auto& element : source)
    if (seen.insert(std::invoke(key, element)).second) distinct.push_back(element);
  return distinct;
}

// Any element, or `otherwise` when there is none.
template <class T>
T Random(const std::vector<T>& list, T otherwise = {}) {
  return list.empty() ? std::move(otherwise) : list[RandomIndex(list.size())];
}
// Any of the elements that meet a condition.
template <class T, std::predicate<const T&> Condition>
T Random(const std::vector<T>& list, Condition condition, T otherwise = {}) {
  std::vector<T> fitting;
  std::ranges::copy_if(list, std::back_inserter(fitting), condition);
  return Random(fitting, std::move(otherwise));
}

// Adds an element unless the list has it already. True when it was added.
template <class T>
bool AddOnce(std::vector<T>& list, T element) {
  if (std::ranges::find(list, element) != list.end()) return false;
  list.push_back(std::move(element));
  return true;
}

// Takes an element out of a list; `otherwise` when the list has no such place.
template <class T>
T GetValueAndRemove(std::vector<T>& list, int index, T otherwise = {}) {
  if (index < 0 || index >= std::ssize(list)) return otherwise;
  T element = std::move(list[index]);
  list.erase(list.begin() + index);
  return element;
}
template <class T>
T GetFirstAndRemove(std::vector<T>& list, T otherwise = {}) {
  return GetValueAndRemove(list, 0, std::move(otherwise));
}
template <class T>
T GetLastAndRemove(std::vector<T>& list, T otherwise = {}) {
  return GetValueAndRemove(list, static_cast<int>(list.size()) - 1, std::move(otherwise));
}

// The list in parts of this size; the last one holds the rest.
template <class T>
std::vector<std::vector<T>> SplitList(const std::vector<T>& list, std::size_t partSize) {
  if (partSize == 0) throw std::invalid_argument("parts without elements");
  std::vector<std::vector<T>> parts;
  for (std::size_t at = 0; at < list.size(); at += partSize)
    parts.emplace_back(list.begin() + at, list.begin() + std::min(at + partSize, list.size()));
  return parts;
}

}  // namespace core
