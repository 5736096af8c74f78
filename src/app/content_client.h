/*
 * Adapts the game's services to what the content client and the font code ask for. One adapter
 * answers questions about the device and the player, the other turns requests for fonts into
 * requests for content. Both keep plain references, so whatever they are built from must outlive
 * them.
 */
#pragma once
#include "core/container/project_context.h"
#include "core/tolm/resources_provider.h"
#include "engine/device/device_profile.h"
#include "engine/device/system.h"
#include "services/session/lumo_app_controller.h"
#include "ui/localization/localization_listener.h"
#include "ui/localization/tmp_fonts_provider.h"

namespace app {

// What the content service is told of this machine and its player.
class DefaultRequestsHeadersProvider : public core::IRequestsHeadersProvider {
 public:
  DefaultRequestsHeadersProvider(const services::ILumoAppController& lumoAppController,
                                 const ui::ILocalizationListener& localizationListener)
      : _lumoAppController(lumoAppController), _localizationListener(localizationListener) {}

  // Asked anew at each call, like the language below, so a change of user or language shows in the
  // next answer without rebuilding this object.
  std::string KAID() const override { return _lumoAppController.Kaid(); }
  std::string KUID() const override { return _lumoAppController.Kuid(); }
  int RAM() const override { return engine::system_info::TotalMemoryMegabytes(); }
  std::string Platform() const override { return "android"; }
  std::string AppVersion() const override { return engine::system_info::AppVersion(); }
  std::string ScreenResolution() const override {
    return engine::DeviceProfile::Current().Resolution();
  }
  std::string Locale() const override { return _localizationListener.GetLanguageCode(); }

 private:
  const services::ILumoAppController& _lumoAppController;
  const ui::ILocalizationListener& _localizationListener;
};

// Fonts come from the content service like everything else.
class FontResources : public ui::IFontResources {
 public:
  explicit FontResources(core::ResourcesProvider& content) : _content(content) {}

  bool IsResourceCached(const std::string& id) override { return _content.IsResourceCached(id); }
  // Empty as long as the font has not arrived; it does not wait for it.
  std::optional<std::filesystem::path> GetResourcePath(const std::string& id) override {
    return _content.GetResourcePath(id);
  }
  void GetResourcePathAsync(const std::string& id, std::function<void()> onSuccess) override {
    // Fills both callbacks, so a font that comes at once and one that comes on a retry look alike
    // to the caller. The id is dropped, as the caller knows what it asked for. No failure callback
    // is set, so onSuccess stays silent then.
    const auto tell = [onSuccess = std::move(onSuccess)](const std::string&) { onSuccess(); };
    _content.GetResourcePath(id, {.OnSuccess = tell, .OnRetrySuccess = tell}, 0);
  }

 private:
  core::ResourcesProvider& _content;
};

// The client of the content service, and where the modules' servers are.
void InstallContentClient(core::ProjectContext& game);

}  // namespace app
