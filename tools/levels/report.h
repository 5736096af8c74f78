#pragma once
#include <string>

#include "collection.h"

namespace levels {

// The README of the collection's folder: what the files hold and how the levels are spread.
std::string Report(const Examination& examination);

// All that is wrong with the folder: with its levels, and with a README that tells of others.
std::vector<std::string> FindFaults(const std::string& folder, int threads);

}  // namespace levels
