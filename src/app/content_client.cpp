/*
 * Sets up everything that is fetched from servers. The servers' addresses are settled first, then
 * the content client is built with its own address, then the fonts that read through it and the
 * general web client. Each ends up bound in the project context. The content client must come
 * after the settings are handed over, since its link is looked up in them.
 */
#include "app/content_client.h"

#include "core/util/text_extensions.h"
#include "core/web/server_settings.h"
#include "core/web/web_request_provider.h"
#include "engine/scene/settings.h"
#include "services/local/local_plugins.h"

namespace app {

using core::Service;

void InstallContentClient(core::ProjectContext& game) {
  constexpr int resourcesAtATime = 4;
  auto servers = engine::LoadSettings<core::ServerSettingsAsset>("settings/servers.json")
                     .value_or(core::ServerSettingsAsset());
  // Each address is asked for by the module's name in small letters: "TOLM" becomes "tolm".
  for (const auto& link : servers.Links)
    if (link)
      link->Link =
          Service<services::LocalPlugins>().Settings().Address(core::ToLower(link->ModuleName));
  core::ServerSettings::Init(std::move(servers));

  // Static, so that it outlives this call; it is used when no TOLM link is configured.
  static const core::TOLMServerLink Nowhere;
  static const core::JsonProvider Json;  // the cache may still write when the services are gone
  const auto* link = core::ServerSettings::GetLinkObject<core::TOLMServerLink>("TOLM");
  auto& content = engine::Node::Make("tolm", &game.Owner()).Add<core::ResourcesProvider>();
  content.Initialize(
      link ? *link : Nowhere, Json,
      std::make_unique<DefaultRequestsHeadersProvider>(Service<services::ILumoAppController>(),
                                                       Service<ui::ILocalizationListener>()),
      resourcesAtATime);
  game.Bind<core::ResourcesProvider>(&content);
  game.Bind<ui::IFontResources>(std::make_unique<FontResources>(content));

  auto& web = game.Owner().Add<core::WebRequestProvider>();
  web.UseGzipCompression = true;
  game.Bind<core::IWebRequestProvider>(&web);
}

}  // namespace app
