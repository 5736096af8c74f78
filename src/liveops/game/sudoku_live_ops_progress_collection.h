#pragma once
#include <map>

#include "core/storage/data_provider.h"
#include "engine/base/json.h"
#include "liveops/events/live_ops_contracts.h"

namespace liveops {

// The records of each event, by the names of their types.
struct ProgressCollectionEntity {
  std::map<int, std::map<std::string, engine::Json>> IntKeyValueCollection;

  using Described = engine::Fields<&ProgressCollectionEntity::IntKeyValueCollection>;
};

// Keeps how far the player is with each event.
class SudokuLiveOpsProgressCollection : public ILiveOpsProgressCollection {
 public:
  explicit SudokuLiveOpsProgressCollection(core::IDataProvider& data) : _data(data) {
    data.ReadRecord(Key, _entity);
  }

 protected:
  bool Get(int id, void* record, const engine::TypeInfo& type) const override;
  void Set(int id, const void* record, const engine::TypeInfo& type) override;
  bool Delete(int id, const engine::TypeInfo& type) override;

 private:
  static constexpr const char* Key = "sudoku_liveops_progress_collection";
  void Save() { _data.SetValue(Key, _entity); }

  core::IDataProvider& _data;
  ProgressCollectionEntity _entity;
};

}  // namespace liveops
