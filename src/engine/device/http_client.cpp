/*
 * Gives the game a handle to one request. Setters fill an order, Send hands it over together with
 * a shared exchange, and the getters read progress and reply from that exchange; an abort finishes
 * it, too, so all ways of ending look alike to the caller. Apart from that, it tells whether the
 * system has a network connection, from an answer that is kept for half a second and can be
 * decided from outside.
 */
#include "engine/device/http_client.h"

#include <ifaddrs.h>
#include <net/if.h>

#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/http_worker.h"

namespace engine {

// Its end aborts the request, so destroying or replacing an HttpRequest stops what still runs. A
// request that was moved from has no State, and may only be destroyed or assigned to.
struct HttpRequest::State {
  HttpOrder Order;
  bool IsSent = false;
  std::shared_ptr<HttpExchange> Exchange = std::make_shared<HttpExchange>();

  ~State() { Abort(); }
  void Abort() {
    // A reply that has arrived is kept: aborting afterwards changes nothing.
    if (Exchange->IsDone()) return;
    Exchange->Finish({.Error = "Request aborted"});
    if (IsSent) DropAbortedExchanges();
  }
};

HttpRequest::HttpRequest(HttpMethod method, std::string url) : _state(std::make_unique<State>()) {
  _state->Order.Method = method;
  _state->Order.Url = std::move(url);
}
// Defaulted here and not in the header, since unique_ptr must know the whole of State to delete
// it.
HttpRequest::~HttpRequest() = default;
HttpRequest::HttpRequest(HttpRequest&&) noexcept = default;
HttpRequest& HttpRequest::operator=(HttpRequest&&) noexcept = default;

void HttpRequest::SetHeader(std::string name, std::string value) {
  // A line break would begin another header, or the body.
  if ((name + value).find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos) {
    LogError("A header with a line break is not sent: " + name);
    return;
  }
  HttpHeaders& headers = _state->Order.Headers;
  // FindHeader points into the list itself, so the old entry is known by the address of its value.
  // The new one goes to the end with its own spelling of the name.
  if (const std::string* old = FindHeader(headers, name))
    std::erase_if(headers, [&](const auto& header) { return &header.second == old; });
  headers.emplace_back(std::move(name), std::move(value));
}
void HttpRequest::SetBody(Bytes body) { _state->Order.Body = std::move(body); }
void HttpRequest::SetBodyFile(std::filesystem::path path) {
  _state->Order.BodyFile = std::move(path);
}
void HttpRequest::SetTimeout(double seconds) { _state->Order.Timeout = seconds; }
void HttpRequest::BindToHost() { _state->Order.IsBound = true; }
void HttpRequest::SetLargestBody(std::uint64_t bytes) { _state->Order.LargestBody = bytes; }
void HttpRequest::SetUnpacker(Unpacker unpacker) { _state->Order.Unpack = unpacker; }

// Works once. The order is moved out, so a large body is not copied, and setters called later fill
// an order that is not sent again.
void HttpRequest::Send() {
  if (_state->IsSent) return;
  _state->IsSent = true;
  HttpOrder order = std::move(_state->Order);
  // The move took the address along, but Url() still reads it from here.
  _state->Order.Url = order.Url;
  StartExchange(std::move(order), _state->Exchange);
}
void HttpRequest::Abort() { _state->Abort(); }
bool HttpRequest::IsDone() const { return _state->Exchange->IsDone(); }

const std::string& HttpRequest::Url() const { return _state->Order.Url; }
// Done counts as 1 even after an error, when the last share may have stopped anywhere.
float HttpRequest::DownloadProgress() const {
  return IsDone() ? 1 : _state->Exchange->DownloadProgress.load();
}
float HttpRequest::UploadProgress() const {
  return IsDone() ? 1 : _state->Exchange->UploadProgress.load();
}
std::uint64_t HttpRequest::DownloadedBytes() const { return _state->Exchange->DownloadedBytes; }

long HttpRequest::Status() const { return _state->Exchange->Reply().Status; }
// Status is also 0 while the request runs, so IsDone has to be asked as well.
bool HttpRequest::IsNetworkError() const { return IsDone() && Status() == 0; }
bool HttpRequest::HasError() const { return IsNetworkError() || Status() >= 400; }
const std::string& HttpRequest::Error() const { return _state->Exchange->Reply().Error; }
const Bytes& HttpRequest::Body() const { return _state->Exchange->Reply().Body; }
std::string HttpRequest::Text() const { return {Body().begin(), Body().end()}; }
std::string HttpRequest::Header(std::string_view name) const {
  const std::string* value = FindHeader(Headers(), name);
  return value ? *value : "";
}
const HttpHeaders& HttpRequest::Headers() const { return _state->Exchange->Reply().Headers; }

namespace {

std::optional<bool> decidedReachable;

// Whether one of the system's connections is up, in use, with an address, and leads elsewhere.
bool HasOutwardConnection() {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first) != 0) return true;  // nobody knows: let the request itself find out
  bool isFound = false;
  for (const ifaddrs* entry = first; entry && !isFound; entry = entry->ifa_next) {
    const unsigned wanted = IFF_UP | IFF_RUNNING;
    // Masked with three flags but compared with two: up and running must be set, and loopback must
    // not.
    const bool isOutward = (entry->ifa_flags & (wanted | IFF_LOOPBACK)) == wanted;
    // An entry may have no address at all. Others are of a family such as AF_PACKET, which does
    // not show that the connection has an IP address.
    const int family = entry->ifa_addr ? entry->ifa_addr->sa_family : AF_UNSPEC;
    isFound = isOutward && (family == AF_INET || family == AF_INET6);
  }
  freeifaddrs(first);
  return isFound;
}

}  // namespace

bool IsNetworkReachable() {
  static double lastAsked = -1;
  static bool wasFound = false;
  if (decidedReachable) return *decidedReachable;
  // The clock may also have moved back, when a test let go of it.
  const double now = Clock::Get().PlaySeconds();
  // A step back counts like time that has passed: asked at 100 and now at 3, the distance is 97
  // and the system is asked again, where a plain difference would wait until 100.5.
  if (lastAsked < 0 || std::abs(now - lastAsked) >= 0.5) {
    lastAsked = now;
    wasFound = HasOutwardConnection();
  }
  return wasFound;
}

void SetNetworkReachable(std::optional<bool> reachable) { decidedReachable = reachable; }

}  // namespace engine
