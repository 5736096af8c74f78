#pragma once
#include "ui/controls/pager.h"

namespace awards {

// The pages of the awards, where they can be pulled. A hidden one keeps its place: it is filled as
// soon as they move.
class AwardsTabsViewer : public ui::Pager {
 public:
  int PagesCount() const override { return static_cast<int>(Content().Children().size()); }

  using Described = engine::Extends<Pager>;
};
inline const bool AwardsTabsViewerKnown = engine::Know<AwardsTabsViewer>();

}  // namespace awards
