/*
 * Turns the attributes of an element into the anchors, pivot, position and size of a node's plan.
 * Unknown names are refused first; the rest is read in a fixed order, in which 'at' and 'fill' set
 * several values at once. As the plan may already hold values, the same code serves for new nodes
 * and for changing those of a used template. Errors are thrown as TemplateError.
 */
#include "engine/scene/template_place.h"

#include <algorithm>
#include <array>
#include <pugixml.hpp>

namespace engine {
namespace {

constexpr std::array<std::string_view, 10> NodeAttributes{
    "id", "at", "fill", "anchors", "pivot", "position", "size", "scale", "rotation", "active"};

// Where in its parent a node is held, and by which point of its own.
struct Spot {
  std::string_view Name;
  Vec2 AnchorMin, AnchorMax, Pivot;
};
// Y grows upwards, so 1 is the top edge. An axis is stretched where its two anchors differ, as X
// does in "top-stretch" with 0 and 1.
constexpr Spot Spots[] = {
    {"center", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}},
    {"top", {0.5f, 1}, {0.5f, 1}, {0.5f, 1}},
    {"bottom", {0.5f, 0}, {0.5f, 0}, {0.5f, 0}},
    {"left", {0, 0.5f}, {0, 0.5f}, {0, 0.5f}},
    {"right", {1, 0.5f}, {1, 0.5f}, {1, 0.5f}},
    {"top-left", {0, 1}, {0, 1}, {0, 1}},
    {"top-right", {1, 1}, {1, 1}, {1, 1}},
    {"bottom-left", {0, 0}, {0, 0}, {0, 0}},
    {"bottom-right", {1, 0}, {1, 0}, {1, 0}},
    {"top-stretch", {0, 1}, {1, 1}, {0.5f, 1}},
    {"bottom-stretch", {0, 0}, {1, 0}, {0.5f, 0}},
    {"left-stretch", {0, 0}, {0, 1}, {0, 0.5f}},
    {"right-stretch", {1, 0}, {1, 1}, {1, 0.5f}},
};

// Takes over one attribute; false when the element does not have it.
template <class T>
bool Take(const pugi::xml_node& element, const char* name, T& value) {
  const pugi::xml_attribute attribute = element.attribute(name);
  if (!attribute) return false;
  // The lookup above gives the first attribute of that name, so a second one would go unnoticed.
  CheckIsOnce(element, name);
  if (const std::string wrong = ReadAttribute(attribute.value(), value); !wrong.empty())
    throw TemplateError(element, std::string(name) + ": " + wrong);
  return true;
}

void HoldAt(NodePlan& node, const pugi::xml_node& element, std::string_view name) {
  const auto* spot = std::ranges::find(Spots, name, &Spot::Name);
  if (spot == std::end(Spots))
    throw TemplateError(element, "at: there is no '" + std::string(name) + "'");
  node.AnchorMin = spot->AnchorMin;
  node.AnchorMax = spot->AnchorMax;
  node.Pivot = spot->Pivot;
  // Along a stretched side a node is as long as its parent, if no size says otherwise.
  if (spot->AnchorMin.X != spot->AnchorMax.X) node.SizeDelta.X = 0;
  if (spot->AnchorMin.Y != spot->AnchorMax.Y) node.SizeDelta.Y = 0;
}

void Fill(NodePlan& node, const Edges& margins) {
  node.AnchorMin = {0, 0};
  node.AnchorMax = {1, 1};
  // The size is relative to the parent's, hence negative. With a Left of 10, a Width() of 40 and a
  // pivot of 0.5, SizeDelta.X is -40 and Position.X is 10 - 40 * 0.5 = -10.
  node.SizeDelta = {-margins.Width(), -margins.Height()};
  node.Position = Vec2{margins.Left, margins.Bottom} + node.SizeDelta * node.Pivot;
}

}  // namespace

void ReadPlace(NodePlan& node, const pugi::xml_node& element, std::string_view other) {
  for (const pugi::xml_attribute& attribute : element.attributes()) {
    const std::string_view name = attribute.name();
    const bool isOfPart = !other.empty() && name.find('.') != name.npos;
    if (name != other && !isOfPart &&
        std::ranges::find(NodeAttributes, name) == NodeAttributes.end())
      throw TemplateError(element, "a node has no '" + std::string(name) + "'");
  }

  // The last name is the one that counts in the file being read.
  Take(element, "id", node.Names.back().Id);
  // Comes before 'anchors', 'pivot' and 'size', so that each of them can overrule its part of the
  // spot.
  if (std::string spot; Take(element, "at", spot)) HoldAt(node, element, spot);
  if (std::array<float, 4> anchors{}; Take(element, "anchors", anchors)) {
    // Unlike 'at', this leaves the size alone: a new node with stretched anchors keeps its
    // SizeDelta of 100 unless 'size' is given.
    node.AnchorMin = {anchors[0], anchors[1]};
    node.AnchorMax = {anchors[2], anchors[3]};
  }
  Take(element, "pivot", node.Pivot);
  if (element.attribute("fill")) {
    for (const char* name : {"at", "anchors", "position", "size"})
      if (element.attribute(name))
        throw TemplateError(element, std::string("'fill' and '") + name + "' can't stand together");
    Edges margins;
    if (*element.attribute("fill").value()) Take(element, "fill", margins);
    // Needs the pivot, which therefore has to be read before.
    Fill(node, margins);
  }
  Take(element, "position", node.Position);
  Take(element, "size", node.SizeDelta);
  Take(element, "scale", node.Scale);
  Take(element, "rotation", node.Rotation);
  Take(element, "active", node.IsActive);
}

}  // namespace engine
