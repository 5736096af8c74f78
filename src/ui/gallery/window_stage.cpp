/*
 * Gathers the window catalogues from the assets folder into one manager and opens windows from
 * them by class name. OnCreate has to run first, since it fills the list that AllWindows reads and
 * hands it to Initialize.
 */
#include "ui/gallery/window_stage.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "core/container/project_context.h"
#include "engine/device/folders.h"

namespace ui::gallery {

void StageWindowsManager::OnCreate() {
  LockableWindowsManager::OnCreate();
  std::vector<std::string> names;
  for (const auto& file :
       std::filesystem::directory_iterator(engine::Folders::Get().Assets / "windows"))
    names.push_back(file.path().stem());
  // A directory is read in no particular order; sorting keeps the order of catalogues, and so of
  // the windows listed, the same everywhere.
  std::ranges::sort(names);
  for (const std::string& name : names)
    if (auto catalogue = UiSceneSettings::Named(name)) _all.push_back(std::move(catalogue));
  Initialize(_all, core::ProjectContext::GetInstance<ILocalizationListener>());
}

void StageWindowsManager::Show(const std::string& name) {
  const WindowType* type = FindWindowType(name);
  if (!type)
    throw std::invalid_argument("there is no window " + name + ", or nothing opens it yet");
  // The window gets the example of its type as its value, in place of what a caller would give.
  Push(*type, type->GiveExample, false, {});
}

std::vector<std::string> StageWindowsManager::AllWindows() const {
  std::vector<std::string> names;
  for (const auto& catalogue : _all)
    for (const bool isTablet : {false, true})
      for (const auto& entries : {catalogue->GetAllVc(isTablet), catalogue->GetAllView(isTablet)})
        for (const ViewData& entry : entries) {
          // A known component that is no window type is left out. A name known as neither stays in
          // the list, so that Show throws for it and the gap is noticed.
          const std::string& name = entry.TypeStr;
          // A view may be another one's stand-in, or be there before somebody opens its window.
          if (engine::FindComponentType(name) && !FindWindowType(name)) continue;
          if (std::ranges::find(names, name) == names.end()) names.push_back(name);
        }
  return names;
}

}  // namespace ui::gallery
