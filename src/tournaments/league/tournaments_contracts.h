#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "core/storage/data_provider.h"
#include "core/tolm/resources_provider.h"
#include "engine/draw/pictures/sprite.h"
#include "engine/scene/template.h"
#include "services/ab/lumo_ab_controller.h"
#include "services/config/config_controller.h"
#include "services/session/lumo_app_controller.h"
#include "tournaments/league/tournaments_settings.h"

namespace awards {
class ISpriteService;
}
namespace ui {
class IWindowsManager;
class LocalizationController;
}  // namespace ui

// What tournaments hear of the game, and ask of it. They know nothing of sudoku.
namespace tournaments {

class ITournamentsWindows;

// The player, as the service knows him. Without a token there is none.
struct AuthUserInfo {
  std::string name, token;
};

class ITournamentsAppStateSender {
 public:
  virtual ~ITournamentsAppStateSender() = default;

  engine::Event<> OnAuthenticated;  // it may be another player now
  // A game that counts was won, with this score, at this time of the player's own clock: seconds
  // since 1970.
  engine::Event<int, std::int64_t> OnLevelCompleted;

  virtual tournaments::AuthUserInfo AuthUserInfo() const = 0;
  virtual int ScoreGroup() const { return 1; }  // players of a group have scores alike
  virtual void PlayLevelRequested() = 0;        // a level for the tournament
};

// Pictures of players. This class itself has none.
class IPlayerAvatarController {
 public:
  virtual ~IPlayerAvatarController() = default;
  virtual const engine::Template* AvatarViewTemplate() const { return nullptr; }
  virtual void LoadUserAvatar(const std::string& /*userName*/, bool /*isPlayer*/,
                              std::function<void(const engine::Sprite&)> /*onLoaded*/) {}
  virtual int GetUserStage(const std::string& /*userName*/, bool /*isPlayer*/) { return 0; }
  virtual void UnloadUnusedAvatars() {}
};

// What the module works with; all of it outlives it.
struct TournamentsInitializationData {
  ITournamentsAppStateSender& AppStateSender;
  ITournamentsWindows& Windows;
  std::function<ui::IWindowsManager*()> GetWindowsManager;  // the present one, or null
  IPlayerAvatarController& AvatarController;
  core::IDataProvider& DataProvider;
  core::IWebRequestProvider& RequestsProvider;
  core::ResourcesProvider& ResourcesProvider;
  awards::ISpriteService& Sprites;
  services::ILumoAppController& AppController;
  services::LumoAbController& AbController;
  services::IConfigController& ConfigController;
  ui::LocalizationController& Localization;
  const TournamentsSettings& Settings;
  engine::Component& Host;  // of its routines
};

}  // namespace tournaments
