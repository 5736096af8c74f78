#pragma once
#include <array>
#include <exception>
#include <string>
#include <string_view>

#include "engine/base/log.h"

namespace core {

// A log that a module can be given.
class ILumoLogger {
 public:
  virtual ~ILumoLogger() = default;
  virtual void Log(std::string_view message) = 0;
  virtual void LogWarning(std::string_view message) = 0;
  virtual void LogError(std::string_view message) = 0;
  virtual void LogAssert(std::string_view message) = 0;
  virtual void LogException(const std::exception& exception) = 0;
};

// Passes everything but assertions on to the program's log.
class EngineLog : public ILumoLogger {
 public:
  void Log(std::string_view message) override;
  void LogWarning(std::string_view message) override;
  void LogError(std::string_view message) override;
  void LogAssert(std::string_view) override {}
  void LogException(const std::exception& exception) override;
};

enum class LogType { Exception, Error, Assert, Warning, Log };

// Keeps everything as text, each kind for itself.
class StringBuilderLog : public ILumoLogger {
 public:
  void Log(std::string_view message) override { Log(message, LogType::Log); }
  void LogWarning(std::string_view message) override { Log(message, LogType::Warning); }
  void LogError(std::string_view message) override { Log(message, LogType::Error); }
  void LogAssert(std::string_view message) override { Log(message, LogType::Assert); }
  void LogException(const std::exception& exception) override;
  void Log(std::string_view message, LogType type);

  // The lines of one kind; those of all kinds, the gravest first.
  const std::string& GetLog(LogType type) const;
  std::string GetLog() const;

 private:
  std::array<std::string, 5> _lines;  // by LogType
};

}  // namespace core
