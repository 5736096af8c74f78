/*
 * Shows a leaderboard in a recycling list and moves the player's row from the place he knows to
 * his present one. The data are kept apart from the rows in sight, in which ShowRows can put the
 * player at another place than his own. For a change of rank a copy of his row travels over the
 * list, while the list opens a gap and scrolls along. One sequence drives all this, and completing
 * it brings the view to its final state, so new data first complete whatever still runs.
 */
#include "tournaments/lists/leaderboard_view.h"

#include <algorithm>
#include <cmath>

namespace tournaments {

using engine::Tween;

constexpr float Delta = 0.25f;  // seconds: a step of what moves

void LeaderboardView::OnCreate() {
  // The list also changes when code scrolls it; the shadows answer a drag or the roll that follows
  // it.
  _list->Changed.Add(this, [this](engine::Vec2) {
    if (_list->IsDragged() || _list->Velocity() != engine::Vec2()) ShowShadows();
  });
}

void LeaderboardView::SetConfig(PlayerEntryConfig config, bool animateScore) {
  _config = std::move(config);
  // The caller's ranks are replaced by those that the view's own template describes.
  _config.RanksInfo = _ranksInfo;
  _animateScore = animateScore;
}

// What is shown ----------------------------------------------------------------------------------

void LeaderboardView::Init(const LeaderboardsOpenData& data, const LeaderboardData& leaderboard) {
  // Must come before the new data: the end of a running change still reads the leaderboard and
  // removes the copy.
  _positionChangeAnimation.Complete();
  _leaderboard = leaderboard;
  ShowRows(data.OldRank < 0 ? Rank() : data.OldRank, false);
  // On a first look the list starts at the top, from where ShowLeaderboard rolls to him.
  _list->MoveTo(data.OldRank < 0 ? 0 : PlaceCentered(_shownRank));
}

void LeaderboardView::ShowLeaderboard(const LeaderboardsOpenData& data,
                                      const LeaderboardData& leaderboard) {
  Init(data, leaderboard);
  if (data.OldRank < 0)
    ScrollToPlayer();
  else if (_shownRank != Rank())
    AnimateRankChange(_animateScore ? data.OldScore : -1);
}

// Until his row is on its way, the others are those that he has seen.
void LeaderboardView::OnLeaderboardUpdated(const LeaderboardData& leaderboard) {
  _positionChangeAnimation.Complete();
  _leaderboard = leaderboard;
  if (_shownRank != Rank())
    AnimateRankChange(-1);
  else
    ShowRows(Rank(), true);
}

void LeaderboardView::ShowRows(int playerRank, bool areNumbersNew) {
  // Compared before the rows are replaced. Equal length needs just a refill; otherwise the list
  // must learn the new count.
  const bool isAsLong = _rows.size() == _leaderboard.data.size();
  _rows = _leaderboard.data;
  // The known place may lie beyond a leaderboard that is shorter now: 100'000 among 300 rows
  // becomes 299.
  _shownRank = std::min(playerRank, GetCount() - 1);
  const auto at = [this](int place) { return _rows.begin() + place; };
  // Moves his row down and the ones between up by one. From 1 to 4, "p1 You p3 p4 p5" becomes "p1
  // p3 p4 p5 You".
  if (_shownRank > Rank()) std::rotate(at(Rank()), at(Rank() + 1), at(_shownRank + 1));
  // The other way round: from 4 to 1, "p1 p2 p3 p4 You" becomes "p1 You p2 p3 p4".
  if (_shownRank < Rank()) std::rotate(at(_shownRank), at(Rank()), at(Rank() + 1));
  // With old numbers wanted, rows are numbered as they stand, so that the order looks unbroken
  // before he moves.
  for (int place = 0; place < GetCount() && !areNumbersNew; ++place) _rows[place].Pos = place;
  isAsLong ? _list->Refill() : _list->UpdateScroll(*this);
}

void LeaderboardView::FillItem(engine::Node& row, int index) {
  // Neither the player's row nor the one before it has a divider.
  const bool hasDivider = index != _shownRank && index + 1 != _shownRank;
  row.Get<LeaderboardPlayerEntryView>()->ConfigureEntryView(_config, _rows[index], BestScore(),
                                                            hasDivider);
}

// Whole rows stand above it.
float LeaderboardView::PlaceCentered(int rank) const {
  // A viewport of 540 with rows of 54 holds ten, so rank 20 asks for row 15 at the top.
  const float rows = _list->Viewport().Size().Y / rowHeight.Value();
  return _list->PlaceOf(rank - static_cast<int>(rows / 2));
}

// What moves -------------------------------------------------------------------------------------

void LeaderboardView::SetAnimating(bool isAnimating) {
  _isAnimating = isAnimating;
  // Done before the event, so that listeners find the new state.
  _list->SetEnabled(!isAnimating);
  OnAnimatingStateChanged.Raise();
}

void LeaderboardView::ScrollToPlayer(float delayOnComplete) {
  constexpr float Unnoticed = 0.5f;
  _positionChangeAnimation.Complete();
  const float start = _list->ContentPosition().Y, end = PlaceCentered(_shownRank);
  // Already there: no animation starts and no event is raised.
  if (std::abs(end - start) < Unnoticed) return;
  SetAnimating(true);
  _positionChangeAnimation =
      engine::Sequence(this)
          .Append(Tween::Value(this, start, end, 4 * Delta,
                               [this](float place) { _list->MoveTo(place); }))
          .Wait(delayOnComplete)
          .Unscaled()
          .Then([this] { SetAnimating(false); });
}

void LeaderboardView::AnimateRankChange(int oldScore) {
  // Taken now, because ShowRows changes _shownRank on the way.
  const int from = _shownRank, to = Rank();
  const float start = PlaceCentered(from);
  SetAnimating(true);
  _copy = &CreateCopyOfEntry();
  // Opens the gap and puts the copy over his old place before the first frame.
  CarryCopy(from, to, start, 0);

  const auto lift = [this](float height) {
    _copy->Owner().SetScale(1 + 0.02f * height);
    _copy->Patch().SetHeight(height);
  };
  const auto carry = [=, this](float part) { CarryCopy(from, to, start, part); };
  engine::Sequence change(this);
  // Counting comes first and delays the rest. From begin on, the copy lifts for 0.5 s, travels
  // until 1.5 s and lies down until 2 s. The others take their new data at 0.75 s, his own number
  // changes at 1.4 s.
  const float begin = oldScore < 0 ? 0 : CountScore(change, oldScore);
  change.Insert(begin, Tween::Value(this, 0, 1, 2 * Delta, lift))
      .Insert(begin + 2 * Delta,
              Tween::Value(this, 0, 1, 4 * Delta, carry).Ease(engine::Ease::InOutQuad))
      .CallAt(begin + 3 * Delta, [=, this] { ShowRows(from, true); })
      .CallAt(begin + 1.4f, [=, this] { _copy->SetRank(_config, to, true); })
      .Insert(begin + 6 * Delta, Tween::Value(this, 1, 0, 2 * Delta, lift));
  _positionChangeAnimation = change.Unscaled().Then([=, this] { OnRankChanged(to < from); });
}

// Answers how long that takes: a step for each point, but no more than eight.
float LeaderboardView::CountScore(engine::Sequence& change, int from) {
  // In double, since a float can't hold every whole score above 16,777,216.
  const double start = from, end = _leaderboard.Player()->Score;
  // One point takes 0.25 s; a thousand are capped at eight steps, 2 s.
  const auto seconds = static_cast<float>(std::min(std::abs(end - start), 8.0)) * Delta;
  _copy->SetScore(from);
  change.Append(Tween::Value(this, 0, 1, seconds, [=, this](float part) {
                  _copy->SetScore(static_cast<int>(std::lerp(start, end, part)));
                }).Ease(engine::Ease::OutSine));
  return seconds;
}

// Over the list, as the player's row is seen there.
LeaderboardPlayerEntryView& LeaderboardView::CreateCopyOfEntry() {
  auto& copy = rowTemplate.Make<LeaderboardPlayerEntryView>(_carrier.Get());
  copy.Owner().SetPivot({0.5f, 0.5f});
  LeaderboardUserData player = *_leaderboard.Player();
  // He keeps his old number until the sequence sets the new one.
  player.Pos = _shownRank;
  copy.ConfigureEntryView(_config, player, BestScore(), false);
  return copy;
}

// The list rolls along, so that his new place is in the middle.
void LeaderboardView::CarryCopy(int from, int to, float start, float part) {
  const float height = rowHeight.Value(), end = PlaceCentered(to);
  // Once ShowRows has taken in a shorter leaderboard, the old place may lie past its last row.
  _list->Carry({std::min(from, GetCount() - 1), to, part});
  _list->MoveTo(engine::Lerp(start, end, part));
  // A row's top in the window is its offset less the scroll. With both scrolls at 0 and rows of
  // 54, going from 4 to 1 starts at 216, ends at 54 and is at 135 halfway.
  const float top = engine::Lerp(float(from) * height - start, float(to) * height - end, part);
  _copy->Owner().SetInset(engine::Node::Edge::Top, top, height);
}

void LeaderboardView::OnRankChanged(bool hasClimbed) {
  _copy->Owner().Destroy();
  _list->Carry({});
  // Puts the real row in its new place, now that the copy and the gap are gone.
  ShowRows(Rank(), true);
  SetAnimating(false);
  // Looked up after the rows are refilled; the list may have no row for that place.
  const engine::Node* row = _list->RowOf(Rank());
  if (row && hasClimbed) row->Get<LeaderboardPlayerEntryView>()->Patch().Sew();
}

// For as long as the player moves the list, and a second more.
void LeaderboardView::ShowShadows() {
  const auto fade = [this](float alpha) {
    engine::KillAll(_shadows.Get());
    FadeTo(*_shadows, alpha, Delta).Unscaled();
  };
  // While the end is still pending the shadows are in sight or on their way, so just the wait
  // starts anew.
  if (!_shadowsEnd.IsActive()) fade(1);
  _shadowsEnd.Kill();
  _shadowsEnd = Tween::Call(this, 4 * Delta, [fade] { fade(0); }).Unscaled();
}

}  // namespace tournaments
