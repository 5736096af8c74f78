/*
 * Shows an award's picture, with its frame where the view has one, and hides everything for null.
 */
#include "liveops/screens/award_view.h"

namespace liveops {

void AwardView::Show(const QualityAward* award) {
  Owner().SetActive(award);
  if (!award) return;
  _awardImage->SetSprite(award->Sprite);
  if (!_frameImage) return;
  _frameImage->Owner().SetActive(static_cast<bool>(award->Frame));
  _frameImage->SetSprite(award->Frame);
}

}  // namespace liveops
