/*
 * Asks the content service for hosts, catalogue and date and downloads packs, in coroutines that
 * wait for the content source. What can't be read or used is told in events of type dc_content,
 * and the caller gets a failure, a shorter list or nothing. RequestContent takes its headers from
 * ContentHeaders and passes the entries through ValidateContent, while RequestServerTime relies on
 * VerifyServerTimeValid. The object and the settings and controllers it refers to have to outlive
 * its running requests.
 */
#include "daily_challenge/content/daily_challenge_backend_api.h"

#include <charconv>

#include "core/util/text_extensions.h"
#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "engine/device/device_profile.h"
#include "engine/device/system.h"

namespace daily_challenge {
namespace {

using core::WebRequestOptions;

// EnumName turns the names of both enums into header values, so renaming a member changes what is
// sent.
enum class Platform { android, ios };
enum class Status { published, na, draft, testing };

constexpr float RequestProgressTimeoutSeconds = 3;

using ContentResponse = std::optional<std::vector<std::optional<DailyChallengeContent>>>;

void Report(ErrorCode code, const std::string& context) {
  DailyChallengeAnalytics::DailyChallengeError(code, context, ErrorType::dc_content);
}
// What came can't be read.
void ReportUnread(ErrorCode code, const core::ContentAnswer& answer) {
  // The cast gives null both for no failure and for one of another type, such as a server's
  // refusal, so those send no event here.
  const auto* failure = dynamic_cast<const core::ExceptionFallbackData*>(answer.Failure.get());
  if (failure) Report(code, failure->TypeName() + "::" + answer.Response.GetText());
}

}  // namespace

// The hash is taken by value, as a coroutine may still run when the caller's string is gone. The
// same goes for the texts of the other requests.
engine::RoutineFor<DailyChallengeBackendApi::Hosts> DailyChallengeBackendApi::RequestCdn(
    std::string previousHash) const {
  WebRequestOptions options = core::Patience(_settings.RequestTimeoutConfigs);
  Hosts reply =
      co_await _source.Ask<core::HostsReply>("api/v1/coord", std::move(previousHash), options);
  ReportUnread(ErrorCode::CantParseCdn, reply);
  // An answer that can be read but names no hosts, such as {"content":{}}, fails with
  // WrongResponseData. A status like 500 is a ServerFallbackData too, but its code differs and no
  // event is sent.
  const auto* failure = dynamic_cast<const core::ServerFallbackData*>(reply.Failure.get());
  if (failure && failure->ServerCode == core::ContentSource::WrongResponseData)
    Report(ErrorCode::EmptyCdnList, reply.Response.GetText());
  co_return reply;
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
    headers.emplace_back("x-lumo-ab", core::Joined(_ab.ActualGroups(), ","));
  // Appended after the groups, so x-lumo-ab stands between x-lumo-ram and x-lumo-kaid; a test
  // looks for that order.
  headers.insert(headers.end(),
                 {
                     {"x-lumo-kaid", std::to_string(_settings.AppId)},
                     {"x-lumo-kuid", _app.Kuid()},
                     {"x-lumo-app-version", appVersion},
                     {"x-lumo-screen-resolution", engine::DeviceProfile::Current().Resolution()},
                 });
  return headers;
}

engine::RoutineFor<DailyChallengeBackendApi::Catalogue> DailyChallengeBackendApi::RequestContent(
    std::string configHash, std::string appVersion, std::string fromDate,
    std::string toDate) const {
  WebRequestOptions options{.TimeOut = _settings.RequestTimeoutContent,
                            .Headers = ContentHeaders(appVersion, fromDate, toDate),
                            .AbortOnIncorrectHeader = false};
  auto answer =
      co_await _source.Ask<ContentResponse>("api/v1/dc-content", std::move(configHash), options);
  // Judged by the web response alone, before the content is looked at. A download can thus be told
  // as a success and still be followed by CantParseContent.
  const std::string error = ErrorOf(answer.Response);
  DailyChallengeAnalytics::DailyChallengeDownloadCatalogFinished(fromDate, toDate, error.empty(),
                                                                 error);
  // For a JSON null the outer optional is set and the inner one is not. Making it a failure sends
  // the event below and keeps it from passing for an empty catalogue.
  if (answer.Content && !*answer.Content)
    answer.Failure = std::make_shared<core::ExceptionFallbackData>();
  ReportUnread(ErrorCode::CantParseContent, answer);

  Catalogue catalogue;
  // Takes over what replies have in common, such as the response and the failure. The list has
  // another type and is filled in below.
  static_cast<core::ContentAnswer&>(catalogue) = answer;
  // An unchanged catalogue, answered with 304, leaves here without a failure and with Content
  // unset, which is not the same as an empty list.
  if (!answer.Content || answer.Failure) co_return catalogue;
  catalogue.Content.emplace();
  // A null or faulty entry costs only its own month. If none passes, the list is empty but set.
  for (const auto& content : **answer.Content)
    if (content && ValidateContent(*content)) catalogue.Content->push_back(*content);
  co_return catalogue;
}

engine::RoutineFor<std::optional<ServerTime>> DailyChallengeBackendApi::RequestServerTime() const {
  WebRequestOptions options{.TimeOut = _settings.RequestServerTimeTimeout};
  const auto answer = co_await _source.Ask<ServerTime>("api/v1/current-date", "", options);
  const std::string text = answer.Response.GetText();
  // An empty answer is not reported, only text that can't be read. A month of 13 can be read, so
  // it sends no event either, but the check below still turns it into nothing.
  const auto* failure = dynamic_cast<const core::ExceptionFallbackData*>(answer.Failure.get());
  if (failure && !text.empty())
    Report(ErrorCode::CantParseServerTime, text + "::" + failure->TypeName());
  const bool isValid = answer.Content && VerifyServerTimeValid(*answer.Content);
  co_return isValid ? answer.Content : std::nullopt;
}

engine::RoutineFor<core::ContentReply<engine::Bytes>> DailyChallengeBackendApi::RequestResource(
    std::string url, std::function<void(float)> onProgress) const {
  WebRequestOptions options = core::Patience(_settings.RequestTimeoutContent);
  // These limits are about progress, so a large pack may take far longer than three seconds while
  // bytes keep coming.
  options.FirstByteDownloadedTimeOutSeconds = RequestProgressTimeoutSeconds;
  options.DownloadedBytesChangedTimeoutSeconds = RequestProgressTimeoutSeconds;
  options.OnProgress = std::move(onProgress);
  co_return co_await _source.AskPackage(std::move(url), options);
}

std::string DailyChallengeBackendApi::ErrorOf(const core::WebRequestResponse& response) {
  if (response.Success) return "";
  // Without a positive status the word is "timeout", whatever kept the answer from coming.
  return response.Code > 0 ? std::to_string(response.Code) : "timeout";
}

bool DailyChallengeBackendApi::ValidateContent(const DailyChallengeContent& content) const {
  // Below 0 for what is no plain number up to the largest one.
  const auto toNumber = [](std::string_view text, int largest) {
    // from_chars accepts neither a plus sign nor leading blanks and stops at the first foreign
    // character, so the end must be reached: "1x" gives -1. Empty text is an error, and "-5" stays
    // -5, which the checks refuse as well.
    int number = 0;
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    return read.ec == std::errc() && read.ptr == end && number <= largest ? number : -1;
  };
  const std::string& date = content.date;
  // Without an underscore the month takes the whole text and the year is empty; the first check
  // then refuses the date.
  const auto line = date.find('_');
  const std::string month = date.substr(0, line);
  const std::string year = line == date.npos ? "" : date.substr(line + 1);
  const int monthNumber = toNumber(month, 255), yearNumber = toNumber(year, 65535);
  // The order matters, as only the first failed check is told: "300_2026" fails as dateParts[0],
  // because it is over 255, while "13_2026" gets as far as month. Value is a reference, so the
  // strings must live until the loop is done.
  const struct {
    bool IsValid;
    const char* Name;
    const std::string& Value;
  } checks[] = {
      {line != date.npos && year.find('_') == year.npos, "date", date},
      {monthNumber >= 0, "dateParts[0]", month},
      {monthNumber >= 1 && monthNumber <= 12, "month", month},
      {yearNumber >= 0, "dateParts[1]", year},
      {yearNumber <= 9999, "year", year},
      {!content.award_asset_id.empty(), "award_asset_id", content.award_asset_id},
      {!_settings.Graphics2DStyle || !content.award_asset_id_2d.empty(), "award_asset_id_2d",
       content.award_asset_id_2d},
      {!content.award_hres_asset_id.empty(), "award_hres_asset_id", content.award_hres_asset_id},
      {!_settings.Graphics2DStyle || !content.award_hres_asset_id_2d.empty(),
       "award_hres_asset_id_2d", content.award_hres_asset_id_2d},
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
