/*
 * Places pictures and words for any point between two pages, the pictures ahead of the words.
 */
#include "menus/help/tutorial_scroll.h"

#include <cmath>

#include "engine/scene/curve.h"

namespace menus {

void TutorialScroll::MovePages(float place) {
  // Moves on by whole pages: from 1, place 2.3 gives 2 with 0.3 to go, while 1.6 stays at 1.
  _from += std::trunc(place - _from);
  const float way = place - _from, length = std::abs(way);
  const auto along = [&](float part) {
    return _from + std::copysign(engine::CurveAt(_curve, part), way);
  };
  // With 0.75, the picture is at 0.5 when the words are at 0.375.
  const float words = along(length), pictures = along(length / _imageDurationCoefficient);
  for (std::size_t page = 0; page < _imageParts.size(); ++page) {
    PlacePart(_imageParts[page], static_cast<float>(page) - pictures);
    if (page < _textParts.size()) PlacePart(_textParts[page], static_cast<float>(page) - words);
  }
}

void TutorialScroll::PlacePart(const Part& part, float pagesAway) const {
  part->Owner().SetX(pagesAway * Owner().Size().X);
  // A quarter page away gives 0.75; from a whole page on the part is switched off.
  const float alpha = 1 - std::min(std::abs(pagesAway), 1.0f);
  part->SetAlpha(alpha);
  part->Owner().SetActive(alpha > 0);
}

}  // namespace menus
