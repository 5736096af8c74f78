#pragma once
#include "engine/ui/components.h"
#include "liveops/events/event_queries.h"

namespace liveops {

// The picture of an award, and a frame for those that have one.
class AwardView : public engine::Component {
 public:
  void Show(const QualityAward* award);  // null: it is hidden

 private:
  engine::Ref<engine::Image> _awardImage;
  engine::OptionalRef<engine::Image> _frameImage;

 public:
  using Described = engine::Fields<&AwardView::_awardImage, &AwardView::_frameImage>;
};
inline const bool AwardViewKnown = engine::Know<AwardView>();

}  // namespace liveops
