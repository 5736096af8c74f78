#pragma once
#include <memory>
#include <vector>

#include "board/status_bar/in_game_bar_block.h"
#include "board/status_bar/in_game_bar_model.h"
#include "engine/scene/tween.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"

namespace board {

// The bar that tells difficulty or date, mistakes, score and time, and has the pause button. What
// the player does not want to see takes no room.
class InGameBarView : public engine::Component {
 public:
  void Initialize(InGameBarModel& model);
  void Uninitialize() { _subscription = nullptr; }

  engine::Button& PauseButton() const { return *_pauseButton; }

 private:
  void ShowDate(const engine::DateTime& date);
  void ShowMistakes(const InGameBarModel& model);
  void FlashMistakes(bool isNew);  // a new one, or one that was taken back
  void ShowTitle(const std::string& key);
  void ShowStreak(int games);
  void RefreshAlignment();

  engine::Ref<InGameBarBlock> _date, _difficulty, _mistakes, _score, _timer;
  engine::Ref<engine::Text> _debugInfo;
  engine::Ref<engine::Button> _pauseButton;
  engine::Ref<engine::Image> _pauseButtonImage;
  engine::Sprite _pauseIcon, _playIcon;
  engine::Ref<engine::Text> _logo;
  engine::OptionalRef<engine::Text> _diffProgressStreakText;  // on phones

  // Where the bar is one line: its blocks from left to right, and the gap after each.
  std::vector<engine::Ref<InGameBarBlock>> _mainContents;
  std::vector<engine::Ref<engine::Node>> _emptyContents;

  int _mistakesCount = 0;
  engine::Tween _flash;
  std::unique_ptr<engine::Trackable> _subscription;  // what listens for it ends with it

 public:
  using Described =
      engine::Fields<&InGameBarView::_date, &InGameBarView::_difficulty, &InGameBarView::_mistakes,
                     &InGameBarView::_score, &InGameBarView::_timer, &InGameBarView::_debugInfo,
                     &InGameBarView::_pauseButton, &InGameBarView::_pauseButtonImage,
                     &InGameBarView::_pauseIcon, &InGameBarView::_playIcon, &InGameBarView::_logo,
                     &InGameBarView::_diffProgressStreakText, &InGameBarView::_mainContents,
                     &InGameBarView::_emptyContents>;
};
inline const bool InGameBarViewKnown = engine::Know<InGameBarView>();

}  // namespace board
