/*
 * Keeps the events' records as JSON, first by event id and then by type name, and writes the whole
 * collection to storage after each change. Reads are served from memory.
 */
#include "liveops/game/sudoku_live_ops_progress_collection.h"

namespace liveops {

bool SudokuLiveOpsProgressCollection::Get(int id, void* record,
                                          const engine::TypeInfo& type) const {
  // Uses find rather than [], so asking for an unknown event adds no empty entry.
  const auto event = _entity.IntKeyValueCollection.find(id);
  if (event == _entity.IntKeyValueCollection.end()) return false;
  const auto found = event->second.find(std::string(type.Name));
  return found != event->second.end() && engine::FromJson(found->second, record, type);
}

void SudokuLiveOpsProgressCollection::Set(int id, const void* record,
                                          const engine::TypeInfo& type) {
  // Replaces an earlier record of the same type. As the type's name is the key, renaming a type
  // loses sight of what was stored under the old name.
  _entity.IntKeyValueCollection[id][std::string(type.Name)] =
      *engine::Json::Parse(engine::ToJson(record, type));
  Save();
}

bool SudokuLiveOpsProgressCollection::Delete(int id, const engine::TypeInfo& type) {
  const auto event = _entity.IntKeyValueCollection.find(id);
  if (event == _entity.IntKeyValueCollection.end() ||
      event->second.erase(std::string(type.Name)) == 0)
    return false;
  // An event is dropped with its last record, so no empty maps are saved.
  if (event->second.empty()) _entity.IntKeyValueCollection.erase(event);
  Save();
  return true;
}

}  // namespace liveops
