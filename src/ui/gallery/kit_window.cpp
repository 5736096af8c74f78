/*
 * Starts the gallery and switches the pages of its window. KitGallery initialises the manager
 * before it opens the window, and the window readies all pages before it shows the first.
 */
#include "ui/gallery/kit_window.h"

#include "core/container/project_context.h"
#include "engine/ui/canvas_group.h"

namespace ui::gallery {

void KitGallery::OnStart() {
  _windowsManager->Initialize(core::ProjectContext::GetInstance<ILocalizationListener>());
  _windowsManager->Open<KitWindow>();
}

void KitWindow::OnInit() {
  using enum TabBarButtonType;
  for (const auto& page : _pages) page->OnInit(_manager);
  _tabBar->SetButtons({Main, DailyChallenge, Statistic}, Main);
  ShowPage(Main);
}

void KitWindow::OnSubscribe() {
  _tabBar->Clicked.Add(WhileSubscribed(), [this](TabBarButtonType tab) { ShowPage(tab); });
}

void KitWindow::ShowPage(TabBarButtonType tab) {
  constexpr float FadeSeconds = 0.15f;
  // Tab values count from 1 and pages from 0: tab 2 shows _pages[1]. The order of _pages must
  // therefore follow the enum.
  for (int i = 0; i < static_cast<int>(_pages.size()); ++i)
    _pages[i]->Owner().SetActive(i + 1 == static_cast<int>(tab));
  auto& group = *_pages[static_cast<int>(tab) - 1]->Owner().Get<engine::CanvasGroup>();
  group.SetAlpha(0);
  FadeTo(group, 1, FadeSeconds).Ease(engine::Ease::Linear).Unscaled();
}

}  // namespace ui::gallery
