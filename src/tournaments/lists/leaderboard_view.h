#pragma once
#include "engine/ui/canvas_group.h"
#include "tournaments/lists/leaderboard_player_entry_view.h"
#include "ui/controls/recycling_list.h"
#include "ui/windows/device_specific_value.h"

namespace tournaments {

// Where the player was in a leaderboard when he last looked. Below 0: he has not yet.
struct LeaderboardsOpenData {
  int OldRank = -1, OldScore = -1;
};

// A leaderboard. When the player's place has changed, it is shown as he knows it first: then his
// row is lifted out, goes to its new place while the others make room, and lies down there.
class LeaderboardView : public engine::Component, public ui::IScrollerDataProvider {
 public:
  // Meanwhile the player can't scroll.
  engine::Event<> OnAnimatingStateChanged;
  bool Animating() const { return _isAnimating; }

  // With animateScore his score counts up before he climbs.
  void SetConfig(PlayerEntryConfig config, bool animateScore);
  // As he knows it. Nothing moves yet.
  void Init(const LeaderboardsOpenData& data, const LeaderboardData& leaderboard);
  // He looks at it, and away.
  void ShowLeaderboard(const LeaderboardsOpenData& data, const LeaderboardData& leaderboard);
  void HideLeaderboard() { _positionChangeAnimation.Complete(); }
  // There is news while he looks.
  void OnLeaderboardUpdated(const LeaderboardData& leaderboard);
  // Rolls to his row, and stays there for so many seconds. When it is in sight already, that is
  // all.
  void ScrollToPlayer(float delayOnComplete = 0);

  // A page beside the one in sight is not drawn.
  void SetSeen(bool isSeen) { _page->SetActive(isSeen); }

  void OnCreate() override;

  int GetCount() const override { return static_cast<int>(_rows.size()); }
  float GetHeight(int) const override { return rowHeight.Value(); }
  const engine::Template* GetItemReference(int) const override { return rowTemplate.Get(); }
  void FillItem(engine::Node& row, int index) override;

 private:
  int Rank() const { return _leaderboard.Player()->Pos; }
  int BestScore() const { return _leaderboard.data.front().Score; }
  // With the player in that place, whatever his own is by now.
  void ShowRows(int playerRank, bool areNumbersNew);
  float PlaceCentered(int rank) const;

  void AnimateRankChange(int oldScore);
  float CountScore(engine::Sequence& change, int from);
  LeaderboardPlayerEntryView& CreateCopyOfEntry();
  void CarryCopy(int from, int to, float start, float part);
  void OnRankChanged(bool hasClimbed);
  void SetAnimating(bool isAnimating);
  void ShowShadows();

  engine::Ref<engine::Node> _page;
  engine::Ref<ui::RecyclingList> _list;
  engine::Ref<engine::Node> _carrier;  // over the list, and as large
  engine::Ref<engine::CanvasGroup> _shadows;
  engine::TemplateRef rowTemplate;
  ui::DeviceSpecificFloat rowHeight;
  std::vector<RankInfo> _ranksInfo;

  PlayerEntryConfig _config;
  bool _animateScore = false;
  LeaderboardData _leaderboard;            // the player is in it
  std::vector<LeaderboardUserData> _rows;  // as they are seen
  int _shownRank = 0;                      // the player's among them

  bool _isAnimating = false;
  engine::Tween _positionChangeAnimation;
  engine::Ref<LeaderboardPlayerEntryView> _copy;  // of the player's row, on its way
  engine::Tween _shadowsEnd;

 public:
  using Described =
      engine::Fields<&LeaderboardView::_page, &LeaderboardView::_list, &LeaderboardView::_carrier,
                     &LeaderboardView::_shadows, &LeaderboardView::rowTemplate,
                     &LeaderboardView::rowHeight, &LeaderboardView::_ranksInfo>;
};
inline const bool LeaderboardViewKnown = engine::Know<LeaderboardView>();

}  // namespace tournaments
