/*
 * Shows the first starsCount stars as solid and the others as outlines; a count beyond the row
 * fills all of them, while Progress still returns the number as given.
 */
#include "ui/controls/stars_progress_bar.h"

namespace ui {

void StarsProgressBar::SetProgress(int starsCount) {
  _progress = starsCount;
  for (int i = 0; i < int(_stars.size()); ++i) {
    const bool isEarned = i < starsCount;
    _stars[std::size_t(i)]->SetSprite(
        engine::Sprite::Named(isEarned ? "icons/star_solid" : "icons/star"));
    _stars[std::size_t(i)]->SetPaint(engine::Paint::Named(isEarned ? "accent" : "inkFaint"));
  }
}

}  // namespace ui
