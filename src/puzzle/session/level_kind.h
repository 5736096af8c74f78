#pragma once
#include <memory>

#include "puzzle/contract/level_meta_info.h"
#include "puzzle/save/game_record.h"
#include "puzzle/save/i_save_manager.h"

namespace puzzle {

// What differs between ordinary levels, those of events and of days, and secret ones: where they
// are kept, and who hears how they go.
class LevelKind {
 public:
  // No kind at all is an ordinary level.
  static std::unique_ptr<LevelKind> Of(const ILevelMetaInfo* meta);
  virtual ~LevelKind() = default;

  // Something that happens to a level of this kind, for the history.
  virtual GameRecord Describe(GameRecord::Event what, const LevelConfig& config,
                              const LevelStatistics& result) const;
  // A new level takes the place of a saved one, if there is one: that counts as played and lost.
  virtual std::unique_ptr<LevelConfig> LevelToLeave(const LevelConfig& config,
                                                    ISaveManager& saveManager) const;
  // Whether this win is the last one that a month lacks.
  virtual bool BringsCup() const { return false; }

  virtual void Save(const IBoardModel& model, ISaveManager& saveManager) const = 0;
  virtual std::optional<LevelProgress> Load(const LevelConfig& config,
                                            ISaveManager& saveManager) const = 0;
  // A saved level that can't be opened stays, but out of the way.
  virtual void SetAside(const LevelConfig& config, ISaveManager& saveManager) const = 0;

  // The end of a level enters the history, and what was saved of it goes, at the same moment.
  virtual void StoreLoss(const LevelConfig& config, ISaveManager& saveManager) const = 0;
  virtual void StoreWin(const IBoardModel& model, ISaveManager& saveManager) const = 0;

  // Who follows levels of this kind hears how it goes.
  virtual void ReportProgress(const IBoardModel&) const {}
  virtual void ReportLoss(const IBoardModel&) const {}
  virtual void ReportWin(const IBoardModel& model) const = 0;
};

// How much of a level is solved, 0 to 1: without the given cells, and with them.
float CalcGLevelProgress(const IBoardModel& model);
float CalcDcLevelProgress(const IBoardModel& model);

}  // namespace puzzle
