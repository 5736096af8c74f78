/*
 * Fills a row of a leaderboard from a user and the config that the rows share. The icon and the
 * avatar view are made when first wanted and then kept, as the same row is filled again for other
 * players. Pictures come later through a callback, and a count of visits tells whether the row
 * still shows the player they belong to. The score is set last, because its width decides how much
 * room the name gets.
 */
#include "tournaments/lists/leaderboard_player_entry_view.h"

#include "ui/localization/localized.h"

namespace tournaments {

using engine::Paint;

void LeaderboardPlayerEntryView::ConfigureEntryView(const PlayerEntryConfig& config,
                                                    const LeaderboardUserData& user, int bestScore,
                                                    bool hasDivider) {
  highligher->Owner().SetActive(user.IsPlayer);
  divider->SetActive(hasDivider);
  _scoreSeam->Owner().SetActive(!user.IsPlayer);
  // A score of 50 beside a best of 200 gives 0.25. A best score of 0 gives 0 instead of a division
  // by zero.
  _scoreSeam->SetPart(bestScore > 0 ? float(user.Score) / float(bestScore) : 0);
  SetRank(config, user.Pos, user.IsPlayer);
  username->SetText(config.FormatName(user));
  ShowIcon(config);
  ShowAvatar(config, user);
  SetScore(user.Score);
}

void LeaderboardPlayerEntryView::SetRank(const PlayerEntryConfig& config, int place,
                                         bool isPlayer) {
  constexpr int HighlightedEntriesCount = 3;
  const RankInfo* info = config.RankOf(place);
  // Places count from 0, so 0, 1 and 2 stand out, which are shown as 1, 2 and 3.
  const bool isHighlighted = isPlayer || place < HighlightedEntriesCount;
  const Paint color = Paint::Named(isPlayer        ? "tn_main"
                                   : isHighlighted ? "tn_player_highlighted"
                                                   : "tn_player");
  rank->SetText(ui::Localized(place + 1));
  rank->SetPaint(info ? info->color : color);
  rank->SetWeight(isPlayer || info ? 700 : 500);
  rankImage->SetEnabled(info != nullptr);
  if (info) rankImage->SetSprite(info->sprite);
  _scoreSeam->SetPaint(info ? info->seam : Paint::Named("inkFaint"));
  for (const auto& text : {username, score}) text->SetPaint(color);
  username->SetWeight(isHighlighted ? 800 : 600);
  score->SetWeight(isHighlighted ? 700 : 500);
}

void LeaderboardPlayerEntryView::SetScore(int value) {
  score->SetText(ui::Localized(value));
  AdjustScoreAndUsername();
}

// What stands beside the name --------------------------------------------------------------------

void LeaderboardPlayerEntryView::ShowIcon(const PlayerEntryConfig& config) {
  if (!_specialIcon && config.HasSpecialIcon && specialIconTemplate)
    _specialIcon = specialIconTemplate.Get()->Instantiate(&Owner());
}

void LeaderboardPlayerEntryView::ShowAvatar(const PlayerEntryConfig& config,
                                            const LeaderboardUserData& user) {
  // Raised before the new picture is asked for, so that answers meant for earlier players no
  // longer match.
  ++_visit;
  const engine::Template* made = config.AvatarController->AvatarViewTemplate();
  if (!_avatarView && made) _avatarView = made->Instantiate<PlayerAvatarView>(&Owner());
  if (!_avatarView) return;
  _avatarView->Init(config.AvatarController->GetUserStage(user.Name, user.IsPlayer));
  config.AvatarController->LoadUserAvatar(
      user.Name, user.IsPlayer,
      [self = engine::Ref(this), visit = _visit](const engine::Sprite& avatar) {
        // The row may be destroyed or show somebody else by now; then the picture is dropped.
        if (self && self->_visit == visit) self->_avatarView->SetAvatar(avatar);
      });
}

// The name takes what is left between the others.
void LeaderboardPlayerEntryView::AdjustScoreAndUsername() {
  using Edge = engine::Node::Edge;
  engine::Node& name = username->Owner();
  // Kept from the first layout, because Fill below replaces these offsets. Starting from the
  // current ones would make the name narrower with each fill.
  if (!_nameRoom) _nameRoom = {name.OffsetMin().X, 0, -name.OffsetMax().X, 0};
  engine::Edges room = *_nameRoom;
  const float scoreWidth = score->PreferredSize().X;
  room.Right += scoreWidth;
  if (_specialIcon) {
    // Counted from the right edge. With the score 10 from the edge, 60 wide and a padding of 8,
    // the icon ends 78 from it.
    const float right = -score->Owner().OffsetMax().X + scoreWidth + specialIconPaddingToRight;
    const float width = _specialIcon->Size().X;
    _specialIcon->SetInset(Edge::Right, right, width);
    // An icon 20 wide with a padding of 8 on both sides takes 36 from the name.
    room.Right += specialIconPaddingToLeft + width + specialIconPaddingToRight;
  }
  if (_avatarView) {
    const float width = _avatarView->Owner().Size().X;
    // The avatar stands where the name began in the template, and the name moves right by its
    // width and the padding.
    _avatarView->Owner().SetInset(Edge::Left, room.Left, width);
    room.Left += width + avatarPaddingToRight;
  }
  name.Fill(room);
}

}  // namespace tournaments
