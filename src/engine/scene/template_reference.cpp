/*
 * Walks a value by its type description to reach the references inside it. A walk first asks
 * whether the type can lead to a reference at all, an answer kept per type for the life of the
 * process, and only then goes down through optionals, lists, maps, bases and fields.
 */
#include "engine/scene/template_reference.h"

#include <algorithm>
#include <unordered_map>

namespace engine {
namespace {

// `seen` ends the search in records that hold lists of themselves.
bool Search(const TypeInfo& type, std::vector<const TypeInfo*>& seen) {
  if (type.Kind == Kind::Reference) return true;
  if (std::ranges::find(seen, &type) != seen.end()) return false;
  // Noted before its parts are searched. A Tab that holds a list of Tab meets itself there and
  // gets false, while its own page field still gives true.
  seen.push_back(&type);
  if (type.Element && Search(type.Element(), seen)) return true;
  if (type.Base && Search(*type.Base, seen)) return true;
  return std::ranges::any_of(type.Fields,
                             [&](const FieldInfo& field) { return Search(field.Type(), seen); });
}

}  // namespace

void SetWanted(void* reference, WantedNode* wanted) {
  *static_cast<AnyRef*>(reference) = AnyRef(wanted);
}

bool IsReference(const TypeInfo& type) {
  return type.Kind == Kind::Reference ||
         (type.Kind == Kind::List && type.Element().Kind == Kind::Reference);
}

bool HoldsReferences(const TypeInfo& type) {
  static std::unordered_map<const TypeInfo*, bool> known;
  const auto [answer, isNew] = known.try_emplace(&type, false);
  if (isNew) {
    std::vector<const TypeInfo*> seen;
    answer->second = Search(type, seen);
  }
  return answer->second;
}

void ForEachReference(const ReferenceSlot& value,
                      const std::function<void(const ReferenceSlot&)>& visit) {
  const TypeInfo& type = value.Type;
  // A list of references is visited once as a whole, even when empty, so its items are not visited
  // one by one.
  if (IsReference(type)) return visit(value);
  if (!HoldsReferences(type)) return;

  switch (type.Kind) {
    case Kind::Optional:
      if (void* inner = type.Optional->Get(value.Address))
        ForEachReference({inner, type.Element(), value.FieldName}, visit);
      break;
    case Kind::List:
      for (std::size_t i = 0; i < type.List->Count(value.Address); ++i)
        ForEachReference({type.List->At(value.Address, i), type.Element(), value.FieldName}, visit);
      break;
    case Kind::Map: {
      const auto visitElement = [&](void* element) {
        ForEachReference({element, type.Element(), value.FieldName}, visit);
      };
      // ForEach takes a plain function and a context pointer, so the lambda with its captures
      // travels as the context and is cast back to its own type.
      type.Map->ForEach(
          value.Address,
          [](void* context, const void*, void* element) {
            (*static_cast<decltype(visitElement)*>(context))(element);
          },
          const_cast<void*>(static_cast<const void*>(&visitElement)));
      break;
    }
    case Kind::Record:
      // The base comes before the fields, at the address ToBase gives, since field addresses are
      // reckoned from the record that declares them.
      if (type.Base) ForEachReference({type.ToBase(value.Address), *type.Base, {}}, visit);
      for (const FieldInfo& field : type.Fields)
        ForEachReference({field.Address(value.Address), field.Type(), field.Name}, visit);
      break;
    default:
      break;
  }
}

}  // namespace engine
