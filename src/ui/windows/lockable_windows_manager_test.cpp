/*
 * Tests who can hold the orientation, and how windows and their parts follow the screen. The
 * fixture puts a named device profile in force, at first a tablet in landscape, and tests turn it
 * by holding another. Where services are needed, a test sets ProjectContext::Make to build a
 * TestProject, which binds the orientations manager and a windows manager.
 */
#include "ui/windows/lockable_windows_manager.h"

#include "core/container/project_context.h"
#include "engine/device/device_profile.h"
#include "ui/windows/device_specific_component.h"
#include "ui/windows/test_windows.h"

namespace {

using namespace ui;
using enum LumoScreenOrientation;
using engine::DeviceProfile;

struct RotationSwitch : IDeviceOrientationNativeUtility {
  // Static, because the manager takes ownership of the object while the test still has to flip the
  // switch.
  static inline bool IsOn = true;
  bool DeviceAutoRotationIsOn() override { return IsOn; }
};

struct TestProject : core::ProjectContext {
  // Has to be set before the project is made, as InitContainer binds what it holds at that moment.
  static inline IWindowsManager* Windows = nullptr;
  void InitContainer() override {
    // Made with the mock, whose switch is on, so on a tablet the project starts without a lock.
    Bind<DeviceOrientationsManager>(std::make_unique<DeviceOrientationsManager>());
    Bind<IWindowsManager>(Windows);
  }
};

class OrientationTest : public WindowsTest {
 protected:
  OrientationTest() { Hold("tablet"); }
  // The factory is static and would otherwise outlast the test that set it.
  ~OrientationTest() override { core::ProjectContext::Make = {}; }
  void Hold(const char* name) { WindowsTest::Hold(DeviceProfile::Named(name).value()); }
};

TEST_F(OrientationTest, APhoneStaysUpright) {
  Hold("phone");
  const DeviceOrientationsManager orientations;
  EXPECT_TRUE(orientations.IsOrientationLocked());
  EXPECT_EQ(orientations.AllowedOrientation(), Portrait);
}

TEST_F(OrientationTest, ATabletTurnsUnlessSomebodyHoldsIt) {
  DeviceOrientationsManager orientations(std::make_unique<RotationSwitch>());
  std::string heard;
  orientations.OnOrientationLockedChanged.Add(
      &world, [&](bool isLocked) { heard += isLocked ? "+" : "-"; });
  // Lockers are told apart by address alone, so the equal values do not matter.
  const int a = 0, b = 0;
  orientations.LockOrientation(&a);
  EXPECT_EQ(orientations.AllowedOrientation(), Landscape);
  // The second request adds nothing to the set. So the first removal of a takes it out, the next
  // finds nothing, and b still holds the lock: only one plus is heard.
  orientations.LockOrientation(&a);
  orientations.LockOrientation(&b);
  orientations.RemoveLockOrientation(&a);
  orientations.RemoveLockOrientation(&a);
  EXPECT_EQ(heard, "+");
  orientations.RemoveLockOrientation(&b);
  EXPECT_EQ(heard, "+-");
  EXPECT_EQ(orientations.AllowedOrientation(), Everything);

  RotationSwitch::IsOn = false;
  orientations.OnFocusChanged(false);
  EXPECT_FALSE(orientations.IsOrientationLocked()) << "looked at when the player comes back";
  orientations.OnFocusChanged(true);
  EXPECT_TRUE(orientations.IsOrientationLocked());
  RotationSwitch::IsOn = true;
  orientations.OnFocusChanged(true);
  // The second pair comes from the device's switch, which is read when focus returns: off adds a
  // lock, on takes it away.
  EXPECT_EQ(heard, "+-+-");
}

TEST_F(OrientationTest, WindowsFollowOnceTheLockHasGone) {
  // Comes before the windows manager is made, since its OnCreate looks for the orientations
  // manager and follows no locks without one.
  core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<TestProject>(); };
  auto& lockable = engine::Node::MakeRoot().Add<LockableWindowsManager>();
  auto& orientations = core::Service<DeviceOrientationsManager>();
  int turns = 0;
  lockable.OrientationChanged.Add(&world, [&](LumoScreenOrientation) { ++turns; });
  orientations.LockOrientation(this);
  Hold("tablet-portrait");
  EXPECT_EQ(lockable.Orientation(), Landscape);
  orientations.RemoveLockOrientation(this);
  // Removing the lock runs UpdateOrientation, which makes up for the missed turn with a single
  // event.
  EXPECT_EQ(lockable.Orientation(), Portrait);
  EXPECT_EQ(turns, 1);

  lockable.PauseUpdateOrientations();
  Hold("tablet");
  // Resuming just clears the flag, so the windows still stand as Portrait although the tablet is
  // in landscape.
  lockable.ResumeUpdateOrientation();
  EXPECT_EQ(turns, 1) << "it waits for the next turn";
  // Wider than high, so Landscape against the Portrait that was kept: one more turn.
  Turn({2000, 1000});
  EXPECT_EQ(turns, 2);
}

TEST_F(OrientationTest, PartsOfAWindowSuitTheDeviceAsItIsHeld) {
  std::string error;
  const auto part = engine::Template::Parse(R"(
    <node>
      <DeviceSpecificRectTransformComponent>
        <value>
          <phone sizeDelta="1"/><tabletPortrait sizeDelta="2"/><tabletLandscape sizeDelta="3"/>
        </value>
      </DeviceSpecificRectTransformComponent>
      <HorizontalGroup spacing="9" controlsWidth="false"/>
      <DeviceSpecificLayoutGroupComponent>
        <value>
          <phone spacing="1"/>
          <tabletPortrait spacing="2" childForceExpandWidth="true"/>
          <tabletLandscape spacing="3" padding="4"/>
        </value>
      </DeviceSpecificLayoutGroupComponent>
      <GridGroup/>
      <DeviceSpecificGridLayoutGroup>
        <value><tabletPortrait columns="2"/><tabletLandscape columns="3"/></value>
      </DeviceSpecificGridLayoutGroup>
      <LayoutElement preferred="7 7"/>
      <DeviceSpecificLayoutElementComponent>
        <value><tabletPortrait preferredWidth="2"/><tabletLandscape minHeight="3"/></value>
      </DeviceSpecificLayoutElementComponent>
    </node>)",
                                            "part", &error);
  ASSERT_TRUE(part) << error;
  // Placed under the manager's node, where the parts find it among their parents. They apply their
  // landscape values at once, in OnAwake.
  const engine::Node& node = *part->Instantiate(&manager->Owner());
  const auto& group = *node.Get<engine::LineGroup>();
  const auto& element = *node.Get<engine::LayoutElement>();
  // A single number in the template fills both parts of a vector.
  EXPECT_EQ(node.SizeDelta(), engine::Vec2(3, 3));
  EXPECT_EQ(group.Spacing(), 3);
  EXPECT_EQ(group.Padding().Left, 4);
  EXPECT_EQ(node.Get<engine::GridGroup>()->Columns(), 3);
  // The landscape record sets only minHeight. The other sizes go out as -1 and replace even the
  // preferred 7 7 of the template.
  EXPECT_EQ(element.Min(), engine::Vec2(-1, 3));
  EXPECT_EQ(element.Preferred(), engine::Vec2(-1, -1));

  Hold("tablet-portrait");
  EXPECT_EQ(node.SizeDelta(), engine::Vec2(2, 2));
  EXPECT_EQ(group.Spacing(), 2);
  EXPECT_EQ(element.Preferred().X, 2);
  Hold("phone");
  // From an upright tablet to an upright phone the orientation stays Portrait, so no event comes
  // and the phone's spacing of 1 is not applied.
  EXPECT_EQ(group.Spacing(), 2) << "nothing was turned";
}

TEST_F(OrientationTest, PartsOutsideAManagerFollowTheOneOfTheScene) {
  TestProject::Windows = manager;
  core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<TestProject>(); };
  // Makes the project now, so that the manager is bound before the part, which has none among its
  // parents, asks for the service.
  core::ProjectContext::Instance();
  auto& part = engine::Node::MakeRoot().Add<DeviceSpecificRectTransformComponent>();
  // Set after OnAwake has run, so it can reach the node only through the turn that follows.
  part.Value._tabletPortraitValue.sizeDelta = {7, 7};
  Hold("tablet-portrait");
  EXPECT_EQ(part.Owner().SizeDelta(), engine::Vec2(7, 7));
}

}  // namespace
