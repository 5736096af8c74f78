#pragma once
#include <atomic>
#include <mutex>

#include "engine/device/http_client.h"

namespace engine {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

// The first header of a name, whatever its case; null when absent.
const std::string* FindHeader(const HttpHeaders& headers, std::string_view name);

// What a request asks for.
struct HttpOrder {
  HttpMethod Method = HttpMethod::Get;
  std::string Url;
  HttpHeaders Headers;
  Bytes Body;
  std::filesystem::path BodyFile;  // instead of Body
  double Timeout = 0;              // seconds
  bool IsBound = false;            // to the host that it is sent to, as each one with a body
  std::uint64_t LargestBody = HttpRequest::LargestBody;
  HttpRequest::Unpacker Unpack = nullptr;
};

// What became of it. After a network error there is nothing but the error's text.
struct HttpReply {
  long Status = 0;
  HttpHeaders Headers = {};
  Bytes Body = {};
  std::string Error = {};
};

// What a request and the worker that serves it share; it lives as long as either of them.
class HttpExchange {
 public:
  std::atomic<float> DownloadProgress = 0;
  std::atomic<float> UploadProgress = 0;
  std::atomic<std::uint64_t> DownloadedBytes = 0;

  bool IsDone() const { return _isDone; }
  // Empty until it is done, and unchanged from then on.
  const HttpReply& Reply() const;
  // Worker and game may both end it, the one with a reply and the other to abort: the first counts.
  void Finish(HttpReply reply);

 private:
  std::mutex _finishing;
  HttpReply _reply;
  std::atomic<bool> _isDone = false;
};

}  // namespace engine
