/*
 * Shows one month's card, or two side by side while it is pulled or turns. _month is the one that
 * counts, _beside the other, and _shift tells in card widths how far _month stands from its place.
 * Dragging moves _shift, and letting go raises Pulled; the listener answers with TurnTo, which
 * brings _shift back to 0. Pages are built when first asked for and kept until Show or the end of
 * a turn.
 */
#include "daily_challenge/calendar/daily_challenge_calendar_months.h"

#include <algorithm>
#include <cmath>

#include "core/container/project_context.h"
#include "engine/draw/painter.h"

namespace daily_challenge {

using engine::Rect;
using engine::Vec2;

namespace {

constexpr float TurnSeconds = 0.2f;

const std::vector<DailyChallengeCalendarMonthData>& Data() {
  return core::Service<DailyChallengeCalendarDataController>().GetMonthsData();
}

}  // namespace

void DailyChallengeCalendarMonths::OnCreate() {
  auto* game = core::ProjectContext::GetInstance<IDailyChallengeLevelPreviewProvider>();
  if (!game || !core::Service<DailyChallengeSettings>().UseCustomImagesForDays) return;
  _pictures = std::make_unique<DayPictures>(*game);
  _pictures->Arrived.Add(this, [this] { Redraw(); });
}

int DailyChallengeCalendarMonths::Count() const { return int(Data().size()); }

CalendarPage& DailyChallengeCalendarMonths::PageOf(int month) {
  const auto found = _pages.find(month);
  if (found != _pages.end()) return found->second;
  // The place must lie within the data. A map leaves references to its pages valid when others are
  // added, so a caller can hold on to one while its neighbour is built.
  return _pages.emplace(month, CalendarPage(Data()[std::size_t(month)], look, Room()))
      .first->second;
}

Rect DailyChallengeCalendarMonths::Room() const {
  return Owner().LocalRect().Shrunk({margin.X, margin.Y, margin.X, margin.Y});
}

void DailyChallengeCalendarMonths::OnSizeChanged() {
  for (auto& [month, page] : _pages) page.SetRoom(Room());
}

void DailyChallengeCalendarMonths::Show(int month) {
  _turn.Kill();
  // Pages go by their place in the data and keep their own days, so after a change of the data
  // they have to be built anew. The player's choice of a day goes with them.
  _pages.clear();
  _month = _beside = month;
  SetShift(0);
}

engine::Tween DailyChallengeCalendarMonths::TurnTo(int month) {
  _turn.Kill();
  // From the place to which it is pulled.
  const int before = _month;
  // The new month becomes _month, and _shift moves by one card so that nothing jumps. Pulled to
  // -0.3 at month 4, a turn to 5 gives 0.7: month 5 is drawn there, and 4 at 0.7 - 1, where it
  // was.
  if (month != before) {
    _shift += month > before ? 1 : -1;
    _month = month;
    _beside = before;
  }
  _turn =
      engine::Tween::Value(this, _shift, 0, TurnSeconds, [this](float shift) { SetShift(shift); })
          .Ease(engine::Ease::Linear)
          .Then([this] {
            // _beside has to follow, or AskForPictures would build the page of the old month
            // again.
            std::erase_if(_pages, [this](const auto& page) { return page.first != _month; });
            _beside = _month;
          });
  return _turn;
}

void DailyChallengeCalendarMonths::SetShift(float shift) {
  _shift = shift;
  Redraw();
}

Rect DailyChallengeCalendarMonths::PlaceOnScreen(const engine::DateTime& day) {
  const Rect place = Page().PlaceOf(day);
  const Vec2 a = Owner().ToWorld() * Vec2{place.X, place.Y};
  const Vec2 b = Owner().ToWorld() * Vec2{place.Right(), place.Top()};
  return {std::min(a.X, b.X), std::min(a.Y, b.Y), std::abs(b.X - a.X), std::abs(b.Y - a.Y)};
}

// The player -------------------------------------------------------------------------------------

void DailyChallengeCalendarMonths::OnPointerClick(engine::Pointer& pointer) {
  if (IsTurning()) return;
  const engine::DateTime* day = Page().DayAt(Owner().ToLocal(pointer.Position));
  if (!day || !Page().Select(*day)) return;
  Redraw();
  DaySelected.Raise();
}

void DailyChallengeCalendarMonths::OnBeginDrag(engine::Pointer& pointer) {
  const Vec2 way = pointer.Position - pointer.PressPosition;
  _isPulled = !IsTurning() && std::abs(way.X) > std::abs(way.Y);
}

// Beyond the first and the last month there is nothing, and the card resists.
void DailyChallengeCalendarMonths::OnDrag(engine::Pointer& pointer) {
  if (!_isPulled) return;
  const Vec2 way = Owner().ToLocal(pointer.Position) - Owner().ToLocal(pointer.PressPosition);
  const float shift = std::clamp(way.X / Owner().Size().X, -1.0f, 1.0f);
  const int wanted = _month + (shift > 0 ? -1 : 1);
  const bool isThere = wanted >= 0 && wanted < Count();
  _beside = isThere ? wanted : _month;
  SetShift(isThere ? shift : shift / 4);
}

void DailyChallengeCalendarMonths::OnEndDrag(engine::Pointer& pointer) {
  if (!std::exchange(_isPulled, false)) return;
  if (_shift == 0 || pointer.IsCancelled)
    TurnTo(_month);
  else
    Pulled.Raise(_shift > 0 ? -1 : 1);
}

bool DailyChallengeCalendarMonths::OnWheel(Vec2 notches) {
  if (IsTurning() || _isPulled) return true;
  // Fractions add up until they make a notch: 0.4 three times gives 1.2, which is one step, and
  // the rest is dropped.
  _wheel += (Owner().IsMirrored() ? -notches.X : notches.X) - notches.Y;
  if (std::abs(_wheel) < 1) return true;
  Pulled.Raise(_wheel > 0 ? 1 : -1);
  _wheel = 0;
  return true;
}

void DailyChallengeCalendarMonths::OnDisable() {
  _turn.Complete();
  _isPulled = false;
  _wheel = 0;
  if (_pictures) _pictures->Show({});
}

// ------------------------------------------------------------------------------------------------

void DailyChallengeCalendarMonths::AskForPictures() {
  std::vector<engine::DateTime> days = PageOf(_month).SolvedDays();
  // At rest both are the same month, and its days are listed twice.
  std::ranges::copy(PageOf(_beside).SolvedDays(), std::back_inserter(days));
  _pictures->Show(days);
}

void DailyChallengeCalendarMonths::OnDraw(engine::Painter& painter) {
  if (_pictures) AskForPictures();
  const float width = Owner().Size().X;
  const auto draw = [&](int month, float shift) {
    painter.PushTransform(engine::Matrix::Move({shift * width, 0}));
    PageOf(month).Draw(painter, Owner().IsMirrored(), _pictures.get());
    painter.PopTransform();
  };
  draw(_month, _shift);
  if (_shift != 0 && _beside != _month) draw(_beside, _shift + (_beside > _month ? 1 : -1));
}

}  // namespace daily_challenge
