#pragma once
#include "engine/scene/template.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/text.h"

namespace stats {

// A pill of the row.
class LumoToggleColor : public engine::Button {
 public:
  void Name(const std::string& key) { _label->SetKey(key); }
  // The colour is a name of the palette.
  void Show(bool isOn, const std::string& color);

 private:
  engine::Ref<engine::Text> _label;
  engine::Ref<engine::Box> _mark;

 public:
  using Described = engine::Extends<Button, &LumoToggleColor::_label, &LumoToggleColor::_mark>;
};
inline const bool LumoToggleColorKnown = engine::Know<LumoToggleColor>();

// A row of pills, of which one is chosen, or several. The first one can stand for all others.
class LumoToggleGroupExtended : public engine::Component {
 public:
  struct Item {
    std::string Key, Color;
  };
  struct Rules {
    bool WithAll = false, WithMultiselect = false;
  };
  void Setup(const std::vector<Item>& items, int selected, Rules rules);
  engine::Event<const std::vector<int>&> ValueChanged;  // the chosen ones, in their order
  // Where the row is in a scroll view, it has one of the chosen in the middle.
  void ShowChosen() { Center(_selected[0], 0); }

  // What is chosen after a tap.
  static std::vector<int> Toggled(std::vector<int> selected, int index, Rules rules);

 private:
  LumoToggleColor* MakeToggle();
  void Click(int index);
  void ShowSelection();
  void Center(int index, float seconds);

  engine::TemplateRef _toggleTemplate;
  std::vector<LumoToggleColor*> _toggles;
  std::vector<Item> _items;
  std::vector<int> _selected;
  Rules _rules;

 public:
  using Described = engine::Fields<&LumoToggleGroupExtended::_toggleTemplate>;
};
inline const bool LumoToggleGroupExtendedKnown = engine::Know<LumoToggleGroupExtended>();

}  // namespace stats
