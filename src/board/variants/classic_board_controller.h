#pragma once
#include "board/contract/autocomplete_player.h"
#include "board/mode_board_controller.h"
#include "board/variants/classic_board_view.h"
#include "puzzle/model/classic_like_board_model.h"

namespace board {

// Plays classic levels, and what they finish by themselves: meanwhile the player only watches, or
// skips the end.
class ClassicBoardController
    : public ModeBoardController<puzzle::ClassicLevelConfig, puzzle::ClassicLevelData,
                                 puzzle::ClassicBoardModel>,
      public IAutocompletePlayer {
 public:
  void PlayAutocompleteAnimation(const puzzle::AutocompleteSequence& sequence) override;

  void Pause() override;
  void Resume() override;
  void OnFocus(bool isFocused) override;

 private:
  void OnFilled();
  void Skip();
  void Fill(puzzle::GridPoint cell);
  void FillAtOnce();
  void UnlockGui();
  void ComeBack();
  void Finish();

  ClassicBoardView& FillingView() { return dynamic_cast<ClassicBoardView&>(View()); }
  puzzle::ClassicBoardModel& Rules() { return dynamic_cast<puzzle::ClassicBoardModel&>(Model()); }
  bool IsFilling();

  std::optional<puzzle::AutocompleteSequence> _sequence;  // what is filled, or was filled last
  bool _isFilledUnseen = false;  // the player looked elsewhere, and is not back yet

 public:
  using Described = engine::Extends<BoardControllerBase>;
};
inline const bool ClassicBoardControllerKnown = engine::Know<ClassicBoardController>();

}  // namespace board
