#include "liveops/game/sudoku_live_ops_progress_collection.h"

namespace liveops {
namespace {

// Calls a function with the collection that an id belongs to, and with the id itself.
template <class Entity, class Action>
auto In(Entity& entity, const ILiveOpsProgressCollection::Id& id, const Action& action) {
  if (const int* number = std::get_if<int>(&id))
    return action(entity.IntKeyValueCollection, *number);
  return action(entity.StringKeyValueCollection, std::get<std::string>(id));
}

}  // namespace

bool SudokuLiveOpsProgressCollection::Get(const Id& id, void* record,
                                          const engine::TypeInfo& type) const {
  return In(_entity, id, [&](const auto& collection, const auto& key) {
    const auto event = collection.find(key);
    if (event == collection.end()) return false;
    const auto found = event->second.find(std::string(type.Name));
    return found != event->second.end() && engine::FromJson(found->second, record, type);
  });
}

std::vector<ILiveOpsProgressCollection::Id> SudokuLiveOpsProgressCollection::GetIds(
    const engine::TypeInfo& type) const {
  std::vector<Id> ids;
  const auto add = [&](const auto& collection) {
    for (const auto& [id, records] : collection)
      if (records.contains(std::string(type.Name))) ids.emplace_back(id);
  };
  add(_entity.IntKeyValueCollection);
  add(_entity.StringKeyValueCollection);
  return ids;
}

void SudokuLiveOpsProgressCollection::Set(const Id& id, const void* record,
                                          const engine::TypeInfo& type) {
  In(_entity, id, [&](auto& collection, const auto& key) {
    collection[key][std::string(type.Name)] = *engine::Json::Parse(engine::ToJson(record, type));
  });
  Save();
}

bool SudokuLiveOpsProgressCollection::Delete(const std::vector<Id>& ids,
                                             const engine::TypeInfo& type) {
  std::size_t count = 0;
  for (const Id& id : ids)
    count += In(_entity, id, [&](auto& collection, const auto& key) {
      const auto event = collection.find(key);
      if (event == collection.end()) return std::size_t{0};
      const std::size_t erased = event->second.erase(std::string(type.Name));
      if (event->second.empty()) collection.erase(event);
      return erased;
    });
  if (count > 0) Save();
  return count > 0;
}

}  // namespace liveops
