#pragma once
#include "board/classic_like_board_view.h"
#include "puzzle/contract/autocomplete_sequence.h"

namespace board {

// A board of digits only. Cells that fill themselves do so before the player's eyes.
class ClassicBoardView : public ClassicLikeBoardViewBase {
 public:
  // Raises the cells one after the other, and then shows what each has completed. `fill` writes the
  // digit into a cell.
  void PlayAutocompleteAnimation(const puzzle::AutocompleteSequence& sequence,
                                 std::function<void(puzzle::GridPoint)> fill,
                                 std::function<void()> onComplete);
  void PauseAutocompleteAnimation(bool isPaused);
  // Leaves the rest to whoever stops it.
  void ImmediatelyStopAutocompleteAnimation();
  bool IsFilling() const { return _filling.IsActive(); }

  // Nothing is highlighted meanwhile.
  void HighlightSameNumbers(int x, int y, int number) override;
  void HighlightRepeatErrorNumbers(int x, int y, int number) override;
  void SetPaused(bool isPaused) override;
  void UnInitialize() override;

 private:
  void Raise(puzzle::GridPoint cell);

  engine::Ref<engine::Node> _fills;  // holds the cells that are raised
  engine::TemplateRef fillTemplate;
  engine::Sequence _filling;

 public:
  using Described =
      engine::Extends<BoardViewBase, &ClassicBoardView::_fills, &ClassicBoardView::fillTemplate>;
};
inline const bool ClassicBoardViewKnown = engine::Know<ClassicBoardView>();

}  // namespace board
