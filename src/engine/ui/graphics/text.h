#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/text_value.h"
#include "engine/draw/text/text_layout.h"
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/gradient_paint.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

// Writes a text into the rectangle of its node. Sizes that it tells are up to date at any time,
// also right after a change.
//
//   <Text text="New game" style="Headline" color="accent" align="Center"/>
//   <Text key="pause_title" style="Title1Bold"/>  in the player's language
//   <Text key="pause_level" values="3, 1200"/>    with values in it
//   <Text text="12:48" style="Value" size="20" maxSize="20" minSize="12" wrap="false"/>
//
// Tags change how a part is written: docs/screens.md lists them. In a node without width or height
// the text is aligned to a point, and does not wrap. In a mirrored node it stays readable: only
// left and right change places.
class Text : public Graphic {
 public:
  const std::string& GetText() const { return text; }
  void SetText(std::string_view value);
  // The text that the player's language has for a key, until SetText gives another one. Values fill
  // its places, written as the language does: SetKey(key, 3, 1200) is "3 of 1,200".
  template <std::convertible_to<TextValue>... Values>
  void SetKey(std::string_view value, const Values&... filling) {
    key = value;
    values = {TextValue(filling)...};
    ShowKey();
  }
  void SetHasTags(bool hasTags) { Change(tags, hasTags); }  // off for what players have typed

  // A named style; the fields below go over it.
  void SetStyle(std::string_view name);
  const std::string& StyleName() const { return style; }
  // Everything that a style says, at once.
  void SetStyle(const TextStyle& value);
  TextStyle GetStyle() const;
  void SetFont(const std::string& family) { Change(font, family); }
  void SetSize(float value) { Change(size, value); }
  void SetWeight(int value) { Change(weight, value); }
  void SetCharacterSpacing(float value) { Change(characterSpacing, value); }
  void SetLineSpacing(float value) { Change(lineSpacing, value); }
  // The largest size between these two that fits; none for both ends it.
  void SetAutoSize(float smallest, float largest);

  TextAlign Align() const { return align; }
  TextAnchor Anchor() const { return anchor; }
  void SetAlign(TextAlign value) { Change(align, value, Touches::Drawing); }
  void SetMargins(const Edges& value) { Change(margins, value); }
  bool Wraps() const { return wrap; }
  void SetWraps(bool value) { Change(wrap, value); }
  // About equally long ones: no single word stands on the last.
  void SetHasEvenLines(bool value) { Change(evenLines, value); }
  TextOverflow Overflow() const { return overflow; }
  void SetOverflow(TextOverflow value) { Change(overflow, value); }
  // Leaves characters as they stand, for texts that were put in order before.
  void SetVisualOrder(bool value) { Change(visualOrder, value); }
  bool IsInVisualOrder() const { return visualOrder; }
  void SetGradient(const GradientPaint& value) { Change(gradient, value, Touches::Drawing); }

  // What came of it.
  const std::vector<TextLayout::Line>& Lines() const { return Arranged().Lines(); }
  float FontSize() const { return Arranged().FontSize(); }
  Vec2 TextSize() const { return Arranged().Size(); }  // what the letters take of the rectangle
  // The link at a point, or nothing.
  std::optional<std::string> LinkAt(Vec2 worldPoint) const;

  // The size the node should have, margins included: on one line, or wrapped at a width it has.
  Vec2 PreferredSize(float width = 0) const;
  // The same for another text, written like this one.
  Vec2 PreferredSizeOf(std::string_view other, float width = 0) const;

  void OnCreate() override;
  void OnEnable() override { Relayout(); }
  void OnDisable() override { Relayout(); }
  void OnDraw(Painter& painter) override;
  Wish WidthWish() override;
  Wish HeightWish() override;

 private:
  enum class Touches { Drawing, Layout };
  template <class Value>
  void Change(Value& field, const std::type_identity_t<Value>& value,
              Touches touches = Touches::Layout);
  void Changed(Touches touches);
  void ShowKey();
  const TextLayout& Arranged(float density = 0) const;
  Rect Room() const;
  TextAlign SeenAlign() const;
  Vec2 TopLeft(const TextLayout& layout) const;
  Matrix Upright() const;
  void DrawGradient(Painter& painter, const TextLayout& layout, const Color& tint) const;

  std::string text;
  std::string key;
  std::vector<TextValue> values;  // what stands in the key's text
  bool tags = true;
  std::string style = "Body";
  // Instead of what the style says.
  std::string font;
  std::optional<float> size;
  std::optional<int> weight;
  std::optional<float> characterSpacing, lineSpacing;
  bool italic = false;

  TextAlign align = TextAlign::Left;
  TextAnchor anchor = TextAnchor::Middle;
  Edges margins;
  bool wrap = true;
  bool evenLines = false;
  TextOverflow overflow = TextOverflow::Overflow;
  float minSize = 0, maxSize = 0;
  bool rightToLeft = false;
  bool visualOrder = false;
  GradientPaint gradient;  // from the bottom to the top, instead of one colour; `color` tints it

  // The last arrangement, and what it was made for.
  mutable TextLayout _layout;
  mutable bool _isStale = true;
  mutable bool _isMirrored = false;
  mutable Vec2 _room;
  mutable float _density = 2;
  mutable int _styleVersion = 0;
  // The sizes that the layout asked for last: on one line, and wrapped.
  struct Preferred {
    float Width = -1;
    Vec2 Size;
  };
  mutable std::array<Preferred, 2> _preferred;

 public:
  using Described =
      Extends<Graphic, &Text::text, &Text::key, &Text::values, &Text::tags, &Text::style,
              &Text::font, &Text::size, &Text::weight, &Text::characterSpacing, &Text::lineSpacing,
              &Text::italic, &Text::align, &Text::anchor, &Text::margins, &Text::wrap,
              &Text::overflow, &Text::minSize, &Text::maxSize, &Text::rightToLeft,
              &Text::visualOrder, &Text::gradient>;
};
inline const bool TextKnown = Know<Text>();

template <class Value>
void Text::Change(Value& field, const std::type_identity_t<Value>& value, Touches touches) {
  if (field == value) return;
  field = value;
  Changed(touches);
}

}  // namespace engine
