#pragma once

namespace menus {

// How far back the statistics that a player looks at begin.
enum class StatisticsPeriod { Today, ThisWeek, ThisMonth, ThisYear, AllTime };

}  // namespace menus
