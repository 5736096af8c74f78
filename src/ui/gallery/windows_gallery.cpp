/*
 * Starts the gallery scene: the windows manager gets its localization listener first and only then
 * opens the menu.
 */
#include "ui/gallery/windows_gallery.h"

#include "core/container/project_context.h"
#include "ui/gallery/windows_menu.h"

namespace ui::gallery {

void WindowsGallery::OnStart() {
  _windowsManager->Initialize(core::ProjectContext::GetInstance<ILocalizationListener>());
  _windowsManager->Open<WindowsMenu>();
}

}  // namespace ui::gallery
