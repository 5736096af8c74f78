#pragma once
#include "ui/gallery/kit_pages.h"
#include "ui/kit/tab_bar_controller.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace ui::gallery {

// The controls that menus, calendars and events are made of, on three pages.
//
//   ./drive --device phone
//   open gallery/kit
//   tap TabBarButton#2
class KitWindow : public AbstractWindowViewController {
  std::string ScreenId() const override { return "gallery_kit"; }
  void OnInit() override;
  void OnSubscribe() override;
  void ShowPage(TabBarButtonType tab);

  engine::Ref<TabBarController> _tabBar;
  std::vector<engine::Ref<KitPage>> _pages;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &KitWindow::_tabBar, &KitWindow::_pages>;
};
inline const bool KitWindowKnown = engine::Know<KitWindow>();

// The scene around it.
class KitGallery : public engine::Component {
 public:
  void OnStart() override;

 private:
  engine::Ref<WindowsManager> _windowsManager;

 public:
  using Described = engine::Fields<&KitGallery::_windowsManager>;
};
inline const bool KitGalleryKnown = engine::Know<KitGallery>();

}  // namespace ui::gallery
