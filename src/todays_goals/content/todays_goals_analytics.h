#pragma once
#include <string>

namespace todays_goals {

// The members' names are what events say.
enum class ContentType { balance, levels };
enum class PopupReason { no_internet, no_content };

// The events of the goals. Segments are counted from 1.
struct TodaysGoalsAnalytics {
  // The goals are counted, but the player does not see them. Every event says so.
  static bool IsSilentMode();

  static void SendBannerShow(int segment);
  static void SendTaskGet(const std::string& taskId, int value, bool isAlt, int segment);
  static void SendTaskDone(const std::string& taskId, int value, bool isAlt, int segment,
                           int seconds);
  static void SendTaskDoneAll(int segment, int seconds);

  // The allotted time is what is left of the day's goals.
  static void SendSecretLevelStart(const std::string& levelId, const std::string& difficulty,
                                   int allottedTime, int segment);
  static void SendSecretLevelFinish(const std::string& levelId, const std::string& difficulty,
                                    int allottedTime, int seconds, int segment);

  // Without an old segment it is the player's first one.
  static void SendSegmentGet(const std::string& newSegment, const std::string& oldSegment,
                             int recalculationCount);
  // Without an error all went well.
  static void SendRequestFinished(const std::string& id, ContentType type,
                                  const std::string& error);
  static void SendDownloadPackFinished(const std::string& id, ContentType type,
                                       const std::string& error);
  static void SendNoContent(PopupReason reason);
  static void SendContentError(const std::string& id, ContentType type);
  static void SendSync();
};

}  // namespace todays_goals
