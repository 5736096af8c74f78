#include "ui/windows/window_history_manager.h"

#include "ui/windows/test_windows.h"

namespace {

using namespace ui;

template <char Name>
struct Visited : AbstractWindowViewController {
  Visited() { _isOneOff = Name == 'B'; }
  std::string ScreenId() const override { return {Name}; }
};
struct VisitedA : Visited<'A'> {};
struct VisitedB : Visited<'B'> {};
const bool visitedKnown =
    engine::RegisterComponent<VisitedA>() && engine::RegisterComponent<VisitedB>();

class WindowHistoryManagerTest : public WindowsTest {};

TEST_F(WindowHistoryManagerTest, TellsTheWindowBefore) {
  Initialize({{}, {Entry("VisitedA"), Entry("VisitedB")}, {}});
  WindowHistoryManager history;
  history.Init(*manager);
  EXPECT_EQ(history.GetPrevWindowPlacement(), "null");
  manager->Open<VisitedA>();
  EXPECT_EQ(history.GetPrevWindowPlacement(), "null");
  manager->Open<VisitedB>();
  EXPECT_EQ(history.GetPrevWindowPlacement(), "A");
  manager->Back();
  Frame();
  EXPECT_EQ(history.GetPrevWindowPlacement(), "B") << "though that window has ended";

  auto& other = engine::Node::MakeRoot().Add<WindowsManager>();
  history.Init(other);
  EXPECT_EQ(history.GetPrevWindowPlacement(), "null");
  manager->Open<VisitedB>();
  manager->Open<VisitedA>();
  EXPECT_EQ(history.GetPrevWindowPlacement(), "null") << "it follows the other one now";
}

}  // namespace
