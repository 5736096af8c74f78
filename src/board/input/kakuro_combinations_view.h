#pragma once
#include "board/input/i_input_controller.h"
#include "engine/ui/graphics/text.h"

namespace board {

// A seam between the controls. On a kakuro board it makes way for the numbers that can fill the
// runs through the selected cell.
class KakuroCombinationsView : public engine::Component {
 public:
  // Nothing is the plain seam.
  void SetCombinations(const std::optional<RunCombinations>& runs);

 private:
  void UpdateFontSizes();

  engine::Ref<engine::Node> _seam, _runs;
  std::vector<engine::Ref<engine::Node>> _line;  // of the row, of the column
  std::vector<engine::Ref<engine::Text>> _values;

 public:
  using Described =
      engine::Fields<&KakuroCombinationsView::_seam, &KakuroCombinationsView::_runs,
                     &KakuroCombinationsView::_line, &KakuroCombinationsView::_values>;
};
inline const bool KakuroCombinationsViewKnown = engine::Know<KakuroCombinationsView>();

}  // namespace board
