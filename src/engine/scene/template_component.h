#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/type_info.h"
#include "engine/scene/component.h"

namespace engine {

// Makes a component known to templates by its class name. Its fields, listed in `Described`, are
// its attributes. Put it beside the class:
//
//   class PauseView : public Component {
//     Ref<Button> _resumeButton;  // set from the node with the id "_resumeButton"; OptionalRef may
//                                 // stay unset; std::vector<Ref<...>> takes all nodes with that id
//     float fadeTime = 0.2f;      // attribute fadeTime="0.3"
//    public:
//     using Described = Fields<&PauseView::_resumeButton, &PauseView::fadeTime>;
//   };
//   inline const bool PauseViewKnown = Know<PauseView>();
//
// A class with a described base says `Extends<Base, ...>` instead of `Fields<...>`. One that stands
// in a .cpp file, such as a test's, says `RegisterComponent`.
template <class T>
bool RegisterComponent();

// ------------------------------------------------------------------------------------------------

// What is known of a component class. Lives as long as the program.
struct ComponentType {
  std::string Name;
  const std::type_info* Id;
  std::unique_ptr<Component> (*Make)();
  std::vector<const FieldInfo*> Fields;  // those of its bases first

  // The underscore of a private field may be left out. Null when there is none.
  const FieldInfo* FindField(std::string_view name) const;
  bool IsKindOf(std::type_index type) const;  // that class or derived from it
};

// Where a component has a field of its class.
inline void* AddressIn(Component& component, const FieldInfo& field) {
  return field.Address(&component);
}

// Throws when another class has the same name.
void AddComponentType(const std::type_info& id, const TypeInfo& type,
                      std::unique_ptr<Component> (*make)());
const ComponentType* FindComponentType(std::string_view name);
const ComponentType* FindComponentType(const Component& component);

// Whether a field may be called so in a template: "fadeTime" is "_fadeTime" too.
bool IsFieldName(std::string_view field, std::string_view name);

template <class T>
bool RegisterComponent() {
  AddComponentType(typeid(T), TypeOf<T>(),
                   []() -> std::unique_ptr<Component> { return MakeComponent<T>(); });
  return true;
}

}  // namespace engine
