#include "daily_challenge/content/daily_challenge_backend_api.h"

#include <charconv>

#include "core/storage/storage_errors.h"
#include "core/util/text_extensions.h"
#include "daily_challenge/progress/daily_challenge_utils.h"
#include "engine/device/device_profile.h"
#include "engine/device/system.h"

namespace daily_challenge {
namespace {

using core::WebRequestResponse;
using engine::DateTime;

enum class Platform { android, ios };
enum class Status { published, na, draft, testing };
enum ResponseCode { NotModified = 304, WrongResponseData = 1001 };

constexpr float RequestProgressTimeoutSeconds = 3;

struct CdnResponseUrls {
  std::optional<std::vector<std::string>> cdn;
  using Described = engine::Fields<&CdnResponseUrls::cdn>;
};
struct CdnResponse {
  std::optional<CdnResponseUrls> content;
  std::vector<std::string> errors;
  using Described = engine::Fields<&CdnResponse::content, &CdnResponse::errors>;
};
using ContentResponse = std::optional<std::vector<std::optional<DailyChallengeContent>>>;

core::WebRequestOptions Options(int timeOut, core::WebHeaderList headers = {}) {
  return {.TimeOut = timeOut, .Headers = std::move(headers), .AbortOnIncorrectHeader = false};
}

std::pair<std::string, std::string> KeepAlive(int seconds) {
  return {"keep-alive", "timeout=" + std::to_string(seconds) + ", max=1000"};
}

void AddHash(core::WebHeaderList& headers, const std::string& hash) {
  if (!hash.empty()) headers.emplace_back("If-None-Match", hash);
}

std::string Joined(const std::vector<std::string>& texts, const char* between) {
  std::string joined;
  for (const std::string& text : texts) joined += (joined.empty() ? "" : between) + text;
  return joined;
}

std::shared_ptr<core::ServerFallbackData> ServerFailure(const WebRequestResponse& response,
                                                        const DateTime& sentAt) {
  auto failure = std::make_shared<core::ServerFallbackData>();
  if (response.WebRequest) failure->Url = response.WebRequest->Url;
  failure->ServerCode = static_cast<int>(response.Code);
  failure->Message = response.Error;
  failure->Time1s = DailyChallengeTimeManager::GetTime1s(sentAt);
  return failure;
}

// What a reply holds. Otherwise nothing, the exception, and the name of its type.
template <class Reply>
std::optional<Reply> Read(const core::IJsonProvider& json, const WebRequestResponse& response,
                          std::exception_ptr& failure, std::string& failureName) {
  try {
    return json.FromJson<Reply>(response.GetText());
  } catch (const std::exception& exception) {
    failure = std::current_exception();
    failureName = engine::ShortName(typeid(exception));
    return std::nullopt;
  }
}

void Report(ErrorCode code, const std::string& context) {
  DailyChallengeAnalytics::DailyChallengeError(code, context, ErrorType::dc_content);
}

}  // namespace

void DailyChallengeBackendApi::RequestCdn(const std::string& url, const std::string& previousHash,
                                          core::FallbackDelegate onError,
                                          DailyChallengeCdnRequestResult onComplete) {
  const int timeOut = _settings.RequestTimeoutConfigs;
  core::WebHeaderList headers;
  AddHash(headers, previousHash);
  headers.push_back(KeepAlive(timeOut));
  _web.Get(
      Join(url, "api/v1/coord"), Options(timeOut, std::move(headers)),
      [=, this, sentAt = DailyChallengeTimeManager::Now()](const WebRequestResponse& response) {
        if (response.Code == NotModified) return onComplete(std::nullopt, previousHash);
        if (!response.Success) return onError(ServerFailure(response, sentAt));
        std::exception_ptr failure;
        std::string name;
        const auto reply = Read<CdnResponse>(_json, response, failure, name);
        if (!reply) {
          Report(ErrorCode::CantParseCdn, name + "::" + response.GetText());
          return onError(std::make_shared<core::ExceptionFallbackData>(failure));
        }
        if (reply->content && reply->content->cdn)
          return onComplete(reply->content->cdn, response.GetHeader("x-lumo-etag"));
        Report(ErrorCode::EmptyCdnList, response.GetText());
        auto wrong = std::make_shared<core::ServerFallbackData>();
        wrong->ServerCode = WrongResponseData;
        wrong->Message = reply->errors.empty() ? "result is null" : Joined(reply->errors, "\n");
        wrong->Time1s = DailyChallengeTimeManager::GetTime1s(sentAt);
        onError(wrong);
      });
}

core::WebHeaderList DailyChallengeBackendApi::ContentHeaders(const std::string& appVersion,
                                                             const std::string& fromDate,
                                                             const std::string& toDate) const {
  core::WebHeaderList headers{
      {"x-lumo-from", fromDate},
      {"x-lumo-to", toDate},
      {"x-lumo-status", engine::EnumName(Status::published)},
      {"x-lumo-platform", engine::EnumName(Platform::android)},
      {"x-lumo-ram", std::to_string(engine::system_info::TotalMemoryMegabytes())},
  };
  if (_ab.IsAllTestsStarted())  // before, nobody knows the player's groups
    headers.emplace_back("x-lumo-ab", Joined(_ab.ActualGroups(), ","));
  const engine::DeviceProfile& screen = engine::DeviceProfile::Current();
  headers.insert(headers.end(),
                 {
                     {"x-lumo-kaid", std::to_string(_settings.AppId)},
                     {"x-lumo-kuid", _app.Kuid()},
                     {"x-lumo-app-version", appVersion},
                     {"x-lumo-screen-resolution",
                      std::to_string(screen.Width) + "x" + std::to_string(screen.Height)},
                 });
  return headers;
}

void DailyChallengeBackendApi::RequestContent(const std::string& url, const std::string& configHash,
                                              const std::string& appVersion,
                                              const std::string& fromDate,
                                              const std::string& toDate,
                                              core::FallbackDelegate onError,
                                              DailyChallengeConfigRequestResult onComplete) {
  core::WebHeaderList headers = ContentHeaders(appVersion, fromDate, toDate);
  AddHash(headers, configHash);
  _web.Get(
      Join(url, "api/v1/dc-content"), Options(_settings.RequestTimeoutContent, std::move(headers)),
      [=, this, sentAt = DailyChallengeTimeManager::Now()](const WebRequestResponse& response) {
        const std::string error = response.Code > 0 ? std::to_string(response.Code) : "timeout";
        DailyChallengeAnalytics::DailyChallengeDownloadCatalogFinished(
            fromDate, toDate, response.Success, response.Success ? "" : error);
        if (response.Code == NotModified) return onComplete(std::nullopt, configHash);
        if (!response.Success) return onError(ServerFailure(response, sentAt));
        std::exception_ptr failure;
        std::string name;
        const auto reply = Read<ContentResponse>(_json, response, failure, name);
        if (!reply || !*reply) {
          Report(ErrorCode::CantParseContent, name + "::" + response.GetText());
          return onError(std::make_shared<core::ExceptionFallbackData>(failure));
        }
        std::vector<DailyChallengeContent> valid;
        for (const auto& content : **reply)
          if (content && ValidateContent(*content)) valid.push_back(*content);
        onComplete(std::move(valid), response.GetHeader("x-lumo-etag"));
      });
}

void DailyChallengeBackendApi::RequestServerTime(
    const std::string& url, std::function<void(std::optional<ServerTime>)> onComplete) {
  _web.Get(Join(url, "api/v1/current-date"), Options(_settings.RequestServerTimeTimeout),
           [this, onComplete = std::move(onComplete)](const WebRequestResponse& response) {
             if (!response.Success || response.GetText().empty()) return onComplete(std::nullopt);
             std::exception_ptr failure;
             std::string name;
             const auto time = Read<ServerTime>(_json, response, failure, name);
             if (!time) Report(ErrorCode::CantParseServerTime, response.GetText() + "::" + name);
             onComplete(time && VerifyServerTimeValid(*time) ? time : std::nullopt);
           });
}

std::shared_ptr<ResourceRequest> DailyChallengeBackendApi::RequestResource(const std::string& url) {
  const int timeOut = _settings.RequestTimeoutContent;
  core::WebRequestOptions options = Options(timeOut, {KeepAlive(timeOut)});
  options.LargestBody = core::LargestPackage;
  options.FirstByteDownloadedTimeOutSeconds = RequestProgressTimeoutSeconds;
  options.DownloadedBytesChangedTimeoutSeconds = RequestProgressTimeoutSeconds;
  const auto request = std::make_shared<ResourceRequest>();
  request->Request =
      _web.Get(url, std::move(options),
               [request](const WebRequestResponse& response) { request->Response = response; });
  return request;
}

void DailyChallengeBackendApi::RequestFileSize(const std::string& url,
                                               core::FallbackDelegate onError,
                                               std::function<void(std::int64_t)> onComplete) {
  _web.Request(engine::HttpMethod::Head, url, Options(0),
               [=, sentAt = DailyChallengeTimeManager::Now()](const WebRequestResponse& response) {
                 if (!response.Success) return onError(ServerFailure(response, sentAt));
                 std::string length = response.GetHeader("Content-Length");
                 if (length.starts_with("0,") || length.starts_with("0.")) length.erase(0, 2);
                 onComplete(core::ParseInteger(length).value_or(0));
               });
}

bool DailyChallengeBackendApi::ValidateContent(const DailyChallengeContent& content) const {
  const auto isNumber = [](std::string_view text, auto limit) {
    decltype(limit) number = 0;
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    return read.ec == std::errc() && read.ptr == end;
  };
  const std::string& date = content.date;
  const auto line = date.find('_');
  const std::string month = date.substr(0, line);
  const std::string year = line == date.npos ? "" : date.substr(line + 1);
  const auto toNumber = [](const std::string& text) {
    return core::ParseInteger(text).value_or(0);
  };
  const struct {
    bool IsValid;
    const char* Name;
    const std::string& Value;
  } checks[] = {
      {line != date.npos && year.find('_') == year.npos, "date", date},
      {isNumber(month, std::uint8_t()), "dateParts[0]", month},
      {toNumber(month) >= 1 && toNumber(month) <= 12, "month", month},
      {isNumber(year, std::uint16_t()), "dateParts[1]", year},
      {toNumber(year) <= 9999, "year", year},
      {!content.award_asset_id.empty(), "award_asset_id", content.award_asset_id},
      {!_isGraphics2DStyle || !content.award_asset_id_2d.empty(), "award_asset_id_2d",
       content.award_asset_id_2d},
      {!content.award_hres_asset_id.empty(), "award_hres_asset_id", content.award_hres_asset_id},
      {!_isGraphics2DStyle || !content.award_hres_asset_id_2d.empty(), "award_hres_asset_id_2d",
       content.award_hres_asset_id_2d},
      {!content.updated_at.empty(), "updated_at", content.updated_at},
      {_settings.UseLocalQpk || !content.dc_path.empty(), "dc_path", content.dc_path},
  };
  for (const auto& check : checks) {
    if (check.IsValid) continue;
    Report(ErrorCode::ContentIsNotValid, std::string(check.Name) + "=" + check.Value);
    return false;
  }
  return true;
}

}  // namespace daily_challenge
