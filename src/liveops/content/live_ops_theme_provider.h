#pragma once
#include <memory>

#include "liveops/content/live_ops_bundle_data.h"
#include "ui/themes/library/theme_manager.h"

namespace liveops {

// What the present event looks like in the player's theme, as its package has it. Its colours are
// known by their keys, as the game's own are: <Box color="event_ribbon"/>.
class LiveOpsThemeProvider : public ui::themes::IThemeProvider {
 public:
  LiveOpsThemeProvider() { ui::themes::ThemeManager::RegisterThemeProvider(this); }
  ~LiveOpsThemeProvider() override { ui::themes::ThemeManager::UnregisterThemeProvider(this); }
  LiveOpsThemeProvider(const LiveOpsThemeProvider&) = delete;
  LiveOpsThemeProvider& operator=(const LiveOpsThemeProvider&) = delete;

  void SetLook(std::shared_ptr<const LiveOpsBundleData> look);  // null: there is no event

  std::optional<engine::Color> GetColor(std::string_view key) override;
  std::optional<engine::Sprite> GetSprite(std::string_view key) override;
  std::optional<bool> GetState(std::string_view key) override;
  void ThemeChanged(const std::string& themeName) override;

 private:
  std::shared_ptr<const LiveOpsBundleData> _look;
  const ui::themes::ThemeStringKeysSetting* _settings = nullptr;
};

}  // namespace liveops
