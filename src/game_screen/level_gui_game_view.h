#pragma once
#include "board/game_area_interaction_provider.h"
#include "board/input/input_view_base.h"
#include "board/status_bar/in_game_bar_view.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "game_screen/fast_mode/fast_mode_tooltip_controller.h"
#include "game_screen/hint_view/smart_hint_bubble.h"
#include "game_screen/hint_view/smart_hint_view.h"
#include "ui/controls/zoomable_pan.h"

namespace game_screen {

// One composition of the game screen: where the board, the controls, the status bar and the buttons
// stand when the screen is held in one way.
class LevelGuiGameView : public engine::Component {
 public:
  engine::Node& GameArea() const { return _gameArea->Owner(); }
  board::GameAreaInteractionProviderListener& GameAreaListener() const { return *_gameArea; }
  board::InputViewBase& InputView() const { return *_inputView; }
  board::InGameBarView& InGameBarView() const { return *_inGameBarView; }
  ui::ZoomablePan* ZoomablePan() const { return _zoomablePan.Get(); }
  FastModeTooltipController& FastModeTooltip() const { return *_fastModeTooltip; }
  game_screen::SmartHintView& SmartHintView() const { return *_smartHintView; }
  game_screen::SmartHintBubble& SmartHintBubble() const { return *_smartHintBubble; }
  // What stands above the board, if anything does.
  engine::CanvasGroup* Heading() const { return _heading.Get(); }
  // Both are for the way to an advert: all of the screen but the board, and what the board fades
  // into, which is inactive otherwise.
  engine::CanvasGroup& CanvasMainUi() const { return *_canvasMainUi; }
  engine::CanvasGroup& CanvasGameArea() const { return *_canvasGameArea; }

  engine::Button& BackButton() const { return *_backButton; }
  engine::Button& ThemeSelectorButton() const { return *_themeSelectorButton; }
  engine::Button& SettingButton() const { return *_settingButton; }

 private:
  engine::Ref<board::GameAreaInteractionProviderListener> _gameArea;
  engine::Ref<board::InputViewBase> _inputView;
  engine::Ref<board::InGameBarView> _inGameBarView;
  engine::OptionalRef<ui::ZoomablePan> _zoomablePan;
  engine::Ref<FastModeTooltipController> _fastModeTooltip;
  engine::Ref<game_screen::SmartHintView> _smartHintView;
  engine::Ref<game_screen::SmartHintBubble> _smartHintBubble;
  engine::OptionalRef<engine::CanvasGroup> _heading;
  engine::Ref<engine::CanvasGroup> _canvasMainUi, _canvasGameArea;
  engine::Ref<engine::Button> _backButton, _themeSelectorButton, _settingButton;

 public:
  using Described =
      engine::Fields<&LevelGuiGameView::_gameArea, &LevelGuiGameView::_inputView,
                     &LevelGuiGameView::_inGameBarView, &LevelGuiGameView::_zoomablePan,
                     &LevelGuiGameView::_fastModeTooltip, &LevelGuiGameView::_smartHintView,
                     &LevelGuiGameView::_smartHintBubble, &LevelGuiGameView::_heading,
                     &LevelGuiGameView::_canvasMainUi, &LevelGuiGameView::_canvasGameArea,
                     &LevelGuiGameView::_backButton, &LevelGuiGameView::_themeSelectorButton,
                     &LevelGuiGameView::_settingButton>;
};
inline const bool LevelGuiGameViewKnown = engine::Know<LevelGuiGameView>();

}  // namespace game_screen
