#pragma once
#include "stats/trends/trend_provider.h"

namespace stats {

// Have always the same to say of a win, for trying out what shows it.
class TrendProviderMock1 : public TrendProvider {
 public:
  explicit TrendProviderMock1(const Services& services)
      : TrendProvider(services,
                      {TrendType::Mock1, "trends_mock1", "trends_mock1", "trends_mock1"}) {}

 private:
  void OnAsked(const TrendRawData&) override { Say("Mock 1 trend description!", 0); }
};

class TrendProviderMock2 : public TrendProvider {
 public:
  explicit TrendProviderMock2(const Services& services)
      : TrendProvider(services,
                      {TrendType::Mock2, "trends_mock2", "trends_mock2", "trends_mock2"}) {}

 private:
  void OnAsked(const TrendRawData&) override { Say("You have mock trend!", 0); }
};

}  // namespace stats
