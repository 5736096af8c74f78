#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/type_info.h"
#include "engine/scene/node.h"

namespace engine {

// Makes a component known to templates by its class name. Its fields, listed in `Described`, are its
// attributes. Put it beside the class:
//
//   class PauseView : public Component {
//     Ref<Button> _resumeButton;   // set from the node with the id "_resumeButton"; OptionalRef: may
//                                  // stay unset; std::vector<Ref<...>>: all nodes with that id
//     float fadeTime = 0.2f;       // attribute fadeTime="0.3"
//    public:
//     using Described = Fields<&PauseView::_resumeButton, &PauseView::fadeTime>;
//   };
//   inline const bool PauseViewKnown = RegisterComponent<PauseView>();
template <class T>
bool RegisterComponent();

// A screen or a part of one, as data: an XML file whose form is told in docs/screens.md. Reading one
// runs no code and has limits, so a template may come from a download.
class Template {
 public:
  // The template of that name ("controls/primary_button") in the assets; read once and kept. Null,
  // and one clear line in the log, when it does not load.
  static const Template* Named(const std::string& name);
  // Forgets what was read, so that changed files are read anew.
  static void ForgetAll();

  // From a text; `name` stands in messages, `find` gives the templates that it uses (the assets' when
  // empty). `error` says what is wrong with file and line.
  using Finder = std::function<const Template*(const std::string& name)>;
  static std::unique_ptr<Template> Parse(std::string_view text, std::string name, std::string* error,
                                         Finder find = {});
  ~Template();

  // Makes the nodes under a parent. All references are bound before any OnCreate runs. Null, and one
  // clear line in the log, when a reference stays unset; then nothing is left behind.
  Node* Instantiate(Node* parent) const;
  // The first component of a type in the new nodes; when there is none, that is an error too.
  template <class T>
  T* Instantiate(Node* parent) const;

  const std::string& Name() const;
  // The class names of the components on its first node: what kind of window it is.
  std::vector<std::string> RootComponents() const;
  bool HasRootComponent(const std::type_info& type) const;  // of that type or derived from it

 private:
  Template();
  struct Content;
  std::unique_ptr<Content> _content;
};

// Copies a node and all below it under the same parent: components, fields, place, activity.
Node& Clone(const Node& original, Node* parent);

// Reads a settings file of the assets ("settings/score.json") into a record. Nothing, and one clear
// line in the log, when it is missing or does not fit.
template <class T>
std::optional<T> LoadSettings(const std::string& name);
bool LoadSettings(const std::string& name, void* record, const TypeInfo& type);

// ------------------------------------------------------------------------------------------------

struct ComponentType {
  const TypeInfo* Type;
  std::unique_ptr<Component> (*Make)();
  void* (*Record)(Component& component);  // the component as its fields see it
};
void AddComponentType(const ComponentType& type);
const ComponentType* FindComponentType(std::string_view name);
const ComponentType* FindComponentType(const Component& component);

template <class T>
bool RegisterComponent() {
  AddComponentType({&TypeOf<T>(),
                    []() -> std::unique_ptr<Component> { return MakeComponent<T>(); },
                    [](Component& component) -> void* { return static_cast<T*>(&component); }});
  return true;
}

template <class T>
T* Template::Instantiate(Node* parent) const {
  Node* node = Instantiate(parent);
  return node ? node->GetInChildren<T>() : nullptr;
}

template <class T>
std::optional<T> LoadSettings(const std::string& name) {
  T record{};
  if (!LoadSettings(name, &record, TypeOf<T>())) return std::nullopt;
  return record;
}

}  // namespace engine
