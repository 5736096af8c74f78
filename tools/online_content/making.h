#pragma once
#include <filesystem>

namespace online_content {

// Turns content/ into what a server sends: the answers as they are, a bundle for each picture of a
// cup in both its sizes, the events, and a pack of levels for each month. Throws when something
// can't be read or written.
void MakeAll(const std::filesystem::path& from, const std::filesystem::path& to);

}  // namespace online_content
