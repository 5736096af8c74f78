#pragma once
#include "engine/ui/components.h"
#include "liveops/screens/award_view.h"
#include "ui/controls/stitch_rays.h"
#include "ui/controls/stitch_ring.h"
#include "ui/controls/thread.h"
#include "ui/windows/window_root.h"

namespace liveops {

// What is seen when an event has ended. It moves by itself, or by an animation beside it.
class LiveOpsFinishLayout : public engine::Component {
 public:
  void Show(const EventQueries& events);
  void Hide() { Owner().SetActive(false); }
  engine::Button& ActiveButton() const { return *_activeButton; }

 protected:
  virtual void OnShow(const EventQueries& events) = 0;

 private:
  engine::Ref<engine::Button> _activeButton;

 public:
  using Described = engine::Fields<&LiveOpsFinishLayout::_activeButton>;
};

// The time was over before all was solved: a ring with a stitch for each level.
class LiveOpsFinishLoseLayout : public LiveOpsFinishLayout {
  void OnShow(const EventQueries& events) override;

  engine::Ref<engine::Box> _uiGradient;  // the event's own colours, where it wants them there
  engine::Ref<ui::StitchRing> _ring;
  engine::Ref<engine::Image> _iconImage;

 public:
  using Described = engine::Extends<LiveOpsFinishLayout, &LiveOpsFinishLoseLayout::_uiGradient,
                                    &LiveOpsFinishLoseLayout::_ring,
                                    &LiveOpsFinishLoseLayout::_iconImage>;
};
inline const bool LiveOpsFinishLoseLayoutKnown = engine::Know<LiveOpsFinishLoseLayout>();

// Where the picture of a full win stands in a window of that size. It grows and shrinks with the
// window.
struct FinishPicturePlace {
  engine::Vec2 window{1, 1};
  float scale = 1;
  engine::Vec2 position;

  using Described = engine::Fields<&FinishPicturePlace::window, &FinishPicturePlace::scale,
                                   &FinishPicturePlace::position>;
};

// Base of those that fill the screen after a full win.
class LiveOpsFinishWinLayout : public LiveOpsFinishLayout,
                               public ui::IShowAnimation,
                               public ui::IHideAnimation {
 public:
  engine::Tween PlayShow(ui::Action showLogic, ui::Action onComplete) override;
  engine::Tween PlayHide(ui::Action hideLogic, ui::Action onComplete) override;
  void OnSizeChanged() override;

 protected:
  virtual engine::Tween PlayPicture() = 0;  // between the ground and the words

 private:
  engine::Ref<engine::CanvasGroup> _content, _words;
  engine::Ref<engine::Node> _picture;
  FinishPicturePlace wide, narrow;

 public:
  using Described =
      engine::Extends<LiveOpsFinishLayout, &LiveOpsFinishWinLayout::_content,
                      &LiveOpsFinishWinLayout::_words, &LiveOpsFinishWinLayout::_picture,
                      &LiveOpsFinishWinLayout::wide, &LiveOpsFinishWinLayout::narrow>;
};

// The thread reaches the best medal, and the sun rises behind it.
class LiveOpsFinishMapWinLayout : public LiveOpsFinishWinLayout {
  void OnShow(const EventQueries& events) override;
  engine::Tween PlayPicture() override;

  engine::Ref<engine::Image> _medalImage;
  engine::Ref<engine::CanvasGroup> _medal, _sun;
  engine::Ref<ui::Thread> _thread;

 public:
  using Described =
      engine::Extends<LiveOpsFinishWinLayout, &LiveOpsFinishMapWinLayout::_medalImage,
                      &LiveOpsFinishMapWinLayout::_medal, &LiveOpsFinishMapWinLayout::_sun,
                      &LiveOpsFinishMapWinLayout::_thread>;
};
inline const bool LiveOpsFinishMapWinLayoutKnown = engine::Know<LiveOpsFinishMapWinLayout>();

// Base of those that let postcards fall on one another.
class LiveOpsFinishCardsLayout : public LiveOpsFinishWinLayout {
 public:
  void OnSizeChanged() override;

 private:
  engine::Tween PlayPicture() override;

  engine::Ref<ui::StitchRays> _rays;

 public:
  using Described = engine::Extends<LiveOpsFinishWinLayout, &LiveOpsFinishCardsLayout::_rays>;
};

// All postcards of an event, in the places that four of them have.
class LiveOpsFinishPostcardsWinLayout : public LiveOpsFinishCardsLayout {
  void OnCreate() override;
  void OnShow(const EventQueries& events) override;

  std::vector<engine::Ref<AwardView>> _postcards;
  std::vector<engine::Vec2> _places;

 public:
  using Described =
      engine::Extends<LiveOpsFinishCardsLayout, &LiveOpsFinishPostcardsWinLayout::_postcards>;
};
inline const bool LiveOpsFinishPostcardsWinLayoutKnown =
    engine::Know<LiveOpsFinishPostcardsWinLayout>();

// Places for so many awards at most.
class XAwardLayout : public engine::Component {
 public:
  int MaxCards = 0;
  std::vector<engine::Ref<AwardView>> _awardViews;

  using Described = engine::Fields<&XAwardLayout::MaxCards, &XAwardLayout::_awardViews>;
};
inline const bool XAwardLayoutKnown = engine::Know<XAwardLayout>();

// The awards that an event has, in the one of several layouts that suits them best. Where there are
// more than fit, the best ones are seen.
class LiveOpsFinishMultiLayoutWinLayout : public LiveOpsFinishCardsLayout {
  void OnShow(const EventQueries& events) override;

  std::vector<engine::Ref<XAwardLayout>> _layouts;

 public:
  using Described =
      engine::Extends<LiveOpsFinishCardsLayout, &LiveOpsFinishMultiLayoutWinLayout::_layouts>;
};
inline const bool LiveOpsFinishMultiLayoutWinLayoutKnown =
    engine::Know<LiveOpsFinishMultiLayoutWinLayout>();

}  // namespace liveops
