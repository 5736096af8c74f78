/*
 * Sends requests and turns their outcome into a callback. Request checks the headers, packs the
 * data, starts a WebTransfer and hands it to the routine Run, which looks at it once a frame and
 * calls back when it is answered or stalls. The map _running holds what is still open. Abort takes
 * an entry out and drops its transfer, and Run reads the missing transfer as the sign to end
 * without a word. The awaiting form of Request is built on the same callback.
 */
#include "core/web/web_request_provider.h"

#include "core/util/gzip.h"
#include "core/web/header_validator.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/type_info.h"

namespace core {
namespace {

// A server's tag goes back as it came, and by rights that is in quotes.
HeaderErrorType Validate(const std::string& key, std::string value) {
  // Only the copy that is checked loses its quotes; Valid puts the value into the list with them.
  if (key == "If-None-Match") std::erase(value, '"');
  return HeaderValidator::ValidateHeaderKeyValue(key, value);
}

// The headers that can be sent. Nothing when one can't, and that ends the request.
std::optional<WebHeaderList> Valid(const WebRequestOptions& options, const std::string& url) {
  WebHeaderList headers;
  for (const auto& [key, value] : options.Headers) {
    const HeaderErrorType error = Validate(key, value);
    if (error == HeaderErrorType::None) {
      headers.emplace_back(key, value);
      continue;
    }
    engine::Log(engine::LogLevel::Exception, "Invalid header. key: '" + key + "', value: '" +
                                                 (HeaderValidator::IsSecret(key) ? "***" : value) +
                                                 "', error: " + engine::EnumName(error) +
                                                 ", url: '" + url + "'");
    if (options.AbortOnIncorrectHeader) return std::nullopt;
  }
  return headers;
}

WebRequestResponse ToResponse(WebAnswer answer, bool hasBody) {
  WebRequestResponse response;
  response.Code = answer.Status;
  response.Error = answer.Error;
  // This flag hangs on the exact wording of the error: a timeout told in other words would count
  // as an ordinary failure.
  response.ClientTimedOut = answer.Error == "Request timeout";
  if (hasBody) response.Bytes = std::move(answer.Body);
  response.Success = response.Error.empty();
  // A failed 404 thus carries "responseCode" with "404", in place of a header of that name from
  // the server.
  if (!response.Success) answer.Headers["responseCode"] = std::to_string(answer.Status);
  response.Headers = std::move(answer.Headers);
  return response;
}

}  // namespace

std::string WebRequestResponse::GetText() const { return Bytes ? engine::ToText(*Bytes) : ""; }

std::string WebRequestResponse::GetHeader(std::string_view key) const {
  // Without headers the iterator is a mere placeholder; the next line tests Headers first and so
  // never compares it.
  const auto found = Headers ? Headers->find(key) : WebHeaders::const_iterator();
  return Headers && found != Headers->end() ? found->second : "";
}

engine::RoutineFor<WebRequestResponse> IWebRequestProvider::Request(engine::HttpMethod type,
                                                                    std::string url,
                                                                    WebRequestOptions& options) {
  // Shared with the callback, so that an answer still has somewhere to go when this routine was
  // stopped before it came.
  const auto answer = std::make_shared<std::optional<WebRequestResponse>>();
  Request(type, std::move(url), options,
          [answer](const WebRequestResponse& response) { *answer = response; });
  const auto isThere = [answer] { return answer->has_value(); };
  // Refused headers are answered within the call above, and then there is nothing to wait for.
  if (!isThere()) co_await engine::Until(isThere);
  co_return std::move(**answer);
}

std::shared_ptr<WebRequest> WebRequestProvider::Request(engine::HttpMethod type, std::string url,
                                                        WebRequestOptions options,
                                                        Callback callback) {
  auto headers = Valid(options, url);
  if (!headers) {
    WebRequestResponse response;
    response.Error = "Incorrect Headers";
    callback(response);
    return nullptr;
  }
  // The option of the request goes before the provider's own setting. Without data nothing is
  // packed and no encoding is announced.
  if (options.Data && options.UseGzipCompression.value_or(UseGzipCompression)) {
    options.Data = GzipCompress(*options.Data);
    headers->emplace_back("Content-Encoding", "gzip");
    headers->emplace_back("Accept-Encoding", "gzip, deflate");
  }

  // Two requests of one moment read the same ticks, so the next free number is taken: with 100
  // running, the second becomes 101. Ids are unique only among requests that still run.
  std::int64_t id = engine::Clock::Get().Now().Ticks;
  while (_running.contains(id)) ++id;
  auto request = std::make_shared<WebRequest>(id, url);
  request->_transfer =
      WebTransfer::Start({type, std::move(url), std::move(*headers), std::move(options.Data),
                          options.TimeOut, options.LargestBody});
  request->_onProgress = std::move(options.OnProgress);
  // Entered before Run starts, so that an Abort out of its first OnProgress already finds the
  // request.
  _running[id] = request;
  const bool hasBody = type != engine::HttpMethod::Head && type != engine::HttpMethod::Delete;
  Start(Run(request, hasBody, options.FirstByteDownloadedTimeOutSeconds,
            options.DownloadedBytesChangedTimeoutSeconds, std::move(callback)));
  return request;
}

// Looks at the exchange once a frame until it is answered, stalls, or was aborted.
engine::Routine WebRequestProvider::Run(std::shared_ptr<WebRequest> request, bool hasBody,
                                        float firstByteLimit, float stallLimit, Callback callback) {
  const auto now = [] { return engine::Clock::Get().GameSeconds(); };
  double lastChange = now();
  std::uint64_t lastBytes = 0;
  WebRequestResponse response;
  do {
    if (request->_onProgress) request->_onProgress(request->DownloadProgress());
    co_await engine::NextFrame();
    // Abort may have come during the wait or from OnProgress; the transfer must not be touched
    // before this check.
    if (!request->_transfer) co_return;
    const std::uint64_t bytes = request->_transfer->DownloadedBytes();
    if (std::exchange(lastBytes, bytes) != bytes) lastChange = now();
    // Limits of 5 and 10 end a silent server after 5 seconds, and one that has sent something
    // after 10 without more. Where the first limit is 0, the second counts from the start.
    const bool isServerSilent = bytes == 0 && firstByteLimit > 0;
    const float limit = isServerSilent ? firstByteLimit : stallLimit;
    // An answer that is there wins over a limit that ran out in the same frame.
    if (request->_transfer->IsDone()) {
      response = ToResponse(request->_transfer->TakeAnswer(), hasBody);
    } else if (limit > 0 && now() - lastChange >= limit) {
      response.ServerTimedOut = isServerSilent;
      response.ClientTimedOut = !isServerSilent;
      response.Error = isServerSilent ? "Server connection timeout" : "Client connection timeout";
    }
  } while (response.Code == -1 && response.Error.empty());

  // Taken out before the callback runs, so that IsIdle no longer counts this request there and an
  // AbortAll from there passes it by.
  _running.erase(request->Id);
  request->_transfer.reset();
  response.WebRequest = request;
  callback(response);
}

void WebRequestProvider::Abort(std::int64_t requestId) {
  const auto found = _running.find(requestId);
  if (found == _running.end()) return;
  // Run shares the request, so the object outlives its entry in the map; only the exchange ends
  // here.
  found->second->_transfer.reset();
  _running.erase(found);
}

void WebRequestProvider::AbortAll() {
  while (!_running.empty()) Abort(_running.begin()->first);
}

}  // namespace core
