#pragma once
#include <vector>

#include "engine/base/date_time.h"

namespace puzzle {
class DbProvider;
}

namespace daily_challenge {

// The days whose levels were won, by the history of all games.
std::vector<engine::DateTime> WonDays(puzzle::DbProvider& db);

}  // namespace daily_challenge
