/*
 * Lays awards out as a flat list of rows for a recycling scroller: for each year a header, then
 * shelves of up to countInRow cells. OnShow has the derived page collect its awards and add a
 * section for each year; the scroller then asks for heights, templates and contents by row index.
 * A shelf knows its awards only by their index in the derived page's flat copy, so sections must
 * be added in the order of that copy. The scroll position in turn tells which year is seen.
 */
#include "awards/screen/awards_tab.h"

#include <algorithm>

#include "awards/screen/award_cells.h"
#include "core/container/project_context.h"

namespace awards {

using engine::Node;

namespace {

constexpr float BottomSpace = 24;
constexpr float FadeSeconds = 0.15f;

// Copies the awards year by year, in the same order in which the sections are added, so that an
// index counted by AddSection finds its award here.
template <class Award>
std::vector<Award> Flat(const AwardsManager::ByYears<Award>& years) {
  std::vector<Award> all;
  for (const auto& [year, awards] : years)
    for (const Award* award : awards) all.push_back(*award);
  return all;
}

// A row without this text is left alone, so a template may do without it.
void SetText(Node& row, const char* id, const char* key, const auto&... values) {
  if (const Node* text = row.Find(id)) text->Get<engine::Text>()->SetKey(key, values...);
}

}  // namespace

// All pages --------------------------------------------------------------------------------------

void AwardsTabAbstract::OnCreate() {
  _scroller->Changed.Add(this, [this](engine::Vec2) { FollowYear(); });
}

void AwardsTabAbstract::OnShow(bool animated) {
  // The rows and the running count start afresh, and must be complete before the scroller is
  // updated from them.
  _items.clear();
  _count = 0;
  CollectAwards();
  Owner().SetActive(true);
  _scroller->Owner().SetActive(!_items.empty());
  _empty->SetActive(_items.empty());
  _scroller->UpdateScroll(*this);
  // Forgetting the year makes FollowYear raise YearChanged even when the same year is on top, so
  // listeners get the newly collected awards.
  _year = 0;
  FollowYear();
  // A fade still running would go on changing the alpha that is set next.
  engine::KillAll(_groupFader.Get());
  _groupFader->SetAlpha(animated ? 0 : 1);
  if (animated) FadeTo(*_groupFader, 1, FadeSeconds).Unscaled();
}

void AwardsTabAbstract::OnHide() {
  _scroller->StopMovement();
  _scroller->Release();
  Owner().SetActive(false);
}

// Seven awards with three in a row give a header and shelves of 3, 3 and 1; the next year then
// starts at index 7. A header is told by its Count of 0. countInRow must be above zero, or the
// loop would not end.
void AwardsTabAbstract::AddSection(int year, std::size_t count) {
  _items.push_back({year, _count, 0});
  const auto inRow = static_cast<std::size_t>(countInRow);
  for (const std::size_t end = _count + count; _count < end;) {
    const std::size_t size = std::min(inRow, end - _count);
    _items.push_back({year, _count, size});
    _count += size;
  }
}

// The last row carries the space below the list: a shelf of 140 there takes 164.
float AwardsTabAbstract::GetHeight(int index) const {
  const float height = _items[static_cast<std::size_t>(index)].Count > 0 ? rowHeight : headerHeight;
  return index == GetCount() - 1 ? height + BottomSpace : height;
}

float AwardsTabAbstract::ContentHeight() const {
  if (_items.empty()) return Owner().Size().Y;  // what stands in its place is in the middle
  // One year with four cups comes to 46 + 140 + 140 + 24 = 350 with the default sizes.
  float height = 0;
  for (int i = 0; i < GetCount(); ++i) height += GetHeight(i);
  return height;
}

const engine::Template* AwardsTabAbstract::GetItemReference(int index) const {
  return (_items[static_cast<std::size_t>(index)].Count > 0 ? rowTemplate : headerTemplate).Get();
}

void AwardsTabAbstract::FillItem(Node& row, int index) {
  const auto& [year, first, count] = _items[static_cast<std::size_t>(index)];
  if (count == 0) return FillHeader(row, year);
  const auto& cells = row.Find("_cells")->Children();
  // Rows are reused, so cells are switched on as well as off: a short shelf may have hidden them
  // before. The template needs countInRow cells for a full shelf to fit.
  for (std::size_t i = 0; i < cells.size(); ++i) {
    cells[i]->SetActive(i < count);
    if (i < count) FillCell(*cells[i], first + i);
  }
}

void AwardsTabAbstract::FillHeader(Node& row, int year) {
  SetText(row, "_year", "awards_year", year);
}

void AwardsTabAbstract::FollowYear() {
  // Looks for the first row whose lower edge is still below the top of the view. At a position of
  // 200, rows of 46, 140 and 140 give -154, -14 and 126, so the third row tells the year.
  float bottom = -_scroller->ContentPosition().Y;
  int index = 0;
  while (index < GetCount() && (bottom += GetHeight(index)) <= 0) ++index;
  const int year = index < GetCount() ? _items[static_cast<std::size_t>(index)].Year : 0;
  // The new year is stored before the event goes out, and scrolling within one year raises
  // nothing.
  if (std::exchange(_year, year) != year) YearChanged.Raise(year);
}

// Cups -------------------------------------------------------------------------------------------

void AwardsTabChallenges::CollectAwards() {
  const auto years = core::Service<AwardsManager>().GetChallengesAwardsDictionary();
  _cups = Flat(years);
  for (const auto& [year, cups] : years) AddSection(year, cups.size());
}

std::vector<AwardChallenge> AwardsTabChallenges::CupsOf(int year) const {
  std::vector<AwardChallenge> cups;
  std::ranges::copy_if(_cups, std::back_inserter(cups),
                       [year](const AwardChallenge& cup) { return cup.Year == year; });
  return cups;
}

void AwardsTabChallenges::FillHeader(Node& row, int year) {
  // The won cups are counted anew from the page's own copy, and shown out of the twelve months.
  const auto won = std::ranges::count(CupsOf(year), AwardState::Accepted, &AwardChallenge::state);
  AwardsTabAbstract::FillHeader(row, year);
  SetText(row, "_won", "awards_cups_won", static_cast<int>(won), 12);
}

void AwardsTabChallenges::FillCell(Node& cell, std::size_t award) {
  const AwardChallenge& cup = _cups[award];
  auto* view = cell.Get<ChallengeCellView>();
  const auto& awards = core::Service<AwardsManager>();
  // The handler holds its own copy of the cup, since _cups is replaced whenever the page is shown
  // again.
  view->SetData(cup, awards.Settings().ShowProgressOnZero, [this, cup] { Clicked.Raise(cup); });
  const auto& months = awards.AdapterChallenges();
  if (!months.UseProgressBarForCups()) return;
  // A won cup shows full progress whatever its current value: 20 of 30 counts as 30 once it is
  // accepted.
  const int days = cup.state == AwardState::Accepted ? cup.RequiredValue : cup.CurrentValue;
  view->ShowStars(months.GetStarsProgressBarValue(days, cup.RequiredValue));
}

// Awards of events -------------------------------------------------------------------------------

void AwardsTabEvents::CollectAwards() {
  const auto years = core::Service<AwardsManager>().GetCollectedEventAwardsByYears();
  _awards = Flat(years);
  for (const auto& [year, awards] : years) AddSection(year, awards.size());
}

void AwardsTabEvents::FillCell(Node& cell, std::size_t award) {
  cell.Get<EventCellView>()->SetData(_awards[award],
                                     core::Service<AwardsManager>().Settings().CustomOffset);
}

}  // namespace awards
