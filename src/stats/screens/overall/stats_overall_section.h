#pragma once
#include <span>

#include "engine/scene/template.h"
#include "engine/ui/controls/button.h"
#include "stats/screens/overall/stats_overall_content.h"
#include "stats/screens/overall/stats_progress_badge.h"
#include "stats/screens/shared/stats_metric_icon.h"

namespace stats {

// A metric, its value, and how that stands to the one before. A tap tells more, if there is more.
class StatsOverallItem : public engine::Button {
 public:
  void Setup(const StatsOverallFigure& figure);
  // What is written small, in a colour of the place it stands in.
  void SetSoftInk(const engine::Paint& paint);
  // Whether the badge has room beside the value when the item is this wide; it can stand below.
  bool FitsBeside(float width) const;
  void SetBadgeBelow(bool isBelow);

 private:
  engine::Ref<engine::Text> _title, _description, _value;
  engine::Ref<StatsProgressBadge> _badge;
  engine::Ref<engine::Image> _next;
  engine::OptionalRef<StatsMetricIcon> _icon;
  engine::OptionalRef<engine::Node> _figure;  // holds the value and its badge, where that may move

 public:
  using Described = engine::Extends<Button, &StatsOverallItem::_title,
                                    &StatsOverallItem::_description, &StatsOverallItem::_value,
                                    &StatsOverallItem::_badge, &StatsOverallItem::_next,
                                    &StatsOverallItem::_icon, &StatsOverallItem::_figure>;
};
inline const bool StatsOverallItemKnown = engine::Know<StatsOverallItem>();

// Metrics that belong together: a card, or a patch of the quilt.
class StatsOverallSection : public engine::Component {
 public:
  void Setup(const StatsOverallFigures& figures);
  const StatsOverallFigures& Figures() const { return _figures; }
  std::span<StatsOverallItem* const> Items() const {
    return std::span(_items).first(_figures.Items.size());
  }
  engine::Event<const StatsOverallFigure&> Clicked;

 private:
  StatsOverallItem* MakeItem();

  engine::TemplateRef _itemTemplate;
  engine::Ref<engine::Text> _name;
  engine::Ref<engine::Node> _list;

  StatsOverallFigures _figures;
  std::vector<StatsOverallItem*> _items;

 public:
  using Described = engine::Fields<&StatsOverallSection::_itemTemplate, &StatsOverallSection::_name,
                                   &StatsOverallSection::_list>;
};
inline const bool StatsOverallSectionKnown = engine::Know<StatsOverallSection>();

}  // namespace stats
