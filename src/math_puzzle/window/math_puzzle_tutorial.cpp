/*
 * Walks the player through three fixed moves on the grid, with a bubble of text and a finger that
 * repeats the move. Begin has to come first, as it sets the grid and the step; PlayStep then hands
 * the current step to the grid, whose OnStepDone leads on to the next. Past the last step, or on a
 * tap on the button, Skip hides the tutorial and raises Finished.
 */
#include "math_puzzle/window/math_puzzle_tutorial.h"

#include <algorithm>
#include <array>

#include "core/util/delayed_calls.h"
#include "core/util/screen_utils.h"
#include "engine/base/clock.h"
#include "engine/scene/world.h"

namespace math_puzzle {

using engine::Node;
using engine::Vec2;
using puzzle::GameMode;
using puzzle::SudokuAnalytics;
using TargetType = MathPuzzleTutorialStep::TargetType;

namespace {

// In the level that explains the rules.
constexpr std::array<MathPuzzleTutorialStep, 3> Steps{{
    {.Type = TargetType::CellTap, .Cell = 70},
    {.Type = TargetType::ClueTap, .Clue = 4},
    {.Type = TargetType::ClueDrag, .Clue = 7, .Cell = 28},
}};

// It grows with its text, and then gets a second line.
struct Bubble {
  // Margin is added on both sides of the text, Widest caps the sum, and Line is added to Height
  // when the text wraps.
  float Margin, Widest, Height, Line;
  float Away;  // the tip of its arrow from the middle of the target
};
constexpr Bubble OnPhone{22, 343, 42, 20, 39}, OnTablet{46, 425, 52, 25, 48};

float SecondsSince(double time) {
  return static_cast<float>(engine::Clock::Get().PlaySeconds() - time);
}

}  // namespace

void MathPuzzleTutorial::OnCreate() { _skipButton->Clicked.Add<&MathPuzzleTutorial::Skip>(this); }

void MathPuzzleTutorial::Begin(GridMathPuzzle& grid, int firstStep, bool isNewcomer) {
  using enum SudokuAnalytics::TutorialSource;
  // A second Begin with the same grid does not add the handlers again, so one finished move goes
  // on by one step.
  if (_grid != &grid) {
    grid.OnStepDone.Add<&MathPuzzleTutorial::OnStepDone>(this);
    grid.OnHeld.Add<&MathPuzzleTutorial::OnHeld>(this);
  }
  _grid = &grid;
  _source = isNewcomer ? Install : HowToPlay;
  // _openTime stays for the length of the whole tutorial, while _stepTime is set anew by each step
  // played.
  _openTime = _stepTime = engine::Clock::Get().PlaySeconds();
  _stepIndex = firstStep;
  SudokuAnalytics::SendTutorialOpen(_source, GameMode::MathPuzzle);
}

// Steps -------------------------------------------------------------------------------------------

void MathPuzzleTutorial::PlayStep() {
  // Index 3 is past the last of the three steps; Skip sees the same index and reports a finish,
  // not a skip.
  if (_stepIndex >= static_cast<int>(Steps.size())) return Skip();
  _grid->AllowOnly(Steps[_stepIndex]);
  _stepText->SetKey("math_puzzle_how_to_play_step", _stepIndex + 1, static_cast<int>(Steps.size()));
  _tooltipText->SetKey("math_puzzle_tutorial_" + std::to_string(_stepIndex + 1));
  SudokuAnalytics::SendTutorialStep(GameMode::MathPuzzle, SecondsSince(_stepTime), _source,
                                    _stepIndex + 1);
  _stepTime = engine::Clock::Get().PlaySeconds();
  PlaceStep();
}

void MathPuzzleTutorial::OnStepDone() {
  // The handler stays on the grid after the tutorial has ended, so whatever is raised later stops
  // here.
  if (!IsRunning()) return;
  ++_stepIndex;
  PlayStep();
}

// Whoever does it himself need not be shown.
void MathPuzzleTutorial::OnHeld(bool isHeld) {
  _fingerRect->SetActive(!isHeld);
  // After letting go, the finger starts its round from the beginning. PlaceStep does nothing if
  // the tutorial is over by then.
  if (!isHeld) return PlaceStep();
  _movement.Kill();
  ShowCarried(false);
}

// All steps are done, or the player has had enough.
void MathPuzzleTutorial::Skip() {
  if (_stepIndex < static_cast<int>(Steps.size()))
    SudokuAnalytics::SendTutorialSkip(GameMode::MathPuzzle, SecondsSince(_stepTime), _source,
                                      _stepIndex + 1);
  else
    SudokuAnalytics::SendTutorialFinish(GameMode::MathPuzzle, SecondsSince(_openTime), _source);
  _movement.Kill();
  ShowCarried(false);
  _grid->AllowOnly({});
  // This has to come before Finished: the window's handler shows the advert banner and saves the
  // level only once IsRunning is false.
  Owner().SetActive(false);
  Finished.Raise();
}

void MathPuzzleTutorial::SendCloseEvent() const {
  SudokuAnalytics::SendTutorialBack(GameMode::MathPuzzle, SecondsSince(_stepTime), _source,
                                    _stepIndex + 1);
}

// Pointing ----------------------------------------------------------------------------------------

// The window has another size, and so has all that is pointed at; but not before the next frame.
void MathPuzzleTutorial::OnSizeChanged() {
  if (!Owner().IsActive()) return;
  core::DelayFrames(
      *this, [this] { PlaceStep(); }, 2);
}

void MathPuzzleTutorial::PlaceStep() {
  if (!Owner().IsActive() || _stepIndex >= static_cast<int>(Steps.size())) return;
  // World bounds are read below, so the layout must be up to date, or the finger would point at
  // old places.
  engine::World::Get().LayOutNow();
  const MathPuzzleTutorialStep& step = Steps[_stepIndex];
  const auto middleOf = [this](const Node& node) {
    return Owner().ToLocal(node.WorldBounds().Center());
  };
  const bool isDrag = step.Type == TargetType::ClueDrag;
  const Vec2 target = middleOf(step.Type == TargetType::ClueTap ? _grid->ClueAt(step.Clue)
                                                                : _grid->CellAt(step.Cell));
  PlaceTooltip(target);
  // Done before _original is set to another clue, so that one hidden by an unfinished drag gets
  // its alpha back.
  ShowCarried(false);
  if (!isDrag) return MoveFinger(target, std::nullopt);
  engine::Node& clue = _grid->ClueAt(step.Clue);
  _original = clue.Get<engine::CanvasGroup>();
  _carried->SetSymbol(MathSymbol::Number(_grid->Board().Clues()[step.Clue].Value));
  _carried->SetLook(MathLook::Held());
  _carried->Owner().SetSizeDelta(_grid->CellAt(step.Cell).Size() * MathLook::HeldScale);
  MoveFinger(middleOf(clue), target);
}

// Above its target, and as near to the middle of the screen as its arrow allows.
void MathPuzzleTutorial::PlaceTooltip(Vec2 target) {
  const Bubble& bubble = core::ScreenUtils::IsTablet() ? OnTablet : OnPhone;
  constexpr float TextMargin = 22, ArrowRoom = 28, ArrowHeight = 6.5f;
  const Vec2 text = _tooltipText->PreferredSize();
  const float width = std::min(text.X + 2 * bubble.Margin, bubble.Widest);
  // On a phone, a text 330 wide would need 374 and is capped at 343. Measured again at 343 - 44 =
  // 299 it wraps and gets taller, so the bubble is 42 + 20 = 62 high.
  const bool isLong = text.Y < _tooltipText->PreferredSize(width - 2 * TextMargin).Y;
  const float reach = width / 2 - ArrowRoom;
  // The value nearest to 0 that keeps the arrow within reach. With a width of 343 the reach is
  // 143.5: a target at 100 leaves the bubble at 0, one at 160 moves it to 16.5 and the arrow
  // stands at 143.5 within it.
  const float middle = std::clamp(0.0f, target.X - reach, target.X + reach);
  _tooltipRect->SetSizeDelta({width, bubble.Height + (isLong ? bubble.Line : 0)});
  _tooltipRect->SetPosition({middle, target.Y + bubble.Away + ArrowHeight});
  _tooltipArrow->SetX(target.X - middle);
}

void MathPuzzleTutorial::ShowCarried(bool isShown) {
  _carried->Owner().SetActive(isShown);
  // No clue is remembered before the first drag step, hence the check.
  if (_original) _original->SetAlpha(isShown ? 0 : 1);
}

// It stands below and beside what it touches, and shows over and over what to do.
void MathPuzzleTutorial::MoveFinger(Vec2 from, std::optional<Vec2> to) {
  // For a target at (0, 0) the finger waits at (40, -40) and presses at (35, -35). The negative X
  // of both scales mirrors its picture.
  constexpr Vec2 Aside{40, -40}, Press{-5, 5}, Lifted{-1, 1}, Pressed{-0.863f, 0.863f};
  constexpr float PressSeconds = 0.3f, DragSeconds = 1, Rest = 1.5f;
  Node& finger = *_fingerRect;
  // The old round never ends by itself, and two of them would pull at the same finger.
  _movement.Kill();
  finger.SetPosition(from + Aside);
  finger.SetScale(Lifted);
  engine::Sequence movement(this);
  movement.Wait(PressSeconds)
      .Append(ScaleTo(finger, Pressed, PressSeconds))
      .Join(MoveTo(finger, from + Aside + Press, PressSeconds));
  if (to) {
    Node& carried = _carried->Owner();
    // The copy takes the clue's place only once the finger is down, and both then travel for the
    // same time, so they stay together.
    movement.Call([this] { ShowCarried(true); })
        .Append(MoveTo(finger, *to + Aside + Press, DragSeconds))
        .Join(MoveTo(carried, *to, DragSeconds).From(from))
        .Append(ScaleTo(finger, Lifted, PressSeconds))
        .Call([this] { ShowCarried(false); });
  } else {
    movement.Append(ScaleTo(finger, Lifted, PressSeconds))
        .Join(MoveTo(finger, from + Aside, PressSeconds));
  }
  // A round lasts 2.4 seconds for a tap and 3.4 for a drag, and repeats until _movement is killed.
  movement.Wait(Rest).Loops(-1);
  _movement = movement;
}

}  // namespace math_puzzle
