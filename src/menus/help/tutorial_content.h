#pragma once
#include "engine/base/date_time.h"
#include "engine/ui/controls/button.h"
#include "menus/help/pagination_controller.h"
#include "menus/help/tutorial_page_animation.h"
#include "puzzle/analytics/sudoku_analytics.h"

namespace menus {

// All pages of a tutorial and the buttons around them. It reports how the player gets on. Animated,
// each page is played once it has settled; else all are seen as they end, and the first one has a
// button that skips them.
class TutorialContent : public engine::Component {
 public:
  using TutorialSource = puzzle::SudokuAnalytics::TutorialSource;

  // A player's way through the pages.
  struct Visit {
    TutorialSource From = TutorialSource::Install;
    puzzle::GameMode GameMode = puzzle::GameMode::Killer;
    engine::DateTime OpenTime, StepTime;
    int CurrentPage = -1;
    bool IsPlayed = false;  // the page was seen to its end
  };

  void OnCreate() override { _dots->Follow(*_scroll); }

  void Open(bool isAnimated, TutorialSource from, puzzle::GameMode gameMode, int page);
  // Goes on with a visit that began in other content.
  void GoOn(bool isAnimated, const Visit& visit);
  Visit GetVisit() const;

  // The pages can be turned until the owner ends. `onDone` leaves the tutorial.
  void Subscribe(engine::Trackable* owner, std::function<void()> onDone);
  void Unsubscribe();
  // True when it went back a page itself.
  bool OnEscape();
  void StopAllAnimation();

  // The player has left it.
  void OnDone() { OnClose(false); }
  void OnBack() { OnClose(true); }

  engine::Button& CloseButton() const { return *_closeButton; }
  engine::Button& BackButton() const { return *_backButton; }

 private:
  void Prepare(bool isAnimated);
  void ShowPage(int page);
  void OnPageChanged(int page);
  void OnPageChangeEnded(int page);
  void PlayPage(int page);
  void OnNextPage();
  void OnPrevPage();
  void OnSkip();
  void OnClose(bool isBack);
  void SetButtonEnable(int page);

  TutorialPageAnimation& Page(int page) const { return *_pages.at(page); }
  int PagesCount() const { return _scroll->PagesCount(); }

  engine::Ref<TutorialScroll> _scroll;
  engine::Ref<PaginationController> _dots;
  engine::Ref<engine::Button> _closeButton, _backButton;
  engine::Ref<engine::Button> _skipButton, _prevButton, _nextButton, _doneButton;
  std::vector<engine::Ref<engine::Node>> _textParts;

  std::vector<TutorialPageAnimation*> _pages;
  Visit _visit;
  int _prevPage = 0;  // the one that was seen before
  bool _isAnimated = true;
  bool _isPlaySounds = false;
  std::function<void()> _onDoneAction;

 public:
  using Described = engine::Fields<
      &TutorialContent::_scroll, &TutorialContent::_dots, &TutorialContent::_closeButton,
      &TutorialContent::_backButton, &TutorialContent::_skipButton, &TutorialContent::_prevButton,
      &TutorialContent::_nextButton, &TutorialContent::_doneButton, &TutorialContent::_textParts>;
};
inline const bool TutorialContentKnown = engine::Know<TutorialContent>();

}  // namespace menus
