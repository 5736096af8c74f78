#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/web/web_transfer.h"
#include "engine/scene/component.h"

namespace core {

// A request that was started, as long as somebody cares.
class WebRequest {
 public:
  WebRequest(std::int64_t id, std::string url) : Id(id), Url(std::move(url)) {}
  const std::int64_t Id;  // what Abort takes
  const std::string Url;
  // 0 to 1; 0 before it runs and after it was answered.
  float DownloadProgress() const { return _transfer ? _transfer->DownloadProgress() : 0; }
  float UploadProgress() const { return _transfer ? _transfer->UploadProgress() : 0; }

 private:
  friend class WebRequestProvider;
  std::unique_ptr<WebTransfer> _transfer;
  std::function<void(float)> _onProgress;
};

struct WebRequestResponse {
  bool Success = false;
  std::optional<WebHeaders>
      Headers;  // of a failure also "responseCode"; none where nobody answered
  std::optional<engine::Bytes> Bytes;  // unpacked; none for requests without a body
  bool ClientTimedOut = false;         // it stalled, or took too long
  bool ServerTimedOut = false;         // nothing came
  long Code = -1;                      // the HTTP status; -1 where the request was ended here
  std::string Error;
  std::shared_ptr<core::WebRequest> WebRequest;  // null when it never started

  std::string GetText() const;
  std::string GetHeader(std::string_view key) const;  // in any case; empty when absent
};

// All that a request may want besides its address. Times are seconds, 0 for no limit.
struct WebRequestOptions {
  int TimeOut = 0;
  std::uint64_t LargestBody = LargestAnswer;  // a reply with more is a failure; see LargestPackage
  WebHeaderList Headers{};
  std::optional<engine::Bytes> Data{};          // for Post and Put
  std::optional<bool> UseGzipCompression{};     // of the data; as the provider does by itself
  float FirstByteDownloadedTimeOutSeconds = 0;  // Get and Head
  float DownloadedBytesChangedTimeoutSeconds = 0;
  // A header that can't be sent ends the request; otherwise it is only left out.
  bool AbortOnIncorrectHeader = true;
  // Hears in each frame how much has come, 0 to 1.
  std::function<void(float)> OnProgress{};
};

// Talks to servers. Whatever happens, each request is answered once, on the main thread; one that
// was aborted not at all.
class IWebRequestProvider {
 public:
  using Callback = std::function<void(const WebRequestResponse&)>;
  virtual ~IWebRequestProvider() = default;

  // Null when it could not start; then the callback has run already.
  virtual std::shared_ptr<WebRequest> Request(engine::HttpMethod type, std::string url,
                                              WebRequestOptions options, Callback callback) = 0;
  virtual void Abort(std::int64_t requestId) = 0;
  virtual void AbortAll() = 0;

  std::shared_ptr<WebRequest> Get(std::string url, WebRequestOptions options, Callback callback) {
    return Request(engine::HttpMethod::Get, std::move(url), std::move(options),
                   std::move(callback));
  }
  // For routines: `const WebRequestResponse response = co_await web.Get(url, options);`
  // One that waits for a request that was aborted waits for ever: it is to be stopped, too.
  engine::RoutineFor<WebRequestResponse> Request(engine::HttpMethod type, std::string url,
                                                 WebRequestOptions& options);
  engine::RoutineFor<WebRequestResponse> Get(std::string url, WebRequestOptions& options) {
    return Request(engine::HttpMethod::Get, std::move(url), options);
  }

  std::shared_ptr<WebRequest> Post(std::string url, WebRequestOptions options, Callback callback) {
    return Request(engine::HttpMethod::Post, std::move(url), std::move(options),
                   std::move(callback));
  }
};

// A component: what still runs ends with its node, unanswered.
class WebRequestProvider : public engine::Component, public IWebRequestProvider {
 public:
  bool UseGzipCompression = false;

  using IWebRequestProvider::Request;
  std::shared_ptr<WebRequest> Request(engine::HttpMethod type, std::string url,
                                      WebRequestOptions options, Callback callback) override;
  void Abort(std::int64_t requestId) override;
  void AbortAll() override;
  bool IsIdle() const { return _running.empty(); }  // everything is answered

 private:
  engine::Routine Run(std::shared_ptr<WebRequest> request, bool hasBody, float firstByteLimit,
                      float stallLimit, Callback callback);

  std::map<std::int64_t, std::shared_ptr<WebRequest>> _running;
};

}  // namespace core
