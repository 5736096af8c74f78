#pragma once
#include "daily_challenge/results/daily_challenge_game_result_screen.h"

namespace daily_challenge {

// A win screen for games that have none of their own.
class DailyChallengeWinScreen : public DailyChallengeGameResultScreen,
                                public ui::IOpen<DailyChallengeGameResultScreenSettings> {
 public:
  std::string ScreenId() const override { return "dc_win_screen"; }
  void Open(DailyChallengeGameResultScreenSettings settings) override;
  static DailyChallengeGameResultScreenSettings Example();

  using Described = engine::Extends<DailyChallengeGameResultScreen>;
};
inline const bool DailyChallengeWinScreenKnown = engine::Know<DailyChallengeWinScreen>();

}  // namespace daily_challenge
