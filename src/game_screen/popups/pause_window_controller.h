#pragma once
#include "engine/ui/graphics/text.h"
#include "game_screen/popups/pause_window_config.h"
#include "puzzle/progress/game_constants.h"
#include "services/ads/i_ads_sudoku_manager.h"
#include "ui/windows/windows.h"

namespace game_screen {

// How the player has left the pause window. The names are sent.
enum class PauseType { resume, back };

struct PauseWindowControllerSettings {
  // Just before it closes: whether there was an advert, and the PauseType's name.
  std::function<void(bool interstitialShown, const std::string& type)> OnWindowClosed = {};
  float Time = 0;  // seconds of play
  std::string Mistakes;
  std::string Difficulty;  // the key of its name
  puzzle::GameMode Board = puzzle::GameMode::Killer;
  bool HideMistakesLimit = false;
};

// Stands over a paused level: how it goes so far, and something worth knowing. An advert may come
// before play goes on.
class PauseWindowController : public ui::AbstractWindowViewController,
                              public ui::IOpen<PauseWindowControllerSettings> {
 public:
  // Where the number of the next piece of content is stored.
  static constexpr const char* OpenIconIdKey = "PauseOpenIconId";

  std::string ScreenId() const override { return puzzle::WindowsId::PauseWindow; }
  void Open(PauseWindowControllerSettings settings) override;
  static PauseWindowControllerSettings Example() {
    return {.Time = 768, .Mistakes = "0/3", .Difficulty = "win_screen_difficulty_hard"};
  }

  void OnSizeChanged() override { StandOverBoard(); }

 private:
  void OnInit() override;
  void AfterShow() override { StandOverBoard(); }
  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;
  void OnSubscribe() override;
  void ShowContent();
  void StandOverBoard();
  void Leave(PauseType type);
  void OnInterstitialState(services::AdState state);
  void Finish(bool interstitialShown);

  PauseWindowConfig _config;
  PauseWindowControllerSettings _settings;
  std::optional<PauseType> _type;  // once the player leaves

  engine::Ref<engine::Node> _place, _contentBackground, _icon, _mistakesLimitRoot;
  engine::Ref<engine::Text> _header, _description, _difficulty, _mistakes, _timer;
  engine::Ref<engine::Button> _resumeButton, _playButton;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &PauseWindowController::_place,
                      &PauseWindowController::_contentBackground, &PauseWindowController::_icon,
                      &PauseWindowController::_mistakesLimitRoot, &PauseWindowController::_header,
                      &PauseWindowController::_description, &PauseWindowController::_difficulty,
                      &PauseWindowController::_mistakes, &PauseWindowController::_timer,
                      &PauseWindowController::_resumeButton, &PauseWindowController::_playButton>;
};
inline const bool PauseWindowControllerKnown = engine::Know<PauseWindowController>();

}  // namespace game_screen
