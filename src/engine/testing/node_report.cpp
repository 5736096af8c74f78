/*
 * Finds nodes by name and writes nodes out as text. FindShown takes a path apart at its slashes
 * and lets FindBelow look for one part at a time; that search and TextsIn share VisitShown, which
 * skips an inactive node with all below it. TreeOf walks the children itself and so lists hidden
 * nodes as well.
 */
#include "engine/testing/node_report.h"

#include <charconv>
#include <cmath>
#include <functional>

#include "engine/ui/graphics/text.h"

namespace engine {
namespace {

bool IsCalled(const Node& node, std::string_view name) {
  if (node.Id == name) return true;
  for (const auto& component : node.Components())
    if (component->IsActive() && component->TypeName() == name) return true;
  return false;
}

// Walks what is shown, in drawing order, until the visitor says that it has enough.
bool VisitShown(const Node& node, const std::function<bool(const Node&)>& visitor) {
  if (!node.IsActive()) return false;
  if (visitor(node)) return true;
  for (const Node* child : node.Children())
    if (VisitShown(*child, visitor)) return true;
  return false;
}

const Node* FindBelow(const Node& start, std::string_view name) {
  int number = 1;
  if (const std::size_t mark = name.find('#'); mark != name.npos) {
    std::from_chars(name.data() + mark + 1, name.data() + name.size(), number);
    name = name.substr(0, mark);
  }
  const Node* found = nullptr;
  VisitShown(start, [&](const Node& node) {
    // The start itself never matches, so "A/A" needs a second A below the first. The number goes
    // down only on a match: for "button#2" the first match leaves 1 and the walk goes on, the
    // second leaves 0 and ends it.
    if (&node == &start || !IsCalled(node, name) || --number > 0) return false;
    found = &node;
    return true;
  });
  return found;
}

}  // namespace

Node* FindShown(const World& world, std::string_view name) {
  const auto findFrom = [&](const Node& root) {
    const Node* node = &root;
    std::string_view rest = name;
    // Each part is looked for below the node found for the part before, without going back: "A/B"
    // searches the first A only, even if a later A holds a B.
    while (node && !rest.empty()) {
      const std::size_t slash = std::min(rest.find('/'), rest.size());
      node = FindBelow(*node, rest.substr(0, slash));
      rest.remove_prefix(std::min(slash + 1, rest.size()));
    }
    return const_cast<Node*>(node);
  };
  for (const auto& scene : world.Scenes())
    if (Node* found = findFrom(scene->Root())) return found;
  return findFrom(world.Persistent().Root());
}

std::string PathOf(const Node& node) {
  const std::string name =
      !node.Id.empty() ? node.Id
                       : node.Components().empty() ? "?" : node.Components()[0]->TypeName();
  return node.Parent() ? PathOf(*node.Parent()) + "/" + name : name;
}

std::string TextsIn(const Node& node) {
  std::string texts;
  VisitShown(node, [&](const Node& shown) {
    if (const Text* text = shown.Get<Text>(); text && text->IsActive() && !text->GetText().empty())
      texts += (texts.empty() ? "" : " | ") + text->GetText();
    return false;
  });
  return texts;
}

std::string TreeOf(const Node& node) {
  std::string tree;
  // A lambda can't call itself by name, so it is handed to itself as self.
  const auto write = [&](const auto& self, const Node& part, int depth) -> void {
    tree += std::string(depth * 2, ' ') + (part.Id.empty() ? "-" : part.Id);
    for (const auto& component : part.Components())
      tree += " " + component->TypeName() + (component->IsEnabled() ? "" : "(off)");
    const Rect bounds = part.WorldBounds();
    for (const float number : {bounds.X, bounds.Y, bounds.Width, bounds.Height})
      tree += " " + NumberText(std::round(number * 10) / 10);
    // Marks only a node that is switched off itself, not those below it.
    if (!part.IsActiveSelf()) tree += " hidden";
    tree += "\n";
    for (const Node* child : part.Children()) self(self, *child, depth + 1);
  };
  write(write, node, 0);
  return tree;
}

}  // namespace engine
