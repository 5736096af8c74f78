#pragma once
#include "ui/controls/pager.h"

namespace menus {

// The pages of the statistics. One that is far away comes from beside, as the next one does.
class StatisticsScrollController : public ui::Pager {
 public:
  void SetPage(int page, bool isAnimated = false) override {
    const int way = page - CurrentPage();
    if (isAnimated && std::abs(way) > 1) Pager::SetPage(way > 0 ? page - 1 : page + 1);
    Pager::SetPage(page, isAnimated);
  }

  using Described = engine::Extends<Pager>;
};
inline const bool StatisticsScrollControllerKnown = engine::Know<StatisticsScrollController>();

}  // namespace menus
