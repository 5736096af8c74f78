#pragma once
#include "migration/ios/db_data_provider_old_ios.h"
#include "migration/old_edition.h"

namespace migration {

// The player's switches and his theme, as they were in the earlier iOS edition. What it does not
// tell stays as it is.
void MigrateSettings(const SettingsDTO& old, const OldEdition::Services& services);

// Which tutorials he knows, and that he may have written to the support.
void MigrateTutorials(const SettingsDTO& old);

}  // namespace migration
