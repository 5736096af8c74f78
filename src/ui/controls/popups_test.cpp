#include "engine/scene/template.h"
#include "engine/ui/test_screen.h"
#include "ui/controls/popup_controller.h"

namespace {

using namespace ui;

struct MessageController : PopupController<BasePopupView> {
  using Described = engine::Extends<PopupController>;
};
const bool MessageControllerKnown = engine::RegisterComponent<MessageController>();

class PopupsTest : public engine::TestScreen {
 protected:
  PopupsTest() {
    engine::text_table::SetFinder([this](const std::string& key) { return language + " " + key; });
  }
  ~PopupsTest() override { engine::text_table::SetFinder({}); }

  MessageController& Make(const std::string& fields) {
    std::string error;
    const auto made = engine::Template::Parse(R"(
        <node at="bottom-left" size="300 200"><MessageController messageLocKey="hello"/>
          <node id="_view" active="false" fill="">
            <CanvasGroup/><BasePopupView )" + fields +
                                                  R"(/>
            <node id="_contentTransform" size="100 40"><node id="_text"><Text/></node>
              <node id="_closeButton"><Button/></node></node>
            <node id="_arrowDir" position="0 -20" size="10"/>
          </node>
        </node>)",
                                              "bubble", &error);
    EXPECT_EQ(error, "");
    return *made->Instantiate<MessageController>(nullptr);
  }
  BasePopupView::Action Say(const std::string& word) {
    return [this, word] { said += word + " "; };
  }

  std::string language = "en";
  std::string said;
};

TEST_F(PopupsTest, ABubbleComesGoesByItselfAndReturnsToItsPlace) {
  MessageController& message = Make(R"(duration="2" updateTextValue="true")");
  engine::Node& view = *message.Owner().Find("_view");
  const auto* text = message.Owner().GetInChildren<engine::Text>();
  for (int i = 0; i < 2; ++i) {
    message.Show({40, 150}, Say("shown"), Say("closed"));
    EXPECT_TRUE(message.IsShown());
    EXPECT_EQ(text->GetText(), "en hello");
    Frames(10);
    EXPECT_EQ(said, "");
    Frames(10);
    EXPECT_EQ(said, "shown ");
    EXPECT_EQ(view.Position().Y, 0);
    EXPECT_EQ(view.Find("_contentTransform")->WorldPosition(), (engine::Vec2{150, 150}));
    EXPECT_EQ(view.Find("_arrowDir")->WorldPosition().X, 40);
    Frames(140);
    EXPECT_EQ(std::exchange(said, {}), "shown closed ");
    EXPECT_FALSE(message.IsShown());
  }
}

TEST_F(PopupsTest, ForALookItStandsStill) {
  MessageController& message = Make("");
  message.Show({40, 150}, Say("shown"), Say("closed"), true);
  EXPECT_EQ(message.Owner().Find("_view")->Get<engine::CanvasGroup>()->Alpha(), 1);
  Frames(600);
  EXPECT_TRUE(message.IsShown());
  message.Close();
  EXPECT_EQ(said, "");
}

TEST_F(PopupsTest, ATapOrTheBackKeyClosesItOnce) {
  MessageController& message = Make(R"(autoHide="false" updateTextValue="true")");
  auto& tooltips = engine::Node::MakeRoot().Add<TooltipManager>();
  message.Show({40, 150}, Say("shown"), [&] {
    said += "closed ";
    tooltips.TooltipClosed();
  });
  tooltips.TooltipShowed(TooltipManager::Type::Hint, message);
  Frames(300);
  EXPECT_EQ(said, "") << "it stays";
  language = "de";
  engine::text_table::Changed().Raise();
  EXPECT_EQ(message.Owner().GetInChildren<engine::Text>()->GetText(), "de hello");

  tooltips.CloseActiveTooltip();
  tooltips.CloseActiveTooltip();
  message.Close();
  EXPECT_EQ(std::exchange(said, {}), "closed ");
  EXPECT_FALSE(tooltips.AnyTooltipShowed());

  message.Show({40, 150}, {}, Say("closed"));
  message.Owner().GetInChildren<engine::Button>()->Click();
  EXPECT_EQ(said, "closed ");
}

// Somebody may wait for the first one to go.
TEST_F(PopupsTest, ASecondMessageEndsTheFirst) {
  MessageController& message = Make("");
  message.Show({40, 150}, {}, Say("first"));
  Frames(30);
  message.Show({40, 150}, {}, Say("second"));
  EXPECT_EQ(std::exchange(said, {}), "first ");
  EXPECT_TRUE(message.IsShown());
  Frames(300);
  EXPECT_EQ(said, "second ");
}

}  // namespace
