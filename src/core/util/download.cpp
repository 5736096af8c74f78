/*
 * Sends a GET request and looks at it once a frame until it is done, then calls either OnError or
 * OnComplete.
 */
#include "core/util/download.h"

namespace core {

engine::Routine Request(std::string url, int timeout, DownloadCallbacks callbacks) {
  engine::HttpRequest request(engine::HttpMethod::Get, url);
  request.SetHeader("keep-alive", "timeout=5, max=1000");
  request.SetTimeout(timeout);
  request.Send();
  while (!request.IsDone()) {
    if (callbacks.OnProgress) callbacks.OnProgress(request.DownloadProgress());
    co_await engine::NextFrame();
  }
  // A failed request does not reach OnComplete, even when OnError is empty.
  if (request.HasError()) {
    if (callbacks.OnError) callbacks.OnError(request.Error());
  } else if (callbacks.OnComplete) {
    callbacks.OnComplete(request);
  }
  // The request belongs to the routine, so it outlives its callback by this one frame.
  co_await engine::NextFrame();
}

void Download(engine::Component& host, std::string url, int timeout, DownloadCallbacks callbacks) {
  host.Start(Request(std::move(url), timeout, std::move(callbacks)));
}

}  // namespace core
