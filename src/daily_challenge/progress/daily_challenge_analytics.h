#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "daily_challenge/contract/dc_level_info.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"

namespace daily_challenge {

// The members' names are what events say.
enum class LoadingState { loading, ready, local };  // of a month's pack; local ones are not named
enum class PopupReason { no_internet, no_content, incorrect_date };
enum class CalendarMoving { swipe, arrow_tap, show_calendar };
enum class LoseScreenAction { restart, calendar, back };
enum class ToastScreen { cup, calendar };
enum class DailyChallengeToastType { error, offline };
enum class ErrorType { dc_content, cup, os };
enum class ErrorCode {
  CantParseServerTime = 1,
  WriteToFile,
  ApplyUpdates,
  DeleteFile,
  ContentIsNotValid,
  CantParseContent,
  CantParseCdn,
  EmptyCdnList,
  NoExpectedData
};

// The events of the daily challenges. Months are given by their keys, or by one of their days.
struct DailyChallengeAnalytics {
  using Date = engine::DateTime;

  static void DailyChallengeCalendarShow(ShowCalendarPlacement placement, LoadingState state);
  static void DailyChallengeCalendarInfoShow();
  static void DailyChallengeMonthShow(const Date& month, CalendarMoving by);
  // The level of a day begins. The progress is what it had before; the days are those of its month
  // that are solved.
  static void DailyChallengeCalendarPlay(const Date& date, float progress, int completedDays,
                                         PlayClickSource source, const std::string& userLevel,
                                         const std::string& levelId);
  // The count is that of all cups that were shown until now.
  static void DailyChallengeCupGot(int count, const Date& month, const std::string& userLevel,
                                   int starsCount, bool isCup2D);

  static void DailyChallengeDownloadCatalogFinished(const std::string& from, const std::string& to,
                                                    bool isSuccess, const std::string& error);
  static void DailyChallengeDownloadPackStart(const std::string& month);
  static void DailyChallengeDownloadPackFinish(const std::string& month, bool isSuccess,
                                               const std::string& error);

  static void DailyChallengeBanner(LoadingState state);
  static void DailyChallengeNoContent(PopupReason reason);
  static void DailyChallengeToastShow(ToastScreen screen, DailyChallengeToastType type);
  // Of a long context only the beginning is told.
  static void DailyChallengeError(ErrorCode code, std::string_view context, ErrorType type);

  // The end of the level of a day, and the widgets that are shown with it.
  using Widgets = std::vector<std::string>;
  static void DailyChallengeLoseScreen(const Widgets& widgets, int completedPercent,
                                       const std::string& levelId, const Date& date);
  static void DailyChallengeLoseScreenClose(const Widgets& widgets, LoseScreenAction action);
  static void DailyChallengeWinScreen(const Widgets& widgets, const std::string& levelId,
                                      const Date& date);
};

}  // namespace daily_challenge
