/*
 * Looks up headers whatever their case, and hands a request's one result over to its readers.
 */
#include "engine/device/http_exchange.h"

#include <strings.h>

#include "engine/device/wake_up.h"

namespace engine {

const std::string* FindHeader(const HttpHeaders& headers, std::string_view name) {
  for (const auto& [other, value] : headers)
    if (other.size() == name.size() && strncasecmp(other.data(), name.data(), name.size()) == 0)
      return &value;
  return nullptr;
}

const HttpReply& HttpExchange::Reply() const {
  static const HttpReply none;
  return IsDone() ? _reply : none;
}

void HttpExchange::Finish(HttpReply reply) {
  std::lock_guard lock(_finishing);
  if (_isDone) return;
  _reply = std::move(reply);
  // Set after the reply is in place, since Reply() takes no lock and goes by this flag alone.
  _isDone = true;
  WakeUp();
}

}  // namespace engine
