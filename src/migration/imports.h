#pragma once

namespace migration {

// What an import brings to the calendar and to the events: into their records, before they are
// made.
void ImportDays();
void ImportEvents();

}  // namespace migration
