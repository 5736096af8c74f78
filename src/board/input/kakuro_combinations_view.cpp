/*
 * Switches between a plain seam and two texts, row first and column second, then gives both texts
 * one size.
 */
#include "board/input/kakuro_combinations_view.h"

#include "engine/scene/world.h"

namespace board {

void KakuroCombinationsView::SetCombinations(const std::optional<RunCombinations>& runs) {
  _seam->SetActive(!runs);
  _runs->SetActive(runs.has_value());
  if (!runs) return;
  const std::string* const texts[] = {&runs->Row, &runs->Column};
  // A run without text shows its line instead.
  for (int i = 0; i < 2; ++i) {
    _line[i]->SetActive(texts[i]->empty());
    _values[i]->Owner().SetActive(!texts[i]->empty());
    _values[i]->SetText(*texts[i]);
  }
  UpdateFontSizes();
}

// Both as large as the longer one can be.
void KakuroCombinationsView::UpdateFontSizes() {
  constexpr float Smallest = 6, Largest = 12.5f;
  // Fitting needs the final sizes of the nodes just switched.
  engine::World::Get().LayOutNow();
  float size = Largest;
  for (const auto& values : _values) {
    values->SetAutoSize(Smallest, Largest);
    size = std::min(size, values->FontSize());
  }
  // Equal limits pin the size: fits of 12.5 and 8 give 8 twice.
  for (const auto& values : _values) values->SetAutoSize(size, size);
}

}  // namespace board
