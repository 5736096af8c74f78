/*
 * Keeps one composition of the game screen active and points touches, controls and status bar at
 * it. SetLevelGui alone makes the choice; it runs at Init, when the controllers are handed over,
 * and when the screen is turned. After a turn, LevelGuiChanged is raised before the bubbles are
 * dealt with, so its listeners come first.
 */
#include "game_screen/game_window_view.h"

#include <algorithm>

#include "core/util/screen_utils.h"
#include "engine/scene/world.h"
#include "ui/layout/banner_room.h"

namespace game_screen {

void GameWindowView::Init() {
  BaseWindowView::Init();
  ListenTo(*_portraitGameView);
  if (_landscapeGameView) ListenTo(*_landscapeGameView);
  SetLevelGui();
}

// Both compositions are joined at Init, so a turn of the screen needs no new subscription.
void GameWindowView::ListenTo(const LevelGuiGameView& gui) {
  gui.BackButton().Clicked.Add<&GameWindowView::OnBack>(this);
  gui.ThemeSelectorButton().Clicked.Add<&GameWindowView::OnTheme>(this);
  gui.SettingButton().Clicked.Add<&GameWindowView::OnSettings>(this);
}

void GameWindowView::Initialize(board::InGameBarController& inGameBar,
                                board::IInputController& inputController) {
  // Until now both pointers were null and SetLevelGui passed over them, so it has to run again.
  _inGameBar = &inGameBar;
  _inputController = &inputController;
  SetLevelGui();
}

void GameWindowView::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  BaseWindowView::OnOrientationChanged(orientation);
  SetLevelGui();
  LevelGuiChanged.Raise();
  FollowBoard();
}

// The board has gone elsewhere.
void GameWindowView::FollowBoard() {
  if (_startMessagePopup) _startMessagePopup->Close();
  if (_infoMessage) _infoMessage->Close();
  // The bounds read below belong to a composition that may just have been activated, so it is laid
  // out first.
  engine::World::Get().LayOutNow();
  if (_pausedPopup && _pausedPopup->IsShown())
    _pausedPopup->Show(LevelGui().GameArea().WorldBounds());
  if (!_autocompletePopup || !_autocompletePopup->IsShown()) return;
  _autocompletePopup->UpdatePosition(LevelGui().GameArea().WorldBounds().Center());
}

bool GameWindowView::CloseBubble() {
  const auto close = [](const auto& bubble) {
    if (!bubble || !bubble->IsShown()) return false;
    bubble->Close();
    return true;
  };
  // The chain stops at the first bubble that was shown, so one call closes one, in this order.
  return close(_startMessagePopup) || close(_autocompletePopup) || close(_infoMessage) ||
         close(&LevelGui().SmartHintBubble());
}

void GameWindowView::SetBannerHeight(float height) {
  for (LevelGuiGameView* gui : {_portraitGameView.Get(), _landscapeGameView.Get()})
    if (gui) ui::LeaveRoomBelow(gui->Owner(), height);
  if (_themeSelectorPopup) _themeSelectorPopup->Owner().Fill({.Bottom = height});
}

float GameWindowView::BoardScale() const {
  constexpr float Edge = 2, PhoneBoard = 351;
  const engine::Vec2 area = LevelGui().GameArea().Size();
  // At an owner's scale of 1, a shorter side of 353 gives (353 - 2) / 351 = 1, and 704 gives 2.
  return (std::min(area.X, area.Y) - Edge) / PhoneBoard * LevelGui().Owner().Scale().Y;
}

// The device decides, not the shape of its window: a phone is always upright.
void GameWindowView::SetLevelGui() {
  const bool isLandscape = core::ScreenUtils::IsTablet() && core::ScreenUtils::IsLandscape();
  LevelGuiGameView* chosen =
      isLandscape && _landscapeGameView ? _landscapeGameView.Get() : _portraitGameView.Get();
  // A touch on the old board ends unheard, so that comes first.
  _interactionProvider.SetListener(&chosen->GameAreaListener());
  _levelGuiGameView = chosen;
  // The new composition is active before the controllers get its views, and the old one goes only
  // when they have let go of it.
  chosen->Owner().SetActive(true);
  if (_inputController) _inputController->SetView(&chosen->InputView());
  if (_inGameBar) _inGameBar->SetView(&chosen->InGameBarView());
  for (const engine::Ref<LevelGuiGameView>& gui :
       {_portraitGameView, engine::Ref<LevelGuiGameView>(_landscapeGameView)})
    if (gui && gui != chosen) gui->Owner().SetActive(false);
}

}  // namespace game_screen
