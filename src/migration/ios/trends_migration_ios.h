#pragma once
#include "core/storage/data_provider.h"
#include "migration/ios/db_data_provider_old_ios.h"

namespace migration {

// What the win screen's trends remember of the earlier iOS edition, for a new player: records, the
// days in a row, and what was said last. All else they count in the games that come over.
void MigrateTrends(const SettingsDTO& old, core::IDataProvider& data);

}  // namespace migration
