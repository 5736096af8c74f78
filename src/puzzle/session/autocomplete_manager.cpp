/*
 * Follows one board through its CellChanged event and, after an accepted entry, collects the cells
 * that can now be filled into one sequence. Found cells count as filled for the checks that come
 * after, so a chain grows until nothing more opens. No digit is written here: the sequence goes to
 * the player. Initialize has to come first, as it sets the board, the player and the sequence that
 * the rest uses.
 */
#include "puzzle/session/autocomplete_manager.h"

#include "core/container/project_context.h"
#include "core/util/application_utils.h"
#include "engine/device/system.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_helpers.h"

namespace puzzle {

bool AutocompleteManager::IsEnabled() {
  return ConfigHelper::GetIntLikeBool("autocomplete_enabled", 0) == 1;
}

bool AutocompleteManager::IsTurnOn() {
  return core::Service<GlobalSettings>().GetValue(SettingsItemType::Autocomplete);
}

bool AutocompleteManager::CanUseFeature(bool isContinue, const std::string& saveVersion,
                                        LevelDifficulty difficulty) {
  if (difficulty == LevelDifficulty::Fast || difficulty == LevelDifficulty::Giant) return false;
  if (!IsEnabled()) return false;
  // CompareVersions is positive here when the second version is the later one: a save of 5.7.9
  // fails against 5.8.0, and 5.10 passes.
  const auto isUpTo = [](const std::string& version, const std::string& other) {
    return core::ApplicationUtils::CompareVersions(version, other) >= 0;
  };
  // All versions of this edition have it. Those of the earlier one had it late; their numbers are
  // higher.
  const bool isOfThisEdition =
      isUpTo("1.0", saveVersion) && isUpTo(saveVersion, engine::system_info::AppVersion());
  // A new level skips the version check, so saveVersion may be empty then.
  return !isContinue || isOfThisEdition || isUpTo("5.8.0", saveVersion);
}

void AutocompleteManager::Initialize(ClassicBoardModel& model, board::IAutocompletePlayer& player,
                                     bool isContinue, const std::string& saveVersion) {
  if (!CanUseFeature(isContinue, saveVersion, model.Config().Difficulty)) return;
  const auto& config = static_cast<const ClassicLikeLevelConfig&>(model.Config());
  // Before _model changes, as Dispose finds the old board through it; otherwise that board would
  // go on reporting here.
  Dispose();
  _model = &model;
  _player = &player;
  _sequence.emplace(config.NonetWidth, config.NonetHeight);
  model.CellChanged.Add<&AutocompleteManager::OnCellChanged>(this);
}

void AutocompleteManager::Dispose() {
  if (_model) _model->CellChanged.Remove<&AutocompleteManager::OnCellChanged>(this);
}

void AutocompleteManager::OnCellChanged(CellChangedMeta& meta) {
  using EventType = CellChangedMeta::EventType;
  // A change has a box only when its digit was accepted.
  const bool isAccepted = meta.nonetStart != meta.nonetEnd;
  // Fills made by autocomplete come back as changes and must not start another sequence.
  if (!isAccepted || meta.Has(EventType::Undone) || meta.Has(EventType::Autocomplete)) return;
  if (!IsTurnOn()) return;

  _sequence->Clear();
  CheckConditions(meta.CellPosition, {meta.nonetStart, meta.nonetEnd});
  if (_sequence->Count() == 0) return;
  // Every found cell may open further ones, those found meanwhile included.
  for (int i = 0; i < _sequence->Count(); ++i) {
    // A copy, since the check may add items and move the list.
    const AutocompleteSequenceItem item = _sequence->Items()[i];
    CheckConditions(item.CellPosition, _sequence->GetNonet(item));
  }

  // Ahead of the animation: it looks for the wrong digits that the sequence is to replace.
  UpdateAnalyticsData();
  ++_fillCounter;
  _sequence->IsLast = _model->CountEmptyCells() == _sequence->Count();
  _player->PlayAutocompleteAnimation(*_sequence);
  SendAnalyticsEvent();
}

// Goes depth first: a found cell joins the sequence before its own box, row and column are
// checked. OnlyOpenCell skips cells in the sequence, so a cell is added once and the recursion
// ends. Ranges exclude their end: row 5 of a 9x9 board runs from (0,5) to (9,6).
void AutocompleteManager::CheckConditions(GridPoint cell, const Nonet& nonet) {
  const LevelConfig& config = _model->Config();
  const auto follow = [&](AutocompleteType type, GridPoint start, GridPoint end) {
    const std::optional<GridPoint> found = OnlyOpenCell(start, end);
    if (!found) return;
    _sequence->Add(*found, type);
    CheckConditions(*found, _sequence->GetNonet(_sequence->Items().back()));
  };
  follow(AutocompleteType::Block, nonet.Start, nonet.End);
  follow(AutocompleteType::Row, {0, cell.y}, {config.Width, cell.y + 1});
  follow(AutocompleteType::Column, {cell.x, 0}, {cell.x + 1, config.Height});
}

// Gives nothing both when no cell is open and when a second one turns up.
std::optional<GridPoint> AutocompleteManager::OnlyOpenCell(GridPoint start, GridPoint end) const {
  std::optional<GridPoint> found;
  for (int x = start.x; x < end.x; ++x)
    for (int y = start.y; y < end.y; ++y) {
      if (!IsCellEmptyOrHasMistake({x, y}) || _sequence->Contain({x, y})) continue;
      if (found) return std::nullopt;
      found = {x, y};
    }
  return found;
}

bool AutocompleteManager::IsCellEmptyOrHasMistake(GridPoint cell) const {
  const int index = _model->Index(cell);
  return _model->GetCell(index) != _model->GetCellAnswer(index);
}

void AutocompleteManager::UpdateAnalyticsData() {
  LevelAnalytics& analytics = _model->Data().Analytics;
  // Cells in the sequence are empty or wrong, so a digit other than 0 is a mistake to correct.
  for (const AutocompleteSequenceItem& item : _sequence->Items())
    if (_model->GetCell(_model->Index(item.CellPosition)) != 0) ++analytics.AutocompleteCorrections;
  if (_sequence->Count() > 1) ++analytics.AutocompleteStreaks;
  analytics.AutocompleteFills += _sequence->Count();
  analytics.SaveAutocompleteData();
}

void AutocompleteManager::SendAnalyticsEvent() const {
  // Being last goes first: a single final cell found by its row is reported as Final, not as Row.
  // Items()[0] relies on the sequence not being empty.
  const AutocompleteType type = _sequence->IsLast        ? AutocompleteType::Final
                                : _sequence->Count() < 2 ? _sequence->Items()[0].Type
                                                         : AutocompleteType::Series;
  SudokuAnalytics::SendAutocomplete(_model->Config().LevelId, _model->Config().Difficulty, type,
                                    _fillCounter, _model->Data().Statistics.Time1S());
}

}  // namespace puzzle
