/*
 * Puts a text between an opening and a closing colour tag, with one helper behind all the colours.
 */
#pragma once
#include <string>

namespace stats {

// Texts in colours that don't follow the theme.
struct DebugStringExtension {
  static std::string Red(const std::string& text) { return In("red", text); }
  static std::string Green(const std::string& text) { return In("green", text); }
  static std::string Yellow(const std::string& text) { return In("yellow", text); }
  static std::string Blue(const std::string& text) { return In("blue", text); }
  static std::string Pink(const std::string& text) { return In("magenta", text); }

 private:
  // The text goes in as it is, so tags inside it still work as tags.
  static std::string In(const std::string& color, const std::string& text) {
    return "<color=" + color + ">" + text + "</color>";
  }
};

}  // namespace stats
