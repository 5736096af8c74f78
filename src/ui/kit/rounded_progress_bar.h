#pragma once
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"

namespace ui {

// A ring that fills, with a text in its middle. Progress goes from 0 to 1.
class RoundedProgressBar : public engine::Component {
 public:
  // With the percentage as text; what has begun is never told to be complete.
  void SetProgress(float progress);
  // One without the other.
  void SetProgressValue(float progress) { _progressImage->SetFillAmount(progress); }
  void SetTextValue(std::string_view text) { _value->SetText(text); }

 private:
  engine::Ref<engine::Image> _progressImage;
  engine::Ref<engine::Text> _value;

 public:
  using Described =
      engine::Fields<&RoundedProgressBar::_progressImage, &RoundedProgressBar::_value>;
};
inline const bool RoundedProgressBarKnown = engine::Know<RoundedProgressBar>();

}  // namespace ui
