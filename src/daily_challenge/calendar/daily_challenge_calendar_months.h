#pragma once
#include <map>

#include "daily_challenge/calendar/calendar_page.h"
#include "daily_challenge/calendar/day_pictures.h"
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/input/pointer.h"

namespace daily_challenge {

// The calendar's card, with the month that is shown. Others come beside it when it is pulled, and
// when the window turns to them: there are never more than two.
//
//   <node id="_months" size="347 245"><DailyChallengeCalendarMonths margin="9
//   5"/><ClipArea/></node>
class DailyChallengeCalendarMonths : public engine::Graphic,
                                     public engine::PointerClickListener,
                                     public engine::DragListener,
                                     public engine::WheelListener {
 public:
  engine::Event<> DaySelected;  // by the player
  engine::Event<int> Pulled;    // let go, or wheeled: he wants the month before (-1) or after (1)

  // Months by their places in the calendar's data.
  void Show(int month);
  engine::Tween TurnTo(int month);
  bool IsTurning() const { return _turn.IsActive(); }

  // Null where days have none.
  const DayPictures* Pictures() const { return _pictures.get(); }
  int Month() const { return _month; }
  // The month that is shown, or turned to. After a change of it: Redraw.
  CalendarPage& Page() { return PageOf(_month); }
  engine::Rect PlaceOnScreen(const engine::DateTime& day);

  void OnCreate() override;
  void OnPointerClick(engine::Pointer& pointer) override;
  void OnBeginDrag(engine::Pointer& pointer) override;
  void OnDrag(engine::Pointer& pointer) override;
  void OnEndDrag(engine::Pointer& pointer) override;
  bool OnWheel(engine::Vec2 notches) override;
  void OnDisable() override;
  void OnSizeChanged() override;
  void OnDraw(engine::Painter& painter) override;
  using Component::Redraw;

 private:
  CalendarPage& PageOf(int month);
  int Count() const;
  engine::Rect Room() const;
  void SetShift(float shift);
  void AskForPictures();

  engine::Vec2 margin;  // of the cells
  CalendarPage::Look look;

  std::map<int, CalendarPage> _pages;
  std::unique_ptr<DayPictures> _pictures;  // null where days have none
  int _month = 0, _beside = 0;             // two neighbours, however far they are apart
  float _shift = 0;  // how far the card is pulled to the right, in its own widths
  bool _isPulled = false;
  float _wheel = 0;
  engine::Tween _turn;

 public:
  using Described = engine::Extends<Graphic, &DailyChallengeCalendarMonths::margin,
                                    &DailyChallengeCalendarMonths::look>;
};
inline const bool DailyChallengeCalendarMonthsKnown = engine::Know<DailyChallengeCalendarMonths>();

}  // namespace daily_challenge
