/*
 * Asks the server for hosts, balance, packages and single resources, each in a coroutine that sets
 * its options and awaits the answer of _source. Balance and packages also say who asks, through
 * the headers from Options. GetErrorString puts a failed answer into a short word.
 */
#include "todays_goals/content/todays_goals_backend_api.h"

#include "core/util/text_extensions.h"
#include "engine/device/device_profile.h"
#include "engine/device/system.h"

namespace todays_goals {

using core::WebRequestOptions;

engine::RoutineFor<TodaysGoalsBackendApi::Hosts> TodaysGoalsBackendApi::RequestCdn() const {
  WebRequestOptions options = core::Patience(_settings.RequestTimeoutContent);
  // Only the time limit differs from that of content requests; the other options stay as Patience
  // set them.
  options.TimeOut = _settings.RequestTimeoutCdn;
  co_return co_await _source.Ask<core::HostsReply>("api/v1/coord", "", options);
}

// Who asks.
WebRequestOptions TodaysGoalsBackendApi::Options() const {
  WebRequestOptions options{
      .TimeOut = _settings.RequestTimeoutBalance,
      .Headers = {{"x-lumo-kaid", std::to_string(_settings.AppId)},
                  {"x-lumo-kuid", _app.Kuid()},
                  {"x-lumo-ram", std::to_string(engine::system_info::TotalMemoryMegabytes())},
                  {"x-lumo-platform", "android"},
                  {"x-lumo-app-version", engine::system_info::AppVersion()},
                  {"x-lumo-module-version", "1.2.8"},
                  {"x-lumo-screen-resolution", engine::DeviceProfile::Current().Resolution()},
                  {"x-lumo-status", "published"}},
      .AbortOnIncorrectHeader = false};
  if (_ab.IsAllTestsStarted())  // before, nobody knows the player's groups
    options.Headers.emplace_back("x-lumo-ab", core::Joined(_ab.ActualGroups(), ","));
  return options;
}

// The hash is taken by value, as a coroutine may go on after its caller's argument is gone.
engine::RoutineFor<TodaysGoalsBackendApi::Balance> TodaysGoalsBackendApi::RequestBalance(
    std::string savedHash) const {
  WebRequestOptions options = Options();
  co_return co_await _source.Ask<TodaysGoalsBackendBalanceModel>("api/v1/tdg-balance",
                                                                 std::move(savedHash), options);
}

engine::RoutineFor<TodaysGoalsBackendApi::Packages> TodaysGoalsBackendApi::RequestPackages(
    int offset, std::string savedHash) const {
  // The time limit stays that of the balance, which Options sets.
  WebRequestOptions options = Options();
  options.Headers.emplace_back("x-lumo-offset", std::to_string(offset));
  options.Headers.emplace_back("x-lumo-limit", "2");
  co_return co_await _source.Ask<TodaysGoalsBackendContentModel>("api/v1/tdg-content",
                                                                 std::move(savedHash), options);
}

engine::RoutineFor<core::ContentReply<engine::Bytes>> TodaysGoalsBackendApi::RequestResource(
    std::string url) const {
  WebRequestOptions options = core::Patience(_settings.RequestTimeoutContent);
  co_return co_await _source.AskPackage(std::move(url), options);
}

// A timeout goes before any code the answer may carry. Code 404 gives "404", and zero or less
// gives "no_internet". A code of 200 would give "200", so ask only about answers known to have
// failed.
std::string TodaysGoalsBackendApi::GetErrorString(const core::ContentAnswer& answer) {
  if (answer.Response.ClientTimedOut || answer.Response.ServerTimedOut) return "timeout";
  return answer.Response.Code > 0 ? std::to_string(answer.Response.Code) : "no_internet";
}

}  // namespace todays_goals
