/*
 * Builds a postcard from the levels of its stage and animates what was solved since it was last
 * seen. Initialize settles the state first, as the caption and the patches depend on it, and puts
 * patches solved just now into _solvedNow. The binding is sewn without these, so that ShowSolved
 * can lift them off and sew the rest in one movement. StartWinAnimation comes after that, for a
 * postcard that is whole.
 */
#include "liveops/screens/postcard/postcard_stage_view.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "liveops/events/live_ops_controller.h"
#include "liveops/events/live_ops_stage_based_event.h"
#include "liveops/screens/postcard/patch_marks.h"

namespace liveops {

using engine::Ease;
using engine::Tween;

PostcardLevelView* PostcardStageView::Initialize(
    const LiveOpsEvent& event, int stage, bool isLevelChosen,
    const std::vector<std::string>& solvedNow,
    const std::function<void(PostcardLevelView&)>& onLevelClick) {
  Stage = stage;
  _levels = event.Implementation().GetLevels(stage);
  const int current = event.Progress().EventStage, all = static_cast<int>(_levels.size());
  // At stage 1 of three, postcard 0 is not open and counts as complete, 1 is open, and 2 is locked
  // once 1 has offered a level. Where the current stage has none left to play, the next one opens
  // instead.
  const bool isOpen = stage == current || (stage > current && !isLevelChosen);
  _state = isOpen                  ? StageState::Playing
           : SolvedLevels() == all ? StageState::Complete
                                   : StageState::Locked;

  const bool isLocked = _state == StageState::Locked;
  cardLockedObject->SetActive(isLocked);
  cardUnlockedObject->SetActive(!isLocked);
  ShowName(*_title, *levelsCount);
  levelImage->SetSprite(core::Service<LiveOpsController>().GetCustomAward(stage + 1));
  // The name and picture are set by now, as the marks use them for locked postcards too. Patches
  // and seam are not needed.
  if (isLocked) return nullptr;

  const int columns = PatchMarks::ColumnsFor(_levels.size());
  const float cell = 1 / static_cast<float>(columns);
  PostcardLevelView* first = nullptr;
  for (int i = 0; i < all; ++i) {
    auto& view = _postcardLevelViewTemplate.Make<PostcardLevelView>(_patches.Get());
    const auto left = static_cast<float>(i % columns), top = static_cast<float>(i / columns);
    // Anchors count from the bottom but levels from the top, so rows are turned over. With 2
    // columns, level 1 (counted from 0) spans (0.5, 0.5) to (1, 1), the upper right quarter.
    view.Owner().SetAnchors({left * cell, 1 - (top + 1) * cell},
                            {(left + 1) * cell, 1 - top * cell});
    const LiveOpsLevel& level = _levels[std::size_t(i)];
    view.Initialize(level, *this, onLevelClick);
    if (level.State != LiveOpsLevelState::Complete) {
      if (!first) first = &view;
    } else if (std::ranges::find(solvedNow, level.LevelId) != solvedNow.end()) {
      // After Initialize, so that a solved patch is seen until ShowSolved lifts it.
      view.Owner().SetActive(true);
      _solvedNow.emplace_back(&view);
    }
  }
  // With 2 of 4 solved, one of them just now, the binding starts at 0.25 and ShowSolved takes it
  // to 0.5.
  Sew(SolvedLevels() - static_cast<int>(_solvedNow.size()));
  return first;
}

void PostcardStageView::ShowName(engine::Text& title, engine::Text& count) const {
  const int all = static_cast<int>(_levels.size());
  title.SetKey("liveops_postcard_name_" + std::to_string(Stage + 1));
  if (_state == StageState::Locked)
    count.SetKey("liveops_patches", all);
  else
    count.SetKey("liveops_postcard_progress", SolvedLevels(), all);
}

// The binding as far as that, and a cage around what is seen of the picture. A whole one has none.
void PostcardStageView::Sew(int solved) {
  const int all = static_cast<int>(_levels.size());
  _binding->SetEdgePart(static_cast<float>(solved) / static_cast<float>(std::max(all, 1)));
  std::vector<bool> open;
  // The cage already counts patches solved just now, whatever the argument says: it is there when
  // they lift. A whole postcard hands over an empty list.
  if (SolvedLevels() < all)
    for (const LiveOpsLevel& level : _levels)
      open.push_back(level.State == LiveOpsLevelState::Complete);
  _seam->SetOpen(PatchMarks::ColumnsFor(_levels.size()), std::move(open));
}

Tween PostcardStageView::ShowSolved() {
  constexpr float SewingSeconds = 0.6f;
  engine::Sequence sequence(this);
  // The exchange empties the member, so IsSolvedNow turns false and no patch is lifted twice. All
  // go at time 0, together with the sewing.
  for (const auto& view : std::exchange(_solvedNow, {})) sequence.Insert(0, view->LiftOff());
  const float part = static_cast<float>(SolvedLevels()) / static_cast<float>(_levels.size());
  return sequence.Insert(0, Tween::Value(
                                this, [this] { return _binding->EdgePart(); }, part, SewingSeconds,
                                [this](float sewn) { _binding->SetEdgePart(sewn); })
                                .Ease(Ease::OutSine));
}

Tween PostcardStageView::StartWinAnimation() {
  constexpr float Small = 0.4f, ShrinkSeconds = 0.33f, GrowSeconds = 0.5f;
  engine::Node& card = *cardUnlockedObject;
  engine::Node& rays = _rays->Owner();
  // Read before anything moves. The rays grow to 2.5 times this, the same factor by which the card
  // comes back from 0.4 to 1.
  const float size = rays.Scale().X;
  rays.SetActive(true);
  _rays->SetPart(0);
  const auto fly = [this](float part) { _rays->SetPart(part); };
  // Append starts a step and Join runs beside it: 0.33 seconds of shrinking while the rays shoot
  // out, then 0.5 of growing while they fade. Unscaled keeps it going when game time is slowed or
  // halted.
  return engine::Sequence(this)
      .Append(ScaleTo(card, Small, ShrinkSeconds).Unscaled())
      .Join(Tween::Value(this, 0, 1, ShrinkSeconds, fly).Ease(Ease::OutCubic).Unscaled())
      .Append(ScaleTo(card, 1, GrowSeconds).Ease(Ease::OutBack).Unscaled())
      .Join(ScaleTo(rays, size / Small, GrowSeconds).Ease(Ease::OutCubic).Unscaled())
      .Join(FadeTo(*_rays, 0, GrowSeconds).Ease(Ease::InQuad).Unscaled())
      .Call([&rays] { rays.SetActive(false); });
}

}  // namespace liveops
