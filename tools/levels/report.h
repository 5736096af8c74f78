#pragma once
#include <string>

#include "collection.h"

namespace levels {

// The README of the collection's folder: what the files hold and how the levels are spread.
std::string Report(const Examination& examination);

}  // namespace levels
