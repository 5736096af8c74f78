#pragma once
#include <optional>
#include <string>

#include "board/contract/autocomplete_player.h"
#include "puzzle/model/classic_like_board_model.h"

namespace puzzle {

// Finishes what is obvious: when an entry leaves one open cell in a box, a row or a column, that
// cell and all that follow from it fill themselves. For classic boards only.
class AutocompleteManager : public engine::Trackable {
 public:
  ~AutocompleteManager() override { Dispose(); }

  // Whether this edition offers it, and whether the player wants it.
  static bool IsEnabled();
  static bool IsTurnOn();

  // Follows a level from now on, instead of the one before, if it may. A continued level tells the
  // version that saved it.
  void Initialize(ClassicBoardModel& model, board::IAutocompletePlayer& player, bool isContinue,
                  const std::string& saveVersion);
  static bool CanUseFeature(bool isContinue, const std::string& saveVersion,
                            LevelDifficulty difficulty);
  // Lets go of the present level.
  void Dispose();

 private:
  void OnCellChanged(CellChangedMeta& meta);
  void CheckConditions(GridPoint cell, const Nonet& nonet);
  std::optional<GridPoint> OnlyOpenCell(GridPoint start, GridPoint end) const;
  bool IsCellEmptyOrHasMistake(GridPoint cell) const;
  void UpdateAnalyticsData();
  void SendAnalyticsEvent() const;

  engine::Ref<ClassicBoardModel> _model;
  board::IAutocompletePlayer* _player = nullptr;
  std::optional<AutocompleteSequence> _sequence;
  int _fillCounter = 0;
};

}  // namespace puzzle
