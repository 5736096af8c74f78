#pragma once
#include <functional>

#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"

namespace ui {

// A speech bubble over the board. It fades in, may go by itself after a while, and closes with a
// tap.
//
//   <node active="false"><CanvasGroup/><BasePopupView duration="3"/>
//     <node id="_contentTransform"><Box/><node id="_text">...</node></node>
//     <node id="_arrowDir">...</node>
//   </node>
class BasePopupView : public engine::Component {
 public:
  using Action = std::function<void()>;

  // Puts the bubble at a point of the world. One that has an arrow does not go left or right: its
  // arrow does, and points there.
  void SetPosition(engine::Vec2 position);
  // Many a bubble has its text from the template, and ignores this.
  void UpdateText(const std::string& text);

  // `onShown` comes when it is all there; only for those that go by themselves.
  // `debugShow` puts it there at once, and for as long as it is looked at.
  void Show(Action onShown, bool debugShow = false);
  void Close();
  engine::Event<> Closed;  // however that came

  void OnCreate() override;

 private:
  void OnTouched(const std::string& key);
  engine::Tween FadeTo(float alpha);
  void Wait();

  engine::Ref<engine::Node> _contentTransform;
  engine::Ref<engine::Text> _text;
  engine::OptionalRef<engine::Node> _arrowDir;
  engine::OptionalRef<engine::Button> _closeButton;
  float duration = 3;  // seconds until it goes by itself
  bool _autoHide = true;
  bool _posByArrow = false;  // the bubble goes with its arrow
  bool _updateTextValue = false;
  bool _closesWithTouch = false;  // with any, also of a key, which does what it always does

  float _restingY = 0;
  engine::Tween _tween;

 public:
  using Described = engine::Fields<&BasePopupView::_contentTransform, &BasePopupView::_text,
                                   &BasePopupView::_arrowDir, &BasePopupView::_closeButton,
                                   &BasePopupView::duration, &BasePopupView::_autoHide,
                                   &BasePopupView::_posByArrow, &BasePopupView::_updateTextValue,
                                   &BasePopupView::_closesWithTouch>;
};
inline const bool BasePopupViewKnown = engine::Know<BasePopupView>();

}  // namespace ui
