/*
 * Declares the row that the leaderboard's list fills and that is also used for the copy of the
 * player's row on its way. The parts listed in Described are set from the template, while the
 * private state below them is made as the row is used. ConfigureEntryView comes first; after it
 * SetRank and SetScore can change a single number without asking for the picture again.
 */
#pragma once
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "tournaments/lists/player_avatar_view.h"
#include "tournaments/lists/player_entry_config.h"
#include "tournaments/lists/player_patch.h"
#include "tournaments/lists/score_seam.h"

namespace tournaments {

// A player in a leaderboard: his place, his name and his score. The seam below is as long as his
// score is beside the best one.
class LeaderboardPlayerEntryView : public engine::Component {
 public:
  void ConfigureEntryView(const PlayerEntryConfig& config, const LeaderboardUserData& user,
                          int bestScore, bool hasDivider);
  // The place counts from 0 and is shown one higher.
  void SetRank(const PlayerEntryConfig& config, int place, bool isPlayer);
  // Lays out the name again as well, since a longer score leaves it less room.
  void SetScore(int score);

  PlayerPatch& Patch() const { return *highligher; }

 private:
  void ShowIcon(const PlayerEntryConfig& config);
  void ShowAvatar(const PlayerEntryConfig& config, const LeaderboardUserData& user);
  void AdjustScoreAndUsername();

  engine::Ref<engine::Image> rankImage;
  engine::Ref<engine::Text> rank, username, score;
  engine::Ref<PlayerPatch> highligher;
  engine::Ref<engine::Node> divider;
  engine::Ref<ScoreSeam> _scoreSeam;
  engine::TemplateRef specialIconTemplate;
  float specialIconPaddingToRight = 8, specialIconPaddingToLeft = 8, avatarPaddingToRight = 8;

  // Empty until the first layout.
  std::optional<engine::Edges> _nameRoom;  // as the template has it
  // Null until a config asks for the icon and the template has one.
  engine::Ref<engine::Node> _specialIcon;
  engine::Ref<PlayerAvatarView> _avatarView;
  // A picture's callback keeps the value it was asked at and compares it on arrival.
  int _visit = 0;  // counts the players that were shown

 public:
  using Described =
      engine::Fields<&LeaderboardPlayerEntryView::rankImage, &LeaderboardPlayerEntryView::rank,
                     &LeaderboardPlayerEntryView::username, &LeaderboardPlayerEntryView::score,
                     &LeaderboardPlayerEntryView::highligher, &LeaderboardPlayerEntryView::divider,
                     &LeaderboardPlayerEntryView::_scoreSeam,
                     &LeaderboardPlayerEntryView::specialIconTemplate,
                     &LeaderboardPlayerEntryView::specialIconPaddingToRight,
                     &LeaderboardPlayerEntryView::specialIconPaddingToLeft,
                     &LeaderboardPlayerEntryView::avatarPaddingToRight>;
};
inline const bool LeaderboardPlayerEntryViewKnown = engine::Know<LeaderboardPlayerEntryView>();

}  // namespace tournaments
