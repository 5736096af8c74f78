#pragma once
#include <functional>
#include <string_view>

#include "core/storage/data_folders.h"
#include "engine/base/files.h"

namespace core {

// Small things that any part of the game may ask of the program.
class ApplicationUtils {
 public:
  static std::filesystem::path SaveDirectory() { return core::SaveDirectory(); }
  static std::filesystem::path OpsSaveDirectory() { return core::OpsSaveDirectory(); }
  static std::filesystem::path GameResources() { return core::GameResources(); }
  static std::filesystem::path OpsResources() { return core::OpsResources(); }

  static bool IsInternetConnection();

  // 1 when the second version ("5.10.1") is the newer one, -1 when the first is, 0 when they are
  // equal. A part that is missing counts as 0, one that is no number as older than any.
  static int CompareVersions(std::string_view first, std::string_view second);

  // Minimises the window, and ends the program. The program says at its start how that is done.
  static void GoToBackground() { GoToBackgroundAction(); }
  static void Quit() { QuitAction(); }
  static inline std::function<void()> GoToBackgroundAction;
  static inline std::function<void()> QuitAction;

  // All bytes added up, and what that leaves of 256; of a text those of its UTF-32 form.
  static int CalculateChecksum(const engine::Bytes& bytes);
  static int CalculateChecksum(std::string_view text);

  // Three ways to fail, to see whether somebody hears of it.
  static void TestNonfatal();  // throws
  static void TestAnr();       // does not answer for seven seconds
  static void TestCrash();     // ends the program at once
};

}  // namespace core
