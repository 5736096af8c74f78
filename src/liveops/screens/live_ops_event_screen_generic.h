#pragma once
#include "liveops/screens/live_ops_event_screen.h"

namespace liveops {

// What a screen shows of a stage.
class LiveOpsStageViewBase : public engine::Component {
 public:
  int Stage = 0;

  using Described = engine::Fields<>;
};

// And of a level in it.
class LiveOpsLevelViewBase : public engine::Component {
 public:
  LiveOpsLevel Level;
  engine::Ref<LiveOpsStageViewBase> Parent;  // where its bubble stays

  virtual void Select(bool isSelected) = 0;

  using Described = engine::Fields<>;
};

// A screen on which the player chooses a level first, and plays it then.
class LiveOpsEventScreenGeneric : public LiveOpsEventScreen {
 protected:
  // Fills the screen. One that the player comes back to is as he left it.
  virtual void ShowStages() = 0;

  LiveOpsLevelViewBase* SelectedLevelView() const { return _selected.Get(); }
  void SetSelectedLevelView(LiveOpsLevelViewBase* view);  // null: none

  // What the views of levels call when they are tapped.
  void OnLevelClick(LiveOpsLevelViewBase& view);
  // For what lies around them.
  void HidePreview();

  // An override calls these too.
  void ShowLogic(ui::Action onComplete) override;
  void HideLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void OnUnsubscribe() override;

 private:
  void OnShow() final;

  engine::Ref<LiveOpsLevelViewBase> _selected;
  std::vector<engine::Ref<engine::Button>> _hidePreviewButtons;
  bool _wasVisible = false;  // something has been over it

 public:
  using Described =
      engine::Extends<LiveOpsEventScreen, &LiveOpsEventScreenGeneric::_hidePreviewButtons>;
};

}  // namespace liveops
