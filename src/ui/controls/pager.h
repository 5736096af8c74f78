#pragma once
#include "engine/ui/controls/scroll_view.h"

namespace engine {
class LineGroup;
}

namespace ui {

// Pages side by side, one of them in sight. The player pulls the next one in, and it turns to there
// when it is let go, or back. So does a wheel, page by page.
//
//   <node id="_pages"><Pager content="_row" duration="0.4" ease="OutCubic"/><ClipArea/>
//     <node id="_row" fill=""> ... </node>
//   </node>
//
// The pages are the children of the row that are not hidden, each as large as the window. On a row
// with a HorizontalGroup they are as wide as the first of them.
//
// All ways are counted in pages, not in canvas units: the window may change its size while a page
// is pulled or turns.
class Pager : public engine::Component,
              public engine::TouchTarget,
              public engine::DragListener,
              public engine::WheelListener {
 public:
  engine::Event<> BeginDrag;           // a finger moves pages that were at rest
  engine::Event<int> PageChanged;      // another page is on its way
  engine::Event<int> PageChangeEnded;  // the pages rest again after one of these
  engine::Event<int> Swiped;           // the player has changed the page, by finger or wheel

  engine::Node& Content() const { return *_content; }  // the row
  int CurrentPage() const { return _page; }            // it is seen, or on its way
  virtual int PagesCount() const;
  // Whoever clicks twice to turn a page has not read the next one yet.
  bool HasJustTurned() const;

  // Animated, it turns to the page. Otherwise the page is there at once, and nobody is told: so it
  // is shown for the first time, or when there are other pages than before.
  virtual void SetPage(int page, bool isAnimated = false);
  // Where an arrow key leads, as the row is seen: 1 to the next page, -1 to the one before. 0 for
  // all other keys.
  int WayOf(const engine::KeyPress& key) const;
  // The pages stay where they are.
  void StopAnimation();

  bool IsHit(engine::Vec2) const override { return true; }
  void OnBeginDrag(engine::Pointer& pointer) override;
  void OnDrag(engine::Pointer& pointer) override;
  void OnEndDrag(engine::Pointer& pointer) override;
  bool OnWheel(engine::Vec2 notches) override;
  void OnSizeChanged() override { MovePages(_place); }
  void OnDisable() override;

 protected:
  float Place() const { return _place; }
  float PageWidth() const;  // from one page to the next

  // Shows the pages at a place between them: at 1.5 the second one has half gone.
  virtual void MovePages(float place);
  // The page to turn to after a pull: so many pages far, towards the last one, in so many seconds.
  virtual int PageAfterPull(float way, float seconds) const;

  float duration = 0.33f;  // seconds
  bool isSteady = false;   // that is for a whole page; a part of its way takes as much less
  engine::Ease ease = engine::Ease::OutQuad;
  float threshold = 0;  // pages; a shorter pull turns back
  float speed = 0;      // pages a second: a pull that is so fast may be shorter. 0: none may
  engine::ScrollView::Edge edge = engine::ScrollView::Edge::Elastic;
  bool hasLists = true;  // on the pages, for wheels that go up and down; else these turn them, too

 private:
  engine::LineGroup* Group() const;
  bool Fits() const;  // all pages are seen at once
  int LastPage() const;
  void SetPlace(float place);
  void Swipe(int page);

  engine::OptionalRef<engine::Node> _content;

  int _page = 0;
  float _place = 0;
  engine::Tween _turn;
  double _turnTime = -1;  // when the present page began to come
  bool _isTold = false;   // PageChangeEnded is due

  engine::Ref<engine::Pointer> _finger;  // pulls the pages
  engine::Vec2 _screen;                  // as large as the finger knows it
  float _pullStart = 0, _pull = 0;

 public:
  using Described =
      engine::Fields<&Pager::_content, &Pager::duration, &Pager::isSteady, &Pager::ease,
                     &Pager::threshold, &Pager::speed, &Pager::edge, &Pager::hasLists>;
};
inline const bool PagerKnown = engine::Know<Pager>();

}  // namespace ui
