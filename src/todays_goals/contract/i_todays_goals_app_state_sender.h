#pragma once
#include <string>

namespace todays_goals {

// Where the game reports how a secret level goes. Not bound while there are no goals.
class ITodaysGoalsAppStateSender {
 public:
  virtual ~ITodaysGoalsAppStateSender() = default;

  virtual void OnLevelStarted(const std::string& difficulty) = 0;
  virtual void OnLevelProgressChanged(float progress) = 0;  // 0 to 1
  virtual void OnLevelCompleted(int seconds, const std::string& difficulty) = 0;

  // The template of the card that shows the goals on the win screen.
  virtual std::string WinScreenWidget() const { return "todays_goals/card"; }
};

}  // namespace todays_goals
