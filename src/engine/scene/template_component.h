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

struct ComponentField {
  std::string_view Name;
  TypeGetter Type;
  void* (*Address)(Component& component);
  void (*Copy)(void* to, const void* from);  // both of the field's type
};

// What is known of a component class. Lives as long as the program.
struct ComponentType {
  std::string Name;
  const std::type_info* Id;
  std::unique_ptr<Component> (*Make)();
  std::vector<ComponentField> Fields;  // those of its bases first

  // The underscore of a private field may be left out. Null when there is none.
  const ComponentField* FindField(std::string_view name) const;
  bool IsKindOf(std::type_index type) const;  // that class or derived from it
};

// Throws when another class has the same name.
void AddComponentType(ComponentType type);
const ComponentType* FindComponentType(std::string_view name);
const ComponentType* FindComponentType(const Component& component);

// Whether a field may be called so in a template: "fadeTime" is "_fadeTime" too.
bool IsFieldName(std::string_view field, std::string_view name);

namespace detail {

template <class T, auto Member>
ComponentField MakeComponentField() {
  if constexpr (std::is_member_object_pointer_v<decltype(Member)>) {
    using Value = typename MemberParts<decltype(Member)>::Type;
    return {NameInSignature(MemberSignature<Member>()), &TypeOf<Value>,
            [](Component& component) -> void* { return &(static_cast<T&>(component).*Member); },
            [](void* to, const void* from) {
              *static_cast<Value*>(to) = *static_cast<const Value*>(from);
            }};
  } else {
    ComponentField field = MakeComponentField<T, Member.Field>();
    field.Name = Member.Text.Text;
    return field;
  }
}

template <class T, class Described>
struct ComponentFields;
template <class T, auto... Members>
struct ComponentFields<T, Fields<Members...>> {
  static void AddTo(std::vector<ComponentField>& fields) {
    (fields.push_back(MakeComponentField<T, Members>()), ...);
  }
};
template <class T, class Base, auto... Members>
struct ComponentFields<T, Extends<Base, Members...>> {
  static void AddTo(std::vector<ComponentField>& fields) {
    ComponentFields<Base, typename Base::Described>::AddTo(fields);
    (fields.push_back(MakeComponentField<T, Members>()), ...);
  }
};

}  // namespace detail

template <class T>
bool RegisterComponent() {
  ComponentType type{ShortName(typeid(T)),
                     &typeid(T),
                     []() -> std::unique_ptr<Component> { return MakeComponent<T>(); },
                     {}};
  if constexpr (requires { typename T::Described; })
    detail::ComponentFields<T, typename T::Described>::AddTo(type.Fields);
  AddComponentType(std::move(type));
  return true;
}

}  // namespace engine
