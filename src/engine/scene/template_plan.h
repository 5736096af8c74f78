#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/template_component.h"
#include "engine/scene/template_value.h"

namespace engine {

// What a template is read into: names resolved, texts turned into values, used templates put in.

// What a file calls by an id is looked for among its own parts first, then among those of the file
// that uses it, and so on outwards. Each `<use>` opens such a scope; 0 is the file's own.
using TemplateScope = int;

struct FieldPlan {
  const FieldInfo* Field;
  std::shared_ptr<const TemplateValue> Value;
  TemplateScope Scope = 0;  // of whoever gave the value
};

struct ComponentPlan {
  const ComponentType* Type;
  bool IsEnabled = true;
  std::vector<FieldPlan> Fields;  // those that the template gives
  std::string Source;             // "start/menu.xml:12", for messages
  TemplateScope Scope = 0;
};

struct NodeName {
  std::string Id;
  TemplateScope Scope = 0;
};

struct NodePlan {
  std::vector<NodeName> Names{{}};  // in the file that has it, in the file that uses that one ...
  Vec2 AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f}, Pivot{0.5f, 0.5f};
  Vec2 Position, SizeDelta{100, 100}, Scale{1, 1};
  float Rotation = 0;
  bool IsActive = true;
  std::vector<ComponentPlan> Components;
  std::vector<NodePlan> Children;

  const std::string& Id() const { return Names.back().Id; }
};

// A download may hold anything, so that everything is counted, with what is used as often as it is.
struct TemplateSize {
  int Nodes = 0;
  int Elements = 0;
  std::size_t Text = 0;
};

struct TemplatePlan {
  NodePlan Root;
  std::vector<TemplateScope> OuterScopes{-1};  // by scope
  TemplateSize Size;
};

}  // namespace engine
