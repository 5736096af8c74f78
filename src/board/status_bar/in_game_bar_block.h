#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/text.h"

namespace board {

// One value of the status bar, with a caption that says what it is.
class InGameBarBlock : public engine::Component {
 public:
  engine::Text& Caption() const { return *_caption; }
  engine::Text& Value() const { return *_value; }

 private:
  engine::Ref<engine::Text> _caption, _value;

 public:
  using Described = engine::Fields<&InGameBarBlock::_caption, &InGameBarBlock::_value>;
};
inline const bool InGameBarBlockKnown = engine::Know<InGameBarBlock>();

}  // namespace board
