/*
 * Holds two logs behind one interface: EngineLog passes lines on to the engine, and
 * StringBuilderLog gathers them by kind. Both turn exceptions into text through FullText.
 */
#include "core/util/lumo_logger.h"

#include "engine/base/log.h"
#include "engine/base/type_info.h"

namespace core {
namespace {

std::string FullText(const std::exception& exception) {
  // typeid looks through the reference to the actual type, so a std::runtime_error gives
  // "runtime_error: broken".
  return engine::ShortName(typeid(exception)) + ": " + exception.what();
}

}  // namespace

void EngineLog::Log(std::string_view message) { engine::LogInfo(message); }
void EngineLog::LogWarning(std::string_view message) { engine::LogWarning(message); }
void EngineLog::LogError(std::string_view message) { engine::LogError(message); }
void EngineLog::LogException(const std::exception& exception) {
  engine::Log(engine::LogLevel::Exception, FullText(exception));
}

void StringBuilderLog::LogException(const std::exception& exception) {
  Log(FullText(exception), LogType::Exception);
}

void StringBuilderLog::Log(std::string_view message, LogType type) {
  // The kind is the index, and at() throws std::out_of_range for a value outside the enumeration.
  std::string& lines = _lines.at(static_cast<std::size_t>(type));
  lines += message;
  lines += '\n';
}

const std::string& StringBuilderLog::GetLog(LogType type) const {
  return _lines.at(static_cast<std::size_t>(type));
}

std::string StringBuilderLog::GetLog() const {
  std::string all;
  // The order of LogType decides the order of the text, so moving a member there changes it.
  for (const std::string& lines : _lines) all += lines;
  return all;
}

}  // namespace core
