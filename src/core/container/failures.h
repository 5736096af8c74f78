#pragma once
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/clock.h"

namespace core {

enum class FallbackReason {
  None = 0,
  Storage = 10001,
  Network = 10002,
  Exception = 10003,
  Message = 10004,
  Server = 10005
};

// What went wrong with a load, a download or a save. Modules hand it on as a value instead of
// throwing; those that need more than the records below have their own, with codes of their own.
class IFallbackData {
 public:
  virtual ~IFallbackData() = default;
  virtual int Code() const = 0;
  // One line for logs and events. Texts stand in it as they are, even where that breaks the JSON.
  virtual std::string ToString() const = 0;
};

// Who asked hears of the failure; it may be kept, or handed to another thread.
using FallbackDelegate = std::function<void(std::shared_ptr<const IFallbackData>)>;

// The disk is too full.
struct StorageFallbackData : IFallbackData {
  std::int64_t RequiredStorageSpace = 0;  // bytes
  std::int64_t AvailableSpace = 0;

  int Code() const override { return static_cast<int>(FallbackReason::Storage); }
  std::string ToString() const override;
};

// There is no connection.
struct NetworkFallbackData : IFallbackData {
  int Code() const override { return static_cast<int>(FallbackReason::Network); }
  std::string ToString() const override;
};

// Something was thrown.
struct ExceptionFallbackData : IFallbackData {
  std::exception_ptr Exception;

  ExceptionFallbackData() = default;
  explicit ExceptionFallbackData(std::exception_ptr exception) : Exception(std::move(exception)) {}
  int Code() const override { return static_cast<int>(FallbackReason::Exception); }
  std::string Message() const;   // what the exception says of itself
  std::string TypeName() const;  // of the exception
  std::string ToString() const override;
};

// Any other reason, in words.
struct MessageFallbackData : IFallbackData {
  std::string Message;

  MessageFallbackData() = default;
  explicit MessageFallbackData(std::string message) : Message(std::move(message)) {}
  int Code() const override { return static_cast<int>(FallbackReason::Message); }
  std::string ToString() const override;
};

// A server did not answer as it should.
struct ServerFallbackData : IFallbackData {
  std::string Url;
  int ServerCode = 0;  // the reply's HTTP status
  std::string Message;
  int Time1s = 0;  // whole seconds from the request to the failure

  int Code() const override { return static_cast<int>(FallbackReason::Server); }
  std::string ToString() const override;
};

// The clock by which modules date what happens to them.
struct ETime {
  static engine::DateTime Now() { return engine::Clock::Get().Now(); }
};

}  // namespace core
