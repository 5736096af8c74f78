#pragma once
#include <memory>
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
  // An address, a file address ("file:///...") or a plain path of a packaged file.
  HttpRequest(HttpMethod method, std::string url);
  ~HttpRequest();  // aborts what still runs
  HttpRequest(HttpRequest&&) noexcept;
  HttpRequest& operator=(HttpRequest&&) noexcept;

  const std::string& Url() const;
  void SetHeader(std::string name, std::string value);  // replaces one of the same name
  void SetBody(Bytes body);
  // Sends a file's content without holding it in memory.
  void SetBodyFile(std::filesystem::path path);
  // Seconds for the whole request; 0 or below means no limit.
  void SetTimeout(int seconds);

  void Send();
  void Abort();
  bool IsDone() const;

  float DownloadProgress() const;  // 0 to 1; 1 when done
  float UploadProgress() const;
  std::uint64_t DownloadedBytes() const;

  // All of these are for a request that is done.
  long Status() const;                 // 0 when no reply came
  bool IsNetworkError() const;         // no whole reply arrived
  bool HasError() const;               // a network error, or a status of 400 and above
  const std::string& Error() const;    // "Request timeout" after the time-out; empty without error
  const Bytes& Body() const;           // as it came over the wire: nothing is unpacked
  std::string Text() const;            // the body as text
  // The value of a reply header, whatever the case of its name; empty when absent.
  std::string Header(std::string_view name) const;
  const std::vector<std::pair<std::string, std::string>>& Headers() const;

 private:
  struct State;
  std::shared_ptr<State> _state;
};

// Whether any network but the loopback is up; asked of the system at most twice a second.
bool IsNetworkReachable();

}  // namespace engine
