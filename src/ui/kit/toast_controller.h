#pragma once
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/windows/window_transition.h"

namespace ui {

// What a toast says, in the player's language.
struct ToastControllerSettings {
  std::string TitleText, DescriptionText;
  Action OnClickEvent = {};  // of the cross

  // Other colours than those of the template, for modules that have their own.
  struct Colors {
    engine::Paint Background, BackgroundIcon, IconOffline;
    engine::Paint Title, Description;
    engine::Paint CloseButtonBackground, CloseButtonCrossIcon;
  };
  std::optional<Colors> OverrideColors = {};
};

// A card that slides in from above. Whoever has it says when it comes and when it goes:
//
//   <use template="kit/toast" id="_toast"/>
//
//   _toast->OnInit({title, text, [this] { _toast->PlayHide({}, true); }});
//   _toast->PlayShow({}, true);
//
// or only what it says, and it goes after a while or with its cross:
//
//   _toast->Tell("dc_toast_title", "dc_toast_description");
class ToastController : public engine::Component {
 public:
  void OnInit(ToastControllerSettings settings);
  // Also while it is seen.
  void OnLanguageChange(std::string_view title, std::string_view description);

  void Tell(const std::string& titleKey, const std::string& descriptionKey);
  void PlayShow(Action onComplete, bool needAnimation);
  void PlayHide(Action onComplete, bool needAnimation);

  void OnCreate() override;

 private:
  void ApplyColors(const ToastControllerSettings::Colors& colors);
  void Move(bool isIn, Action onComplete, bool needAnimation);

  engine::Ref<engine::Graphic> _background, _iconOfflineBackground, _iconOffline, _iconClose;
  engine::Ref<engine::Text> _title, _description;
  engine::Ref<engine::Button> _closeButton;
  engine::Ref<engine::CanvasGroup> _content;

  Action _onClickEvent;
  bool _isShown = false;
  engine::Tween _sequence, _timer;

 public:
  using Described =
      engine::Fields<&ToastController::_background, &ToastController::_iconOfflineBackground,
                     &ToastController::_iconOffline, &ToastController::_iconClose,
                     &ToastController::_title, &ToastController::_description,
                     &ToastController::_closeButton, &ToastController::_content>;
};
inline const bool ToastControllerKnown = engine::Know<ToastController>();

}  // namespace ui
