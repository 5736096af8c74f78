#include "core/web/web_transfer.h"

#include <algorithm>
#include <sstream>

#include "core/util/text_extensions.h"
#include "engine/device/folders.h"

namespace core {
namespace {

constexpr std::string_view GameScheme = "game://";

class NetworkTransfer : public WebTransfer {
 public:
  explicit NetworkTransfer(WebQuestion question)
      : _request(question.Type, std::move(question.Url)) {
    for (auto& [name, value] : question.Headers) _request.SetHeader(name, std::move(value));
    if (question.Data) _request.SetBody(std::move(*question.Data));
    _request.SetTimeout(question.TimeOut);
    _request.Send();
  }

  bool IsDone() const override { return _request.IsDone(); }
  float DownloadProgress() const override { return _request.DownloadProgress(); }
  float UploadProgress() const override { return _request.UploadProgress(); }
  std::uint64_t DownloadedBytes() const override { return _request.DownloadedBytes(); }
  WebAnswer TakeAnswer() override {
    WebAnswer answer{_request.Status(), {}, _request.Body(), ""};
    for (const auto& [name, value] : _request.Headers()) answer.Headers[name] = value;
    if (_request.HasError()) answer.Error = _request.Error();
    return answer;
  }

 private:
  engine::HttpRequest _request;
};

class FileTransfer : public WebTransfer {
 public:
  explicit FileTransfer(const WebQuestion& question) : _answer(Answer(question)) {
    if (question.Type == engine::HttpMethod::Head) _answer.Body.clear();
  }

  bool IsDone() const override { return true; }
  float DownloadProgress() const override { return 1; }
  float UploadProgress() const override { return 1; }
  std::uint64_t DownloadedBytes() const override { return _answer.Body.size(); }
  WebAnswer TakeAnswer() override { return std::move(_answer); }

 private:
  static WebAnswer Answer(const WebQuestion& question) {
    const auto header = [&](std::string_view name) {
      const auto found =
          std::ranges::find(question.Headers, name, [](const auto& h) { return h.first; });
      return found != question.Headers.end() ? found->second : "";
    };
    std::string path =
        question.Url.substr(GameScheme.size(), question.Url.find('?') - GameScheme.size());
    if (const std::string id = header("x-lumo-resource-id"); !id.empty()) path += "/" + id;
    const bool leadsAway = path.starts_with('/') || path.find("..") != path.npos;
    const auto file = engine::Folders::Get().Content / "online" / path;
    auto body = leadsAway ? std::nullopt : engine::ReadBytes(file);
    if (!body) return {404, {}, {}, "HTTP/1.1 404 Not Found"};

    WebAnswer answer{200, ReadHeaders(file.string() + ".headers"), std::move(*body), ""};
    const std::string known = header("If-None-Match");
    const auto tag = std::ranges::find_if(answer.Headers, [](const auto& header) {
      return header.first.ends_with("tag") || header.first.ends_with("Tag");
    });
    if (!known.empty() && tag != answer.Headers.end() && known == tag->second) {
      answer.Status = 304;
      answer.Body.clear();
    }
    return answer;
  }

  // "ETag: 17", a line each.
  static WebHeaders ReadHeaders(const std::filesystem::path& file) {
    WebHeaders headers;
    std::istringstream lines(engine::ReadText(file).value_or(""));
    for (std::string line; std::getline(lines, line);)
      if (const auto colon = line.find(':'); colon != line.npos)
        headers[line.substr(0, colon)] = WithoutBlanks(std::string_view(line).substr(colon + 1));
    return headers;
  }

  WebAnswer _answer;
};

}  // namespace

bool NoCaseLess::operator()(std::string_view a, std::string_view b) const {
  return ToLower(a) < ToLower(b);
}

std::unique_ptr<WebTransfer> WebTransfer::Start(WebQuestion question) {
  if (question.Url.starts_with(GameScheme)) return std::make_unique<FileTransfer>(question);
  return std::make_unique<NetworkTransfer>(std::move(question));
}

}  // namespace core
