#pragma once
#include <memory>

#include "stats/trends/trend_provider.h"

namespace stats {

// The rules of all trends, in no order.
using TrendProviders = std::map<TrendType, std::unique_ptr<TrendProvider>>;
TrendProviders MakeTrendProviders(const TrendProvider::Services& services);

}  // namespace stats
