/*
 * Declares the view through which a hint is shown and leafed through: calls come in by
 * ISmartHintView, clicks go out as events. Configure has to come before the pages, as it brings
 * the board they are drawn on. The board and its explanation are borrowed, and the view keeps
 * little more than its two tweens between calls.
 */
#pragma once
#include "board/board_explanation.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "game_screen/smart_hint/i_smart_hint_view.h"
#include "ui/controls/pagination.h"

namespace game_screen {

// The name is enough for a reference; the source file includes the rest.
class LevelGuiGameView;

// Shows a hint in one composition of the game screen, with its words in the controls' place.
class SmartHintView : public ISmartHintView {
 public:
  void Configure(board::IBoardViewHighlightable* board, int stepsCount, bool anim) override;
  // The sign of `dir` is the side that the words slide in from; 0 leaves them in place.
  void ConfigureStep(const ExplanationStep& step, int dir) override;
  void ConfigureNav(int slide, int count) override;
  void Clear() override;
  // `onFinish` comes last, after the panel has faded.
  void AnimateHide(std::function<void()> onFinish) override;

  bool CanShowTooltip() const override;
  void ShowBubble(bool anim) override;
  void HideBubble() override;

  void OnCreate() override;
  void OnDisable() override;

 private:
  LevelGuiGameView& Gui() const;
  void Come();
  engine::Tween FadeHeading(float alpha, float seconds);
  void ShowOnBoard(const ExplanationStep& step, bool isMoving);
  void SlideWords(int dir);
  void OnClickBoard(puzzle::GridPoint cell) { OnClickCell.Raise(cell); }

  engine::Ref<engine::CanvasGroup> _messagePanel;
  engine::Ref<engine::Text> _messageCaption, _messageBody;
  engine::OptionalRef<engine::Image> _drawing;  // where there is room for it
  engine::Ref<ui::Pagination> _pagination;
  engine::Ref<engine::Button> _prevButton, _nextButton;
  engine::Ref<engine::Text> _label;  // of the button that leads on

  board::IBoardViewHighlightable* _board = nullptr;
  engine::Ref<board::BoardExplanation> _explanation;  // the board's
  // Set only if Configure is told to animate; the first ConfigureStep clears it.
  bool _isNew = false;                                // no page has been shown yet
  // Two of them, so that turning a page does not cut short the panel's coming.
  engine::Tween _panelTween, _wordsTween;

 public:
  using Described = engine::Fields<&SmartHintView::_messagePanel, &SmartHintView::_messageCaption,
                                   &SmartHintView::_messageBody, &SmartHintView::_drawing,
                                   &SmartHintView::_pagination, &SmartHintView::_prevButton,
                                   &SmartHintView::_nextButton, &SmartHintView::_label>;
};
inline const bool SmartHintViewKnown = engine::Know<SmartHintView>();

}  // namespace game_screen
