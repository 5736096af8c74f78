#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/scene/clone.h"
#include "engine/scene/node.h"
#include "engine/scene/settings.h"
#include "engine/scene/template_component.h"

namespace engine {

// A screen or a part of one, as data: an XML file whose form is told in docs/screens.md. Reading
// one runs no code and has limits, so a template may come from a download.
class Template {
 public:
  // The template of that name ("controls/primary_button") in the assets; read once and kept. Null,
  // and one clear line in the log, when it does not load.
  static const Template* Named(const std::string& name);
  // Forgets what was read, so that changed files are read anew. Pointers stay good.
  static void ForgetAll();

  // From a text; `name` stands in messages, `find` gives the templates that it names (the assets'
  // when empty). `error` says what is wrong with file and line.
  using Finder = std::function<const Template*(const std::string& name)>;
  static std::unique_ptr<Template> Parse(std::string_view text, std::string name,
                                         std::string* error, Finder find = {});
  ~Template();

  // Makes the nodes under a parent, or as a root of the active scene when that is null. All
  // references are bound before any OnCreate runs. Null, and one clear line in the log, when a
  // reference stays unset; then nothing was made.
  Node* Instantiate(Node* parent) const;
  bool CanBeMade() const;  // the same without making any
  // The first component of a type in the new nodes; when there is none, that is an error too.
  template <class T>
  T* Instantiate(Node* parent) const;

  const std::string& Name() const;
  // The class names of the components on its first node: what kind of window it is.
  std::vector<std::string> RootComponents() const;
  bool HasRootComponent(const std::type_info& type) const;  // of that type or derived from it
  // Whether all components in it are of classes that are wanted; else a line in the log.
  bool HoldsOnly(const std::function<bool(const std::type_info& type)>& isWanted) const;

 private:
  Template();
  bool CheckHolds(const std::type_info& type) const;
  struct Content;
  std::unique_ptr<Content> _content;
};

// A field that names a template to be instantiated later: rowTemplate="stats/row". What a
// downloaded template names is looked for where its own parts come from.
class TemplateRef {
 public:
  TemplateRef() = default;
  explicit TemplateRef(std::string name) : _name(std::move(name)) {}
  explicit TemplateRef(std::shared_ptr<const Template> made);  // one that was read by hand

  // Null when it names none, and when that does not load.
  const Template* Get() const;
  // What its template makes; an exception when there is none, or when it can't.
  template <class T>
  T& Make(Node* parent) const;
  explicit operator bool() const { return !_name.empty(); }
  bool operator==(const TemplateRef&) const = default;

  static std::optional<TemplateRef> Parse(std::string_view name);
  std::string ToText() const { return _name; }

 private:
  [[noreturn]] void Fail() const;

  std::string _name;
  std::shared_ptr<const Template::Finder> _find;  // null: the assets'
};

// ------------------------------------------------------------------------------------------------

template <class T>
T* Template::Instantiate(Node* parent) const {
  Node* node = CheckHolds(typeid(T)) ? Instantiate(parent) : nullptr;
  return node ? node->GetInChildren<T>() : nullptr;
}

template <class T>
T& TemplateRef::Make(Node* parent) const {
  const Template* found = Get();
  T* made = found ? found->Instantiate<T>(parent) : nullptr;
  if (!made) Fail();
  return *made;
}

}  // namespace engine
