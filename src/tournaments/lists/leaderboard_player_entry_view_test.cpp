#include "tournaments/lists/leaderboard_player_entry_view.h"

#include "engine/ui/test_screen.h"
#include "tournaments/lists/test_look.h"
#include "ui/controls/recycling_list.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/windows/bundle_assets.h"

namespace tournaments {
namespace {

class TestAvatarView : public PlayerAvatarView {
 public:
  void SetAvatar(const engine::Sprite&) override { ++Shown; }
  int Shown = 0;
  using Described = engine::Extends<PlayerAvatarView>;
};
const bool TestAvatarViewKnown = engine::RegisterComponent<TestAvatarView>();

// Pictures come later.
struct TestAvatars : IPlayerAvatarController {
  std::unique_ptr<engine::Template> View =
      engine::Template::Parse("<node at='left' size='30'><TestAvatarView/></node>", "", nullptr);
  // In the order of the requests, so index 0 belongs to the first player configured.
  std::vector<std::function<void(const engine::Sprite&)>> Waiting;

  const engine::Template* AvatarViewTemplate() const override { return View.get(); }
  void LoadUserAvatar(const std::string&, bool,
                      std::function<void(const engine::Sprite&)> onLoaded) override {
    Waiting.push_back(std::move(onLoaded));
  }
};

// A row of a game that has pictures of its players, and an icon beside their scores.
class LeaderboardPlayerEntryViewTest : public engine::TestScreen {
 protected:
  LeaderboardPlayerEntryViewTest() {
    auto package = core::AssetBundle::Open(PackLook({"player"}));
    look = ui::BundleAssets::Load(*package, {"tournament/", "tournaments"});
    std::string error;
    const auto made = engine::Template::Parse(
        "<use template='tournament/player' at='bottom-left' size='375 54'>"
        "<LeaderboardPlayerEntryView specialIconTemplate='icon'/></use>",
        "row", &error, [this](const std::string& name) {
          // The icon is the test's own template; other names are looked up in the bundle.
          return name == "icon" ? icon.get() : look->Find(name).get();
        });
    // An unknown name or a bad attribute in the markup would show here, before the row is used.
    EXPECT_EQ(error, "");
    row = made->Instantiate<LeaderboardPlayerEntryView>(nullptr);
  }
  ~LeaderboardPlayerEntryViewTest() override { look->WithdrawPictures(); }

  engine::Rect PlaceOf(const char* id) const { return row->Owner().Find(id)->WorldBounds(); }

  // Members are initialised before the constructor's body runs, so the icon exists when the row's
  // template asks for it.
  std::unique_ptr<engine::Template> icon =
      engine::Template::Parse("<node id='icon' at='right' size='20'/>", "icon", nullptr);
  std::shared_ptr<const ui::BundleAssets> look;
  TestAvatars avatars;
  LeaderboardPlayerEntryView* row = nullptr;
};

TEST_F(LeaderboardPlayerEntryViewTest, TheNameHasTheRoomThatIsLeft) {
  const PlayerEntryConfig config{.HasSpecialIcon = true, .AvatarController = &avatars};
  // A short score and a long one, since the room for the name depends on the width of the text.
  for (const int score : {7, 1'234'567}) {
    row->ConfigureEntryView(config, {"A name", false, score, 0, 0}, score, true);
    // The width of the text itself, as its node may be wider.
    const float scoreWidth = row->Owner().Find("score")->Get<engine::Text>()->TextSize().X;
    const float scoreLeft = PlaceOf("score").Right() - scoreWidth;
    const engine::Rect avatar =
        row->Owner().GetInChildren<PlayerAvatarView>()->Owner().WorldBounds();
    // From left to right there must be the avatar, the name, the icon and the score, with no
    // overlap.
    EXPECT_GE(PlaceOf("username").X, avatar.Right());
    EXPECT_GT(PlaceOf("username").Width, 50);
    EXPECT_LE(PlaceOf("username").Right(), PlaceOf("icon").X);
    EXPECT_LE(PlaceOf("icon").Right(), scoreLeft);
  }
}

TEST_F(LeaderboardPlayerEntryViewTest, APictureThatComesTooLateIsNobodyElses) {
  const PlayerEntryConfig config{.AvatarController = &avatars};
  row->ConfigureEntryView(config, {"first"}, 1, true);
  // The same row now shows another player, which makes the first request outdated.
  row->ConfigureEntryView(config, {"second"}, 1, true);
  const auto& avatar = *row->Owner().GetInChildren<TestAvatarView>();
  // The first player's picture comes after the second was configured and must not reach the view.
  avatars.Waiting[0]({});
  EXPECT_EQ(avatar.Shown, 0);
  avatars.Waiting[1]({});
  EXPECT_EQ(avatar.Shown, 1);
  row->Owner().Destroy();
  // The callback outlives the row. It must find that out and do nothing; the test passes by not
  // crashing.
  avatars.Waiting[1]({});
}

}  // namespace
}  // namespace tournaments
