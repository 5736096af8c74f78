/*
 * Keeps the typed text and a caret, and shows both in a Text after each change. The caret is a
 * byte offset between 0 and the size of the value; Before and After move it by whole letters, so
 * that none is cut in two. Typing and deleting go through Replace, which alone raises Changed.
 */
#include "engine/ui/controls/input_field.h"

#include "engine/draw/text/text_markup.h"
#include "engine/ui/input/input.h"

namespace engine {
namespace {

// Longer than a letter in this font; in others it looks like one.
constexpr std::string_view Bar = "<font=Noto Sans>|</font>";

// Letters beyond the first 128 take several bytes; all but the first of them look like this.
bool IsInsideLetter(char byte) { return (byte & 0xC0) == 0x80; }

}  // namespace

void InputField::SetValue(std::string text) {
  value = std::move(text);
  _caret = value.size();
  Show();
}

void InputField::OnEnable() {
  Selectable::OnEnable();
  SetValue(value);
}

void InputField::OnSelect(bool isSelected) {
  Selectable::OnSelect(isSelected);
  _hasCaret = isSelected;
  Show();
}

void InputField::OnPointerDown(Pointer& pointer) {
  Selectable::OnPointerDown(pointer);
  Input::Get().Select(&Owner());
}

// Letters come as text; their keys are none of anybody else's business.
bool InputField::OnKey(const KeyPress& key) {
  if (key.Name == "Escape" || !IsInteractable()) return false;
  // With nobody listening, Return is left to others, such as the main button.
  if (key.Name == "Return" && Submitted.IsEmpty()) return false;
  if (key.Name == "Backspace") Replace(Before(_caret), _caret, "");
  if (key.Name == "Delete") Replace(_caret, After(_caret), "");
  if (key.Name == "Return" && !key.IsRepeat) Submitted.Raise(value);
  if (key.Name == "Left") _caret = Before(_caret);
  if (key.Name == "Right") _caret = After(_caret);
  if (key.Name == "Home") _caret = 0;
  if (key.Name == "End") _caret = value.size();
  Show();
  return true;
}

void InputField::OnType(const std::string& text) {
  if (IsInteractable()) Replace(_caret, _caret, text);
}

void InputField::Replace(std::size_t from, std::size_t to, const std::string& text) {
  // Backspace at the start and Delete at the end come here with an empty range and no text, so
  // Changed stays quiet.
  if (from == to && text.empty()) return;
  value.replace(from, to - from, text);
  _caret = from + text.size();
  Show();
  Changed.Raise(value);
}

std::size_t InputField::Before(std::size_t place) const {
  while (place > 0 && IsInsideLetter(value[--place])) continue;
  return place;
}

std::size_t InputField::After(std::size_t place) const {
  // One byte on, then past the rest of the letter: in front of a letter of two bytes, 4 becomes 5
  // and then 6.
  if (place < value.size()) ++place;
  while (place < value.size() && IsInsideLetter(value[place])) ++place;
  return place;
}

void InputField::Show() {
  if (!_text) return;
  std::string shown = AsWritten(value.substr(0, _caret));
  if (_hasCaret) shown += Bar;
  _text->SetText(shown + AsWritten(value.substr(_caret)));
  if (_placeholder) _placeholder->SetActive(value.empty());
}

}  // namespace engine
