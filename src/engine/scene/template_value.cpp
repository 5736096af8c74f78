/*
 * Turns the attributes and elements of a template into values, led by their type descriptions.
 * ReadText handles attributes and returns what is wrong, or an empty text; ReadElement handles
 * elements, passes records, lists and maps to their own readers, and throws a TemplateError that
 * knows the place. Where the two meet, a returned message is turned into such an error. References
 * are not looked up here: each gets a WantedNode with the id that was asked for.
 */
#include "engine/scene/template_value.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <pugixml.hpp>

#include "engine/scene/template_component.h"

namespace engine {
namespace {

std::string Quoted(std::string_view text) { return std::string("'").append(text).append("'"); }

std::string Refuse(std::string_view text, std::string_view expected) {
  return Quoted(text).append(" is no ").append(expected);
}

template <class Number>
bool ParseWhole(std::string_view text, Number& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars stops at the first character that does not fit and calls that a success, so the end
  // is compared too: "12px" is refused. An empty text is an error by itself.
  return error == std::errc() && end == text.data() + text.size();
}

std::string_view Trim(std::string_view text) {
  // For a text of blanks only, start is its size. find_last_not_of gives npos, and npos + 1 is 0,
  // so the count wraps to a huge number, which substr cuts down to nothing.
  const std::size_t start = std::min(text.find_first_not_of(' '), text.size());
  return text.substr(start, text.find_last_not_of(' ') + 1 - start);
}

// The parts between separators, without blanks around them and without empty ones.
std::vector<std::string_view> Split(std::string_view text, std::string_view separators) {
  std::vector<std::string_view> parts;
  while (!text.empty()) {
    const std::size_t end = std::min(text.find_first_of(separators), text.size());
    if (const std::string_view part = Trim(text.substr(0, end)); !part.empty())
      parts.push_back(part);
    // Skips the separator too, but not past the end after the last part. With "," as separator "1
    // 2, 3" gives "1 2" and then "3".
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return parts;
}

// A field of a record or of its bases, with or without the underscore.
const FieldInfo* FindField(const TypeInfo& type, std::string_view name, void*& record) {
  for (const FieldInfo& field : type.Fields)
    if (IsFieldName(field.Name, name)) return &field;
  if (!type.Base) return nullptr;
  // The caller's pointer moves along to the base, because the address of a field found there is
  // reckoned from the base's part of the record.
  record = type.ToBase(record);
  return FindField(*type.Base, name, record);
}

bool IsItem(const pugi::xml_node& element) { return element.name() == std::string_view("item"); }

}  // namespace

void TemplateValue::Read(const pugi::xml_node& element) { ReadElement(_data, _type, element, {}); }

TemplateError::TemplateError(const pugi::xml_node& element, const std::string& text)
    : TemplateError(element.offset_debug(), text) {}

void CheckIsOnce(const pugi::xml_node& element, const char* attribute) {
  int count = 0;
  // pugixml keeps attributes of the same name side by side, so a repeated one has to be counted.
  for (const pugi::xml_attribute& other : element.attributes())
    if (other.name() == std::string_view(attribute)) ++count;
  if (count > 1) throw TemplateError(element, Quoted(attribute) + " is given twice");
}

// Texts -----------------------------------------------------------------------------------------

std::string TemplateValue::ReadText(void* value, const TypeInfo& type, std::string_view text) {
  switch (type.Kind) {
    case Kind::Boolean:
      if (text != "true" && text != "false") return Refuse(text, "true or false");
      *static_cast<bool*>(value) = text == "true";
      return {};
    case Kind::Integer: {
      std::int64_t number = 0;
      if (!ParseWhole(text, number)) return Refuse(text, "whole number");
      constexpr std::int64_t Most = 10'000;  // many of them say how often something is drawn
      // Only the upper limit is checked here; what the field's own type can't hold, SetInteger
      // refuses. A number too long for 64 bits fails earlier, as no whole number.
      const bool isFine = number <= Most && type.SetInteger(value, number);
      return isFine ? "" : Quoted(text) + " is out of range";
    }
    case Kind::Real: {
      double number = 0;
      if (!ParseWhole(text, number)) return Refuse(text, "number");
      constexpr double Largest = 1e6;  // as in lists of them
      // Written with a negation so that "nan", which from_chars accepts, is refused as well: every
      // comparison with it is false.
      if (!(std::abs(number) <= Largest)) return Refuse(text, "number that can be drawn");
      type.SetReal(value, number);
      return {};
    }
    case Kind::Text:
      return *static_cast<std::string*>(value) = text, "";
    case Kind::DateTime:
      if (const auto time = DateTime::Parse(text))
        return *static_cast<DateTime*>(value) = *time, "";
      return Refuse(text, "date");
    case Kind::Literal:
      return type.Literal->Parse(value, text) ? "" : Refuse(text, type.Name);
    case Kind::Enumeration:
      if (const auto member = type.MemberValue(text)) return type.SetInteger(value, *member), "";
      return Refuse(text, type.Name);
    case Kind::Optional:
      return ReadText(type.Optional->Make(value), type.Element(), text);
    case Kind::List:
      return ReadItems(value, type, text);
    case Kind::Reference:
      // The reference gets the address of this item, so the item has to stay in place while
      // further ones are added.
      return SetWanted(value, &_wanted.emplace_back(text)), "";
    default:
      return "an element is needed here, an attribute is not enough";
  }
}

std::string TemplateValue::ReadItems(void* list, const TypeInfo& type, std::string_view text) {
  // Where an item may hold blanks itself, only commas stand between two.
  const Kind kind = type.Element().Kind;
  // As whole numbers "1 2 3" is three items; as points "1 2, 3" is two.
  const bool mayHoldBlanks = kind == Kind::Text || kind == Kind::Literal || kind == Kind::DateTime;
  const std::vector<std::string_view> items = Split(text, mayHoldBlanks ? "," : ", ");
  type.List->Resize(list, 0);  // what was there by default goes
  // Fails for a list of fixed size, such as an array of two that is given three items.
  if (!type.List->Resize(list, items.size()))
    return "another count than " + std::to_string(items.size()) + " is needed";
  for (std::size_t i = 0; i < items.size(); ++i)
    if (std::string wrong = ReadText(type.List->At(list, i), type.Element(), items[i]);
        !wrong.empty())
      return wrong;
  return {};
}

// Elements --------------------------------------------------------------------------------------

void TemplateValue::ReadElement(void* value, const TypeInfo& type, const pugi::xml_node& element,
                                const pugi::xml_attribute& key) {
  // Comes first because a record's attributes are its fields, and one of them may be called
  // 'value'.
  if (type.Kind == Kind::Record) return ReadRecord(value, type, element, key);
  if (type.Kind == Kind::Optional)
    return ReadElement(type.Optional->Make(value), type.Element(), element, key);

  const pugi::xml_attribute text = element.attribute("value");
  // 'key' is the attribute that a map has already read. Elsewhere it is empty and equals none of
  // these.
  for (const pugi::xml_attribute& attribute : element.attributes())
    if (attribute != text && attribute != key)
      throw TemplateError(element, Quoted(attribute.name()) + " means nothing here");
  // With a 'value' a list is read as text, as in an attribute, and may have no children then.
  // Without one, its items are the children.
  if (!text && type.Kind == Kind::List) return ReadList(value, type, element);
  if (!text && type.Kind == Kind::Map) return ReadMap(value, type, element);
  if (!text) throw TemplateError(element, std::string(element.name()) + " needs a 'value'");
  if (element.first_child()) throw TemplateError(element.first_child(), "nothing can stand here");
  if (const std::string wrong = ReadText(value, type, text.value()); !wrong.empty())
    throw TemplateError(element, wrong);
}

void TemplateValue::ReadList(void* list, const TypeInfo& type, const pugi::xml_node& element) {
  // Counted ahead, so that the list gets its size once and a fixed size can be compared with the
  // whole count.
  std::size_t count = 0;
  for (const pugi::xml_node& item : element.children()) {
    if (!IsItem(item)) throw TemplateError(item, "an <item> is expected");
    ++count;
  }
  type.List->Resize(list, 0);  // what was there by default goes
  if (!type.List->Resize(list, count))
    throw TemplateError(element, "another count than " + std::to_string(count) + " is needed");
  std::size_t index = 0;
  for (const pugi::xml_node& item : element.children())
    ReadElement(type.List->At(list, index++), type.Element(), item, {});
}

void TemplateValue::ReadMap(void* map, const TypeInfo& type, const pugi::xml_node& element) {
  type.Map->Clear(map);
  const TypeInfo& keyType = type.Key();
  std::size_t count = 0;
  for (const pugi::xml_node& item : element.children()) {
    const pugi::xml_attribute name = item.attribute("key");
    if (!IsItem(item) || !name) throw TemplateError(item, "an <item key=...> is expected");
    // The key is read into a value of its own first, because Insert needs the finished key to find
    // the place for the element.
    TemplateValue key(keyType);
    if (const std::string wrong = key.Read(name.value()); !wrong.empty())
      throw TemplateError(item, wrong);
    // The attribute is passed on so that a record in the map does not take it for a field.
    // ReadList passes none, which is why a Tab in a list can have a field 'key'.
    ReadElement(type.Map->Insert(map, key.Data()), type.Element(), item, name);
    ++count;
  }
  // A repeated key adds no entry: two items for Left make count 2, but the map holds 1.
  if (type.Map->Count(map) != count) throw TemplateError(element, "a key is there twice");
}

void TemplateValue::ReadRecord(void* record, const TypeInfo& type, const pugi::xml_node& element,
                               const pugi::xml_attribute& key) {
  const auto find = [&](const pugi::xml_node& place, std::string_view name, void*& part) {
    // Starts again from the whole record for each name, since the search before may have moved the
    // pointer to a base.
    part = record;
    const FieldInfo* field = FindField(type, name, part);
    if (!field)
      throw TemplateError(place, std::string(type.Name) + " has no field " + Quoted(name));
    return field;
  };
  void* part = nullptr;
  for (const pugi::xml_attribute& attribute : element.attributes()) {
    if (attribute == key) continue;
    const FieldInfo* field = find(element, attribute.name(), part);
    // Done after the lookup, so an unknown name is reported as unknown even if it is there twice.
    CheckIsOnce(element, attribute.name());
    const std::string wrong = ReadText(field->Address(part), field->Type(), attribute.value());
    if (!wrong.empty())
      throw TemplateError(element, std::string(type.Name) + "." + attribute.name() + ": " + wrong);
  }
  // Elements follow the attributes, so a field given both ways is read from the element last.
  // Fields that are not named keep what they had.
  for (const pugi::xml_node& child : element.children()) {
    const FieldInfo* field = find(child, child.name(), part);
    ReadElement(field->Address(part), field->Type(), child, {});
  }
  // Runs once attributes and children are all read. An error throws before this, so it never sees
  // a record that is half read.
  if (type.OnDeserialized) type.OnDeserialized(record);
}

}  // namespace engine
