#pragma once
#include <filesystem>

namespace online_content {

// Turns content/ into what a server sends: the answers as they are, a bundle for each picture of a
// cup in both its sizes, the events, what tournaments look like, and a pack of levels for each
// month. Throws when something can't be read or written.
void MakeAll(const std::filesystem::path& from, const std::filesystem::path& to);

// The part of it for the goals of the day: packs what lies in "balance", and the ids of the secret
// levels. The answers name them.
void MakeGoals(const std::filesystem::path& levels, const std::filesystem::path& to);

// The part for tournaments: the bundle with their screens, and a picture of each trophy.
void MakeTournaments(const std::filesystem::path& from, const std::filesystem::path& to);

}  // namespace online_content
