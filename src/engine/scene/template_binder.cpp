/*
 * Turns the ids that references are given by into numbers of nodes and components. The tree is
 * first laid out flat in drawing order, which also fills an index from id to nodes; then each
 * field that holds references asks that index. Where nodes share an id, scope decides first and
 * place in the tree second. What can't be met is thrown as Unbound from deep in the search and
 * leaves BindReferences as a text.
 */
#include "engine/scene/template_binder.h"

#include <limits>
#include <optional>
#include <stdexcept>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/scene/node.h"

namespace engine {
namespace {

// A hostile template could have every reference look at every node.
constexpr int MostLooks = 1'000'000;

struct Unbound : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Good for one run, as BindAll gives its results away. The index holds views of the plan's ids, so
// the plan must stay unchanged meanwhile.
class Binder {
 public:
  explicit Binder(const TemplatePlan& plan) : _plan(plan) { Flatten(plan.Root); }

  std::vector<BoundField> BindAll() {
    for (int node = 0; node < static_cast<int>(_nodes.size()); ++node) {
      const auto& components = _nodes[node].Plan->Components;
      for (int i = 0; i < static_cast<int>(components.size()); ++i)
        for (const FieldInfo* field : components[i].Type->Fields)
          if (HoldsReferences(field->Type())) Bind(node, i, *field);
    }
    return std::move(_bound);
  }

 private:
  // A node's number is its place in _nodes. If a root has children A and B, and A has a child C,
  // they are root 0, A 1, C 2, B 3. A's End is then 3, so C is below A and B is not.
  struct FlatNode {
    const NodePlan* Plan;
    int End;  // the first node that is no longer below it
  };
  struct Candidate {
    int Node;
    TemplateScope Scope;
  };
  // Where a reference stands.
  struct Asker {
    int Node;
    const ComponentPlan& Component;
    const FieldInfo& Field;
    // The search starts here: with the file that gave the value, or with the component's own if
    // none was given.
    TemplateScope Scope;
  };

  void Flatten(const NodePlan& plan) {
    // An index, not a reference: adding the children may move the array before End is written.
    const std::size_t index = _nodes.size();
    _nodes.push_back({&plan, 0});
    // The root of a used template has a name in each file that knows it, and is listed once for
    // each. Empty ids are left out, so that looking for "" finds nothing.
    for (const NodeName& name : plan.Names)
      if (!name.Id.empty()) _byId[name.Id].push_back({static_cast<int>(index), name.Scope});
    for (const NodePlan& child : plan.Children) Flatten(child);
    _nodes[index].End = static_cast<int>(_nodes.size());
  }

  void Bind(int node, int index, const FieldInfo& field) {
    const ComponentPlan& component = _nodes[node].Plan->Components[index];
    const FieldPlan* given = nullptr;
    for (const FieldPlan& plan : component.Fields)
      if (plan.Field == &field) given = &plan;

    BoundField bound{node, index, &field, {}};
    const Asker asker{node, component, field, given ? given->Scope : component.Scope};
    const ReferenceSlot slot{given ? given->Value->Data() : nullptr, field.Type(), field.Name};
    // A given value may hold several references; each gets its own entry in Targets, in the order
    // of the visit.
    if (given) {
      ForEachReference(slot, [&](const ReferenceSlot& reference) {
        bound.Targets.push_back(FindTargets(asker, reference));
      });
    } else if (IsReference(slot.Type)) {
      bound.Targets.push_back(FindTargets(asker, slot));
    } else {
      return;  // records keep what their component has given them
    }
    _bound.push_back(std::move(bound));
  }

  // What may stay unset takes only what is plainly meant for it, below its own node: otherwise a
  // button without an icon would take its neighbour's.
  enum class Reach { BelowOnly, Everywhere };

  std::vector<BoundTarget> FindTargets(const Asker& asker, const ReferenceSlot& slot) {
    if (slot.IsList()) return FindForList(asker, slot);
    const auto* wanted =
        slot.Address ? dynamic_cast<WantedNode*>(slot.Type.Reference->Get(slot.Address)) : nullptr;
    const std::string_view id = wanted ? std::string_view(wanted->Id) : slot.FieldName;
    // An optional reference may come out empty if no node was named for it, or if it was named "".
    // Once a real id is given, it must be found like a required one.
    const bool mayStayUnset = slot.Type.Reference->IsOptional && (!wanted || id.empty());
    std::vector<BoundTarget> targets =
        Find(asker, id, slot.Type.Element(), mayStayUnset ? Reach::BelowOnly : Reach::Everywhere);
    // Equally near ones stand in drawing order, so the first drawn wins.
    if (!targets.empty()) targets.erase(targets.begin() + 1, targets.end());
    if (targets.empty() && !mayStayUnset) Refuse(asker, id, slot.Type.Element());
    return targets;
  }

  // All nodes of the ids that the list names, or of the field's own name.
  std::vector<BoundTarget> FindForList(const Asker& asker, const ReferenceSlot& slot) {
    const TypeInfo& reference = slot.Type.Element();
    // A list that was not given may come out empty, while each id written in a given one must find
    // something.
    if (!slot.Address) return Find(asker, slot.FieldName, reference.Element(), Reach::BelowOnly);
    std::vector<BoundTarget> targets;
    for (std::size_t i = 0; i < slot.Type.List->Count(slot.Address); ++i) {
      const auto* wanted =
          dynamic_cast<WantedNode*>(reference.Reference->Get(slot.Type.List->At(slot.Address, i)));
      const std::string_view id = wanted ? std::string_view(wanted->Id) : slot.FieldName;
      const std::vector<BoundTarget> found =
          Find(asker, id, reference.Element(), Reach::Everywhere);
      if (found.empty()) Refuse(asker, id, reference.Element());
      targets.insert(targets.end(), found.begin(), found.end());
    }
    return targets;
  }

  // Those of the nearest scope, and there those below the asking node before all others. The log
  // tells of what may have been meant and can't be had without naming it.
  std::vector<BoundTarget> Find(const Asker& asker, std::string_view id, const TypeInfo& type,
                                Reach reach) {
    std::vector<BoundTarget> nearest;
    int least = std::numeric_limits<int>::max();
    bool hasPrivate = false;
    const auto candidates = _byId.find(id);
    if (candidates == _byId.end()) return nearest;
    for (const Candidate& candidate : candidates->second) {
      if (++_looks > MostLooks) throw Unbound(asker.Component.Source + ": too many references");
      const bool isBelow = candidate.Node > asker.Node && candidate.Node < _nodes[asker.Node].End;
      const std::optional<int> scopes = ScopesOutTo(asker.Scope, candidate.Scope);
      if (reach == Reach::BelowOnly && !(isBelow && scopes)) {
        hasPrivate |= isBelow && TargetAt(candidate.Node, type);
        continue;
      }
      // Scope counts double and place adds one, so a nearer scope wins wherever its node stands.
      // With three scopes, the same scope gives 0 below the asker and 1 elsewhere, one file out 2
      // or 3, two files out 4 or 5. What is private to a used template gets 2 * 3 = 6 or 7 and so
      // comes last.
      const int furthest = static_cast<int>(_plan.OuterScopes.size());
      const int distance = 2 * scopes.value_or(furthest) + (isBelow ? 0 : 1);
      if (distance > least) continue;
      const std::optional<BoundTarget> target = TargetAt(candidate.Node, type);
      // A near node without the wanted type leaves `least` alone, so it doesn't hide a further one
      // that fits.
      if (!target) continue;
      if (distance < least) nearest.clear();
      least = distance;
      nearest.push_back(*target);
    }
    if (nearest.empty() && hasPrivate)
      LogWarning(NameOf(asker) + " stays unset: node '" + std::string(id) +
                 "' belongs to a template within this one. Name it, or \"\" for none");
    return nearest;
  }

  // How many files further out one is. Nothing for what is private to a template that is used.
  std::optional<int> ScopesOutTo(TemplateScope from, TemplateScope to) const {
    // With OuterScopes of -1, 0, 1, going from 2 to 0 takes 2 steps. From 0 to 2 the walk runs
    // into -1 and finds nothing.
    for (int steps = 0; from >= 0; from = _plan.OuterScopes[from], ++steps)
      if (from == to) return steps;
    return std::nullopt;
  }

  std::optional<BoundTarget> TargetAt(int node, const TypeInfo& type) const {
    if (type.Id == typeid(Node)) return BoundTarget{node, -1};
    const auto& components = _nodes[node].Plan->Components;
    for (int i = 0; i < static_cast<int>(components.size()); ++i)
      if (components[i].Type->IsKindOf(type.Id)) return BoundTarget{node, i};
    return std::nullopt;
  }

  static std::string NameOf(const Asker& asker) {
    return asker.Component.Source + ": " + asker.Component.Type->Name + "." +
           std::string(asker.Field.Name);
  }

  [[noreturn]] void Refuse(const Asker& asker, std::string_view id, const TypeInfo& type) const {
    const std::string name(id);
    throw Unbound(NameOf(asker) + " is unset: " +
                  (_byId.contains(id) ? "node '" + name + "' has no " + std::string(type.Name)
                                      : "there is no node '" + name + "'"));
  }

  const TemplatePlan& _plan;
  std::vector<FlatNode> _nodes;
  std::unordered_map<std::string_view, std::vector<Candidate>> _byId;
  std::vector<BoundField> _bound;
  int _looks = 0;
};

}  // namespace

// A template without references gives an empty result too, so a failure shows in `error`, which is
// left untouched on success.
std::vector<BoundField> BindReferences(const TemplatePlan& plan, std::string& error) {
  try {
    return Binder(plan).BindAll();
  } catch (const Unbound& unbound) {
    error = unbound.what();
    return {};
  }
}

}  // namespace engine
