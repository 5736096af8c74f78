/*
 * Checks Clone on small trees, each in a World of its own. One test sets up references that stay
 * inside the copied tree, lead out of it or sit in nested lists, and looks where the copy's point.
 * The other puts an unregistered class below the copied node and checks that the refusal leaves no
 * nodes behind.
 */
#include "engine/scene/clone.h"

#include <gtest/gtest.h>

#include "engine/scene/template_test_parts.h"
#include "engine/scene/world.h"

namespace {

using namespace engine;
using namespace engine::example;

TEST(Clone, PointsIntoItselfAndOutAsTheOriginalDoes) {
  World world;
  Node& root = world.Persistent().Root();
  Node& outside = Node::Make("outside", &root);
  Node& original = Node::Make("original", &root);
  original.SetPosition({5, 6});
  Label& label = Node::Make("label", &original).Add<Label>();
  label.text = "Play";
  // 0.123 times 255 is 31.365, so a copy that rounded colours to whole bytes would fail the exact
  // comparison below.
  label.color = {0.123f, 1, 1, 0.5f};
  Panel& panel = original.Add<Panel>();
  panel._hint = &label;
  panel._rows = {&outside, &label.Owner()};
  panel.tabs = {{"Day", &original, {{"Hour", &label.Owner(), {}}}}};
  panel.SetEnabled(false);

  Node& copy = Clone(original);
  EXPECT_EQ(copy.Parent(), &root);
  EXPECT_EQ(copy.Position(), (Vec2{5, 6}));
  Node& copiedNode = *copy.Find("label");
  const Label& copiedLabel = *copiedNode.Get<Label>();
  EXPECT_EQ(copiedLabel.text, "Play");
  EXPECT_EQ(copiedLabel.color, label.color);
  const Panel& copied = *copy.Get<Panel>();
  EXPECT_FALSE(copied.IsEnabled());
  EXPECT_EQ(copied._hint, &copiedLabel);
  EXPECT_EQ(copied._rows, (std::vector<Ref<Node>>{&outside, &copiedNode}));
  EXPECT_EQ(copied.tabs.at(0).page, &copy);
  EXPECT_EQ(copied.tabs[0].inner.at(0).page, &copiedNode);
  EXPECT_EQ(panel._hint, &label);
}

TEST(Clone, RefusesWhatItCanNotCopyWhole) {
  struct Stranger : Component {};
  World world;
  Node& root = world.Persistent().Root();
  Node::Make("child", &Node::Make("original", &root)).Add<Stranger>();
  // The count falls in Node's destructor, not in Destroy, so an equal count means that no
  // half-made copy is still waiting to be freed.
  const int before = world.NodeCount();
  EXPECT_THROW(Clone(*root.Children()[0]), std::logic_error);
  EXPECT_EQ(world.NodeCount(), before);
}

}  // namespace
