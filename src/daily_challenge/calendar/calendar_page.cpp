/*
 * Lays out and draws a month as a sheet of day cells, in which solved days are sewn together like
 * the cages of a killer board. The constructor fills _days and chooses the selected day; then
 * Write makes the numbers and Sew the seams. Select only writes the numbers anew, because the
 * seams depend on solved days alone. Drawing uses measures made for a cell of 47, which Draw
 * scales to the room; PlaceOf and DayAt apply the same scale for callers. _arrived, _seam, _dye
 * and _feast change how days look without changing _days.
 */
#include "daily_challenge/calendar/calendar_page.h"

#include <algorithm>
#include <cmath>

#include "board/group_sprites.h"
#include "daily_challenge/calendar/day_pictures.h"
#include "daily_challenge/progress/daily_challenge_utils.h"
#include "engine/draw/painter.h"
#include "engine/scene/tween.h"
#include "engine/ui/graphics/text_style.h"
#include "puzzle/model/level_config.h"
#include "ui/localization/localized.h"

namespace daily_challenge {

using board::BaselineText;
using board::KillerBoardViewHelper;
using engine::Color;
using engine::DateTime;
using engine::Matrix;
using engine::Paint;
using engine::Rect;
using engine::Vec2;
using Utils = DailyChallengeUtils;

namespace {

constexpr int Columns = 7, UsualRows = 5;
constexpr float Cell = 47;       // what the measures are made for
constexpr float BoardCell = 39;  // the same of a board

Color Named(const char* name) { return Paint::Named(name).Get(); }

BaselineText Digits(int number, const char* styleName, float size, int weight) {
  engine::TextStyle style = engine::text_styles::Get(styleName);
  style.Size = size;
  style.Weight = weight;
  return {ui::Localized(number), style};
}

}  // namespace

// Empty cells count for the grid but get no Day. Rows are rounded up: 37 cells give (37 + 6) / 7 =
// 6 rows, while 28 still get the usual 5, so cells don't grow in a short month. The month needs at
// least one cell that is not empty, as the first day is the last resort for the selection.
CalendarPage::CalendarPage(const DailyChallengeCalendarMonthData& month, const Look& look,
                           const Rect& room)
    : _look(look),
      _room(room),
      _rows(std::max(UsualRows, (int(month.Days.size()) + Columns - 1) / Columns)) {
  const DateTime today = DailyChallengeTimeManager::Today();
  const bool isDone = month.IsCompletedMonth || month.IsCompletedAllAvailableDays;
  for (std::size_t cell = 0; cell < month.Days.size(); ++cell) {
    const DailyChallengeCalendarDayData& data = month.Days[cell];
    if (data.State == DailyChallengeDayState::Empty) continue;
    // A day whose progress is ignored starts here as one that was not played, so it is neither
    // solved nor part of a cage.
    const float progress = data.IgnoreProgressForAnimation ? 0 : data.Progress;
    const bool isSolved = Utils::IsSolved(progress);
    const Day& day = _days.emplace_back(Day{.When = data.Date,
                                            .Cell = int(cell),
                                            .Progress = progress,
                                            .IsSolved = isSolved,
                                            .IsToCome = data.Date > today});
    // Each hit replaces the one before, so the last fitting cell stays: in a month that is done
    // the last solved day, otherwise the last unsolved one that is not to come.
    if (!day.IsToCome && isSolved == isDone) _selected = day.When;
  }
  // A day that is to be animated goes before the choice made above.
  for (const auto& day : month.Days)
    if (day.IgnoreProgressForAnimation) _selected = day.Date;
  // A default date means that no day fitted, as in a month that lies wholly ahead.
  if (_selected == DateTime()) _selected = _days.front().When;
  // Only now, because the weight of a number depends on _selected.
  for (Day& day : _days) Write(day);
  Sew();
}

// The days ---------------------------------------------------------------------------------------

bool CalendarPage::Select(const DateTime& date) {
  const auto day = std::ranges::find(_days, date, &Day::When);
  // True is given only for a real change: an unknown date, a day to come and the day already
  // selected leave the page as it was.
  if (day == _days.end() || day->IsToCome || date == _selected) return false;
  _selected = date;
  // The day selected before may lose its bold number while the new one gains it.
  for (Day& each : _days) Write(each);
  return true;
}

bool CalendarPage::IsSelectedSolved() const {
  // There is no check for the end: _selected has to be the date of a day in _days.
  return std::ranges::find(_days, _selected, &Day::When)->IsSolved;
}

int CalendarPage::SolvedCount() const {
  return int(std::ranges::count(_days, true, &Day::IsSolved));
}

std::vector<DateTime> CalendarPage::SolvedDays() const {
  std::vector<DateTime> days;
  for (const Day& day : _days)
    if (day.IsSolved) days.push_back(day.When);
  return days;
}

std::vector<Paint> CalendarPage::Stitches() const {
  std::vector<Paint> stitches;
  // The first case that fits decides: arriving, solved, selected, then the rest. Days to come get
  // a stitch too, so the list has as many entries as _days, in the same order.
  for (const Day& day : _days)
    stitches.push_back(IsArriving(day) ? Paint(engine::Lerp(Named("hero"), Named("accent"), _dye))
                                       : Paint::Named(day.IsSolved            ? "accent"
                                                      : day.When == _selected ? "hero"
                                                                              : "line"));
  return stitches;
}

void CalendarPage::Write(Day& day) const {
  const bool isBold = day.IsSolved || day.When == _selected;
  day.Number = Digits(day.When.Day(), "PadDigit", _look.NumberSize, isBold ? 700 : 500);
}

void CalendarPage::LayPatch(const DateTime& date) {
  _arrived = date;
  _arrival = Arrival::Patch;
}

// A seam of 0 to 1 is the share of the cell's width over which the thread is seen; a dye of 0 is
// the colour "hero" and 1 is "accent".
void CalendarPage::JoinDay(const DateTime& date, float seam, float dye) {
  _arrived = date;
  _arrival = Arrival::Joining;
  _seam = seam;
  _dye = dye;
}

// The cages are those of a level in which every solved day is worth 1.
void CalendarPage::Sew() {
  puzzle::KillerLevelConfig level;
  level.Width = Columns;
  level.Height = _rows;
  level.CellsData.assign(std::size_t(Columns * _rows), 1);
  // One character for each cell, row by row: the day in cell 9 stands in row 1, column 2, both
  // counted from 0.
  std::string pattern(level.CellsData.size(), '.');
  for (const Day& day : _days)
    if (day.IsSolved) pattern[std::size_t(day.Cell)] = '1';
  level.Groups = board::FindCages(pattern, Columns);
  for (const auto& cage : KillerBoardViewHelper::GetGroupsInfo(level))
    for (const auto& info : cage.CellsInfo) {
      // Found without a check, as only cells marked '1' above are to be in a cage, and those came
      // from _days.
      Day& day = *std::ranges::find(_days, info.Index, &Day::Cell);
      day.Seam = info;
      day.Bends = KillerBoardViewHelper::GetSmallCorners(level, cage, info);
      const engine::TextStyle& style = engine::text_styles::Get("CageSum");
      // Only the cell that bears the cage's number gets a count. As solved days are worth 1, a
      // cage of four shows 4. The size grows with the cell, so 10 becomes 10 * 47 / 39, about 12.
      if (info.Number)
        day.Count = Digits(info.Sum, "CageSum", style.Size * Cell / BoardCell, style.Weight);
    }
}

// Their places -----------------------------------------------------------------------------------

// In a low window cells become wider, not their numbers.
float CalendarPage::Scale() const {
  // The tighter side decides. A room of 329 by 156 with five rows gives min(329 / 329, 156 / 195)
  // = 0.8, and so cells 58.75 wide and 39 high in the measures used for drawing.
  constexpr float Lowest = 39;
  return std::min(_room.Width / (Cell * Columns), _room.Height / (Lowest * float(_rows)));
}

Rect CalendarPage::CellOf(const Day& day) const {
  // Divided by the scale, since Draw multiplies by it again. The origin is the room's upper left
  // corner and y grows upwards: cell 9 begins at two widths and minus two heights, which is its
  // lower edge.
  const float width = _room.Width / Columns / Scale(),
              height = _room.Height / float(_rows) / Scale();
  return {float(day.Cell % Columns) * width, -float(day.Cell / Columns + 1) * height, width,
          height};
}

Rect CalendarPage::PlaceOf(const DateTime& date) const {
  const auto day = std::ranges::find(_days, date, &Day::When);
  // A date that is not on the page gets the place of the first day.
  const Rect cell = CellOf(day == _days.end() ? _days.front() : *day);
  const float scale = Scale();
  return {_room.X + cell.X * scale, _room.Top() + cell.Y * scale, cell.Width * scale,
          cell.Height * scale};
}

const DateTime* CalendarPage::DayAt(Vec2 point) const {
  // Days to come are found as well; it is Select that turns them away. The pointer leads into
  // _days and must not outlive the page.
  for (const Day& day : _days)
    if (PlaceOf(day.When).Contains(point)) return &day.When;
  return nullptr;
}

// Drawing ----------------------------------------------------------------------------------------

void CalendarPage::Draw(engine::Painter& painter, bool isMirrored,
                        const DayPictures* pictures) const {
  const float scale = Scale();
  painter.PushTransform(Matrix::Move({_room.X, _room.Top()}) * Matrix::Scale({scale, scale}));
  // All grounds come before the first seam, so that none can cover what a neighbour draws at its
  // edge.
  for (const Day& day : _days) DrawGround(painter, day);
  for (const Day& day : _days) {
    if (day.IsSolved) DrawSeam(painter, day);
    const Rect cell = CellOf(day);
    if (!day.IsSolved && !day.IsToCome && day.Progress > 0 && !IsArriving(day))
      DrawProgress(painter, day);
    // Without pictures, or where a solved day has none, the number is drawn instead.
    if (const auto picture = pictures && day.IsSolved ? pictures->Of(day.When) : engine::Sprite())
      DrawPicture(painter, picture, day, isMirrored);
    else
      DrawNumber(painter, day.Number, cell.Center() + Vec2{-day.Number.Width() / 2, _look.Baseline},
                 ColorOf(day), isMirrored);
    constexpr Vec2 CountPlace{2.65f, -11.2f};  // of the baseline, from the upper left
    if (day.Seam.Number)
      DrawNumber(painter, day.Count, Vec2{cell.X, cell.Top()} + CountPlace, ThreadOf(day),
                 isMirrored);
  }
  painter.PopTransform();
}

// Corners of a cage are round where it ends. The marked day is a patch of its own, or within its
// cage when it is solved: marigold is for what is still to be played.
void CalendarPage::DrawGround(engine::Painter& painter, const Day& day) const {
  constexpr float Round = 5, MarkInset = 3, MarkRound = 10;
  const Rect cell = CellOf(day);
  const float feast = FeastOf(day);
  const Color soft = engine::Lerp(Named("accentSoft"), Named("hero"), feast);
  if (day.IsSolved) {
    painter.RoundedRect(cell, Round, soft);
    // Squares off the half of the cell that faces a neighbour in the same cage. With contact only
    // on the right, the right half is filled and just the two left corners stay round.
    const auto fill = [&](int side, const Rect& half) {
      if (day.Seam.SideContact & side) painter.Fill(half, soft);
    };
    const float width = cell.Width / 2, height = cell.Height / 2;
    fill(KillerBoardViewHelper::Left, {cell.X, cell.Y, width, cell.Height});
    fill(KillerBoardViewHelper::Right, {cell.X + width, cell.Y, width, cell.Height});
    fill(KillerBoardViewHelper::Bottom, {cell.X, cell.Y, cell.Width, height});
    fill(KillerBoardViewHelper::Top, {cell.X, cell.Y + height, cell.Width, height});
  } else if (IsArriving(day)) {
    painter.RoundedRect(cell, Round, soft);
  }
  if (!IsMarked(day)) return;
  if (day.IsSolved)
    painter.RoundedRect(cell, Round, engine::Lerp(Named("accent"), Named("hero"), feast));
  else
    painter.RoundedRect(cell.Shrunk({MarkInset, MarkInset, MarkInset, MarkInset}), MarkRound,
                        Named("hero"));
}

void CalendarPage::DrawSeam(engine::Painter& painter, const Day& day) const {
  const Rect cell = CellOf(day);
  const bool isNew = IsArriving(day);
  const Color color = isNew ? engine::Lerp(Named("hero"), Named("accent"), _dye) : ThreadOf(day);
  // The new seam is uncovered from the cell's left edge: at 0.25 only the first quarter of the
  // width is seen.
  if (isNew) painter.PushClip({cell.X, cell.Y, cell.Width * _seam, cell.Height});
  // A day with neighbours of its cage on all sides has no edge to sew, but it may still have
  // bends.
  if (day.Seam.SideContact != KillerBoardViewHelper::All)
    board::GroupSprites::Sew(painter, KillerBoardViewHelper::GetGroupItem(day.Seam), cell, color);
  for (const auto& bend : day.Bends) board::GroupSprites::Sew(painter, bend, cell, color);
  if (isNew) painter.PopClip();
}

// A ring that is never quite full: the day is not solved.
void CalendarPage::DrawProgress(engine::Painter& painter, const Day& day) const {
  constexpr int Stitches = 12;
  constexpr float Radius = 16.5f, Width = 1.7f, Step = 360.0f / Stitches, Gap = Step * 0.2f;
  // Any progress shows at least one stitch, and never all: 0.01 rounds to 0 and becomes 1, 0.5
  // gives 6, and 0.97 rounds to 12 and becomes 11.
  const int done = std::clamp(int(std::lround(day.Progress * Stitches)), 1, Stitches - 1);
  const bool isMarked = IsMarked(day);
  const Color thread = Named(isMarked ? "onHero" : "accent");
  const Color open = isMarked ? thread.WithAlpha(thread.A * 0.25f) : Named("line");
  for (int i = 0; i < Stitches; ++i) {
    // Starts at 90 degrees and goes down by 30 for each stitch. A gap of 6 at both ends leaves 18,
    // so the first runs from 66 to 84.
    const float start = 90 - Step * float(i);
    painter.Arc(CellOf(day).Center(), Radius, Width, start - Step + Gap, start - Gap,
                i < done ? thread : open, true);
  }
}

// Where the screen is mirrored, numbers are turned back in their place.
void CalendarPage::DrawNumber(engine::Painter& painter, const BaselineText& text, Vec2 start,
                              const Color& color, bool isMirrored) const {
  if (!isMirrored) return text.Draw(painter, start, color);
  // The origin moves to the far end of the text and x runs backwards, so the text fills the same
  // stretch. From 10 with a width of 8, its start lies at 18 and its end at 10.
  painter.PushTransform(Matrix::Move({start.X + text.Width(), start.Y}) * Matrix::Scale({-1, 1}));
  text.Draw(painter, {}, color);
  painter.PopTransform();
}

// Within the seam; the mark is seen all round it.
void CalendarPage::DrawPicture(engine::Painter& painter, const engine::Sprite& picture,
                               const Day& day, bool isMirrored) const {
  constexpr float Inset = 9, Round = 5;
  const Rect cell = CellOf(day);
  // A square from the shorter side: a cell of 47 by 39 leaves 39 - 18 = 21.
  const float side = std::min(cell.Width, cell.Height) - 2 * Inset;
  const Rect place{-side / 2, -side / 2, side, side};
  // The place is centred on the origin, so turning it round does not shift it.
  painter.PushTransform(Matrix::Move(cell.Center()) * Matrix::Scale({isMirrored ? -1.0f : 1, 1}));
  painter.PushRoundedClip(place, Round);
  painter.Picture(picture, place);
  painter.PopClip();
  painter.PopTransform();
}

Color CalendarPage::ThreadOf(const Day& day) const {
  return IsMarked(day) ? ColorOf(day) : Named("accent");
}

Color CalendarPage::ColorOf(const Day& day) const {
  const float feast = FeastOf(day);
  // A solved day that is marked changes its colour at one stroke when the feast is half up, while
  // its ground passes gradually from "accent" to "hero".
  if (IsMarked(day)) return Named(day.IsSolved && feast < 0.5f ? "onAccent" : "onHero");
  if (day.IsSolved || IsArriving(day)) return engine::Lerp(Named("accent"), Named("onHero"), feast);
  return Named(day.IsToCome ? "inkFaint" : "inkSoft");
}

// One after the other they light up and go out.
float CalendarPage::FeastOf(const Day& day) const {
  constexpr float Delay = 0.005f, Seconds = 0.8f;
  // Later days start later: day 10 begins at 0.05, is brightest at 0.45, where part is 0.5, and
  // ends at 0.85. A negative _feast means that there is none.
  const float part = (_feast - Delay * float(day.When.Day())) / Seconds;
  if (_feast < 0 || part <= 0 || part >= 1) return 0;
  return engine::EaseAt(engine::Ease::InOutCubic, 1 - std::abs(2 * part - 1));
}

}  // namespace daily_challenge
