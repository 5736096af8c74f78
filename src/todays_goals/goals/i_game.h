#pragma once
#include "engine/base/event.h"
#include "todays_goals/content/todays_goals_analytics.h"
#include "todays_goals/contract/i_todays_goals_app_state_sender.h"
#include "ui/kit/lumo_popup_data.h"

namespace todays_goals {

// An alert, and what events call its reason.
struct TodaysGoalsPopupData : ui::LumoPopupData {
  PopupReason Reason = PopupReason::no_content;
};

// What the goals ask of the game, and hear from it.
class IGame : public ITodaysGoalsAppStateSender, public engine::Trackable {
 public:
  // Of the secret level: its id in its pack, and its progress from 0 to 1. The id is empty where
  // nobody has asked for a level since the start.
  engine::Event<const std::string&, float> LevelProgressChanged;
  engine::Event<const std::string&, int, const std::string&> LevelCompleted;  // with its seconds
  engine::Event<const std::string&, const std::string&> LevelStarted;         // and its difficulty
  // Something that a goal may be about has happened so many times.
  engine::Event<const std::string&, int> EventHandled;
  engine::Event<int> ActivityChanged;  // so many more levels are won

  void OnEventHandled(const std::string& id, int value) { EventHandled.Raise(id, value); }
  virtual std::vector<std::string> GetClientGoalsForDebugMenu() const = 0;  // all such ids

  virtual int LevelsComplete() const = 0;  // ever, of all kinds
  virtual void RequestLevelStart(const std::string& levelId, const std::string& packId) = 0;
  virtual void RequestLevelStartError(TodaysGoalsPopupData popup) = 0;
  // Whether so many can be had today.
  virtual bool IsGoalAvailable(const std::string& id, int value) const = 0;
  virtual int SecretLevelsPerDayCount() const { return 1; }
  virtual int CompletedSecretLevelsCountForToday(float /*progress*/) const { return 0; }
};

}  // namespace todays_goals
