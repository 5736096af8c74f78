/*
 * Fills and moves the layouts that end an event: a stitched ring for a loss, and a medal or
 * postcards for a full win. Show switches a layout on and hands the event's data to its OnShow.
 * For the wins PlayShow and PlayHide give a common frame of fades, into which each kind puts its
 * own PlayPicture. The picture is scaled to the window, so OnSizeChanged runs before the first
 * frame of the show as well as on later changes.
 */
#include "liveops/screens/popups/live_ops_finish_layouts.h"

#include <algorithm>

#include "liveops/events/live_ops_stage_based_event.h"

namespace liveops {

using engine::Ease;
using engine::Tween;

namespace {

constexpr float FinishFadeSeconds = 0.3f, FinishHideSeconds = 0.2f;

// The result points into the given vector, so callers keep that vector in a local for as long as
// they use it. Null when no award has this quality.
const QualityAward* FindAward(const std::vector<QualityAward>& awards, int quality) {
  const auto found = std::ranges::find(awards, quality, &QualityAward::Quality);
  return found == awards.end() ? nullptr : &*found;
}

}  // namespace

void LiveOpsFinishLayout::Show(const EventQueries& events) {
  Owner().SetActive(true);
  OnShow(events);
}

// Many stitches are thinner, and where there is no room for them the ring is closed.
void LiveOpsFinishLoseLayout::OnShow(const EventQueries& events) {
  constexpr int ThickStitches = 24, MostStitches = 48;
  constexpr float Width = 5.5f, Gap = 0.45f;
  const int all = std::max(events.GetTotalLevelsCount(), 1);
  const int solved = std::max(events.GetLevelsCount(LiveOpsLevelState::Complete), 0);
  const int count = std::min(all, MostStitches);
  // Up to 24 levels keep the full width; 30 levels give 0.8 and so a width of 4.4.
  const float thinner = std::min(1.0f, static_cast<float>(ThickStitches) / static_cast<float>(all));
  if (all > MostStitches)
    _ring->SetStroke(Width, 0);
  else
    _ring->SetStroke(Width * thinner, Gap);
  // Above 48 levels the solved part is scaled down: 30 of 60 become 24 of 48. The division rounds
  // down, so 59 of 60 give 47 and the ring does not close before the last level is solved.
  _ring->SetCount(solved * count / all, count);
  _iconImage->SetSprite(events.GetIcon(true));

  const LiveOpsBundleData* look = events.CurrentEventBundleData();
  _uiGradient->Owner().SetActive(look && look->UseCustomBack);
  const auto [top, bottom] = events.GetMainColors();
  _uiGradient->SetGradient({bottom, top});
}

// A full win --------------------------------------------------------------------------------------

Tween LiveOpsFinishWinLayout::PlayShow(ui::Action showLogic, ui::Action onComplete) {
  // Runs before PlayPicture is called below, so that what it switches on or moves is in place when
  // the tweens are built.
  showLogic();
  OnSizeChanged();
  _content->SetAlpha(0);
  _words->SetAlpha(0);
  return engine::Sequence(this)
      .Append(FadeTo(*_content, 1, FinishFadeSeconds))
      .Join(PlayPicture())
      .Append(FadeTo(*_words, 1, FinishFadeSeconds))
      .Unscaled()
      .Then(std::move(onComplete));
}

Tween LiveOpsFinishWinLayout::PlayHide(ui::Action hideLogic, ui::Action onComplete) {
  // The logic of hiding waits for the end of the fade, or the content would vanish at once.
  return FadeTo(*_content, 0, FinishHideSeconds)
      .Unscaled()
      .Then(std::move(hideLogic))
      .Then(std::move(onComplete));
}

void LiveOpsFinishWinLayout::OnSizeChanged() {
  const engine::Vec2 room = Owner().Size();
  const FinishPicturePlace& place = room.X > room.Y ? wide : narrow;
  // The smaller ratio wins, so the picture fits both ways. A room of 1200 by 600 for a window of
  // 1600 by 1200 gives 0.75 and 0.5, so scale and position are halved. Neither side of the window
  // may be 0.
  const float size = std::min(room.X / place.window.X, room.Y / place.window.Y);
  _picture->SetScale(place.scale * size);
  _picture->SetPosition(place.position * size);
}

void LiveOpsFinishMapWinLayout::OnShow(const EventQueries& events) {
  if (const auto best = events.GetBestAward()) _medalImage->SetSprite(best->Sprite);
}

Tween LiveOpsFinishMapWinLayout::PlayPicture() {
  constexpr float SunSeconds = 0.8f, SunWay = 120;
  constexpr float ThreadDelay = 0.2f, ThreadSeconds = 0.6f;
  constexpr float MedalSeconds = 0.45f, MedalScale = 0.86f;
  _thread->SetPart(0);
  _medal->SetAlpha(0);
  engine::Node& medal = _medal->Owner();
  // The sun ends where it stands now and starts 120 units below that.
  const float sun = _sun->Owner().Position().Y;
  // The thread starts at 0.2 and takes 0.6 seconds, so it arrives at 0.8 together with the sun.
  // The medal is appended after both and ends at 1.25.
  return engine::Sequence(this)
      .Append(MoveYTo(_sun->Owner(), sun, SunSeconds).From(sun - SunWay).Ease(Ease::OutCubic))
      .Join(FadeTo(*_sun, 1, SunSeconds).From(0.0f))
      .Insert(ThreadDelay, Tween::Value(this, 0, 1, ThreadSeconds,
                                        [this](float part) { _thread->SetPart(part); })
                               .Ease(Ease::OutSine))
      .Append(ScaleTo(medal, 1, MedalSeconds).From({MedalScale, MedalScale}).Ease(Ease::OutBack))
      .Join(FadeTo(*_medal, 1, MedalSeconds));
}

// Postcards ---------------------------------------------------------------------------------------

// Beside the words there is less room for what flies out.
void LiveOpsFinishCardsLayout::OnSizeChanged() {
  LiveOpsFinishWinLayout::OnSizeChanged();
  _rays->Owner().SetScale(Owner().Size().X > Owner().Size().Y ? 0.9f : 1.12f);
}

Tween LiveOpsFinishCardsLayout::PlayPicture() {
  constexpr float FallSeconds = 0.3f, FallScale = 1.15f, Apart = 0.12f;
  constexpr float RaysSeconds = 1;
  _rays->SetPart(0);
  engine::Sequence sequence(this);
  sequence.Insert(0, Tween::Value(this, 0, 1, RaysSeconds, [this](float part) {
                       _rays->SetPart(part);
                     }).Ease(Ease::OutCubic));
  // The first card falls when the content has faded in, and each further one 0.12 seconds later,
  // while the one before is still falling: the third runs from 0.54 to 0.84. Skipped cards leave
  // no pause, as start moves on only for those that play.
  float start = FinishFadeSeconds;
  for (const AwardView* card : Owner().GetAllInChildren<AwardView>()) {
    engine::Node& node = card->Owner();
    auto* group = node.Get<engine::CanvasGroup>();
    if (!node.IsActive() || !group) continue;
    group->SetAlpha(0);
    sequence.Insert(start, FadeTo(*group, 1, FallSeconds));
    sequence.Insert(
        start, ScaleTo(node, 1, FallSeconds).From({FallScale, FallScale}).Ease(Ease::OutCubic));
    start += Apart;
  }
  return sequence;
}

void LiveOpsFinishPostcardsWinLayout::OnCreate() {
  // Kept before OnShow moves the cards, since it works out every later position from these.
  for (const auto& postcard : _postcards) _places.push_back(postcard->Owner().Position());
}

// A third one lies in the middle below, two side by side.
void LiveOpsFinishPostcardsWinLayout::OnShow(const EventQueries& events) {
  const std::vector<QualityAward> awards = events.GetCustomAwards();
  const std::size_t count = awards.size();
  for (std::size_t i = 0; i < _postcards.size(); ++i) {
    // True for the last card of an odd count. Of three, index 2 goes to the middle in X and keeps
    // its Y; a single one has both at 0. Two keep their X and share the middle row.
    const bool isAlone = i + 1 == count && i % 2 == 0;
    _postcards[i]->Show(FindAward(awards, static_cast<int>(i) + 1));
    _postcards[i]->Owner().SetPosition({isAlone ? 0 : _places[i].X, count > 2 ? _places[i].Y : 0});
  }
}

// The layouts are listed from the largest to the smallest: the last one that holds them all is it.
void LiveOpsFinishMultiLayoutWinLayout::OnShow(const EventQueries& events) {
  const LiveOpsEvent* event = events.CurrentEvent();
  if (!event) return;
  std::vector<LiveOpsSequenceReward> rewards = event->Implementation().GetRewards();
  std::erase_if(rewards,
                [](const LiveOpsSequenceReward& reward) { return reward.type != "award"; });
  std::ranges::stable_sort(rewards, {}, &LiveOpsSequenceReward::value);
  const int count = static_cast<int>(rewards.size());

  const XAwardLayout* chosen = nullptr;
  for (const auto& layout : _layouts) {
    layout->Owner().SetActive(false);
    const bool fits = layout->MaxCards >= count;
    // A layout that fits replaces a larger one, and one that does not fit replaces only a smaller
    // one. For 5 awards the sizes 9, 6, 4 lead to 6, and for 10 awards to 9. The order of the list
    // matters: once a layout that is too small is chosen, a larger one that fits does not replace
    // it.
    if (!chosen ||
        (fits ? chosen->MaxCards > layout->MaxCards : chosen->MaxCards < layout->MaxCards))
      chosen = layout.Get();
  }
  if (!chosen) return;
  chosen->Owner().SetActive(true);
  const std::vector<QualityAward> awards = events.GetCustomAwards();
  // Filled from the back, so the highest value takes the last view. Three awards in four views
  // leave the first view with null; five in four leave out the lowest.
  auto reward = rewards.rbegin();
  for (auto view = chosen->_awardViews.rbegin(); view != chosen->_awardViews.rend(); ++view)
    (*view)->Show(reward == rewards.rend() ? nullptr : FindAward(awards, (reward++)->value));
}

}  // namespace liveops
