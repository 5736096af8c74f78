/*
 * Reads the XML of a template into a plan, with the templates it uses copied in. The text is
 * parsed and counted first; then ReadNode goes down the elements, taking the place of each node
 * from ReadPlace and its components, changes and children from ReadContent. Use fetches other
 * plans through the caller's finder and gives their scopes new numbers. All steps add to one plan
 * and share its size limits. Errors are thrown with an offset, which ReadTemplate turns into a
 * file and line.
 */
#include "engine/scene/template_reader.h"

#include <algorithm>
#include <cctype>
#include <pugixml.hpp>
#include <set>

#include "engine/scene/template_place.h"

namespace engine {
namespace {

constexpr std::size_t LongestFile = 1 << 20;
constexpr int DeepestLevel = 64;
constexpr int MostNodes = 10'000;
constexpr int MostElements = 20'000;
constexpr std::size_t MostText = 4 << 20;  // with that of everything used

bool IsComponent(const pugi::xml_node& element) {
  // The cast matters: isupper is undefined for negative chars, which bytes beyond ASCII may be.
  return std::isupper(static_cast<unsigned char>(element.name()[0]));
}

// Counts elements and levels before anything walks down there.
struct Counter : pugi::xml_tree_walker {
  int Elements = 0;
  bool for_each(pugi::xml_node& node) override {
    if (node.type() != pugi::node_element)
      throw TemplateError(node.parent(), "a text can't stand here; write it as an attribute");
    // The root has depth 0, so levels 0 to 63 pass, which makes 64.
    if (depth() >= DeepestLevel) throw TemplateError(node, "nested too deeply");
    // False ends the walk at element 20,001, just enough for Grow to refuse the file afterwards.
    return ++Elements <= MostElements;
  }
};

int DepthOf(const NodePlan& node) {
  int deepest = 0;
  for (const NodePlan& child : node.Children) deepest = std::max(deepest, DepthOf(child));
  return deepest + 1;
}

class Reader {
 public:
  using Finder = std::function<const TemplatePlan*(const std::string& name)>;
  Reader(std::string_view text, const std::string& file, const Finder& find)
      : _text(text), _file(file), _find(find) {
    for (std::size_t i = 0; i < text.size(); ++i)
      if (text[i] == '\n') _lineEnds.push_back(static_cast<std::ptrdiff_t>(i));
  }

  std::unique_ptr<TemplatePlan> Read() {
    if (_text.size() > LongestFile) throw TemplateError(0, "the file is longer than 1 MiB");
    pugi::xml_document document;
    const pugi::xml_parse_result result =
        document.load_buffer(_text.data(), _text.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) throw TemplateError(result.offset, result.description());

    const pugi::xml_node root = document.first_child();
    if (root.next_sibling()) throw TemplateError(root.next_sibling(), "there can be only one root");
    Counter counter;
    document.traverse(counter);
    // Nodes stay at 0 here, since ReadNode counts each when it gets there.
    Grow(root, {0, counter.Elements, _text.size()});

    _plan->Root = ReadNode(root);
    // The counter saw only this file's own elements. A template ten levels deep, used at level 60,
    // reaches down to 60 + 10 - 1 = 69.
    if (DepthOf(_plan->Root) > DeepestLevel)
      throw TemplateError(root, "nested too deeply, with the templates it uses");
    return std::move(_plan);
  }

  std::string PlaceOf(std::ptrdiff_t offset) const {
    const auto line = std::ranges::lower_bound(_lineEnds, offset) - _lineEnds.begin() + 1;
    return _file + ":" + std::to_string(line);
  }

 private:
  void Grow(const pugi::xml_node& element, const TemplateSize& by) {
    TemplateSize& size = _plan->Size;
    size.Nodes += by.Nodes;
    size.Elements += by.Elements;
    size.Text += by.Text;
    if (size.Nodes > MostNodes || size.Elements > MostElements || size.Text > MostText)
      throw TemplateError(element, "too large, with the templates it uses");
  }

  NodePlan ReadNode(const pugi::xml_node& element) {
    const std::string_view name = element.name();
    if (name != "node" && name != "use")
      throw TemplateError(element, "a template has no element <" + std::string(name) + ">");
    const bool isUse = name == "use";
    NodePlan node = isUse ? Use(element) : NodePlan();
    // A used template has its root counted in its own size already.
    if (!isUse) Grow(element, {1, 0, 0});
    ReadPlace(node, element, isUse ? "template" : "");
    // Comes before the content, so where an attribute such as "_label.text" and a 'set' inside
    // give the same field, the 'set' wins.
    if (isUse) ReadPartFields(node, element);
    ReadContent(node, element, isUse);
    return node;
  }

  // What stands in a node. Where the node came from a template, it may be changed too.
  void ReadContent(NodePlan& node, const pugi::xml_node& element, bool isChange) {
    for (const pugi::xml_node& child : element.children()) {
      if (IsComponent(child)) {
        ReadComponent(node, child, isChange);
      } else if (child.name() == std::string_view("set")) {
        if (!isChange) throw TemplateError(child, "<set> stands only in <use> and in <set>");
        const std::string id = child.attribute("id").value();
        if (id.empty()) throw TemplateError(child, "<set> needs an 'id'");
        // Looks through what has been read so far, so a 'set' can also reach a node added before
        // it in the same element, but not one that follows.
        NodePlan* changed = Find(node, id);
        if (!changed) throw TemplateError(child, "there is no node '" + id + "' to set");
        ReadPlace(*changed, child, "");
        ReadContent(*changed, child, true);
      } else {
        // In a 'use', added nodes go behind the children that the template brought.
        node.Children.push_back(ReadNode(child));
      }
    }
  }

  // _label.text="Play": a field of something in the used template.
  void ReadPartFields(NodePlan& node, const pugi::xml_node& element) {
    std::set<std::string> known;
    for (const pugi::xml_attribute& attribute : element.attributes()) {
      const std::string name = attribute.name();
      const std::size_t dot = name.find('.');
      if (dot == name.npos) continue;
      if (!known.insert(name).second) throw TemplateError(element, "'" + name + "' is given twice");
      Grow(element, {0, 1, 0});  // as much work as a <set>
      // Cut at the first dot: "_label.text" gives the id "_label" and the field "text".
      const std::string id = name.substr(0, dot), field = name.substr(dot + 1);
      NodePlan* part = Find(node, id);
      if (!part) throw TemplateError(element, "there is no node '" + id + "' to set");
      // If several components of the node have such a field, the first one gets the value.
      const auto component = std::ranges::find_if(
          part->Components, [&](const auto& one) { return one.Type->FindField(field) != nullptr; });
      if (component == part->Components.end())
        throw TemplateError(element, "nothing on '" + id + "' has a field '" + field + "'");
      ReadField(*component, element, attribute, field);
    }
  }

  // Goes depth first and takes the first match. The node it starts from isn't looked at, so a
  // 'set' can't name the node it stands in. The pointer holds until nodes are added beside the one
  // found.
  static NodePlan* Find(NodePlan& above, std::string_view id) {
    for (NodePlan& child : above.Children) {
      if (child.Id() == id) return &child;
      if (NodePlan* found = Find(child, id)) return found;
    }
    return nullptr;
  }

  // A copy of the other template, as a scope of its own.
  NodePlan Use(const pugi::xml_node& element) {
    const std::string name = element.attribute("template").value();
    if (name.empty()) throw TemplateError(element, "<use> needs the name of a 'template'");
    const TemplatePlan* used = _find(name);
    if (!used) throw TemplateError(element, "template '" + name + "' does not load");
    // Counted before copying, and anew for each use: a template of 4,000 nodes fits twice, while a
    // third use would make 12,000 and is refused.
    Grow(element, used->Size);

    // The used scopes are put behind those already here. If this plan has just its own scope and
    // the used one has outer scopes -1 and 0, the offset is 1 and the list becomes -1, 0, 1: the
    // used file's scope 0 is now 1, with this file outside it.
    const auto offset = static_cast<TemplateScope>(_plan->OuterScopes.size());
    for (const TemplateScope outer : used->OuterScopes)
      _plan->OuterScopes.push_back(outer < 0 ? 0 : outer + offset);
    NodePlan node = used->Root;
    MoveScopes(node, offset);
    // Added after the move, so that it keeps scope 0. Until the 'use' gives an id of its own, the
    // template's id holds here as well.
    node.Names.push_back({node.Id(), 0});
    return node;
  }

  static void MoveScopes(NodePlan& node, TemplateScope offset) {
    for (NodeName& name : node.Names) name.Scope += offset;
    for (ComponentPlan& component : node.Components) {
      component.Scope += offset;
      for (FieldPlan& field : component.Fields) field.Scope += offset;
    }
    for (NodePlan& child : node.Children) MoveScopes(child, offset);
  }

  void ReadComponent(NodePlan& node, const pugi::xml_node& element, bool isChange) {
    const ComponentType* type = FindComponentType(element.name());
    if (!type)
      throw TemplateError(element, "there is no component '" + std::string(element.name()) + "'");
    const auto known = std::ranges::find(node.Components, type, &ComponentPlan::Type);
    // A change goes to the component of exactly this class if there is one, which keeps its source
    // and scope. In a plain node, naming a class twice adds two components.
    const bool isNew = !isChange || known == node.Components.end();
    ComponentPlan& component =
        isNew ? node.Components.emplace_back(ComponentPlan{
                    .Type = type, .Fields = {}, .Source = PlaceOf(element.offset_debug())})
              : *known;

    for (const pugi::xml_attribute& attribute : element.attributes()) {
      const std::string name = attribute.name();
      if (name != "enabled") {
        CheckIsOnce(element, attribute.name());
        ReadField(component, element, attribute, name);
        continue;
      }
      const std::string wrong = ReadAttribute(attribute.value(), component.IsEnabled);
      if (!wrong.empty()) throw TemplateError(element, type->Name + ".enabled: " + wrong);
    }
    // Read after the attributes, so that a field given in both ways ends with the value from the
    // child.
    for (const pugi::xml_node& child : element.children())
      MakeValue(component, child, child.name())->Read(child);
  }

  void ReadField(ComponentPlan& component, const pugi::xml_node& element,
                 const pugi::xml_attribute& attribute, const std::string& name) {
    const auto value = MakeValue(component, element, name);
    if (const std::string wrong = value->Read(attribute.value()); !wrong.empty())
      throw TemplateError(element, component.Type->Name + "." + name + ": " + wrong);
  }

  // The value to be read for a field; it takes the place of an earlier one.
  std::shared_ptr<TemplateValue> MakeValue(ComponentPlan& component, const pugi::xml_node& place,
                                           const std::string& name) {
    const FieldInfo* field = component.Type->FindField(name);
    if (!field) throw TemplateError(place, component.Type->Name + " has no field '" + name + "'");
    auto found = std::ranges::find(component.Fields, field, &FieldPlan::Field);
    if (found == component.Fields.end())
      found = component.Fields.insert(found, {field, nullptr, 0});

    // A new value each time: copies of a used template's nodes share their values with its plan,
    // and writing into an old one would change that template too.
    const auto value = std::make_shared<TemplateValue>(field->Type());
    // A record not given before starts with what a newly made component has in it. That component
    // is gone at the end of the statement, so its address must not be kept.
    if (field->Type().Kind == Kind::Record) {
      // Some of a record's fields may be given: the others stay as they were.
      if (found->Value)
        value->StartFrom(found->Value->Data(), field->Copy, found->Value);
      else
        value->StartFrom(AddressIn(*component.Type->Make(), *field), field->Copy, nullptr);
    }
    found->Value = value;
    // Now given by the file being read, even if a used template gave it before; ids in the value
    // are looked for from here.
    found->Scope = 0;
    return value;
  }

  std::string_view _text;
  // These are references, so the caller's file name and finder must outlive the reader.
  const std::string& _file;
  const Finder& _find;
  std::vector<std::ptrdiff_t> _lineEnds;
  std::unique_ptr<TemplatePlan> _plan = std::make_unique<TemplatePlan>();
};

}  // namespace

std::unique_ptr<const TemplatePlan> ReadTemplate(
    std::string_view text, const std::string& file,
    const std::function<const TemplatePlan*(const std::string& name)>& find, std::string& error) {
  // Stands outside the try because the handler still needs its line ends to work out the place.
  Reader reader(text, file, find);
  try {
    return reader.Read();
  } catch (const TemplateError& wrong) {
    error = reader.PlaceOf(wrong.Offset) + ": " + wrong.what();
    return nullptr;
  }
}

}  // namespace engine
