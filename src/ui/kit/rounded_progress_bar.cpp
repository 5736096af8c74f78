#include "ui/kit/rounded_progress_bar.h"

namespace ui {

void RoundedProgressBar::SetProgress(float progress) {
  // 0.53 may come as 0.52999997, and must not lose a hundredth.
  constexpr float Tolerance = 0.001f;
  SetProgressValue(progress);
  SetTextValue(std::to_string(static_cast<int>(progress * 100 + Tolerance)) + "%");
}

}  // namespace ui
