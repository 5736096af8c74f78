/*
 * Hands the sound settings to the PlaybackController and mutes or unmutes sounds and music
 * together, as the player's Sound setting says.
 */
#include "ui/sound/install.h"

#include "core/container/project_context.h"
#include "engine/scene/settings.h"
#include "puzzle/progress/global_settings.h"
#include "ui/sound/playback_controller.h"

namespace ui {
namespace {

void UpdateSoundState() {
  // Muting and unmuting must name the same reason.
  const std::string reason = "Sudoku.DI.SudokuProjectContext";
  PlaybackController& sounds = PlaybackController::Get();
  if (core::Service<puzzle::GlobalSettings>().GetValue(puzzle::SettingsItemType::Sound)) {
    sounds.RemoveSoundMuteReason(reason);
    sounds.RemoveMusicMuteReason(reason);
  } else {
    sounds.AddSoundMuteReason(reason);
    sounds.AddMusicMuteReason(reason);
  }
}

}  // namespace

void InstallSounds(core::ProjectContext& game) {
  // Without readable settings nothing is added, but the muting below is still set up.
  if (auto sounds = engine::LoadSettings<SoundEngineSettings>("settings/sounds.json"))
    PlaybackController::Get().AddSettings(
        std::make_shared<SoundEngineSettings>(std::move(*sounds)));
  core::Service<puzzle::GlobalSettings>().Changed.Add(&game, [](puzzle::SettingsItemType item) {
    if (item == puzzle::SettingsItemType::Sound) UpdateSoundState();
  });
  // Changed only reports later changes, so the stored value is applied once here.
  UpdateSoundState();
}

}  // namespace ui
