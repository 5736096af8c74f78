/*
 * Writes failure records as single lines of JSON-like text and reads the message and type out of a
 * stored exception.
 */
#include "core/container/failures.h"

#include "engine/base/type_info.h"

namespace core {
namespace {

std::string MessageText(int code, const std::string& message) {
  // The closing brace is left to the callers, so that a server failure can add its own fields.
  return "{\"Code\": " + std::to_string(code) + ",\"Message\":\"" + message + "\"";
}

}  // namespace

std::string StorageFallbackData::ToString() const {
  return "{\"Code\": " + std::to_string(Code()) +
         ",\"Available\":" + std::to_string(AvailableSpace) +
         ",\"Required\":" + std::to_string(RequiredStorageSpace) + "}";
}

std::string NetworkFallbackData::ToString() const {
  return "{\"Code\": " + std::to_string(Code()) + "}";
}

std::string ExceptionFallbackData::Message() const {
  // Rethrowing an empty pointer is undefined, so it is answered with an empty text first.
  if (!Exception) return {};
  try {
    std::rethrow_exception(Exception);
  } catch (const std::exception& exception) {
    return exception.what();
  } catch (...) {
    return "unknown exception";
  }
}

std::string ExceptionFallbackData::TypeName() const {
  if (!Exception) return {};
  try {
    // Only a rethrow gives access to the exception. Caught by reference, it keeps its dynamic
    // type, so typeid names the derived class.
    std::rethrow_exception(Exception);
  } catch (const std::exception& exception) {
    return engine::ShortName(typeid(exception));
  } catch (...) {
    return {};
  }
}

std::string ExceptionFallbackData::ToString() const { return MessageText(Code(), Message()) + "}"; }

std::string MessageFallbackData::ToString() const { return MessageText(Code(), Message) + "}"; }

std::string ServerFallbackData::ToString() const {
  return MessageText(Code(), Message) + ",\"ServerCode\":" + std::to_string(ServerCode) +
         ",\"Url\":\"" + Url + "\"}";
}

}  // namespace core
