#pragma once
#include "board/baseline_text.h"
#include "board/killer_board_view_helper.h"
#include "daily_challenge/progress/daily_challenge_calendar_data_controller.h"
#include "engine/draw/palette.h"
#include "engine/draw/pictures/sprite.h"

namespace daily_challenge {

class DayPictures;

// A month as it lies on the calendar's card. Solved days that touch are a cage, and its corner
// counts them.
class CalendarPage {
 public:
  using Date = engine::DateTime;

  // Numbers are measured in a cell that is 47 wide.
  struct Look {
    float NumberSize = 19;
    float Baseline = -10;  // from the middle of the cell

    using Described = engine::Fields<&Look::NumberSize, &Look::Baseline>;
  };
  // The room is that of the cells.
  CalendarPage(const DailyChallengeCalendarMonthData& month, const Look& look,
               const engine::Rect& room);
  void SetRoom(const engine::Rect& room) { _room = room; }

  // What there is to play: the latest open day, unless the player has chosen another one.
  const Date& Selected() const { return _selected; }
  bool IsSelectedSolved() const;
  // False for days that are yet to come, and for the one that is selected.
  bool Select(const Date& date);

  int DaysCount() const { return static_cast<int>(_days.size()); }
  int SolvedCount() const;
  std::vector<Date> SolvedDays() const;
  // One for each day, for the ring round the cup.
  std::vector<engine::Paint> Stitches() const;

  engine::Rect PlaceOf(const Date& date) const;
  const Date* DayAt(engine::Vec2 point) const;
  // A picture stands in place of its day's number. There may be none at all.
  void Draw(engine::Painter& painter, bool isMirrored, const DayPictures* pictures) const;

  // A day that was solved just now. At first it is a patch by itself. Then it belongs to its cage,
  // which gets the missing seam and dyes it as the others are: both from 0 to 1.
  void LayPatch(const Date& date);
  void JoinDay(const Date& date, float seam, float dye);

  // A full month is celebrated day by day; so many seconds of it have passed.
  static constexpr float FeastSeconds = 1;
  void SetFeast(float seconds) { _feast = seconds; }

 private:
  struct Day {
    Date When;
    int Cell = 0;
    float Progress = 0;
    bool IsSolved = false, IsToCome = false;
    board::BaselineText Number = {};
    board::KillerBoardViewHelper::CellInfo Seam = {};  // of its cage
    std::vector<board::PlacedPiece> Bends = {};
    board::BaselineText Count = {};
  };
  enum class Arrival { None, Patch, Joining };

  void Sew();
  void Write(Day& day) const;
  bool IsArriving(const Day& day) const {
    return _arrival != Arrival::None && day.When == _arrived;
  }
  bool IsMarked(const Day& day) const { return day.When == _selected && !IsArriving(day); }
  engine::Rect CellOf(const Day& day) const;  // at the size that the measures are made for
  float Scale() const;

  void DrawGround(engine::Painter& painter, const Day& day) const;
  void DrawSeam(engine::Painter& painter, const Day& day) const;
  void DrawProgress(engine::Painter& painter, const Day& day) const;
  void DrawNumber(engine::Painter& painter, const board::BaselineText& text, engine::Vec2 start,
                  const engine::Color& color, bool isMirrored) const;
  void DrawPicture(engine::Painter& painter, const engine::Sprite& picture, const Day& day,
                   bool isMirrored) const;
  engine::Color ThreadOf(const Day& day) const;  // of a solved one
  engine::Color ColorOf(const Day& day) const;
  float FeastOf(const Day& day) const;

  Look _look;
  std::vector<Day> _days;
  engine::Rect _room;
  int _rows = 0;
  Date _selected, _arrived;
  Arrival _arrival = Arrival::None;
  float _seam = 0, _dye = 0;
  float _feast = -1;
};

}  // namespace daily_challenge
