#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/type_info.h"

namespace engine {

// Stands in a reference until nodes are made, and says which of them it is to be.
struct WantedNode : Trackable {
  explicit WantedNode(std::string_view id) : Id(id) {}
  std::string Id;
};

// Puts any object into a reference, whatever type that asks for. It must be replaced before use.
void SetWanted(void* reference, WantedNode* wanted);

// A reference somewhere in a value, or a list of references: its type tells.
struct ReferenceSlot {
  void* Address;
  const TypeInfo& Type;
  std::string_view FieldName;  // of the innermost field that holds it

  bool IsList() const { return Type.Kind == Kind::List; }
};

// Visits all of them, in the order of fields and items.
void ForEachReference(const ReferenceSlot& value,
                      const std::function<void(const ReferenceSlot&)>& visit);

// Whether a type is a reference itself, or a list of them.
bool IsReference(const TypeInfo& type);

// Whether values of a type can hold any.
bool HoldsReferences(const TypeInfo& type);

}  // namespace engine
