/*
 * Builds the awards from the inside out, since each step needs objects of the steps before: the
 * events adapter, the manager with its settings, the stored packages, the loader, and at last the
 * sprites that draw on packages and loader. The project context must already offer the services
 * that are fetched here.
 */
#include "awards/install.h"

#include "awards/pictures/award_sprites.h"
#include "awards/screen/awards_screen.h"
#include "awards/store/sudoku_awards_adapter_events.h"
#include "core/container/project_context.h"
#include "engine/scene/settings.h"
#include "services/local/local_plugins.h"
#include "ui/windows/client_windows.h"

namespace awards {

using core::Service;

void Install(core::ProjectContext& game) {
  auto& json = Service<core::IJsonProvider>();
  auto& events = game.Bind<SudokuAwardsAdapterEvents>(
      std::make_unique<SudokuAwardsAdapterEvents>(Service<puzzle::DbProvider>(), json));
  // The same object again under its interface; a pointer is bound, so there is no second adapter.
  game.Bind<IAwardsAdapterEvents>(&events);
  // Without readable settings the defaults of the structure apply.
  auto settings = engine::LoadSettings<AwardsManagerSettings>("settings/awards.json")
                      .value_or(AwardsManagerSettings());
  const services::OnlineSettings& online = Service<services::LocalPlugins>().Settings();
  // Set after the file is read, so the online switches win over it.
  settings.EnabledSwipes = online.IsSwitch("awards_swipes", "on");
  settings.ShowsPanel = online.IsSwitch("awards_panel", "on");
  auto& manager = game.Bind<AwardsManager>(std::make_unique<AwardsManager>(
      AwardsManager::Setup{Service<core::IDataProvider>(), Service<IAwardsAdapterChallenges>(),
                           events,
                           [] { ui::ClientWindows::Get().Open<AwardsScreen>(AwardsScreenData()); }},
      std::move(settings)));
  game.Bind<IAwardsManager>(&manager);

  auto& packages = game.Bind<GraphicsPackages>(std::make_unique<GraphicsPackages>(manager));
  auto& loader = engine::Node::Make("awards", &game.Owner()).Add<AwardGraphicsLoader>();
  loader.Initialize({online.Address("live_ops"), manager, packages, json,
                     Service<services::ILumoAppController>(), Service<services::LumoUtils>()});
  game.Bind<IAwardSprites>(
      std::make_unique<AwardSprites>(Service<ISpriteService>(), packages, loader));
}

}  // namespace awards
