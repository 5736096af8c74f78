#pragma once
#include "puzzle/save/db_connection.h"

namespace puzzle {

// Copies whatever can still be read out of a damaged database into a new one that has its tables.
void CopyReadableRows(const std::filesystem::path& damaged, DbConnection& fresh);

}  // namespace puzzle
