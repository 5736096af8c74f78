#include "ui/localization/arabic_fixer_extension.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace ui {
namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
// Letters of other alphabets are several characters, none of them below 128.
bool IsLetter(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || static_cast<unsigned char>(c) >= 128;
}

// Takes a character out and puts it in elsewhere; `to` counts without it.
void MoveCharacter(std::string& text, std::size_t from, std::size_t to) {
  const char moved = text[from];
  text.erase(from, 1);
  text.insert(to, 1, moved);
}

struct Pair {
  std::size_t First, Second;
};

// Finds braces that stand the wrong way round, as in "}0{", and turns around an opening one that
// stands within a pair. That changes `fixed`; the places are those of `text`.
std::vector<Pair> FindReversed(std::string_view text, char open, char close, std::string& fixed) {
  std::vector<Pair> reversed;
  bool isOpen = false;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] == open) {
      if (isOpen) fixed[i] = close;
      isOpen = !isOpen;
    } else if (text[i] == close && isOpen) {
      isOpen = false;
    } else if (text[i] == close) {
      const std::size_t partner = text.find(open, i);
      if (partner == text.npos) break;
      reversed.push_back({i, partner});
      i = partner;
    }
  }
  return reversed;
}

}  // namespace

std::string ArabicFixerExtension::FixArabic(std::string_view text) {
  std::string fixed(text);
  if (fixed.find('<') != fixed.npos) fixed = FixArabicTagSlashes(FixArabicHtmlBraces(fixed));
  if (fixed.find('{') != fixed.npos) fixed = FixArabicFigureBraces(fixed);
  return fixed;
}

std::string ArabicFixerExtension::FixArabicHtmlBraces(std::string_view text) {
  std::string fixed(text);
  std::size_t previous = 0;
  for (const auto& [first, second] : FindReversed(text, '<', '>', fixed)) {
    fixed[first] = '<';
    fixed[second] = '>';
    // The end of the sentence has come before it.
    if (second + 1 < fixed.size() && fixed[second + 1] == '!')
      MoveCharacter(fixed, second + 1, previous);
    previous = first;
  }
  return fixed;
}

std::string ArabicFixerExtension::FixArabicTagSlashes(std::string_view text) {
  struct Tag {
    std::size_t Place;
    std::string_view Text;
    bool IsPaired = false, IsClosing = false;
  };
  std::vector<Tag> tags;
  for (std::size_t i = text.find('<'); i != text.npos; i = text.find('<', i + 1))
    if (const std::size_t end = text.find('>', i); end != text.npos)
      tags.push_back({i, text.substr(i, end - i + 1)});

  constexpr std::size_t ShortestTag = 3;
  for (auto first = tags.begin(); first != tags.end(); ++first) {
    if (first->IsPaired) continue;
    const auto second = std::find_if(first + 1, tags.end(), [&](const Tag& tag) {
      return !tag.IsPaired && tag.Text.size() >= ShortestTag &&
             IsSameTagType(first->Text, tag.Text);
    });
    if (second == tags.end()) continue;
    first->IsPaired = second->IsPaired = second->IsClosing = true;
  }

  std::string fixed(text);
  for (auto tag = tags.rbegin(); tag != tags.rend(); ++tag)
    if (tag->IsClosing) fixed.replace(tag->Place, tag->Text.size(), FixClosingTag(tag->Text));
  return fixed;
}

std::string ArabicFixerExtension::FixArabicFigureBraces(std::string_view text) {
  std::string fixed(text);
  for (const auto& [first, second] : FindReversed(text, '{', '}', fixed)) {
    // Step 1: the braces, and digits that have slipped out of them.
    fixed[first] = '{';
    if (first >= 1 && IsDigit(fixed[first - 1])) MoveCharacter(fixed, first - 1, first);
    fixed[second] = '}';
    if (second + 1 < fixed.size() && IsDigit(fixed[second + 1]))
      MoveCharacter(fixed, second + 1, second);
    // Step 2: the digits between them go behind all else.
    for (std::size_t i = first; i + 1 < second; ++i)
      if (!IsDigit(fixed[i + 1])) MoveCharacter(fixed, i + 1, i);
    // Step 3: a percent sign before them belongs behind them.
    for (std::size_t i = first + 1; i-- > 0 && fixed[i] != '}';)
      if (fixed[i] == '%') MoveCharacter(fixed, i, std::min(second + 1, fixed.size() - 1));
  }
  return fixed;
}

bool ArabicFixerExtension::IsColorTag(std::string_view tag) {
  return tag.size() >= 3 && (tag.find("color") != tag.npos || tag[1] == '#');
}

bool ArabicFixerExtension::IsSameTagType(std::string_view firstTag, std::string_view secondTag) {
  const bool isColor = IsColorTag(firstTag);
  if (isColor || IsColorTag(secondTag)) return isColor && IsColorTag(secondTag);
  return secondTag.find(firstTag.substr(1, firstTag.size() - 2)) != secondTag.npos;
}

std::string ArabicFixerExtension::FixClosingTag(std::string_view tag) {
  if (tag.size() < 3) throw std::invalid_argument("Not valid tag");
  std::string fixed(tag);
  if (fixed[1] != '/') fixed.insert(1, 1, '/');
  const auto isForeign = [](char c) { return !IsLetter(c); };
  fixed.erase(std::remove_if(fixed.begin() + 2, fixed.end() - 1, isForeign), fixed.end() - 1);
  return fixed;
}

}  // namespace ui
