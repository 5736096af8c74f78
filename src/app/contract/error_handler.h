#pragma once
#include <string>

#include "core/container/project_context.h"

namespace app {

// The members' names are what is sent.
enum class ErrorModule { game };
enum class ErrorSource { config, miniGameCallback };
enum class ErrorReason {
  no_data,
  invalid_value,
  parse_error,
  no_file,
  read_exception,
  write_exception
};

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
