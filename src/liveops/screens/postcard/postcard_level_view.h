/*
 * Declares the view that stands for one level on a postcard, and the scales, times and colours it
 * is drawn with. The postcard makes one from a template for each level while it is open, sets its
 * anchors, then calls Initialize with the level, itself and a click handler. From then on Select
 * marks or unmarks it as the chosen one, and LiftOff hands back a tween which the postcard puts
 * into a sequence of its own.
 */
#pragma once
#include <functional>

#include "engine/ui/components.h"
#include "liveops/screens/live_ops_event_screen_generic.h"
#include "liveops/screens/radial_progress_bar.h"

namespace liveops {

struct PostcardLevelViewDifficultySetting {
  int Difficulty = 0;
  engine::Paint BackgroundColor, MainColor, SeamColor, ProgressBackgroundColor;

  using Described = engine::Fields<&PostcardLevelViewDifficultySetting::Difficulty,
                                   &PostcardLevelViewDifficultySetting::BackgroundColor,
                                   &PostcardLevelViewDifficultySetting::MainColor,
                                   &PostcardLevelViewDifficultySetting::SeamColor,
                                   &PostcardLevelViewDifficultySetting::ProgressBackgroundColor>;
};

struct PostcardLevelViewSettings {
  float IconUnlockedScale = 1;
  float IconInProgressScale = 0.7f;
  float IconSelectedScale = 1;  // of one of these
  float SelectedAnimationScale = 0.94f;
  // There and back takes 2.8 seconds with this default.
  float SelectedAnimationDuration = 1.4f;  // each way
  int SelectedItemDifficult = 0;           // its colours are those of the chosen patch
  // Empty by default: the struct brings no colours of its own.
  std::vector<PostcardLevelViewDifficultySetting> Difficulties;

  using Described = engine::Fields<&PostcardLevelViewSettings::IconUnlockedScale,
                                   &PostcardLevelViewSettings::IconInProgressScale,
                                   &PostcardLevelViewSettings::IconSelectedScale,
                                   &PostcardLevelViewSettings::SelectedAnimationScale,
                                   &PostcardLevelViewSettings::SelectedAnimationDuration,
                                   &PostcardLevelViewSettings::SelectedItemDifficult,
                                   &PostcardLevelViewSettings::Difficulties>;
};

// A level as a patch on a postcard. It goes when the level is solved.
class PostcardLevelView : public LiveOpsLevelViewBase {
 public:
  // The handler gets the view and not just the level, because the screen keeps the view as its
  // selection and reads Level from it when it plays.
  void Initialize(const LiveOpsLevel& level, LiveOpsStageViewBase& parent,
                  std::function<void(PostcardLevelView&)> onLevelClick);
  void Select(bool isSelected) override;
  // One that is solved is still there, and goes now.
  engine::Tween LiftOff();

  // Anchors are fractions of the postcard, so the size comes from the layout. Content drawn for 80
  // units needs a factor of 1.5 on a patch of 120.
  void OnSizeChanged() override;

 private:
  void SetViewSettings(int difficulty);
  float RestingScale() const;

  engine::Ref<engine::Node> _levelAllObject;  // drawn for a patch of 80 units
  engine::Ref<engine::CanvasGroup> _canvasGroup;
  engine::Ref<engine::Box> _backgroundImage, _seam;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Button> _button;
  engine::Ref<RadialProgressBar> _progressBar, _progressBackground;
  PostcardLevelViewSettings _viewSettings;
  float seamWidth = 1.5f;

  // A member because the movement outlives the call that starts it. It is left out of Described,
  // being state and not data of the template.
  engine::Tween _selection;

 public:
  using Described =
      engine::Extends<LiveOpsLevelViewBase, &PostcardLevelView::_levelAllObject,
                      &PostcardLevelView::_canvasGroup, &PostcardLevelView::_backgroundImage,
                      &PostcardLevelView::_seam, &PostcardLevelView::_icon,
                      &PostcardLevelView::_button, &PostcardLevelView::_progressBar,
                      &PostcardLevelView::_progressBackground, &PostcardLevelView::_viewSettings,
                      &PostcardLevelView::seamWidth>;
};
inline const bool PostcardLevelViewKnown = engine::Know<PostcardLevelView>();

}  // namespace liveops
