#pragma once
#include <string>
#include <string_view>

namespace daily_challenge {

// The members' names are what events say.
enum class PopupReason { no_internet, no_content, incorrect_date };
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

// The events of the daily challenges. Months are given by their keys.
struct DailyChallengeAnalytics {
  static void DailyChallengeDownloadCatalogFinished(const std::string& from, const std::string& to,
                                                    bool isSuccess, const std::string& error);
  static void DailyChallengeDownloadPackStart(const std::string& month);
  static void DailyChallengeDownloadPackFinish(const std::string& month, bool isSuccess,
                                               const std::string& error);
  // Of a long context only the beginning is told.
  static void DailyChallengeError(ErrorCode code, std::string_view context, ErrorType type);
};

}  // namespace daily_challenge
