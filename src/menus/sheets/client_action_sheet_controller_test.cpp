/*
 * Opens the sheet over a calendar window and checks what the player's choice sets off and where
 * the sheet stands on a tablet. The actions write words into the Diary, so that one string shows
 * both which of them ran and in what order.
 */
#include "menus/sheets/client_action_sheet_controller.h"

#include "ui/windows/back_button.h"
#include "ui/windows/test_windows.h"

namespace {

using namespace menus;
using ui::Diary;

struct CalendarWindow : ui::AbstractWindowViewController {
  std::string ScreenId() const override { return "calendar"; }
};
const bool CalendarWindowKnown = engine::RegisterComponent<CalendarWindow>();

class ClientActionSheetTest : public ui::WindowsTest {
 protected:
  ClientActionSheetTest() {
    manager->Owner().Add<ui::BackButtonHandler>();
    const auto sheet = [](const char* name) {
      return ui::ViewData("ClientActionSheetController", name);
    };
    // The second set names another view for the same controller, the one for tablets.
    Initialize({{}, {Entry("CalendarWindow"), sheet("menus/sheets/client_action_sheet")}, {}},
               {{}, {sheet("menus/sheets/client_action_sheet_tablet")}, {}});
  }
  // Returns the visible ground and not the whole sheet, because that is what MoveToTarget lines up
  // with the target. The frames let the opening motion end before anything is measured.
  engine::Node& Show(engine::Ref<engine::Node> target = {}, float offset = 0) {
    const auto say = [](const char* word) { return [word] { Diary::Say(word); }; };
    manager->Open<CalendarWindow>();
    auto* sheet = manager->Open<ClientActionSheetController>({.NewGameAction = say("new"),
                                                              .ContinueAction = say("continue"),
                                                              .ClosedAction = say("closed"),
                                                              .TargetRect = target,
                                                              .OffsetY = offset},
                                                             true);
    Frames(30);
    return *sheet->GetView()->Find("_ground");
  }
};

TEST_F(ClientActionSheetTest, EveryChoiceClosesIt) {
  const struct {
    const char* Button;  // none: the back key
    const char* Said;
  } cases[] = {{"_newGameButton", "new closed"},
               {"_continueButton", "continue closed"},
               {"_cancelButton", "closed"},
               {nullptr, "closed"}};
  for (const auto& [button, said] : cases) {
    const engine::Node& sheet = Show();
    EXPECT_FLOAT_EQ(sheet.WorldBounds().Y, 16);
    if (button)
      Tap(sheet.Parent()->Find(button)->WorldBounds().Center());
    else
      PressBack();
    // The closing action waits until the sheet is hidden, so the words are complete only after
    // some frames. The choice itself comes first, hence "new closed".
    Frames(30);
    EXPECT_EQ(Diary::Take(), said);
    // The calendar must not come back either, as the sheet closes without showing the window
    // beneath.
    EXPECT_FALSE(manager->GetTop()) << "what is chosen opens the next window";
  }
}

TEST_F(ClientActionSheetTest, OnTabletsItStandsOverItsButtonOrUnderIt) {
  Hold(*engine::DeviceProfile::Named("tablet"));
  engine::Node& button = Place({400, 300, 100, 40});
  engine::Node& sheet = Show(&button, 30);
  const engine::Node& arrow = *sheet.Find("_arrow");
  // The middle of the button: 400 + 100 / 2.
  EXPECT_FLOAT_EQ(sheet.WorldBounds().Center().X, 450);
  // The button's centre is at 300 + 40 / 2 = 320; 30 is the offset and 9 the arrow's height.
  EXPECT_FLOAT_EQ(sheet.WorldBounds().Y, 320 + 30 + 9);
  EXPECT_LT(arrow.WorldPosition().Y, sheet.WorldBounds().Y);

  // It follows where the button goes, and never reaches into the bar at the top.
  button.SetY(600);
  // The new screen size is what makes the sheet follow, and at scale 2 it is 769 high. The
  // button's centre is now at 620, so above it the sheet would begin at 659 and has to end below
  // 769 - 44 = 725. It doesn't fit there and goes under the button.
  world.SetScreen({2048, 1538}, 2);
  Frame();
  EXPECT_LT(sheet.WorldBounds().Top(), button.WorldBounds().Y);
  EXPECT_GT(arrow.WorldPosition().Y, sheet.WorldBounds().Top());
}

}  // namespace
