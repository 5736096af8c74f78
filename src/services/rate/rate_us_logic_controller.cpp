/*
 * Keeps the count of wins, the lost games of the latest levels, and the place in the schedule in
 * the data provider, and decides from them whether the question may be put now. NeedShowRateUs
 * changes nothing and can be called at will; RegisterEvent makes the changes. Both read the
 * configuration anew each time, so a change of it takes effect at once.
 */
#include "services/rate/rate_us_logic_controller.h"

#include <algorithm>
#include <numeric>

#include "engine/base/clock.h"

namespace services {
namespace {

struct FailedCounter {
  std::vector<int> Array;
  using Described = engine::Fields<&FailedCounter::Array>;
};

constexpr const char* ShowingCountKey = "rate_showing_count";  // one more than the wins
constexpr const char* ImpressionIndexKey = "rate_actual_impression_index";
constexpr const char* LastShowKey = "rate_last_show_Index";
constexpr const char* FailuresKey = "rate_actual_level_fail_array";
constexpr const char* RateTimeKey = "rate_time";
constexpr const char* AlreadyRatedKey = "rate_already_rated";

}  // namespace

int RateUsLogicController::SuccessCounter() const {
  return _dataProvider.GetValue(ShowingCountKey, 1) - 1;
}
bool RateUsLogicController::AlreadyRated() const {
  return _dataProvider.GetValue(AlreadyRatedKey, 0) == 1;
}
void RateUsLogicController::SetAlreadyRated() { _dataProvider.SetValue(AlreadyRatedKey, 1); }

std::vector<int> RateUsLogicController::Failures(const RateUsConfig& config) const {
  std::vector<int> failures = _dataProvider.GetValue<FailedCounter>(FailuresKey).Array;
  // The stored list may come from another configuration: it is cut or filled up with zeros. With 3
  // levels counted it has five entries: the current level, the one won last, and three before.
  failures.resize(config.PrevLevelCounted + 2);
  return failures;
}

double RateUsLogicController::SecondsFromLastRate() const {
  const auto time = engine::DateTime::ParseBinary(_dataProvider.GetValue<std::string>(RateTimeKey));
  // A time ahead of the clock counts as just now, so setting the clock back does not get round the
  // waiting days.
  return time ? std::max(0.0, engine::Clock::Get().UtcNow().SecondsSince(time->ToUtc())) : -1;
}

void RateUsLogicController::SaveRateTime() {
  _dataProvider.SetValue(RateTimeKey, engine::Clock::Get().Now().ToBinaryText());
}

bool RateUsLogicController::IsDue(const RateUsConfig& config) const {
  const std::size_t index = _dataProvider.GetValue(ImpressionIndexKey, 0);
  // At least, not exactly: if something speaks against the question at the third win, it can still
  // come at the fourth.
  if (index < config.Impressions.size()) return SuccessCounter() >= config.Impressions[index];
  // Once the list is used up, the wins since the last question count: after one at 25, an interval
  // of 25 makes the next due at 50.
  return SuccessCounter() - _dataProvider.GetValue(LastShowKey, 0) >= config.Interval;
}

RateUsResponse RateUsLogicController::NeedShowRateUs() const {
  RateUsResponse response{.Config = RateUsConfig::Read(_configController)};
  const RateUsConfig& config = response.Config;
  if (!config.IsEnabled || AlreadyRated()) return response;

  const auto object = [&](RateFailedReason reason, bool isSo) {
    if (isSo) response.FailedReasons.push_back(reason);
  };
  // The limit itself is no longer recent: with 7 days, 604799 seconds are and 604800 are not. A
  // negative time means never.
  const auto isRecent = [](double seconds, int days) {
    return seconds >= 0 && seconds < days * 86'400.0;
  };
  const std::vector<int> failures = Failures(config);
  // Leaves out the current level and the one won last, which has its own limit.
  const int before = std::accumulate(failures.begin() + 2, failures.end(), 0);
  using enum RateFailedReason;
  object(level_failed, config.ActualLevelError >= 0 && failures[1] > config.ActualLevelError);
  object(previous_level_failed, config.PrevLevelError >= 0 && before > config.PrevLevelError);
  object(days_after_rate, isRecent(SecondsFromLastRate(), config.DaysAfterRate));
  object(crash, isRecent(_utils.SecondsFromLastCrash(), config.DaysAfterCrash));
  object(anr, isRecent(_utils.SecondsFromLastAnr(), config.DaysAfterAnr));
  // Being too early is not among the reasons, so callers see it as a refusal with an empty list.
  response.Result = response.FailedReasons.empty() && IsDue(config);
  return response;
}

void RateUsLogicController::RegisterEvent(RateEventType type) {
  const RateUsConfig config = RateUsConfig::Read(_configController);
  FailedCounter failures{Failures(config)};
  switch (type) {
    case RateEventType::Success:
      // What is stored is one more than the wins: from 0 wins, stored as 1, it goes to 2, which
      // reads back as 1.
      _dataProvider.SetValue(ShowingCountKey, SuccessCounter() + 2);
      // A new level begins at the front and the oldest drops out: 3,0,1,0,0 becomes 0,3,0,1,0.
      failures.Array.insert(failures.Array.begin(), 0);
      failures.Array.pop_back();
      return _dataProvider.SetValue(FailuresKey, failures);
    case RateEventType::Failure:
      ++failures.Array[0];
      return _dataProvider.SetValue(FailuresKey, failures);
    case RateEventType::ShowingRateUs: {
      // A question outside the schedule must not use up an entry of it, nor store a time.
      if (!IsDue(config)) return;
      const int index = _dataProvider.GetValue(ImpressionIndexKey, 0);
      if (index < std::ssize(config.Impressions))
        _dataProvider.SetValue(ImpressionIndexKey, index + 1);
      // Written while the list is still in use too, so that the interval has a win to count from
      // when the list ends.
      _dataProvider.SetValue(LastShowKey, SuccessCounter());
      return SaveRateTime();
    }
    case RateEventType::ShowingRateUsWithoutModule:
      return SaveRateTime();
  }
}

}  // namespace services
