/*
 * Creates a level's state in two steps: a template makes an object of the class asked for, then
 * the virtual Fill sets it up through LevelData.
 */
#pragma once
#include "puzzle/contract/level_meta_info.h"
#include "puzzle/model/level_data.h"

namespace puzzle {

// Makes the player's state of a level that has just begun.
class ILevelDataBuilder {
 public:
  virtual ~ILevelDataBuilder() = default;

  // A member template can't be virtual, so what a builder may vary sits in Fill.
  template <class Data>
  std::unique_ptr<Data> CreateLevelData(const LevelConfig& config, const ILevelMetaInfo* meta) {
    auto data = std::make_unique<Data>();
    Fill(*data, config, meta);
    return data;
  }

 protected:
  virtual void Fill(LevelData& data, const LevelConfig& config, const ILevelMetaInfo* meta) = 0;
};

class LevelDataBuilder : public ILevelDataBuilder {
 public:
  explicit LevelDataBuilder(GlobalSettings& settings) : _settings(settings) {}

 protected:
  void Fill(LevelData& data, const LevelConfig& config, const ILevelMetaInfo* meta) override;

 private:
  // Must outlive the builder, which keeps only a reference.
  GlobalSettings& _settings;
};

}  // namespace puzzle
