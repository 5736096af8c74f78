#pragma once

namespace core {
class ProjectContext;
}

namespace ui {

// The texts of the game in every language.
void InstallLanguages(core::ProjectContext& game);
// The fonts that they are written in; some are downloaded.
void InstallFonts(core::ProjectContext& game);

}  // namespace ui
