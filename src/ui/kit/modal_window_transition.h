#pragma once
#include "engine/draw/clip_area.h"
#include "engine/scene/template_component.h"
#include "ui/kit/window_motion.h"

namespace ui {

// New: a sheet comes over what is there, or goes. Change: its content makes way for another one.
enum class ModalOpenType { New, Change };

// Sheets rise from the lower edge and sink again; one that is covered by another steps back a
// little. What follows in the same sheet comes from the side:
//
//   _manager->Open<OptionsWindow>(std::make_shared<ui::ModalWindowTransition>(Forward, New), true);
//   _manager->Open<SettingsWindow>(std::make_shared<ui::ModalWindowTransition>(Forward, Change));
//   _manager->Back(std::make_shared<ui::ModalWindowTransition>(Back, Change));
class ModalWindowTransition : public IWindowTransition {
 public:
  ModalWindowTransition(LumoTransitionType type, ModalOpenType openType)
      : _type(type), _openType(openType) {}
  void Transition(engine::Node* oldWindow, engine::Node* newWindow, Action onComplete) override;

 private:
  const LumoTransitionType _type;
  const ModalOpenType _openType;
};

// Stands on the root of a sheet. The template "kit/modal" has all that it needs:
//
//   <use template="kit/modal"><OptionsWindow/><set id="_content"> ... </set></use>
class ModalWindowBehaviour : public engine::Component {
 public:
  engine::Node& Content() const { return *_contentRect; }
  engine::Graphic& Background() const { return *_background; }
  engine::Graphic& ContentBlackout() const { return *_modalContentBlackout; }

  void SetBackground(bool isShown) { _background->Owner().SetActive(isShown); }
  // Content that goes to the side is seen only within the sheet.
  void SetMask(bool isOn) { _mask->SetEnabled(isOn); }
  // Makes room for another sheet on top, or comes back from there.
  void StepBack(LumoTransitionType type);

  void OnDisable() override;

 private:
  engine::Ref<engine::Node> _contentRect;
  engine::Ref<engine::Graphic> _modalContentBlackout;  // while the content is replaced
  engine::Ref<engine::Graphic> _modalFullBlackout;     // as long as another sheet lies on top
  engine::Ref<engine::Graphic> _background;            // over the windows beneath
  engine::Ref<engine::ClipArea> _mask;

 public:
  using Described =
      engine::Fields<&ModalWindowBehaviour::_contentRect,
                     &ModalWindowBehaviour::_modalContentBlackout,
                     &ModalWindowBehaviour::_modalFullBlackout, &ModalWindowBehaviour::_background,
                     &ModalWindowBehaviour::_mask>;
};
inline const bool ModalWindowBehaviourKnown = engine::Know<ModalWindowBehaviour>();

}  // namespace ui
