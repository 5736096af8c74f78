/*
 * Tests RawImageUtils by the colours that reach the screen. The fixture puts the picture on the
 * left half and the node it shows on the right; Seen draws the world and reads one letter for each
 * quarter. So a letter on the left proves that pixels were carried over, and dots on the right
 * that the node does not show in its own place.
 */
#include "ui/layout/raw_image_utils.h"

#include "engine/draw/renderer.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace ui;

class RawImageUtilsTest : public engine::TestScreen {
 protected:
  RawImageUtilsTest() {
    // One pixel to a unit, so template sizes are pixels: each half is 20 wide, and the coloured
    // box takes the left 10 of its node.
    world.SetScreen({40, 10}, 1);
    std::string error;
    const auto screen = engine::Template::Parse(R"(
        <node fill="">
          <node id="_picture" at="left" size="20 10" active="false"><RawImage/></node>
          <node at="right" size="20 10">
            <RawImageUtils rawImage="_picture"/>
            <node id="_targetCameraRoot" active="false">
              <node id="half" anchors="0 0 0.5 1" size="0"><Box color="#FF0000"/></node>
            </node>
          </node>
        </node>)",
                                                "screen", &error);
    root = screen ? screen->Instantiate(nullptr) : throw std::runtime_error(error);
    utils = root->GetInChildren<RawImageUtils>();
    picture = root->Find("_picture");
  }
  // The middle of each quarter of the screen, as "r...".
  std::string Seen() {
    renderer.Prepare();
    const engine::Image8 image = renderer.Read();
    std::string seen;
    for (const int x : {5, 15, 25, 35}) {
      // Row 5 of 10, four bytes to a pixel.
      const auto* pixel = &image.Rgba[(5 * image.Width + x) * 4];
      seen += pixel[0] > 128 ? 'r' : pixel[2] > 128 ? 'b' : '.';
    }
    return seen;
  }
  void Paint(const engine::Color& color) {
    root->Find("half")->Get<engine::Graphic>()->SetColor(color);
  }

  engine::Renderer renderer;
  engine::Node* root = nullptr;
  engine::Node* picture = nullptr;
  RawImageUtils* utils = nullptr;
};

TEST_F(RawImageUtilsTest, ANodeIsSeenElsewhereForAWhile) {
  EXPECT_EQ(Seen(), "....");
  utils->RenderForSeconds(1, false);
  EXPECT_EQ(Seen(), "r...");
  Frames(40);
  Paint({0, 0, 1, 1});
  EXPECT_EQ(Seen(), "b...");
  Seen();
  // Clears what was asked for so far. The next Seen renders the picture again, and that alone must
  // not ask for another redraw.
  world.TakeRedraw();
  EXPECT_EQ(Seen(), "b...");
  EXPECT_FALSE(world.TakeRedraw()) << "nothing moves";

  utils->RenderForSeconds(1, false);
  // 40 frames of the first wait had passed already. With 40 more it would have ended the picture,
  // had the second call not cancelled it.
  Frames(40);
  EXPECT_EQ(Seen(), "b...") << "the first wait is off";
  Frames(21);
  EXPECT_EQ(Seen(), "....");
  EXPECT_FALSE(root->Find("_targetCameraRoot")->IsActive());

  utils->RenderForSeconds(1, false);
  // Switching the parent off disables the component, which stops the rendering; switching it on
  // again does not resume it.
  root->SetActive(false);
  root->SetActive(true);
  EXPECT_EQ(Seen(), "....") << "a window that was away begins anew";
}

TEST_F(RawImageUtilsTest, APictureOfOneMomentStays) {
  utils->RenderOneFrame();
  // StopRender has hidden the picture again, but the raw image keeps its pixels.
  EXPECT_EQ(Seen(), "....");
  Paint({0, 0, 1, 1});
  picture->SetActive(true);
  // Still red although the box is blue by now: the pixels are from the moment of the call.
  EXPECT_EQ(Seen(), "r...");

  picture->SetActive(false);
  // Cut down to 3 pixels, which is just too small, so StartRender returns before it shows the
  // picture.
  picture->SetSize({3.9f, 10});
  utils->StartRender();
  EXPECT_FALSE(picture->IsActive()) << "too small for a picture";
}

}  // namespace
