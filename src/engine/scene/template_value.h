#pragma once
#include <cstddef>
#include <deque>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/base/type_info.h"
#include "engine/scene/template_reference.h"

namespace pugi {
class xml_attribute;
class xml_node;
}  // namespace pugi

namespace engine {

// What is wrong in a template, and where: its offset in the text. Never leaves the reading of one.
struct TemplateError : std::runtime_error {
  TemplateError(const pugi::xml_node& element, const std::string& text);
  TemplateError(std::ptrdiff_t offset, const std::string& text)
      : std::runtime_error(text), Offset(offset) {}
  std::ptrdiff_t Offset;
};

// A value of any type, as a template gives it to a field.
class TemplateValue {
 public:
  explicit TemplateValue(const TypeInfo& type) : _type(type), _data(type.New()) {}
  ~TemplateValue() { _type.Delete(_data); }
  TemplateValue(const TemplateValue&) = delete;
  TemplateValue& operator=(const TemplateValue&) = delete;

  void* Data() const { return _data; }

  // Begins as a copy of what the field holds otherwise, so that only a part of it may be given.
  void StartFrom(const void* data, void (*copy)(void* to, const void* from),
                 std::shared_ptr<const TemplateValue> origin) {
    copy(_data, data);
    _origin = std::move(origin);
  }
  // From one text, as attributes are. Returns what is wrong with it; empty when nothing is.
  std::string Read(std::string_view text) { return ReadText(_data, _type, text); }
  // From an element: lists and maps hold one <item> for each of theirs, records have attributes.
  void Read(const pugi::xml_node& element);

 private:
  std::string ReadText(void* value, const TypeInfo& type, std::string_view text);
  std::string ReadItems(void* list, const TypeInfo& type, std::string_view text);
  // `key` is the attribute that holds the key, where the element is an item of a map.
  void ReadElement(void* value, const TypeInfo& type, const pugi::xml_node& element,
                   const pugi::xml_attribute& key);
  void ReadList(void* list, const TypeInfo& type, const pugi::xml_node& element);
  void ReadMap(void* map, const TypeInfo& type, const pugi::xml_node& element);
  void ReadRecord(void* record, const TypeInfo& type, const pugi::xml_node& element,
                  const pugi::xml_attribute& key);

  const TypeInfo& _type;
  void* _data;
  std::deque<WantedNode> _wanted;                // what references in it point at for now
  std::shared_ptr<const TemplateValue> _origin;  // has those of the copied references
};

// Reads an attribute that is no field. Returns what is wrong with it; then `value` is untouched.
template <class T>
std::string ReadAttribute(std::string_view text, T& value) {
  TemplateValue read(TypeOf<T>());
  std::string wrong = read.Read(text);
  if (wrong.empty()) value = *static_cast<const T*>(read.Data());
  return wrong;
}

// The attribute of that very name is the element's only one; throws otherwise.
void CheckIsOnce(const pugi::xml_node& element, const char* attribute);

}  // namespace engine
