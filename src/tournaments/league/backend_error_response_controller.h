#pragma once
#include "tournaments/league/backend_controller_base.h"

namespace tournaments {

// Decides when the service is asked again after a failure, and remembers that for the next request.
class BackendErrorResponseController {
 public:
  explicit BackendErrorResponseController(TimeStampController& time) : _time(time) {}

  // Whether to try again, after the delay that the clock has then.
  bool RegisterFail(const core::WebRequestResponse& response);
  void RegisterSuccess();
  void ResetRetries() { _currentRetry = 0; }

  int LastErrorCode() const { return _lastErrorCode; }
  const std::string& LastErrorMessage() const { return _lastErrorMessage; }

 private:
  bool DefaultRetry();
  static int GetDelayForRetry(int retry);  // minutes

  static constexpr int MaxRetryCount = 3;
  TimeStampController& _time;
  int _currentRetry = 0;
  int _lastErrorCode = -1;
  std::string _lastErrorMessage;
};

}  // namespace tournaments
