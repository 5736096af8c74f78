/*
 * Shows a hint's pages on the board and in a panel. Configure takes hold of the board's
 * explanation and brings the panel in; ConfigureStep then paints the cells and sets the words, and
 * ConfigureNav fits the buttons to the page. Clicks are only passed on as events, so turning the
 * page is up to the listener. AnimateHide plays the way out, while OnDisable gives back the
 * heading and the explanation at once.
 */
#include "game_screen/hint_view/smart_hint_view.h"

#include "engine/scene/node.h"
#include "game_screen/hint_view/hint_picture.h"
#include "game_screen/level_gui_game_view.h"
#include "game_screen/smart_hint/smart_hint_helper.h"

namespace game_screen {

using engine::Ease;
using engine::FadeTo;
using engine::Sequence;

namespace {

constexpr float FadedAlpha = 0.34f, VeilSeconds = 0.3f;
constexpr float PanelSeconds = 0.6f, PanelRise = 100;

}  // namespace

void SmartHintView::OnCreate() {
  _prevButton->Clicked.Add(this, [this] { OnClickBack.Raise(); });
  _nextButton->Clicked.Add(this, [this] { OnClickNext.Raise(); });
}

// The view must stand somewhere inside a composition, as the result is not checked.
LevelGuiGameView& SmartHintView::Gui() const { return *Owner().GetInParents<LevelGuiGameView>(); }

// Coming and going ------------------------------------------------------------------------------

void SmartHintView::Configure(board::IBoardViewHighlightable* board, int stepsCount, bool anim) {
  _board = board;
  // Without a board the panel still comes, with its words alone.
  if (board) {
    _explanation = &board->Explanation();
    _explanation->Owner().SetActive(true);
    _explanation->Clicked.Add<&SmartHintView::OnClickBoard>(this);
  }
  _isNew = anim;
  _pagination->Initialize(stepsCount, 0);
  Come();
  // Come has only set the sequence going; completing it puts the panel in its place at once.
  if (!anim) _panelTween.Complete();
}

// The panel rests where its y is 0.
void SmartHintView::Come() {
  engine::Node& panel = _messagePanel->Owner();
  panel.SetActive(false);
  _messagePanel->SetAlpha(0);
  // The heading fades first and the panel follows, so all is there after 0.3 + 0.6 = 0.9 seconds.
  _panelTween = Sequence(this)
                    .Append(FadeHeading(FadedAlpha, VeilSeconds))
                    .Call([&panel] { panel.SetActive(true); })
                    .Append(FadeTo(*_messagePanel, 1, PanelSeconds).Ease(Ease::OutExpo))
                    .Join(MoveYTo(panel, 0, PanelSeconds).From(-PanelRise).Ease(Ease::OutExpo));
}

void SmartHintView::AnimateHide(std::function<void()> onFinish) {
  constexpr float LiftSeconds = 0.2f, SinkSeconds = 0.15f;
  if (_explanation) _explanation->Lift(LiftSeconds);
  // The panel may still be coming in; two sequences would pull at the same alpha and height.
  _panelTween.Kill();
  _panelTween =
      Sequence(this)
          .Append(FadeHeading(1, LiftSeconds))
          .Append(FadeTo(*_messagePanel, 0, SinkSeconds).Ease(Ease::InSine))
          .Join(MoveYTo(_messagePanel->Owner(), -PanelRise, SinkSeconds).Ease(Ease::InSine))
          .Then(std::move(onFinish));
}

// Nothing in it can be used while it is faded.
engine::Tween SmartHintView::FadeHeading(float alpha, float seconds) {
  engine::CanvasGroup* heading = Gui().Heading();
  // An empty tween of the same length keeps the sequences in step where there is no heading.
  if (!heading) return engine::Tween::Call(this, seconds, [] {});
  // This happens when the tween is made, not when it plays: touches are blocked as the fading
  // begins and let through as soon as the hint starts to leave.
  heading->SetBlocksTouches(alpha == 1);
  return FadeTo(*heading, alpha, seconds);
}

// It may have to go at once, with its whole composition.
void SmartHintView::OnDisable() {
  // Killed first, or a running fade could go on changing the heading that the next line restores.
  _panelTween.Kill();
  FadeHeading(1, 0).Complete();
  if (!_explanation) return;
  // Configure subscribes each time, so a handler left here would make the next hint hear each
  // click twice.
  _explanation->Clicked.RemoveAll(this);
  _explanation->Owner().SetActive(false);
}

// Pages -----------------------------------------------------------------------------------------

void SmartHintView::ConfigureStep(const ExplanationStep& step, int dir) {
  _messageCaption->SetText(step.TextCaption);
  _messageBody->SetText(step.TextMessage);
  if (_drawing)
    _drawing->SetSprite(
        engine::Sprite::Named("game_screen/smart_hint/" + engine::EnumName(step.Type)));
  // The first page moves though its dir is 0. The exchange stands on the left so that the flag is
  // used up whatever dir is.
  ShowOnBoard(step, std::exchange(_isNew, false) || dir != 0);
  if (dir != 0) SlideWords(dir);
}

void SmartHintView::ShowOnBoard(const ExplanationStep& step, bool isMoving) {
  if (!_explanation) return;
  const HintPicture picture(step, isMoving);
  // All cells are written, the plain ones too, so nothing of the page before stays behind.
  for (int cell = 0; cell < SmartHintHelper::CellCount; ++cell) {
    const puzzle::GridPoint place = SmartHintHelper::IndexToCoord(cell);
    _board->HighlightCell(place.x, place.y, picture.Cells[cell]);
  }
  _explanation->Show(picture.Page, isMoving ? VeilSeconds : 0);
}

void SmartHintView::SlideWords(int dir) {
  constexpr float Seconds = 0.6f, Way = 150;
  // The last slide is brought to its end before x is read; otherwise the words would come to rest
  // wherever they were caught. With dir 1 they start at x + 150, with -1 at x - 150.
  _wordsTween.Complete();
  engine::Node& words = _messageBody->Owner();
  const float x = words.Position().X;
  _messageBody->SetAlpha(0);
  _wordsTween =
      Sequence(this)
          .Append(FadeTo(*_messageBody, 1, Seconds))
          .Join(MoveXTo(words, x, Seconds).From(x + Way * float(dir)).Ease(Ease::OutExpo));
}

void SmartHintView::ConfigureNav(int slide, int count) {
  // Slides count from 0: of three, the first has no way back, the first two say next and the third
  // says done.
  if (count > 1) _pagination->SetIndex(slide);
  _prevButton->Owner().SetActive(slide > 0);
  _label->SetKey(slide + 1 < count ? "common_next" : "common_done");
}

void SmartHintView::Clear() {
  if (_explanation) _explanation->Clear();
}

// The bubble ------------------------------------------------------------------------------------

bool SmartHintView::CanShowTooltip() const {
  return !Owner().GetInParents<ui::TooltipManager>()->AnyTooltipShowed();
}

void SmartHintView::ShowBubble(bool anim) {
  SmartHintBubble& bubble = Gui().SmartHintBubble();
  auto& tooltips = *Owner().GetInParents<ui::TooltipManager>();
  bubble.Show(
      Gui().InputView().HintTool(), [&tooltips] { tooltips.TooltipClosed(); }, !anim);
  // The manager hears of the opening here and of the closing through the callback above; it needs
  // both to know whether a tooltip is up.
  tooltips.TooltipShowed(ui::TooltipManager::Type::Hint, bubble);
}

void SmartHintView::HideBubble() { Gui().SmartHintBubble().Close(); }

}  // namespace game_screen
