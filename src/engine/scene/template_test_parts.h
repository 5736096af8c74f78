/*
 * Small components whose Described lists say which fields a template can set, with defaults that
 * let a test see what was left alone. Panel refers to a Press and that to a Label, so one screen
 * can check a chain of references.
 */
#pragma once
// Components with every kind of field, for tests, benchmarks and fuzzing.
#include <map>

#include "engine/base/color.h"
#include "engine/scene/template.h"

namespace engine::example {

enum class Side { Left, Right };

struct Label : Component {
  std::string text;
  Color color;
  float size = 12;
  using Described = Fields<&Label::text, &Label::color, &Label::size>;
};

struct Press : Component {
  Ref<Label> _label;
  using Described = Fields<&Press::_label>;
};

// Extends brings in the fields of Press, so a LoudPress element can set 'label' as well as
// 'volume'.
struct LoudPress : Press {
  int volume = 5;
  using Described = Extends<Press, &LoudPress::volume>;
};

struct Style {
  Vec2 Gap;
  Color Ink;
  using Described = Fields<&Style::Gap, &Style::Ink>;
};

struct Tab {
  std::string key;
  Ref<Node> page;
  // A tab holds tabs, so a search through its type comes back to itself and has to notice.
  std::vector<Tab> inner;
  using Described = Fields<&Tab::key, &Tab::page, &Tab::inner>;
};

class Panel : public Component {
 public:
  Ref<Press> _startButton;
  OptionalRef<Label> _hint;
  std::vector<Ref<Node>> _rows;
  std::vector<Tab> tabs;
  Tab firstTab;
  Style style{{3, 4}, White};
  std::map<Side, int> _widths;
  // Three by default, so a list of two read from a template shows whether the old items went.
  std::vector<std::string> names{"by default", "and more", "of it"};
  std::vector<Vec2> points;
  std::array<int, 2> range{};
  std::optional<bool> isWide;
  DateTime since;
  TemplateRef rowTemplate;

  // Not in Described, so no template can set it.
  bool HadItsReferences = false;
  void OnCreate() override { HadItsReferences = _startButton && _startButton->_label; }

  using Described =
      Fields<&Panel::_startButton, &Panel::_hint, &Panel::_rows, &Panel::tabs, &Panel::firstTab,
             &Panel::style, &Panel::_widths, &Panel::names, &Panel::points, &Panel::range,
             &Panel::isWide, &Panel::since, &Panel::rowTemplate>;
};

// Registration runs at start-up, and once for the program however many files include this, since
// the variable is inline. The chain stops at the first that returns false.
inline const bool Known = RegisterComponent<Label>() && RegisterComponent<Press>() &&
                          RegisterComponent<LoudPress>() && RegisterComponent<Panel>();

// A button as a screen would have many of.
inline constexpr std::string_view ButtonText = R"(
<node id="_button" size="300 56">
  <Press/>
  <node fill="8"><node id="_label" fill=""><Label text="Press me"/></node></node>
</node>)";

}  // namespace engine::example
