#include "daily_challenge/content/file_loader.h"

#include "engine/scene/routine.h"

namespace daily_challenge {
namespace {

engine::Routine Follow(std::unique_ptr<core::WebTransfer> transfer, DownloadCallbacks callbacks) {
  for (; !transfer->IsDone(); co_await engine::NextFrame())
    if (callbacks.OnProgress) callbacks.OnProgress(transfer->DownloadProgress());
  core::WebAnswer answer = transfer->TakeAnswer();
  if (!answer.Error.empty()) {
    if (callbacks.OnError) callbacks.OnError(answer.Error);
  } else if (callbacks.OnDownloadComplete) {
    callbacks.OnDownloadComplete(std::move(answer));
  }
}

}  // namespace

void EngineWebRequestProvider::Download(std::string url, int timeOut, DownloadCallbacks callbacks) {
  _host.Start(Follow(core::WebTransfer::Start({.Url = std::move(url),
                                               .Headers = {{"keep-alive", "timeout=5, max=1000"}},
                                               .Data = {},
                                               .TimeOut = timeOut}),
                     std::move(callbacks)));
}

}  // namespace daily_challenge
