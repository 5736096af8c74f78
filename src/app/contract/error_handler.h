#pragma once
#include <string>

#include "core/container/project_context.h"

namespace app {

enum class ErrorModule { game, ads, liveops, daily_challenge };
enum class ErrorSource { config, data, code };
enum class ErrorReason { invalid_value, no_data };

// A fault that the game went around, worth being counted.
struct ErrorArgs {
  ErrorModule Module = ErrorModule::game;
  ErrorSource Source = ErrorSource::config;
  ErrorReason Reason = ErrorReason::invalid_value;
  std::string ObjectName;  // or the key it is about
};

// Counts such faults, when it is there.
class ErrorHandler {
 public:
  virtual ~ErrorHandler() = default;

  static void Send(const ErrorArgs& error) {
    if (!core::ProjectContext::IsProjectContext()) return;
    if (auto* handler = core::ProjectContext::GetInstance<ErrorHandler>()) handler->OnError(error);
  }

 protected:
  virtual void OnError(const ErrorArgs& error) = 0;
};

}  // namespace app
