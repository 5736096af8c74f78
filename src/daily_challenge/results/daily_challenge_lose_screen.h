#pragma once
#include "daily_challenge/results/daily_challenge_game_result_screen.h"

namespace daily_challenge {

struct DailyChallengeLoseScreenSettings : DailyChallengeGameResultScreenSettings {
  std::function<void()> OnRestart = {};          // begins the level anew
  std::function<bool()> OnCheckForRestart = {};  // whether the screen makes way for that
};

// The level of a day was lost: its quilt waits to be finished.
class DailyChallengeLoseScreen : public DailyChallengeGameResultScreen,
                                 public ui::IOpen<DailyChallengeLoseScreenSettings> {
 public:
  std::string ScreenId() const override { return "dc_lose_screen"; }
  void Open(DailyChallengeLoseScreenSettings settings) override;
  static DailyChallengeLoseScreenSettings Example();

 private:
  void ApplyLocalization(const std::string& languageCode) override;
  void OnSubscribe() override;
  void NextLevel() override;
  void OnBack() override;
  void Restart();
  // Only what is solved is 100.
  int Percent() const { return static_cast<int>(Result().Progress * 100); }

  engine::Ref<engine::Text> _title;
  engine::Ref<engine::Button> _restartButton;

  std::function<void()> _onRestart;
  std::function<bool()> _onCheckForRestart;

 public:
  using Described =
      engine::Extends<DailyChallengeGameResultScreen, &DailyChallengeLoseScreen::_title,
                      &DailyChallengeLoseScreen::_restartButton>;
};
inline const bool DailyChallengeLoseScreenKnown = engine::Know<DailyChallengeLoseScreen>();

}  // namespace daily_challenge
