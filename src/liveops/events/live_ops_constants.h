#pragma once

namespace liveops {

struct LiveOpsConstants {
  static constexpr const char* FirstModuleVersion = "1.0.0";
  static constexpr int EventStartHour = 7;  // of the day on which a new player gets an event
  // Seconds for which an event stays there after its end, for players who have seen it.
  static constexpr int ShowFinishUiTime = 172'800;
  static constexpr int OldUserTime = 1'209'600;  // seconds; who is here for longer is no new player

  // The first steps of a player in an event, each reported once.
  struct OnBoarding {
    static constexpr const char* Banner = "1";
    static constexpr const char* GeScreen = "2";
    static constexpr const char* Tutorial = "3";
    static constexpr const char* TutorialPrefix = "3.";  // before the number of a page
    static constexpr const char* GameStart = "4";
    static constexpr const char* GameFinish = "5";
    static constexpr const char* GeScreenAgain = "6";
    static constexpr int TotalSteps = 6;
  };
};

}  // namespace liveops
