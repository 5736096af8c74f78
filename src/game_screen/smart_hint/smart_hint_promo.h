#pragma once
#include <functional>

#include "core/storage/data_provider.h"
#include "engine/base/date_time.h"
#include "puzzle/model/board_model.h"

namespace app {
class IApplicationFocusObserver;
}

namespace game_screen {

// Knows when to invite the player to a hint that explains: after a mistake, or when he has done
// nothing for two minutes of play. Once a day, three times in all, and never again once he has
// asked for one.
class SmartHintPromo : public engine::Trackable {
 public:
  // What it keeps.
  static constexpr const char* DayKey = "sh_data_last_promo";  // of the last invitation
  static constexpr const char* CountKey = "sh_data_promo_cnt";

  // `tryShow` brings the bubble, or says that it has no room now.
  SmartHintPromo(core::IDataProvider& dataProvider, app::IApplicationFocusObserver& focus,
                 std::function<bool()> tryShow);

  // A level begins.
  void Init(puzzle::IBoardModel& board);
  void Disable();
  void OnPressHint();

 private:
  void OnAfterCellChanged(puzzle::CellChangedMeta& meta);
  void OnTimerTick(float time);
  void TryShowPromoBubble();
  void ResetTimer();

  engine::DateTime LastShowedDate() const;
  int PromoShowed() const { return _dataProvider.GetValue(CountKey, 0); }

  core::IDataProvider& _dataProvider;
  const std::function<bool()> _tryShow;
  engine::Ref<puzzle::IBoardModel> _board;  // while there is something to watch
  float _lastActionTime = 0;                // seconds of play
};

}  // namespace game_screen
