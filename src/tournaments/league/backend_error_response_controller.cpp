/*
 * Sorts failed answers by code and header, sets the time of the next request, and keeps the last
 * code and message until a success clears them.
 */
#include "tournaments/league/backend_error_response_controller.h"

#include <algorithm>

#include "core/util/collection_extensions.h"
#include "core/util/text_extensions.h"

namespace tournaments {
namespace {

// What may stand in a header.
std::string Shortened(std::string message) {
  constexpr std::size_t MaxErrorMessageLength = 256;
  // Cutting first may split a multi-byte character, but its bytes are dropped below anyway.
  // "Error: 5%" becomes "Error 5".
  message.resize(std::min(message.size(), MaxErrorMessageLength));
  std::erase_if(message, [](char c) {
    return !((c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') ||
             c == ' ');
  });
  return message;
}

}  // namespace

bool BackendErrorResponseController::RegisterFail(const core::WebRequestResponse& response) {
  const auto code = core::ParseInteger(response.GetHeader("responseCode"));
  if (!code) return true;  // it took too long
  _lastErrorCode = static_cast<int>(*code);
  _lastErrorMessage = Shortened(response.GetText());
  const bool isAway = *code == 0 || *code == 502 || *code == 504;
  if (isAway) return DefaultRetry();
  const auto time = ReadTimeHeader(response, "X-Lumo-Update-Time");
  if (!time) {
    // DefaultRetry raises this from 2 to 3 and so takes the longest delay at once.
    _currentRetry = MaxRetryCount - 1;
    return DefaultRetry();
  }
  if (*code < 400 || *code > 599) return false;
  // The service has named its own time, so the count of retries starts afresh.
  ResetRetries();
  _time.UpdateNextUpdateTimeStamp(*time);
  return true;
}

void BackendErrorResponseController::RegisterSuccess() {
  ResetRetries();
  _lastErrorCode = -1;
  _lastErrorMessage.clear();
}

bool BackendErrorResponseController::DefaultRetry() {
  constexpr int SecondsPerMinute = 60;
  // Three delays are granted in a row; the next call gets false until ResetRetries runs.
  if (_currentRetry == MaxRetryCount) return false;
  _time.SetNextRequestDelay(GetDelayForRetry(++_currentRetry) * SecondsPerMinute);
  return true;
}

int BackendErrorResponseController::GetDelayForRetry(int retry) {
  const auto [from, to] = retry <= 1   ? std::pair(3, 5)
                          : retry == 2 ? std::pair(10, 15)
                                       : std::pair(300, 359);
  // Both ends are included: the first retry waits 3, 4 or 5 minutes.
  return from + static_cast<int>(core::RandomIndex(to - from + 1));
}

}  // namespace tournaments
