/*
 * Drives a tutorial scroll, built from a small template, with made-up drags and taps, and checks
 * which page it comes to and what it tells on the way. The fixture writes the three events of the
 * scroll into one string, the diary, so that a test sees their order as well as their number. A
 * test acts, lets frames go by for the movement, and then reads the diary, the current page or the
 * places of the parts.
 */
#include "menus/help/tutorial_scroll.h"

#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "menus/help/pagination_controller.h"

namespace menus {
namespace {

// Four pages on a screen of 375, with the row of marks under them.
class TutorialScrollTest : public engine::TestScreen {
 protected:
  TutorialScrollTest() {
    std::string text = "<node at='bottom-left' size='300 100'><TutorialScroll/><TouchArea/>";
    for (int page = 0; page < 4; ++page)
      text +=
          "<node id='_imageParts'><CanvasGroup/></node><node id='_textParts'><CanvasGroup/></node>";
    text += "<use template='menus/help/dots' at='bottom'/>";
    std::string error;
    const auto made = engine::Template::Parse(text + "</node>", "pages", &error);
    EXPECT_EQ(error, "");
    scroll = made->Instantiate<TutorialScroll>(nullptr);
    dots = scroll->Owner().GetInChildren<PaginationController>();
    dots->Follow(*scroll);
    scroll->BeginDrag.Add(&world, [this] { diary += "drag "; });
    scroll->PageChanged.Add(&world,
                            [this](int page) { diary += "to" + std::to_string(page) + " "; });
    scroll->PageChangeEnded.Add(&world,
                                [this](int page) { diary += "at" + std::to_string(page) + " "; });
    Frame();
  }

  // A finger, without the way that it takes until a drag begins.
  void Drag(float partOfScreen) {
    // The whole way is given as one step: -0.02 makes 375 * -0.02 = -7.5 units, a finger going
    // left, which leads to the next page.
    engine::Pointer finger;
    finger.Delta = {375 * partOfScreen, 0};
    scroll->OnBeginDrag(finger);
    scroll->OnDrag(finger);
    scroll->OnEndDrag(finger);
  }
  void TapDots() { Tap(dots->Owner().WorldBounds().Center()); }
  std::string TakeDiary() { return std::exchange(diary, {}); }
  // Looks at direct children only, in the order of the template, so page 0 is the first with that
  // id. A page that isn't there throws.
  engine::Node& Part(const char* id, int page) {
    std::vector<engine::Node*> parts;
    for (engine::Node* child : scroll->Owner().Children())
      if (child->Id == id) parts.push_back(child);
    return *parts.at(page);
  }

  TutorialScroll* scroll;
  PaginationController* dots;
  std::string diary;
};

TEST_F(TutorialScrollTest, ADragTurnsAtMostOnePage) {
  // The rows build on each other, each starting from the page where the last one ended. 0.005 is
  // under two units and isn't even told as a drag. On page 3 a drag of -0.5 has nowhere to go, and
  // neither has the second 0.4 on page 0, so the diary stays empty.
  struct {
    float Way;
    std::string Told;
  } drags[] = {{-0.005f, ""},
               {-0.02f, "drag to1 at1 "},
               {-0.9f, "drag to2 at2 "},
               {-0.9f, "drag to3 at3 "},
               {-0.5f, ""},
               {0.005f, ""},
               {0.5f, "drag to2 at2 "},
               {0.9f, "drag to1 at1 "},
               {0.4f, "drag to0 at0 "},
               {0.4f, ""},
               {-0.1f, "drag to1 at1 "}};
  for (const auto& [way, told] : drags) {
    Drag(way);
    Frames(30);
    EXPECT_EQ(TakeDiary(), told) << way;
    EXPECT_EQ(Part("_imageParts", scroll->CurrentPage()).Position().X, 0);
    EXPECT_EQ(Part("_textParts", scroll->CurrentPage()).Position().X, 0);
  }
}

TEST_F(TutorialScrollTest, PicturesRunAheadOfWords) {
  scroll->OnNextButton();
  Frames(10);
  const float picture = Part("_imageParts", 1).Position().X,
              words = Part("_textParts", 1).Position().X;
  // Page 1 comes in from the right, so what is still to go is above 0, and the words have more of
  // it left than the picture.
  EXPECT_GT(picture, 0);
  EXPECT_GT(words, picture + 10);
  EXPECT_FLOAT_EQ(Part("_imageParts", 0).Position().X, picture - 300)
      << "a page is as wide as its node";
  Frames(20);
  for (const int page : {0, 2, 3}) EXPECT_FALSE(Part("_imageParts", page).IsActive());
}

TEST_F(TutorialScrollTest, TheDotsLeadThereAndBack) {
  std::string pages;
  for (int tap = 0; tap < 6; ++tap) {
    TapDots();
    // It falls into the movement that the first tap began and must not count, or the pages would
    // go by in twos.
    TapDots();  // too soon
    Frames(30);
    pages += std::to_string(scroll->CurrentPage());
  }
  EXPECT_EQ(pages, "123210");
}

// The drag is too small to turn a page, but it ends the movement that was on its way.
TEST_F(TutorialScrollTest, AMovementThatIsBrokenOffEndsToo) {
  TapDots();
  Frames(21);
  Drag(0.002f);
  Frames(30);
  // The end of page 1 is told once, and the drag of 0.75 units isn't told at all.
  EXPECT_EQ(TakeDiary(), "to1 at1 ");
  TapDots();
  Frames(30);
  EXPECT_EQ(TakeDiary(), "to2 at2 ");

  TapDots();
  // Unlike a drag, this breaks the movement off without telling its end, so there is no "at3".
  scroll->StopAnimation();
  Frames(30);
  EXPECT_EQ(TakeDiary(), "to3 ") << "the player has left";
}

}  // namespace
}  // namespace menus
