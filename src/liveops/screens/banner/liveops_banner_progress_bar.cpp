/*
 * Shows a count and its target as a text and as the length of a line.
 */
#include "liveops/screens/banner/liveops_banner_progress_bar.h"

#include <algorithm>

#include "core/util/text_format.h"
#include "engine/base/log.h"
#include "engine/scene/node.h"
#include "ui/localization/localized.h"

namespace liveops {

void LiveopsBannerProgressBar::UpdateValue(int currentValue, int targetValue) {
  constexpr const char* Key = "liveops_postcard_progress";
  // A negative target counts as 0, and the count is kept between 0 and the target: 15 of 12 shows
  // as 12 of 12.
  const int all = std::max(targetValue, 0), done = std::clamp(currentValue, 0, all);
  // An event brings its own texts: one that has no place for the numbers must not hide them.
  if (const std::string text = ui::Localized(Key, done, all); text.find('{') == text.npos) {
    _progressText->SetKey(Key, done, all);
  } else {
    // A brace left in the text is a place that was not filled, so plain numbers such as 3/12 are
    // shown.
    engine::LogError(core::Format("{0} wrong localization format of {1}\nException: {2}",
                                  "[liveops]", Key, text));
    _progressText->SetText(core::Format("{0}/{1}", done, all));
  }
  _progressLine->SetActive(true);
  // A target of 0 would divide by zero, so the line gets no length. Otherwise 3 of 12 gives 0.25,
  // which is 50 in a parent 200 wide.
  const float part = all == 0 ? 0 : static_cast<float>(done) / static_cast<float>(all);
  _progressLine->SetWidth(_progressLine->Parent()->Size().X * part);
}

}  // namespace liveops
