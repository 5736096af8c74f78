#pragma once
#include "liveops/events/live_ops_event.h"
#include "liveops/screens/postcard/patchwork_seam.h"
#include "liveops/screens/postcard/postcard_level_view.h"
#include "ui/controls/stitch_rays.h"

namespace liveops {

// A postcard under its patches, one for each level of a stage. The binding around them is sewn as
// far as the stage is solved.
class PostcardStageView : public LiveOpsStageViewBase {
 public:
  enum class StageState { Locked, Playing, Complete };

  // While a level is chosen already, only the stage that is being played is open. What was solved
  // just now still has its patches: ShowSolved takes them off. Answers the first patch that can be
  // played; null where there is none.
  PostcardLevelView* Initialize(const LiveOpsEvent& event, int stage, bool isLevelChosen,
                                const std::vector<std::string>& solvedNow,
                                const std::function<void(PostcardLevelView&)>& onLevelClick);

  StageState State() const { return _state; }
  const std::vector<LiveOpsLevel>& Levels() const { return _levels; }
  int SolvedLevels() const { return CountSolved(_levels); }
  const engine::Sprite& Picture() const { return levelImage->GetSprite(); }

  // What it is called, and how much of it is solved.
  void ShowName(engine::Text& title, engine::Text& count) const;
  // Below it, unless there is a card beside it that says so.
  void ShowCaption(bool isShown) { _caption->SetActive(isShown); }
  void SetSeam(const engine::Paint& paint) { _seam->SetPaint(paint); }

  bool IsSolvedNow() const { return !_solvedNow.empty(); }
  engine::Tween ShowSolved();
  engine::Tween StartWinAnimation();  // of a whole one

 private:
  void Sew(int solved);

  engine::Ref<engine::Node> cardLockedObject, cardUnlockedObject;
  engine::Ref<engine::Image> levelImage;
  engine::Ref<engine::Box> _binding;
  engine::Ref<PatchworkSeam> _seam;
  engine::Ref<engine::Node> _patches;
  engine::TemplateRef _postcardLevelViewTemplate;
  engine::Ref<engine::Node> _caption;
  engine::Ref<engine::Text> _title, levelsCount;
  engine::Ref<ui::StitchRays> _rays;

  std::vector<LiveOpsLevel> _levels;
  std::vector<engine::Ref<PostcardLevelView>> _solvedNow;
  StageState _state = StageState::Locked;

 public:
  using Described =
      engine::Extends<LiveOpsStageViewBase, &PostcardStageView::cardLockedObject,
                      &PostcardStageView::cardUnlockedObject, &PostcardStageView::levelImage,
                      &PostcardStageView::_binding, &PostcardStageView::_seam,
                      &PostcardStageView::_patches, &PostcardStageView::_postcardLevelViewTemplate,
                      &PostcardStageView::_caption, &PostcardStageView::_title,
                      &PostcardStageView::levelsCount, &PostcardStageView::_rays>;
};
inline const bool PostcardStageViewKnown = engine::Know<PostcardStageView>();

}  // namespace liveops
