#pragma once
#include <filesystem>

#include "core/web/web_transfer.h"

namespace core {

// Answers a question from a folder of files, as a server would. It serves the game's own content,
// and whoever hosts the same files: docs/content.md says what lies there. `home` is the address
// that leads to the folder, "game://" or "http://127.0.0.1:8080/"; the question's address begins
// with it.
//
// An answer that depends on the day is made for the day on which it is asked for.
WebAnswer AnswerFrom(const std::filesystem::path& folder, const std::string& home,
                     const WebQuestion& question);

}  // namespace core
