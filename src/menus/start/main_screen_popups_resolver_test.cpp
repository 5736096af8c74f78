/*
 * Checks the order in which the resolver lets pop-ups show, when it turns them away and when it
 * tries again. The test pop-ups write their letter into a shared diary as they show, so its text
 * is the order of showing. One stays open until the test raises its PopupClosed by hand.
 */
#include "menus/start/main_screen_popups_resolver.h"

#include "ui/windows/test_windows.h"

namespace menus {
namespace {

std::string diary;

struct TestPopup : IMainScreenPopup {
  TestPopup(char name, int priority) : Name(name), Rank(priority) {}
  const char Name;
  const int Rank;
  bool IsDue = true;

  int Priority() const override { return Rank; }
  bool TryShow() override {
    if (!IsDue) return false;
    diary += Name;
    IsDue = false;
    return true;
  }
};

struct TestWindow : ui::AbstractWindowViewController {
  std::string ScreenId() const override { return "test"; }
  using Described = engine::Extends<AbstractWindowViewController>;
};
const bool TestWindowKnown = engine::RegisterComponent<TestWindow>();

class PopupsResolverTest : public ui::WindowsTest {
 protected:
  PopupsResolverTest() {
    // The diary is global and would otherwise carry letters over from the test before.
    diary.clear();
    Initialize({.ViewControllers = {Entry("TestWindow")}});
  }
  TestPopup& Add(char name, int priority) {
    auto popup = std::make_unique<TestPopup>(name, priority);
    TestPopup& added = *popup;
    resolver.Add(std::move(popup));
    return added;
  }
  MainScreenPopupsResolver resolver{*manager};
};

TEST_F(PopupsResolverTest, OneAfterTheOtherByPriority) {
  TestPopup& low = Add('l', 40);
  Add('a', 100);
  Add('b', 100);
  Add('c', 100);
  resolver.ShowPopup();
  resolver.ShowPopup();
  EXPECT_EQ(diary, "a") << "one at a time";
  // This makes the resolver ask again, as the second ShowPopup was turned away, but 'a' is still
  // the active one.
  low.PopupClosed.Raise(&low);
  resolver.ShowPopup();
  EXPECT_EQ(diary, "a") << "it was another one that closed";
}

TEST_F(PopupsResolverTest, AClosedPopupMakesWayForTheNext) {
  TestPopup& high = Add('h', 100);
  TestPopup& low = Add('l', 40);
  int closed = 0;
  resolver.PopupClosed.Add(&resolver, [&] { ++closed; });
  resolver.ShowPopup();
  high.PopupClosed.Raise(&high);
  // The closing alone shows nothing, as nobody was turned away; this request passes over the spent
  // 'h' and reaches 'l'.
  high.ShowPopupRequest.Raise();
  EXPECT_EQ(diary, "hl");
  EXPECT_EQ(closed, 1);

  // While the screen is away, requests are not heard.
  low.PopupClosed.Raise(&low);
  resolver.Disable();
  high.IsDue = low.IsDue = true;
  low.ShowPopupRequest.Raise();
  EXPECT_EQ(diary, "hl");
  resolver.ShowPopup();
  EXPECT_EQ(diary, "hlh");
}

TEST_F(PopupsResolverTest, WhoWasTurnedAwayComesLater) {
  TestPopup& high = Add('h', 100);
  TestPopup& low = Add('l', 40);
  manager->Open<TestWindow>(true);
  high.ShowPopupRequest.Raise();
  EXPECT_EQ(diary, "") << "none comes over another window";
  manager->Back();
  resolver.AskAgain();
  // The first call got through and cleared the flag, so this one does nothing.
  resolver.AskAgain();
  EXPECT_EQ(diary, "h");

  low.ShowPopupRequest.Raise();
  // The request of 'l' was turned away while 'h' was open, so this closing brings it up.
  high.PopupClosed.Raise(&high);
  EXPECT_EQ(diary, "hl");
  high.IsDue = true;
  low.PopupClosed.Raise(&low);
  EXPECT_EQ(diary, "hl") << "nobody has asked";
}

}  // namespace
}  // namespace menus
