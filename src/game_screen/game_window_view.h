#pragma once
#include "board/status_bar/in_game_bar_controller.h"
#include "game_screen/level_gui_game_view.h"
#include "game_screen/popups/autocomplete_popup_controller.h"
#include "game_screen/popups/info_message_controller.h"
#include "game_screen/popups/paused_popup_controller.h"
#include "game_screen/popups/start_message_popup_controller.h"
#include "menus/contract/theme_selector_popup.h"
#include "ui/controls/base_window_view.h"

namespace game_screen {

// What is seen of the game window: one composition of it, or two where the screen may be turned.
class GameWindowView : public ui::BaseWindowView {
 public:
  // The buttons, whichever composition they stand in.
  engine::Event<> BackPressed, ThemePressed, SettingsPressed;

  // Whoever rules the controls and the status bar gets those of the composition in use, now and
  // whenever the screen is turned.
  void Initialize(board::InGameBarController& inGameBar, board::IInputController& inputController);

  // The composition in use.
  LevelGuiGameView& LevelGui() const { return *_levelGuiGameView; }
  board::GameAreaInteractionProvider& GameAreaInteractionProvider() { return _interactionProvider; }
  ui::TooltipManager& TooltipManager() const { return *Owner().Get<ui::TooltipManager>(); }
  // Null while the game has none.
  menus::IThemeSelectorPopup* ThemeSelectorPopup() const { return _themeSelectorPopup.Get(); }

  // Bubbles over the board; a template may leave them out.
  StartMessagePopupController* StartMessagePopup() const { return _startMessagePopup.Get(); }
  AutocompletePopupController* AutocompletePopup() const { return _autocompletePopup.Get(); }
  InfoMessageController* InfoMessage() const { return _infoMessage.Get(); }
  PausedPopupController* PausedPopup() const { return _pausedPopup.Get(); }
  // Closes one of them, for the back key. False: none is shown.
  bool CloseBubble();
  // The room that a banner takes at the lower edge.
  void SetBannerHeight(float height);
  // How much larger the board is than on a phone.
  float BoardScale() const;

  void Init() override;
  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;
  // The board has to follow to its new area.
  engine::Event<> LevelGuiChanged;

 private:
  void ListenTo(const LevelGuiGameView& gui);
  void SetLevelGui();
  void FollowBoard();
  void OnBack() { BackPressed.Raise(); }
  void OnTheme() { ThemePressed.Raise(); }
  void OnSettings() { SettingsPressed.Raise(); }

  engine::Ref<LevelGuiGameView> _portraitGameView;
  engine::OptionalRef<LevelGuiGameView> _landscapeGameView;
  engine::OptionalRef<menus::IThemeSelectorPopup> _themeSelectorPopup;
  engine::OptionalRef<StartMessagePopupController> _startMessagePopup;
  engine::OptionalRef<AutocompletePopupController> _autocompletePopup;
  engine::OptionalRef<InfoMessageController> _infoMessage;
  engine::OptionalRef<PausedPopupController> _pausedPopup;

  engine::Ref<LevelGuiGameView> _levelGuiGameView;
  board::GameAreaInteractionProvider _interactionProvider;
  board::InGameBarController* _inGameBar = nullptr;
  board::IInputController* _inputController = nullptr;

 public:
  using Described =
      engine::Extends<BaseWindowView, &GameWindowView::_portraitGameView,
                      &GameWindowView::_landscapeGameView, &GameWindowView::_themeSelectorPopup,
                      &GameWindowView::_startMessagePopup, &GameWindowView::_autocompletePopup,
                      &GameWindowView::_infoMessage, &GameWindowView::_pausedPopup>;
};
inline const bool GameWindowViewKnown = engine::Know<GameWindowView>();

}  // namespace game_screen
