/*
 * Keeps the component classes that templates can name, to be found by class or by name.
 * AddComponentType enters a class with its own fields and those of its bases in one flat list, and
 * the lookups hand out pointers to these entries. Entries are not removed, so the pointers stay
 * good.
 */
#include "engine/scene/template_component.h"

#include <cxxabi.h>

#include <stdexcept>
#include <typeindex>
#include <unordered_map>

namespace engine {
namespace {

// ByName points into the entries of ById, names included. That works because an unordered_map
// doesn't move its elements when it grows.
struct Registry {
  std::unordered_map<std::type_index, ComponentType> ById;
  std::unordered_map<std::string_view, const ComponentType*> ByName;
};

// Never freed: templates that live until the very end still point into it.
Registry& Known() {
  static Registry& registry = *new Registry;
  return registry;
}

// Walks up the bases as the compiler wrote them down.
bool IsDerived(const std::type_info& type, std::type_index base) {
  // A class without bases matches neither cast below, which ends the walk.
  if (base == type) return true;
  if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type))
    return IsDerived(*single->__base_type, base);
  if (const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type))
    for (unsigned i = 0; i < several->__base_count; ++i)
      if (IsDerived(*several->__base_info[i].__base_type, base)) return true;
  return false;
}

std::vector<const FieldInfo*> FieldsOf(const TypeInfo& type) {
  std::vector<const FieldInfo*> fields;
  if (type.Base) fields = FieldsOf(*type.Base);
  for (const FieldInfo& field : type.Fields) fields.push_back(&field);
  return fields;
}

}  // namespace

bool IsFieldName(std::string_view field, std::string_view name) {
  // Not the other way round: "_fadeTime" doesn't find a field called "fadeTime".
  return field == name || (field.starts_with('_') && field.substr(1) == name);
}

const FieldInfo* ComponentType::FindField(std::string_view name) const {
  // With the bases first, a base's field hides one of the same name in a derived class.
  for (const FieldInfo* field : Fields)
    if (IsFieldName(field->Name, name)) return field;
  return nullptr;
}

bool ComponentType::IsKindOf(std::type_index type) const { return IsDerived(*Id, type); }

void AddComponentType(const std::type_info& id, const TypeInfo& type,
                      std::unique_ptr<Component> (*make)()) {
  const auto [added, isNew] =
      Known().ById.try_emplace(id, ComponentType{ShortName(id), &id, make, FieldsOf(type)});
  // Registering a class again changes nothing.
  if (!isNew) return;
  const ComponentType& known = added->second;
  if (!Known().ByName.emplace(known.Name, &known).second)
    throw std::logic_error("two component classes are called " + known.Name);
}

const ComponentType* FindComponentType(std::string_view name) {
  const auto found = Known().ByName.find(name);
  return found == Known().ByName.end() ? nullptr : found->second;
}

const ComponentType* FindComponentType(const Component& component) {
  // Looks for the exact class; an unregistered one isn't found by its base.
  const auto found = Known().ById.find(typeid(component));
  return found == Known().ById.end() ? nullptr : &found->second;
}

}  // namespace engine
