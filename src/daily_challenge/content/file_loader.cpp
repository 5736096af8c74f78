/*
 * Hands a request to core::Download, which runs it on the host component, and turns the finished
 * request into a WebAnswer.
 */
#include "daily_challenge/content/file_loader.h"

#include "core/util/download.h"

namespace daily_challenge {

void EngineWebRequestProvider::Download(std::string url, int timeOut, DownloadCallbacks callbacks) {
  const auto complete =
      [onComplete = std::move(callbacks.OnDownloadComplete)](engine::HttpRequest& request) {
        const auto& headers = request.Headers();
        if (onComplete)
          onComplete({request.Status(), {headers.begin(), headers.end()}, request.Body(), ""});
      };
  core::Download(_host, std::move(url), timeOut,
                 {std::move(callbacks.OnProgress), std::move(callbacks.OnError), complete});
}

}  // namespace daily_challenge
