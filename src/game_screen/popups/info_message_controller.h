#pragma once
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"

namespace game_screen {

// Says beside a cell why it stays as it is. For boards of nine by nine cells.
class InfoMessageController : public engine::Component {
 public:
  // The cell's column and row, from the upper left. `isConst`: its number was given, not found;
  // `isClr`: the player wanted to clear it.
  void Show(int x, int y, bool isConst, bool isClr, engine::Node& cell);
  void Close();
  bool IsShown() const { return Owner().IsActiveSelf(); }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnKey(const engine::KeyPress& key);
  void Animate(engine::Vec2 start, engine::Vec2 middle, engine::Vec2 end);

  engine::Ref<engine::Node> _content;  // the point of the bubble that faces the cell
  engine::Ref<engine::Node> _arrow;    // from there to the cell; upright it points upwards
  engine::Ref<engine::Node> _bubble;
  engine::Ref<engine::Text> _text;
  engine::Ref<engine::Button> _closeButton;
  engine::Tween _tween;

 public:
  using Described = engine::Fields<&InfoMessageController::_content, &InfoMessageController::_arrow,
                                   &InfoMessageController::_bubble, &InfoMessageController::_text,
                                   &InfoMessageController::_closeButton>;
};
inline const bool InfoMessageControllerKnown = engine::Know<InfoMessageController>();

}  // namespace game_screen
