/*
 * Reads XML templates into plans and makes node trees from them. Named looks in a cache and
 * otherwise reads the file through Parse, which may come back to Named for the templates used
 * inside; a chain of Reading objects tracks that nesting. Instantiate binds the plan's references
 * once, makes the nodes, sets the references by index and attaches the finished tree last. A
 * TemplateRef keeps the finder of the reading it was parsed in, so later lookups go to the same
 * source.
 */
#include "engine/scene/template.h"

#include <algorithm>
#include <stdexcept>
#include <unordered_map>

#include "engine/base/files.h"
#include "engine/base/game_file.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"
#include "engine/scene/template_binder.h"
#include "engine/scene/template_reader.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// What a download names may well be missing: that is no fault of the game.
Template::Finder Forgiving(const Template::Finder& find) {
  // Holds the finder by value, as TemplateRefs may call this long after the reading has ended.
  return [find](const std::string& name) {
    const bool areNeeded = std::exchange(AreAllGameFilesNeeded, false);
    const Template* found = find(name);
    AreAllGameFilesNeeded = areNeeded;
    return found;
  };
}

// A template that is being read. It may use others, which are then read within it.
struct Reading;
// The innermost reading on this thread; Outer leads from it to the ones around it.
thread_local const Reading* present = nullptr;
struct Reading {
  // Refers to Parse's own parameter, which is moved from only after the reading has ended.
  const std::string& Name;
  // Shared with the TemplateRefs parsed meanwhile, which may outlive the reading.
  std::shared_ptr<const Template::Finder> Find;  // null: the assets'
  // Takes the old value before the constructor's body puts this object in its place.
  const Reading* Outer = present;

  Reading(const std::string& name, const Template::Finder& find)
      : Name(name),
        Find(find ? std::make_shared<const Template::Finder>(Forgiving(find)) : nullptr) {
    present = this;
  }
  ~Reading() { present = Outer; }
};

constexpr int MostWithinEachOther = 64;

// Says why a template can't be read now; empty when it can.
std::string CheckUse(const std::string& name) {
  int count = 0;
  for (const Reading* reading = present; reading; reading = reading->Outer) {
    // Finds detours too: when a uses b and b uses a, the reading of a is still in the chain.
    if (reading->Name == name) return name + ".xml uses itself";
    // With 64 readings open, the next one is refused, which bounds the recursion.
    if (++count == MostWithinEachOther) return name + ".xml: too many templates use each other";
  }
  return {};
}

// Names can come from downloads: they must not lead out of the assets.
bool IsPlainName(std::string_view name) {
  // Takes an unsigned char because isalnum is undefined for negative values.
  const auto isPlain = [](unsigned char c) {
    return std::isalnum(c) || c == '_' || c == '-' || c == '/' || c == '.';
  };
  // "controls/primary_button" passes; "/row", "../row" and even "a..b" do not.
  return !name.empty() && name[0] != '/' && name.find("..") == name.npos &&
         std::ranges::all_of(name, isPlain);
}

struct Cache {
  std::unordered_map<std::string, std::unique_ptr<Template>> Known;  // null: does not load
  std::vector<std::unique_ptr<Template>> Forgotten;                  // someone may still hold them
};

// Never freed: what templates hold may need things that end before static objects do.
Cache& Read() {
  static Cache& cache = *new Cache;
  return cache;
}

std::unique_ptr<Template> ReadFromAssets(const std::string& name) {
  // Also what a name that is not plain gets; Parse replaces it when the text itself is wrong.
  std::string error = "Template '" + name + "' is missing";
  std::unique_ptr<Template> result;
  if (IsPlainName(name))
    if (const auto text = ReadText(Folders::Get().Assets / (name + ".xml")))
      result = Template::Parse(*text, name, &error);
  if (!result) ReportBrokenGameFile(error);
  return result;
}

}  // namespace

struct Template::Content {
  std::string Name;
  std::unique_ptr<const TemplatePlan> Plan;
  std::vector<BoundField> Bound;
  std::string BindError;
  bool IsBound = false;

  void Bind() {
    // Marked before the work, so binding happens once, on first use, and a failure is kept as
    // well.
    if (std::exchange(IsBound, true)) return;
    Bound = BindReferences(*Plan, BindError);
  }
};

Template::Template() : _content(std::make_unique<Content>()) {}
Template::~Template() = default;

const Template* Template::Named(const std::string& name) {
  // May be null: a template that failed is neither read nor reported again until ForgetAll.
  if (const auto found = Read().Known.find(name); found != Read().Known.end())
    return found->second.get();
  std::unique_ptr<Template> read = ReadFromAssets(name);
  // Reading may have called Named and changed the map, so nothing found earlier is reused; if this
  // name has been stored meanwhile, emplace keeps that entry.
  return Read().Known.emplace(name, std::move(read)).first->second.get();
}

void Template::ForgetAll() {
  // Moved aside, not freed, to keep handed-out pointers good. Failed entries are dropped and so
  // get another try.
  for (auto& [name, known] : Read().Known)
    if (known) Read().Forgotten.push_back(std::move(known));
  Read().Known.clear();
}

std::unique_ptr<Template> Template::Parse(std::string_view text, std::string name,
                                          std::string* error, Finder find) {
  // Has to come before the Reading below, which would otherwise be found as a use of itself.
  std::string wrong = CheckUse(name);
  std::unique_ptr<Template> result(new Template);
  if (wrong.empty()) {
    const Reading reading(name, find);
    const auto findPlan = [&](const std::string& used) {
      const Template* found = reading.Find ? (*reading.Find)(used) : Named(used);
      return found ? found->_content->Plan.get() : nullptr;
    };
    result->_content->Plan = ReadTemplate(text, name + ".xml", findPlan, wrong);
  }
  // The message alone decides: any text in it means failure, whatever was read.
  if (!wrong.empty()) {
    if (error) *error = wrong;
    return nullptr;
  }
  result->_content->Name = std::move(name);
  return result;
}

// Making nodes ----------------------------------------------------------------------------------

namespace {

std::unique_ptr<Component> NewComponent(const ComponentPlan& plan) {
  std::unique_ptr<Component> component = plan.Type->Make();
  // Values are copied from the plan, which stays as it is for the next instance; the component is
  // enabled or disabled once they are in.
  for (const FieldPlan& field : plan.Fields)
    field.Field->Copy(AddressIn(*component, *field.Field), field.Value->Data());
  component->SetEnabled(plan.IsEnabled);
  return component;
}

Node& MakeNode(const NodePlan& plan, Node* parent, std::vector<Node*>& made) {
  Node& node = Node::Make(plan.Id());
  // Added before the children, so the order is depth first: the root is 0, its first child 1, that
  // child's first child 2. BoundField and BoundTarget count nodes this way.
  made.push_back(&node);
  node.SetActive(plan.IsActive);
  node.SetAnchors(plan.AnchorMin, plan.AnchorMax);
  node.SetPivot(plan.Pivot);
  node.SetPosition(plan.Position);
  node.SetSizeDelta(plan.SizeDelta);
  node.SetRotation(plan.Rotation);
  node.SetScale(plan.Scale);
  for (const ComponentPlan& component : plan.Components) node.Add(NewComponent(component));
  for (const NodePlan& child : plan.Children) MakeNode(child, &node, made);
  // Only after its own components and children are in; the root gets no parent here.
  if (parent) node.SetParent(parent);
  return node;
}

void SetReferences(const BoundField& bound, const std::vector<Node*>& nodes) {
  const auto at = [&](const BoundTarget& target) -> Trackable* {
    Node* node = nodes[target.Node];
    // A negative component index means the node itself.
    return target.Component < 0 ? static_cast<Trackable*>(node)
                                : node->Components()[target.Component].get();
  };
  Component& component = *nodes[bound.Node]->Components()[bound.Component];
  // One list of targets for each reference slot, in the order in which ForEachReference visits
  // them; the iterator moves on once per slot.
  auto targets = bound.Targets.begin();
  void* field = AddressIn(component, *bound.Field);
  ForEachReference({field, bound.Field->Type(), {}}, [&](const ReferenceSlot& slot) {
    const std::vector<BoundTarget>& found = *targets++;
    if (!slot.IsList()) {
      slot.Type.Reference->Set(slot.Address, found.empty() ? nullptr : at(found[0]));
      return;
    }
    const TypeInfo& reference = slot.Type.Element();
    // Sized first, because At needs the elements to be there.
    slot.Type.List->Resize(slot.Address, found.size());
    for (std::size_t i = 0; i < found.size(); ++i)
      reference.Reference->Set(slot.Type.List->At(slot.Address, i), at(found[i]));
  });
}

bool Holds(const NodePlan& node, const std::type_info& type) {
  return std::ranges::any_of(node.Components,
                             [&](const auto& plan) { return plan.Type->IsKindOf(type); }) ||
         std::ranges::any_of(node.Children, [&](const auto& child) { return Holds(child, type); });
}

}  // namespace

bool Template::CanBeMade() const {
  _content->Bind();
  if (!_content->BindError.empty()) LogError(_content->BindError);
  return _content->BindError.empty();
}

Node* Template::Instantiate(Node* parent) const {
  if (!CanBeMade()) return nullptr;
  std::vector<Node*> nodes;
  nodes.reserve(_content->Plan->Size.Nodes);
  Node& root = MakeNode(_content->Plan->Root, nullptr, nodes);
  // The new tree still stands apart; it joins its parent below with its references set.
  for (const BoundField& bound : _content->Bound) SetReferences(bound, nodes);
  if (!parent) {
    const World& world = World::Get();
    // Without an active scene the new root goes to the persistent one.
    parent = &(world.ActiveScene() ? *world.ActiveScene() : world.Persistent()).Root();
  }
  root.SetParent(parent);
  return &root;
}

// Looks at the plan, so a missing type is found before any node is made.
bool Template::CheckHolds(const std::type_info& type) const {
  if (Holds(_content->Plan->Root, type)) return true;
  LogError(Name() + ".xml has no " + ShortName(type));
  return false;
}

const std::string& Template::Name() const { return _content->Name; }

std::vector<std::string> Template::RootComponents() const {
  std::vector<std::string> names;
  for (const ComponentPlan& component : _content->Plan->Root.Components)
    names.push_back(component.Type->Name);
  return names;
}

bool Template::HasRootComponent(const std::type_info& type) const {
  return std::ranges::any_of(_content->Plan->Root.Components, [&](const ComponentPlan& component) {
    return component.Type->IsKindOf(type);
  });
}

bool Template::HoldsOnly(const std::function<bool(const std::type_info& type)>& isWanted) const {
  const ComponentPlan* odd = nullptr;
  const auto look = [&](const auto& self, const NodePlan& node) -> void {
    for (const ComponentPlan& component : node.Components)
      if (!isWanted(*component.Type->Id)) odd = &component;
    for (const NodePlan& child : node.Children) self(self, child);
  };
  look(look, _content->Plan->Root);
  if (odd) LogError(odd->Source + ": " + odd->Type->Name + " has no place here");
  return !odd;
}

// References to templates -----------------------------------------------------------------------

TemplateRef::TemplateRef(std::shared_ptr<const Template> made)
    : _name(made->Name()),
      _find(std::make_shared<const Template::Finder>(
          [made](const std::string&) { return made.get(); })) {}

std::optional<TemplateRef> TemplateRef::Parse(std::string_view name) {
  TemplateRef reference{std::string(name)};
  // A reference read within a download keeps that download's finder, and with it the leniency
  // about missing files. Outside of any reading it stays null, which means the assets.
  if (present) reference._find = present->Find;
  return reference;
}

const Template* TemplateRef::Get() const {
  if (_name.empty()) return nullptr;
  // For a template read by hand, the finder ignores the name and returns that very template.
  return _find ? (*_find)(_name) : Template::Named(_name);
}

void TemplateRef::Fail() const {
  throw std::runtime_error("Template '" + _name + "' can't be made");
}

}  // namespace engine
