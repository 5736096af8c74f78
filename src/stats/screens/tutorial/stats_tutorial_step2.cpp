/*
 * Plays a short scene in which a finger presses two marks, and the parts that belong to each grow.
 * OnCreate() must note the sizes before Reset() first sets the heights to 0, as they can't be read
 * from the parts later. Play() resets everything and then builds one sequence out of two calls to
 * Press().
 */
#include "stats/screens/tutorial/stats_tutorial_step2.h"

namespace stats {

namespace {

constexpr float Duration = 0.3f;

engine::Tween Eased(engine::Tween tween) { return tween.Ease(engine::Ease::InOutCubic); }

}  // namespace

void StatsTutorialStep2::OnCreate() {
  for (const Parts* parts : {&_firstParts, &_secondParts})
    for (const auto& part : *parts) _sizes[part.Get()] = part->SizeDelta();
}

void StatsTutorialStep2::Reset() {
  // A sequence that still ran would go on changing what is reset below.
  engine::KillAll(this);
  for (const auto& group : {_finger, _firstMark, _secondMark}) group->SetAlpha(0);
  for (const auto& [part, size] : _sizes) {
    part->SetSizeDelta({size.X, 0});
    part->SetActive(false);  // not even a line
  }
}

void StatsTutorialStep2::Press(engine::Sequence& play, engine::CanvasGroup& mark,
                               const Parts& parts) {
  constexpr float Pressed = 0.875f;
  const float x = mark.Owner().Parent()->Position().X;
  play.Append(Eased(MoveXTo(_finger->Owner(), x, Duration)))
      .Join(Eased(FadeTo(*_finger, 1, Duration)))
      .Append(Eased(ScaleTo(_finger->Owner(), Pressed, Duration)))
      .Join(Eased(FadeTo(mark, 1, Duration)));
  // These join the fade of the mark, so the columns grow while the finger is down. Each is
  // switched on only when its growth starts, as Reset() left it off.
  for (const auto& part : parts)
    play.Join(Eased(SizeTo(*part, _sizes[part.Get()], Duration)).OnStart([part] {
      part->SetActive(true);
    }));
  play.Append(Eased(ScaleTo(_finger->Owner(), 1, Duration)));
}

void StatsTutorialStep2::Play() {
  Reset();
  engine::Sequence play(this);
  // Every step takes 0.3 seconds: this wait, three steps for each press and the last fade make 8 ×
  // 0.3 = 2.4 seconds.
  play.Wait(Duration);
  Press(play, *_firstMark, _firstParts);
  Press(play, *_secondMark, _secondParts);
  play.Append(Eased(FadeTo(*_finger, 0, Duration))).Unscaled();
}

}  // namespace stats
