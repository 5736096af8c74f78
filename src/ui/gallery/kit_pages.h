/*
 * Declares three gallery pages that share one base and receive the windows manager through OnInit.
 * Their references are listed in Described, by which the engine knows the fields, and OnInit
 * relies on them being filled. Each page is also made known to the engine by a constant below its
 * class.
 */
#pragma once
#include "ui/controls/lumo_button_with_image.h"
#include "ui/gallery/banner_example.h"
#include "ui/kit/abstract_window_content.h"
#include "ui/kit/progress_bar_animation.h"
#include "ui/kit/segmented_controls.h"
#include "ui/kit/toast_controller.h"
#include "ui/layout/raw_image_utils.h"
#include "ui/windows/i_windows_manager.h"

namespace ui::gallery {

// A page of the window, which opens others with its manager.
using KitPage = AbstractWindowContent<IWindowsManager*>;

// Rings, segmented controls, tools.
class KitControls : public KitPage {
 public:
  // The manager has no name here because this page opens no windows.
  void OnInit(IWindowsManager*) override;

 private:
  engine::Ref<RoundedProgressBar> _share;
  engine::Ref<ProgressBarAnimation> _counter;
  // Five separate controls; each handles its own clicks in the same way.
  engine::Ref<SegmentedControls> _days, _periods, _awards, _filter, _seasons;
  engine::Ref<engine::Button> _pictureButton;
  engine::Ref<RawImageUtils> _pictured;

 public:
  using Described =
      engine::Fields<&KitControls::_share, &KitControls::_counter, &KitControls::_days,
                     &KitControls::_periods, &KitControls::_awards, &KitControls::_filter,
                     &KitControls::_seasons, &KitControls::_pictureButton, &KitControls::_pictured>;
};
// Know runs when this constant is initialised. It is inline, so several sources can include the
// header and still share one constant.
inline const bool KitControlsKnown = engine::Know<KitControls>();

// What the game says by itself, and the rows of the difficulty sheet.
class KitMessages : public KitPage {
 public:
  void OnInit(IWindowsManager* manager) override;

 private:
  // A question gets two buttons, a plain alert one.
  void ShowAlert(bool isQuestion);

  // Null until OnInit, which sets it before any click handler is added. It isn't in Described, as
  // it comes from code.
  IWindowsManager* _manager = nullptr;
  engine::Ref<ToastController> _toast;
  engine::Ref<BannerExample> _banner;
  engine::Ref<engine::Button> _bannerButton, _toastButton, _alertButton, _questionButton;
  // Rows of one type, which OnInit puts into different states.
  engine::Ref<LumoButtonWithImage> _medium, _hard, _expert;

 public:
  using Described =
      engine::Fields<&KitMessages::_toast, &KitMessages::_banner, &KitMessages::_bannerButton,
                     &KitMessages::_toastButton, &KitMessages::_alertButton,
                     &KitMessages::_questionButton, &KitMessages::_medium, &KitMessages::_hard,
                     &KitMessages::_expert>;
};
inline const bool KitMessagesKnown = engine::Know<KitMessages>();

// Windows that come and go in their own way.
class KitWindows : public KitPage {
 public:
  void OnInit(IWindowsManager* manager) override;

 private:
  // A new button needs three things: a reference here, an entry in Described and a handler in
  // OnInit.
  engine::Ref<engine::Button> _pushedButton, _risingButton, _modalButton, _pagesButton,
      _loadingButton;

 public:
  using Described = engine::Fields<&KitWindows::_pushedButton, &KitWindows::_risingButton,
                                   &KitWindows::_modalButton, &KitWindows::_pagesButton,
                                   &KitWindows::_loadingButton>;
};
inline const bool KitWindowsKnown = engine::Know<KitWindows>();

}  // namespace ui::gallery
