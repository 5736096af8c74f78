// Every way to an advert ends, and leaves the game as it was.
#include "game_screen/interstitial/game_inter_animation.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "game_screen/interstitial/game_inter_animation_v1.h"
#include "game_screen/interstitial/game_inter_animation_v3.h"
#include "game_screen/interstitial/game_inter_animation_v4.h"
#include "ui/localization/localized_scene_object.h"

namespace game_screen {
namespace {

class GameInterAnimationTest : public engine::TestScreen {
 protected:
  // An empty name gives the plain animation, built in code; other names are loaded as templates.
  // The callbacks write "in " and "out " into heard, so a test sees which came and how often.
  IGameInterAnimation& Make(const std::string& name) {
    auto* animation = name.empty() ? &engine::Node::MakeRoot().Add<GameInterAnimation>()
                                   : engine::Template::Named("game_screen/interstitial/" + name)
                                         ->Instantiate<IGameInterAnimation>(nullptr);
    animation->Setup({[this] { heard += "in "; }, [this] { heard += "out "; }}, mainUi, gameArea,
                     {300, 400});
    return *animation;
  }
  // Seconds until something is heard of it, or 10.
  float TimeUntilHeard() {
    int frames = 0;
    // Clears what was heard before, so a report that has already come is lost here. Frames count
    // as 1/60 s, and 600 of them make the 10 s limit.
    for (heard.clear(); heard.empty() && frames < 600; ++frames) Frame();
    return frames / 60.0f;
  }

  engine::CanvasGroup& mainUi = engine::Node::MakeRoot().Add<engine::CanvasGroup>();
  engine::CanvasGroup& gameArea = engine::Node::MakeRoot().Add<engine::CanvasGroup>();
  std::string heard;
};

TEST_F(GameInterAnimationTest, LeadsToAnAdvertAndBack) {
  constexpr float Precision = 0.05f;
  // The times follow from the constants of each animation. The plain one takes 1 + 0.4 s; the
  // slide takes four steps of 0.11424 s and three turns of 0.376992 s, 1.588 s in all. Praise
  // takes 0.7 s around its face: faces of 1.25 s and 1.2 s give 1.95 and 1.9, both within the
  // precision, while the one of 0.875 s would miss it.
  const struct {
    const char* Name;
    float In, MainUiThen, Out;
  } cases[] = {{"", 1.4f, 0, 1.4f},
               {"countdown_ring", 1.6f, 0, 0.6f},
               {"countdown_slide", 1.588f, 0, 0.6f},
               {"praise", 1.925f, 1, 0}};
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.Name);
    IGameInterAnimation& animation = Make(expected.Name);
    // The second round shows that Play starts afresh from whatever the first one left.
    for (int time = 0; time < 2; ++time) {
      animation.Play();
      EXPECT_NEAR(TimeUntilHeard(), expected.In, Precision);
      EXPECT_EQ(heard, "in ");
      EXPECT_EQ(mainUi.Alpha(), expected.MainUiThen);
      heard.clear();
      animation.PlayBack();
      // Praise reports inside PlayBack itself. TimeUntilHeard would wipe that report and wait for
      // another in vain.
      if (expected.Out > 0) {
        EXPECT_NEAR(TimeUntilHeard(), expected.Out, Precision);
      }
      EXPECT_EQ(heard, "out ");
      EXPECT_EQ(mainUi.Alpha(), 1);
      EXPECT_EQ(gameArea.Alpha(), 0);
    }
    // Half a second in, the main UI may be partly or wholly faded, and destroying the animation
    // has to restore it.
    animation.Play();
    Frames(30);
    animation.Owner().Destroy();
    Frame();
    EXPECT_EQ(mainUi.Alpha(), 1) << "the level was left on the way";
  }
}

TEST_F(GameInterAnimationTest, CountsDownFromThree) {
  for (const char* name : {"countdown_ring", "countdown_slide"}) {
    IGameInterAnimation& animation = Make(name);
    const char* id = std::string(name) == "countdown_ring" ? "_value" : "_timerText";
    const auto* text = animation.Owner().Find(id)->Get<engine::Text>();
    for (int time = 0; time < 2; ++time) {
      std::string shown;
      animation.Play();
      // A text is added only when it differs from the end of what was collected, so "3" held for
      // many frames counts once and the result is "321". Play resets the text at once, so the "1"
      // of the first round is not picked up in the second.
      for (heard.clear(); heard.empty(); Frame())
        if (!shown.ends_with(text->GetText())) shown += text->GetText();
      EXPECT_EQ(shown, "321");
    }
  }
}

TEST_F(GameInterAnimationTest, FacesTakeTurnsAndBeginAsTheyWere) {
  IGameInterAnimation& animation = Make("praise");
  const auto faces = animation.Owner().GetAllInChildren<BaseEmotionAnimator>();
  ASSERT_EQ(faces.size(), 3u);
  const auto poses = [&](int face) {
    std::string text;
    for (const engine::Node* part : faces[face]->Owner().Children())
      text +=
          std::to_string(part->WorldPosition().Y) + " " + std::to_string(part->Rotation()) + " ";
    return text;
  };
  std::string first;
  // The fourth play comes back to the first face, which was broken off in its first turn.
  for (const int expected : {0, 1, 2, 0}) {
    animation.Play();
    // After 15 frames, 0.25 s, the badge is still growing until 0.3 s and the face has not begun
    // to move. World positions depend on that growth, so poses are compared at the same frame of
    // each play.
    Frames(15);  // the badge has nearly its size
    for (int face = 0; face < 3; ++face)
      EXPECT_EQ(faces[face]->Owner().IsActive(), face == expected);
    if (first.empty()) first = poses(0);
    EXPECT_TRUE(expected != 0 || poses(0) == first);
    // The plays stop after 35, 50 and 65 frames, about 0.58, 0.83 and 1.08 s, each of them while
    // the face is moving.
    Frames(20 + 15 * expected);  // left in the middle of it
    animation.PlayBack();
  }
}

}  // namespace
}  // namespace game_screen
