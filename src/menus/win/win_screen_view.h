#pragma once
#include "board/win_board.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "math_puzzle/board/math_quilt.h"
#include "menus/contract/win_screen.h"
#include "menus/win/diff_progress_win_screen_animation.h"
#include "ui/controls/base_window_view.h"
#include "ui/controls/thread.h"
#include "ui/kit/widget_list.h"

namespace menus {

// What is seen of both win screens. The first time it is shown, the board comes from its place in
// the game and becomes a quilt, and the widgets follow. Only then is it there, and takes input.
class WinScreenView : public ui::BaseWindowView, public ui::IShowAnimation {
 public:
  struct Texts {
    std::string TitleKey, NextKey, MainKey;  // a button without a text is not there
  };
  struct Ground {
    engine::Paint Bottom, Top;
  };
  struct Colors {
    engine::Paint Button = engine::Paint::Named("WinScreen_WinButton_BackColor");
    engine::Paint Shadow = engine::Paint::Named("WinScreen_FrameShadow");
    std::optional<Ground> OwnGround = {};  // instead of the theme's own
  };
  void SetTexts(const Texts& texts);
  void SetColors(const Colors& colors);
  engine::Text& Description() const { return *_description; }
  engine::Text& NextLabel() const {
    return *_nextButton->Owner().Find("_label")->Get<engine::Text>();
  }
  engine::Button& NextButton() const { return *_nextButton; }
  engine::Button& MainButton() const { return *_mainButton; }

  // What arrives when it is shown next. Without a board there is only the rest.
  void SetBoard(const WinScreenSettings& win);
  // The day whose level it was. The binding's seam shows how far it was solved by this share
  // before, and is sewn to its end.
  void SetDay(int day, float progressOnStart);
  // The cards below the board, which is smaller where several are to come.
  void SetCards(const std::optional<std::vector<std::string>>& templates);
  ui::WidgetList& List() const { return *_list; }

  // The game's window is seen below until the board has left its place. Both have the same ground,
  // so that only the game's controls have to fade.
  void TakeOverFrom(engine::Node& game, ui::Action onComplete);
  bool IsArriving() const { return _isArriving; }
  void EnableInput(bool isEnabled) { TakeInput(isEnabled); }
  // Once the whole quilt has been seen, and what has changed on the cards.
  void WhenAllWasSeen(std::function<void()> action) { Start(WaitFor(std::move(action))); }
  void ShowStars(int count);  // instead of the quilt
  engine::Rect QuiltOnScreen() const { return _quilt->PlaceOnScreen(); }

  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;
  engine::Tween PlayShow(ui::Action showLogic, ui::Action onComplete) override;

 private:
  void Fly(engine::Sequence& arrival);
  void Sew();
  engine::Routine WaitFor(std::function<void()> action);

  engine::Ref<engine::CanvasGroup> _background, _heading, _buttons;
  engine::Ref<engine::Text> _title, _description, _dayText;
  engine::Ref<engine::Button> _nextButton, _mainButton;
  engine::Ref<ui::WidgetList> _list;
  engine::Ref<board::WinBoard> _board;
  engine::Ref<math_puzzle::MathQuilt> _mathBoard;
  engine::Ref<ui::Thread> _thread;
  engine::Ref<engine::CanvasGroup> _dayTab;
  engine::Ref<DiffProgressWinScreenAnimation> _stars;

  engine::Ref<board::WinQuilt> _quilt;  // the one of them that is shown
  bool _isArriving = false, _hasOwnGround = false;
  engine::Rect _boardPlace;
  std::optional<float> _progressOnStart;
  engine::Tween _sewing;

 public:
  using Described =
      engine::Extends<BaseWindowView, &WinScreenView::_background, &WinScreenView::_heading,
                      &WinScreenView::_buttons, &WinScreenView::_title,
                      &WinScreenView::_description, &WinScreenView::_dayText,
                      &WinScreenView::_nextButton, &WinScreenView::_mainButton,
                      &WinScreenView::_list, &WinScreenView::_board, &WinScreenView::_mathBoard,
                      &WinScreenView::_thread, &WinScreenView::_dayTab, &WinScreenView::_stars>;
};
inline const bool WinScreenViewKnown = engine::Know<WinScreenView>();

}  // namespace menus
