#pragma once
#include <optional>
#include <string>
#include <vector>

namespace engine {

// A font as the system knows it.
struct FontFile {
  std::string Path;
  int Index = 0;      // within the file
  int Weight = 400;   // 100 to 900
  bool IsItalic = false;
};

// The fonts of a family; empty when there is none of that name.
std::vector<FontFile> FindFamily(const std::string& family);
// What the system gives for a family that it lacks.
std::optional<FontFile> FindReplacement(const std::string& family, int weight, bool isItalic);
// The name of the script that a letter belongs to: "Arabic", "Han", "Common" for signs.
std::string ScriptOf(char32_t letter);
// A font that has a letter, Noto Sans if it can be; nothing when no font has it.
std::optional<FontFile> FindWithLetter(char32_t letter, int weight, bool isItalic);

}  // namespace engine
