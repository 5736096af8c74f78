#include "core/web/web_transfer.h"

#include "core/util/gzip.h"
#include "core/util/text_extensions.h"
#include "core/web/header_validator.h"
#include "core/web/online_folder.h"
#include "engine/device/address.h"
#include "engine/device/folders.h"

namespace core {
namespace {

constexpr const char* GameScheme = "game://";

class NetworkTransfer : public WebTransfer {
 public:
  explicit NetworkTransfer(WebQuestion question)
      : _request(question.Type, std::move(question.Url)) {
    for (auto& [name, value] : question.Headers) {
      // One personal header is enough to bind the whole request to its host.
      if (HeaderValidator::IsPersonal(name)) _request.BindToHost();
      _request.SetHeader(name, std::move(value));
    }
    if (question.Data) _request.SetBody(std::move(*question.Data));
    _request.SetTimeout(question.TimeOut);
    _request.SetLargestBody(question.LargestBody);
    _request.SetUnpacker(GzipDecompress);
    // Comes last, as the headers, the body and the limits have to be in place when the request
    // goes out.
    _request.Send();
  }

  bool IsDone() const override { return _request.IsDone(); }
  float DownloadProgress() const override { return _request.DownloadProgress(); }
  float UploadProgress() const override { return _request.UploadProgress(); }
  std::uint64_t DownloadedBytes() const override { return _request.DownloadedBytes(); }
  WebAnswer TakeAnswer() override {
    WebAnswer answer{_request.Status(), {}, _request.Body(), ""};
    // Names that differ only in case fall together here, and the later value stays.
    for (const auto& [name, value] : _request.Headers()) answer.Headers[name] = value;
    if (_request.HasError()) answer.Error = _request.Error();
    return answer;
  }

 private:
  engine::HttpRequest _request;
};

// One that is over as it begins.
class AnsweredTransfer : public WebTransfer {
 public:
  explicit AnsweredTransfer(WebAnswer answer) : _answer(std::move(answer)) {}

  bool IsDone() const override { return true; }
  float DownloadProgress() const override { return 1; }
  float UploadProgress() const override { return 1; }
  std::uint64_t DownloadedBytes() const override { return _answer.Body.size(); }
  WebAnswer TakeAnswer() override { return std::move(_answer); }

 private:
  WebAnswer _answer;
};

WebAnswer AnswerFromContent(const WebQuestion& question) {
  WebAnswer answer = AnswerFrom(engine::Folders::Get().Content / "online", GameScheme, question);
  // Emptied before the size is checked, so that Head succeeds for a file of whatever length.
  if (question.Type == engine::HttpMethod::Head) answer.Body.clear();
  if (answer.Body.size() > question.LargestBody) return {.Error = "The reply is too large"};
  return answer;
}

}  // namespace

bool NoCaseLess::operator()(std::string_view a, std::string_view b) const {
  return ToLower(a) < ToLower(b);
}

bool WebTransfer::IsReachable(std::string_view url) {
  return url.starts_with(GameScheme) || (!url.empty() && engine::IsNetworkReachable());
}

std::unique_ptr<WebTransfer> WebTransfer::Start(WebQuestion question) {
  // The question is only read on this path; it is moved from on the way into the network.
  if (question.Url.starts_with(GameScheme))
    return std::make_unique<AnsweredTransfer>(AnswerFromContent(question));
  const std::string scheme = engine::SchemeOf(question.Url);
  if (scheme == "http" || scheme == "https")
    return std::make_unique<NetworkTransfer>(std::move(question));
  return std::make_unique<AnsweredTransfer>(WebAnswer{.Error = "No web address"});
}

}  // namespace core
