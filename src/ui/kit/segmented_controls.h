#pragma once
#include "engine/scene/template.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"

namespace ui {

// Colours of a control's own. What is left out stays as the template of its tabs has it.
struct SegmentedControlsColorSetup {
  std::optional<engine::Paint> SeparatorColor, TextSelectedColor, TextDeselectedColor;
  std::optional<engine::Paint> BadgeColor, BadgeTextColor;

  using Described = engine::Fields<
      engine::Named<&SegmentedControlsColorSetup::SeparatorColor, "separator">,
      engine::Named<&SegmentedControlsColorSetup::TextSelectedColor, "textSelected">,
      engine::Named<&SegmentedControlsColorSetup::TextDeselectedColor, "textDeselected">,
      engine::Named<&SegmentedControlsColorSetup::BadgeColor, "badge">,
      engine::Named<&SegmentedControlsColorSetup::BadgeTextColor, "badgeText">>;
};

// A tab of a segmented control. Its title is there twice: as it is written while the tab is chosen,
// and as it is otherwise.
class SegmentedControlsItem : public engine::Button {
 public:
  void SetTitle(std::string_view title);
  void SetBadge(std::string_view value);
  void SetColors(const SegmentedControlsColorSetup& colors);
  // The separator stands before the tab.
  void Show(bool isSelected, bool isSeparated, float seconds);

  engine::Event<> Resized;
  void OnSizeChanged() override { Resized.Raise(); }

 private:
  engine::Ref<engine::Text> _selectedText, _deselectedText, _badge;
  engine::Ref<engine::Graphic> _separator;
  engine::Tween _sequence;

 public:
  using Described =
      engine::Extends<Button, &SegmentedControlsItem::_selectedText,
                      &SegmentedControlsItem::_deselectedText, &SegmentedControlsItem::_badge,
                      &SegmentedControlsItem::_separator>;
};
inline const bool SegmentedControlsItemKnown = engine::Know<SegmentedControlsItem>();

// Tabs in a row, with a marker that slides under the chosen one. A tap chooses nothing by itself:
//
//   <use template="kit/segmented_controls" id="_interval"/>       on the ground of a screen
//   <use template="kit/segmented_controls_v2" id="_interval"/>    sunk into it
//
//   _interval->Init({{"Week"}, {"Month", "3"}}, 0);
//   _interval->Clicked.Add(WhileSubscribed(),
//                          [this](int tab) { _interval->SelectControl(tab, true); });
//
// Tabs are equally wide, or with itemTemplate="kit/segment_of_text" as wide as their titles need.
// Colours of its own stand in the template:
//
//   <SegmentedControls><colorSetup textSelected="onHero" badge="accent"/></SegmentedControls>
class SegmentedControls : public engine::Component {
 public:
  struct Segment {
    std::string Title;
    std::string Badge = {};  // a short text beside it, such as a number; none where it is empty
  };
  // Without a selection nothing is chosen.
  void Init(const std::vector<Segment>& segments, int selection = -1);

  engine::Event<int> Clicked;  // also on the chosen tab
  // A tab that is not there is ignored, here and below.
  void SelectControl(int index, bool animated);
  int SelectedIndex() const { return _selectedIndex; }
  void SetControlBadge(int index, std::string_view value);
  // A number as the player's language writes it; none for 0.
  void SetControlsItemCount(int index, int count);
  // Shows or hides one tab, with the line beside it; Init shows them all.
  void SetControlsItemState(int index, bool isOn);

 private:
  bool IsTab(int index) const { return index >= 0 && index < _count; }
  void MakeItem();
  void ShowTabs(float seconds);
  void MoveMarker(float seconds);
  void PlaceMarker() { MoveMarker(0); }

  engine::TemplateRef _itemTemplate;
  engine::Ref<engine::Node> _itemParent;
  engine::Ref<engine::Node> _selection;  // the marker, behind the tabs
  float _changeSelectionDuration = 0.3f;
  SegmentedControlsColorSetup _colorSetup;

  std::vector<SegmentedControlsItem*> _items;  // more than there are tabs, if there once were more
  int _count = 0;
  int _selectedIndex = -1;

 public:
  using Described =
      engine::Fields<&SegmentedControls::_itemTemplate, &SegmentedControls::_itemParent,
                     &SegmentedControls::_selection, &SegmentedControls::_changeSelectionDuration,
                     &SegmentedControls::_colorSetup>;
};
inline const bool SegmentedControlsKnown = engine::Know<SegmentedControls>();

}  // namespace ui
