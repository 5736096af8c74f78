#pragma once
#include <string>

#include "engine/base/event.h"
#include "engine/ui/controls/selectable.h"
#include "engine/ui/graphics/text.h"

namespace engine {

// One line that can be typed into.
//
//   <InputField text="label"/>
//   <InputField text="_value" placeholder="_hint"/>  the hint is seen while nothing is typed
class InputField : public Selectable, public PointerClickListener {
 public:
  Event<const std::string&> Changed;
  Event<const std::string&> Submitted;  // with Return

  const std::string& Value() const { return value; }
  void SetValue(std::string text);  // tells nobody

  void OnEnable() override;
  void OnPointerClick(Pointer&) override {}
  void OnSelect(bool isSelected) override;
  void OnPointerDown(Pointer& pointer) override;
  bool OnKey(const KeyPress& key) override;
  void OnType(const std::string& text) override;

 private:
  void Replace(std::size_t from, std::size_t to, const std::string& text);
  std::size_t Before(std::size_t place) const;
  std::size_t After(std::size_t place) const;
  void Show();

  Ref<Text> _text;  // shows the value, and a bar where the next letter goes
  OptionalRef<Node> _placeholder;
  std::string value;
  std::size_t _caret = 0;
  bool _hasCaret = false;

 public:
  using Described =
      Extends<Selectable, &InputField::_text, &InputField::_placeholder, &InputField::value>;
};
inline const bool InputFieldKnown = Know<InputField>();

}  // namespace engine
