/*
 * Feeds a recycling list with entries worked out from their index, so no data is stored. The list
 * asks this component for the count, heights and templates, and has it fill the rows; it must
 * therefore outlive its use by the list.
 */
#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/controls/recycling_list.h"
#include "ui/localization/localized.h"

namespace ui::gallery {

// A list of 5,000 entries: rows of different heights, and a header over every fifty.
//
//   open gallery/long_list
class LongListExample : public engine::Component, public IScrollerDataProvider {
 public:
  void OnStart() override {
    // Y 1 is the top of the list, and 0 is its end.
    _firstButton->Clicked.Add(this, [this] { engine::ScrollTo(*_list, {0, 1}, 0.5f); });
    _lastButton->Clicked.Add(this, [this] { engine::ScrollTo(*_list, {0, 0}, 0.5f); });
    _list->UpdateScroll(*this);
  }

  int GetCount() const override { return 5000; }
  float GetHeight(int index) const override {
    // The heights repeat every seven entries: 51 % 7 is 2, so entry 51 is 58 high.
    constexpr float heights[] = {58, 84, 58, 132, 70, 58, 100};
    return IsHeader(index) ? 46 : heights[index % std::size(heights)];
  }
  const engine::Template* GetItemReference(int index) const override {
    return (IsHeader(index) ? headerTemplate : rowTemplate).Get();
  }
  void FillItem(engine::Node& row, int index) override {
    // Headers are filled here too, so both templates need a text. Index 50 reads 51.
    row.GetInChildren<engine::Text>()->SetText(Localized(index + 1));
  }

 private:
  // Index 0 counts as well, so the list begins with a header.
  static bool IsHeader(int index) { return index % 50 == 0; }

  engine::Ref<RecyclingList> _list;
  engine::Ref<engine::Button> _firstButton, _lastButton;
  engine::TemplateRef headerTemplate, rowTemplate;

 public:
  using Described = engine::Fields<&LongListExample::_list, &LongListExample::_firstButton,
                                   &LongListExample::_lastButton, &LongListExample::headerTemplate,
                                   &LongListExample::rowTemplate>;
};
inline const bool LongListExampleKnown = engine::Know<LongListExample>();

}  // namespace ui::gallery
