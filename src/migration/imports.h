#pragma once

namespace migration {

// What an import brings to others than the history: into their records, before they are made. The
// difficulties are there by then.
void ImportDifficulties();
void ImportDays();
void ImportEvents();

}  // namespace migration
