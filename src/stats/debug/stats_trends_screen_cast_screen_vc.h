/*
 * A list of trends with their identifiers, plurals and texts. Open puts one item per trend below
 * _cards and notes the place to scroll to; ShowLogic moves the list there after the base class has
 * begun to show the window. So Open has to come before ShowLogic, or the list goes to an older
 * place.
 */
#pragma once
#include "engine/scene/template.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/graphics/text.h"
#include "stats/record/stats_manager.h"
#include "ui/windows/windows.h"

namespace stats {

struct StatsTrendsScreenCastScreenSettings {
  // With y = 1 the list stands where the picture "trends" is taken, with y = 0 where "trends_end"
  // is.
  engine::Vec2 ScrollPosition{0, 1};
};

class StatsTrendScreenCastItem : public engine::Component {
 public:
  void SetTexts(const StatsTrendText& trend) {
    _id->SetText(trend.Id);
    _plural->SetText(trend.Plural);
    _text->SetText(trend.Text);
  }

 private:
  engine::Ref<engine::Text> _id, _plural, _text;

 public:
  using Described =
      engine::Fields<&StatsTrendScreenCastItem::_id, &StatsTrendScreenCastItem::_plural,
                     &StatsTrendScreenCastItem::_text>;
};
inline const bool StatsTrendScreenCastItemKnown = engine::Know<StatsTrendScreenCastItem>();

// For developers: every sentence that the win screen can say, with its name.
class StatsTrendsScreenCastScreenVc : public ui::AbstractWindowViewController,
                                      public ui::IOpen<StatsTrendsScreenCastScreenSettings> {
 public:
  std::string ScreenId() const override { return "trends_screen_cast"; }
  // Destroys the items of an earlier opening before making new ones, so that opening the window
  // twice does not list a trend twice.
  void Open(StatsTrendsScreenCastScreenSettings settings) override;
  static StatsTrendsScreenCastScreenSettings Example() { return {}; }

 private:
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override { BackBy(_backButton); }

  engine::TemplateRef _itemTemplate;
  engine::Ref<engine::Node> _cards;
  engine::Ref<engine::ScrollView> _scroll;
  engine::Ref<engine::Button> _backButton;
  // Carries the place from Open to ShowLogic. It belongs to one opening, so it is not in
  // Described.
  engine::Vec2 _scrollPosition;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &StatsTrendsScreenCastScreenVc::_itemTemplate,
                      &StatsTrendsScreenCastScreenVc::_cards,
                      &StatsTrendsScreenCastScreenVc::_scroll,
                      &StatsTrendsScreenCastScreenVc::_backButton>;
};
inline const bool StatsTrendsScreenCastScreenVcKnown =
    engine::Know<StatsTrendsScreenCastScreenVc>();

}  // namespace stats
