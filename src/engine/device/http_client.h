#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/files.h"

namespace engine {

enum class HttpMethod { Get, Head, Post, Put, Delete };

// One request and, once it is done, its reply. Runs beside the game and is looked at once a frame.
//
//   HttpRequest request(HttpMethod::Get, url);
//   request.SetHeader("Accept", "application/json");
//   request.Send();
//   while (!request.IsDone()) co_await NextFrame();
//   if (!request.HasError()) Use(request.Body());
class HttpRequest {
 public:
  // A web address, a file address ("file:///...") or the plain path of a packaged file. A file can
  // only be fetched, and then has status 200. Web addresses may lead on to other web addresses, but
  // never from https to http. What has a body is sent to no other host.
  HttpRequest(HttpMethod method, std::string url);
  ~HttpRequest();  // aborts what still runs
  HttpRequest(HttpRequest&&) noexcept;
  HttpRequest& operator=(HttpRequest&&) noexcept;

  // What to ask for; later than Send it changes nothing.
  // A header replaces one of the same name; one with a line break in it is not sent.
  void SetHeader(std::string name, std::string value);
  void SetBody(Bytes body);  // for Post and Put
  // Sends a file's content without holding it in memory.
  void SetBodyFile(std::filesystem::path path);
  // Seconds for the whole request; 0 or below means no limit.
  void SetTimeout(double seconds);
  // Its headers, too, are for one host only.
  void BindToHost();
  // A reply with a larger body is a network error; it is not waited for.
  void SetLargestBody(std::uint64_t bytes);
  // What unpacks a body in gzip's format, to so many bytes at most: on a thread of its own, before
  // the request is done. Without one, bodies stay as they come over the wire.
  using Unpacker = std::optional<Bytes> (*)(const Bytes& packed, std::size_t largest);
  void SetUnpacker(Unpacker unpacker);

  void Send();
  // Ends it at once, as a network error.
  void Abort();
  bool IsDone() const;

  const std::string& Url() const;
  float DownloadProgress() const;  // 0 to 1; 1 when done, 0 until then when the length is unknown
  float UploadProgress() const;
  std::uint64_t DownloadedBytes() const;

  // All of these are for a request that is done; before, they read as empty.
  long Status() const;               // 0 after a network error
  bool IsNetworkError() const;       // no whole reply arrived
  bool HasError() const;             // a network error, or a status of 400 and above
  const std::string& Error() const;  // "Request timeout" after the time-out; empty without error
  const Bytes& Body() const;
  std::string Text() const;  // the body as text
  // The value of a reply header, whatever the case of its name; empty when absent.
  std::string Header(std::string_view name) const;
  const std::vector<std::pair<std::string, std::string>>& Headers() const;

  static constexpr std::uint64_t LargestBody = 64 << 20;  // where nothing else is said

 private:
  struct State;
  std::unique_ptr<State> _state;
};

// Whether any network but the loopback is up; asked of the system at most twice a second.
bool IsNetworkReachable();
// Tests and the driver decide it themselves; an empty value asks the system again.
void SetNetworkReachable(std::optional<bool> reachable);

}  // namespace engine
