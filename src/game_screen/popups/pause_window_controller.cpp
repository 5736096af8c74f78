/*
 * Shows how a paused level stands and one piece of content, then passes the way the player left to
 * the opener's callback. Leave handles both the buttons and going back: it remembers the type,
 * asks for an advert, and goes to Finish at once or when the advert's state says it is over.
 * Finish relies on that type being set, and Open clears it for the next use.
 */
#include "game_screen/popups/pause_window_controller.h"

#include <algorithm>

#include "board/status_bar/timer_text.h"
#include "core/container/project_context.h"
#include "core/storage/data_provider.h"
#include "core/util/screen_utils.h"
#include "engine/scene/settings.h"
#include "engine/scene/world.h"
#include "game_screen/contract/game_window.h"

namespace game_screen {

using core::Service;
using services::AdState;
using services::IAdsSudokuManager;

void PauseWindowController::OnInit() {
  // Settings that cannot be loaded leave the list empty, and ShowContent then hides the content's
  // background.
  _config = engine::LoadSettings<PauseWindowConfig>("settings/pause_window.json")
                .value_or(PauseWindowConfig());
}

void PauseWindowController::Open(PauseWindowControllerSettings settings) {
  _settings = std::move(settings);
  _type.reset();
  _difficulty->SetKey(_settings.Difficulty);
  _timer->SetText(board::TimerText(_settings.Time));
  _mistakes->SetText(_settings.Mistakes);
  _mistakesLimitRoot->SetActive(!_settings.HideMistakesLimit);
  ShowContent();
}

void PauseWindowController::ShowContent() {
  std::vector<PauseWindowContentModel> contents = _config.ContentModels;
  // A Killer board may show every piece; another board only those that list it.
  if (_settings.Board != puzzle::GameMode::Killer)
    std::erase_if(contents, [this](const PauseWindowContentModel& content) {
      return std::ranges::count(content.OtherBoards, _settings.Board) == 0;
    });
  _contentBackground->SetActive(!contents.empty());
  if (contents.empty()) return;
  auto& data = Service<core::IDataProvider>();
  int id = data.GetValue(OpenIconIdKey, 0);
  // The stored number counts within the filtered list. With 3 pieces, a stored 3 starts again at 0
  // and 1 is stored for next time; a number left by a longer list does the same.
  if (id < 0 || id >= int(contents.size())) id = 0;
  data.SetValue(OpenIconIdKey, id + 1);

  const PauseWindowContentModel& content = contents[id];
  _header->SetKey(content.HeaderText);
  _description->SetKey(content.DescriptionText);
  _icon->DestroyChildren();
  if (const engine::Template* picture = content.Picture.Get()) picture->Instantiate(_icon.Get());
}

// A tablet has room beside the board. The window stands over that, and not in the middle of all.
void PauseWindowController::StandOverBoard() {
  auto* game = core::ProjectContext::GetInstance<IGameWindow>();
  if (!game || !core::ScreenUtils::IsTablet()) return;
  // The game area's bounds are read next, so the layout must be up to date.
  engine::World::Get().LayOutNow();
  _place->SetWorldPosition(game->GameArea().WorldBounds().Center());
}

void PauseWindowController::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  AbstractWindowViewController::OnOrientationChanged(orientation);
  StandOverBoard();
}

void PauseWindowController::OnSubscribe() {
  BackBy([this] { Leave(PauseType::back); });
  for (const auto& button : {_resumeButton, _playButton})
    button->Clicked.Add(WhileSubscribed(), [this] { Leave(PauseType::resume); });
}

// Leaving -----------------------------------------------------------------------------------------

void PauseWindowController::Leave(PauseType type) {
  if (_type) return;  // an advert is on its way
  _type = type;
  auto& ads = Service<IAdsSudokuManager>();
  // Without an advert there is no state to wait for, so the window closes at once.
  if (!ads.ShowInterstitial(services::AdsPlacements::PauseLevel)) return Finish(false);
  ads.InterstitialStateChanged.Add<&PauseWindowController::OnInterstitialState>(this);
}

void PauseWindowController::OnInterstitialState(AdState state) {
  // Other states leave the window waiting.
  if (state != AdState::completed && state != AdState::closed && state != AdState::noads) return;
  // Unsubscribed first, or a later advert would finish this window again.
  Service<IAdsSudokuManager>()
      .InterstitialStateChanged.Remove<&PauseWindowController::OnInterstitialState>(this);
  Finish(true);
}

void PauseWindowController::Finish(bool interstitialShown) {
  if (_settings.OnWindowClosed)
    _settings.OnWindowClosed(interstitialShown, engine::EnumName(*_type));
  _manager->Back();
}

}  // namespace game_screen
