/*
 * Animates small faces by moving their parts. The base class records the pose of the direct
 * children and puts it back on request; each CreateEmotionTween reads the present pose and builds
 * its targets as offsets from it. RestoreInitialState therefore has to run before a new sequence
 * is made, or an emotion broken off halfway would shift the next one.
 */
#include "game_screen/interstitial/emotion_animators.h"

namespace game_screen {

using engine::Ease;
using engine::Sequence;
using engine::Vec2;

void BaseEmotionAnimator::SaveInitialState() {
  // Saving again replaces the old record. Whether a part is active is not part of it.
  _elementStates.clear();
  for (engine::Node* part : Owner().Children())
    _elementStates.push_back({part, part->Position(), part->Scale(), part->Rotation()});
}

void BaseEmotionAnimator::RestoreInitialState() {
  for (const auto& [part, position, scale, rotation] : _elementStates) {
    part->SetPosition(position);
    part->SetScale(scale);
    part->SetRotation(rotation);
  }
}

Sequence Emotion3Animator::CreateEmotionTween() {
  // The run takes 1.25 s: reach until 0.25, lift until 0.5, wink until 1, return until 1.25. The
  // glasses start at 0.375, when the hand is halfway up, and arrive together with it.
  constexpr float Time = 0.25f;
  const Vec2 hand = _hand->Position();
  const float handTurn = _hand->Rotation(), glassesY = _glasses->Position().Y,
              glassesTurn = _glasses->Rotation(), mouthX = _mouth->Position().X,
              mouthTurn = _mouth->Rotation();
  Sequence sequence(this);
  // The hand gets hold of the glasses and lifts them.
  sequence.Append(TurnTo(*_hand, handTurn - 4, Time))
      .Join(MoveTo(*_hand, hand - Vec2{2, 4}, Time))
      .Append(TurnTo(*_hand, handTurn + 45, Time))
      .Join(MoveTo(*_hand, hand + Vec2{5, 4}, Time))
      .Insert(Time * 1.5f, MoveYTo(*_glasses, glassesY + 3, Time / 2))
      .Insert(Time * 1.5f, TurnTo(*_glasses, glassesTurn + 22, Time / 2));
  // The eye behind them winks.
  sequence.Append(ScaleTo(*_eye, {_eye->Scale().X, 0}, Time))
      .Join(MoveXTo(*_mouth, mouthX + 6, Time))
      .Join(TurnTo(*_mouth, mouthTurn + 16, Time))
      .Append(ScaleTo(*_eye, {_eye->Scale().X, 1}, Time))
      .Join(MoveXTo(*_mouth, mouthX, Time))
      .Join(TurnTo(*_mouth, mouthTurn, Time));
  // The mouth is already back after the wink; hand and glasses return here to the values read at
  // the start.
  sequence.Append(TurnTo(*_hand, handTurn, Time))
      .Join(MoveTo(*_hand, hand, Time))
      .Join(MoveYTo(*_glasses, glassesY, Time))
      .Join(TurnTo(*_glasses, glassesTurn, Time));
  return sequence;
}

Sequence Emotion4Animator::CreateEmotionTween() {
  constexpr float Time = 0.55f, Pause = 0.1f, HandRotation = 35, EyeOffset = 7, WideMouth = 1.4f;
  const float leftHand = _leftHand->Rotation(), rightHand = _rightHand->Rotation(),
              leftEye = _leftEye->Position().Y, rightEye = _rightEye->Position().Y;
  Sequence sequence(this);
  // Moves every part to a share of its full offset from the start pose. With a left hand at 10
  // degrees, part 1 turns it to -25 and part 0 back to 10. The mouth gets its scale outright, not
  // as an offset.
  const auto move = [&](float part, float mouth) {
    const auto smooth = [](engine::Tween tween) { return tween.Ease(Ease::OutSine); };
    sequence.Append(smooth(TurnTo(*_leftHand, leftHand - HandRotation * part, Time)))
        .Join(smooth(TurnTo(*_rightHand, rightHand - HandRotation * part, Time)))
        .Join(smooth(MoveYTo(*_leftEye, leftEye + EyeOffset * part, Time)))
        .Join(smooth(MoveYTo(*_rightEye, rightEye + EyeOffset * part, Time)))
        .Join(smooth(ScaleTo(*_mouth, mouth, Time)));
  };
  move(1, WideMouth);
  sequence.Wait(Pause);
  move(0, 1);
  // This ease bends the whole run of 0.55 + 0.1 + 0.55 = 1.2 s, on top of the ease of each tween.
  sequence.Ease(Ease::OutSine);
  return sequence;
}

Sequence Emotion5Animator::CreateEmotionTween() {
  constexpr float Time = 0.25f, Bow = 5;
  // A finished run leaves the other hand showing, and RestoreInitialState does not undo that, so
  // both are set here.
  _hand->SetActive(true);
  _okHand->SetActive(false);
  const Vec2 hand = _hand->Position(), okHand = _okHand->Position();
  // The left brow and the left eye give the height for their pairs, so each pair has to be level.
  const float handTurn = _hand->Rotation(), browY = _leftBrow->Position().Y,
              eyeY = _leftEye->Position().Y, mouthY = _mouth->Position().Y;
  Sequence sequence(this);
  const auto bowAt = [&](float begin, float depth) {
    for (const auto& [part, y] :
         {std::pair{_leftBrow, browY}, std::pair{_rightBrow, browY}, std::pair{_leftEye, eyeY},
          std::pair{_rightEye, eyeY}, std::pair{_mouth, mouthY}})
      sequence.Insert(begin, MoveYTo(*part, y - depth, Time));
  };
  sequence.Append(TurnTo(*_hand, handTurn + 75, Time))
      .Join(MoveTo(*_hand, hand + Vec2{12, 12}, Time))
      .Insert(Time / 2, TurnTo(*_hat, _hat->Rotation() - 25, Time / 1.5f))
      .Insert(Time / 2, MoveXTo(*_hat, _hat->Position().X + 12, Time / 1.5f));
  // Down from 0.125 to 0.375 s, and up from 0.375 to 0.625 s. The second begins just as the first
  // ends, so the two never pull at the same part together.
  bowAt(Time / 2, Bow);
  bowAt(Time * 1.5f, 0);
  // The hand comes down while the face rises. Both end at 0.625 s, which is where the hands are
  // swapped.
  sequence.Insert(Time * 1.5f, TurnTo(*_hand, handTurn - 4, Time))
      .Insert(Time * 1.5f, MoveTo(*_hand, hand, Time))
      .Call([this] {
        _hand->SetActive(false);
        _okHand->SetActive(true);
      });
  // The sequence ends at 0.875 s with the hat and this hand still displaced; only
  // RestoreInitialState takes them back.
  sequence.Append(TurnTo(*_okHand, 15, Time)).Join(MoveTo(*_okHand, okHand - Vec2{12, 6}, Time));
  return sequence;
}

}  // namespace game_screen
