/*
 * Copies a node with its components and all that is below it. CopyNode first makes the whole copy
 * and notes in Copies which copy belongs to which original. Only then can PointIntoCopy turn the
 * references, since one may lead to a node that is copied later. References that lead out of the
 * original stay as they are.
 */
#include "engine/scene/clone.h"

#include <stdexcept>
#include <unordered_map>

#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "engine/scene/template_reference.h"

namespace engine {
namespace {

// Nodes and components of the original, each with its copy.
using Copies = std::unordered_map<const Trackable*, Trackable*>;

// Runs before anything is made, so a refusal leaves no half copy behind, and the functions below
// can use what FindComponentType returns without asking for null.
void CheckIsKnown(const Node& node) {
  for (const auto& component : node.Components())
    if (!component->IsGone() && !FindComponentType(*component))
      throw std::logic_error(component->TypeName() + " is not registered, so it can't be copied");
  for (const Node* child : node.Children()) CheckIsKnown(*child);
}

void CopyComponent(Component& original, Node& owner, Copies& copies) {
  const ComponentType& type = *FindComponentType(original);
  std::unique_ptr<Component> copy = type.Make();
  // Only registered fields are copied; references among them still lead into the original for now.
  for (const FieldInfo* field : type.Fields)
    field->Copy(AddressIn(*copy, *field), AddressIn(original, *field));
  copy->SetEnabled(original.IsEnabled());
  copies[&original] = &owner.Add(std::move(copy));
}

Node& CopyNode(const Node& original, Copies& copies) {
  Node& copy = Node::Make(original.Id);
  copies[&original] = &copy;
  copy.SetActive(original.IsActiveSelf());
  copy.SetAnchors(original.AnchorMin(), original.AnchorMax());
  copy.SetPivot(original.Pivot());
  copy.SetPosition(original.Position());
  copy.SetSizeDelta(original.SizeDelta());
  copy.SetRotation(original.Rotation());
  copy.SetScale(original.Scale());
  for (const auto& component : original.Components())
    if (!component->IsGone()) CopyComponent(*component, copy, copies);
  for (const Node* child : original.Children()) CopyNode(*child, copies).SetParent(&copy);
  return copy;
}

// Null and whatever lies outside the original are not in the map, so such references stay
// untouched.
void PointIntoCopy(void* reference, const TypeInfo& type, const Copies& copies) {
  const auto copy = copies.find(type.Reference->Get(reference));
  if (copy != copies.end()) type.Reference->Set(reference, copy->second);
}

void PointIntoCopy(const Node& node, const Copies& copies) {
  for (const auto& component : node.Components())
    for (const FieldInfo* field : FindComponentType(*component)->Fields)
      ForEachReference(
          {AddressIn(*component, *field), field->Type(), {}}, [&](const ReferenceSlot& slot) {
            if (!slot.IsList()) return PointIntoCopy(slot.Address, slot.Type, copies);
            for (std::size_t i = 0; i < slot.Type.List->Count(slot.Address); ++i)
              PointIntoCopy(slot.Type.List->At(slot.Address, i), slot.Type.Element(), copies);
          });
  for (const Node* child : node.Children()) PointIntoCopy(*child, copies);
}

}  // namespace

Node& Clone(const Node& original, Node* parent) {
  CheckIsKnown(original);
  Copies copies;
  Node& copy = CopyNode(original, copies);
  PointIntoCopy(copy, copies);
  // Joined last, so whatever this sets off meets references that are already turned. Without a
  // given parent the copy goes beside the original.
  copy.SetParent(parent ? parent : original.Parent());
  return copy;
}

}  // namespace engine
