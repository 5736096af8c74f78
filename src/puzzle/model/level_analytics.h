/*
 * Holds the play counters of a level and tells listeners when they change. The private counters go
 * through Set, which stores the number and raises Changed. The public fields and the list of fast
 * mode cells change without an event; SaveAutocompleteData raises one when the caller is done with
 * them. Described lists the fields together with the names that some of them need.
 */
#pragma once
#include "engine/base/event.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// Counts how a level is played. Most counters say when they are set, so that the level is saved.
class LevelAnalytics : public engine::Trackable {
 public:
  // Has to be asked for, since declaring the copy constructor takes the implicit default one away.
  LevelAnalytics() = default;
  // A copy has the counters, but neither listeners nor what autocomplete and fast input counted.
  LevelAnalytics(const LevelAnalytics& other);
  LevelAnalytics& operator=(const LevelAnalytics&) = delete;

  engine::Event<> Changed;

  int Erases() const { return _erases; }
  int HintsUsed() const { return _hintsUsed; }
  int HintsSmartUsed() const { return _hintsSmartUsed; }
  int HintClicks() const { return _hintClicks; }
  int NotesFilled() const { return _notesFilled; }
  int PencilOffCount() const { return _pencilOffCount; }
  int PencilOnCount() const { return _pencilOnCount; }
  int Undos() const { return _undos; }
  int Attempts() const { return _attempts; }
  // The setters take the new total, not an increment, and raise Changed even if the number stays
  // the same.
  void SetErases(int count) { Set(_erases, count); }
  void SetHintsUsed(int count) { Set(_hintsUsed, count); }
  void SetHintsSmartUsed(int count) { Set(_hintsSmartUsed, count); }
  void SetHintClicks(int count) { Set(_hintClicks, count); }
  void SetNotesFilled(int count) { Set(_notesFilled, count); }
  void SetPencilOffCount(int count) { Set(_pencilOffCount, count); }
  void SetPencilOnCount(int count) { Set(_pencilOnCount, count); }
  void SetUndos(int count) { Set(_undos, count); }
  void SetAttempts(int count) { Set(_attempts, count); }

  // These are silent; SaveAutocompleteData speaks once for a whole run.
  int AutocompleteStreaks = 0;
  int AutocompleteCorrections = 0;
  int AutocompleteFills = 0;
  int FastModeStateChangesCount = 0;
  void SaveAutocompleteData() { Changed.Raise(); }

  // Cells that were filled in fast mode, each once.
  void AddFastModeFillCell(int cellIndex);
  // Like AddFastModeFillCell, this raises no event.
  void UndoneFastModeFillCell(int cellIndex);
  int FastModeCellFilled() const { return static_cast<int>(_fastModeFilledCell.size()); }

 private:
  void Set(int& counter, int count) {
    // Stored before the event, so that a listener already reads the new count.
    counter = count;
    Changed.Raise();
  }

  int _erases = 0, _hintsUsed = 0, _hintsSmartUsed = 0, _hintClicks = 0, _notesFilled = 0;
  int _pencilOffCount = 0, _pencilOnCount = 0, _undos = 0, _attempts = 0;
  engine::List<int> _fastModeFilledCell;

 public:
  // Named gives the public fields the leading underscore that the private ones have in the code. A
  // new field doesn't get into Described by itself and has to be entered there.
  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Base.Data.LevelAnalytics";
  using Described = engine::Fields<
      engine::Named<&LevelAnalytics::AutocompleteStreaks, "_autocompleteStreaks">,
      engine::Named<&LevelAnalytics::AutocompleteCorrections, "_autocompleteCorrections">,
      engine::Named<&LevelAnalytics::AutocompleteFills, "_autocompleteFills">,
      &LevelAnalytics::_erases, &LevelAnalytics::_hintsUsed, &LevelAnalytics::_hintsSmartUsed,
      &LevelAnalytics::_hintClicks, &LevelAnalytics::_notesFilled, &LevelAnalytics::_pencilOffCount,
      &LevelAnalytics::_pencilOnCount, &LevelAnalytics::_undos, &LevelAnalytics::_attempts,
      engine::Named<&LevelAnalytics::FastModeStateChangesCount, "_fastModeStateChangesCount">,
      &LevelAnalytics::_fastModeFilledCell>;
};

}  // namespace puzzle
