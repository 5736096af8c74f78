#pragma once
#include <string>
#include <vector>

#include "engine/base/type_info.h"

namespace ui {

enum class AudioCategory : std::uint8_t { Sound, Music };

// A recording, and how it is played.
struct AudioClipModel {
  std::string AudioClip;  // "sounds/digit"
  float MinPitch = 1;     // every play takes a pitch between these two
  float MaxPitch = 1;
  float VolumeFactor = 1;

  float GetRandomPitchBetweenMinAndMax() const;
  using Described = engine::Fields<&AudioClipModel::AudioClip, &AudioClipModel::MinPitch,
                                   &AudioClipModel::MaxPitch, &AudioClipModel::VolumeFactor>;
};

// A sound effect: one of its clips is heard, at random.
struct SoundModel {
  std::string Id;
  float MaxCountSameTime = 0;  // so many copies at once; 0: any number
  std::vector<AudioClipModel> AudioClipModels;
  using Described = engine::Fields<&SoundModel::Id, &SoundModel::MaxCountSameTime,
                                   &SoundModel::AudioClipModels>;
};

struct MusicPlaylist {
  std::string Id;
  bool ShuffleClips = false;
  bool SavePositionBetweenReloads = false;  // carried along; nothing reads it
  std::vector<AudioClipModel> AudioClipModels;
  using Described = engine::Fields<&MusicPlaylist::Id, &MusicPlaylist::ShuffleClips,
                                   &MusicPlaylist::SavePositionBetweenReloads,
                                   &MusicPlaylist::AudioClipModels>;
};

// Where sounds are defined. Of two with the same id the one of the higher priority is heard.
struct SoundEngineSettings {
  std::vector<SoundModel> SoundsModels;
  std::vector<MusicPlaylist> Playlists;
  std::uint8_t Priority = 127;
  using Described = engine::Fields<&SoundEngineSettings::SoundsModels,
                                   &SoundEngineSettings::Playlists, &SoundEngineSettings::Priority>;
};

// The sounds of the game; a sound's id is its name here.
enum class SoundType {
  Button,
  EditNote,
  EditValue,
  Erase,
  Error,
  Hint,
  MagicWind,
  PencilOn,
  PencilOff,
  Undo,
  Win,
  DailyChallengeClick,
  DailyChallengeStarFly,        // the solved day comes into the calendar
  DailyChallengeCalendarMonth,  // its month is full
  DailyChallengeCupScreen,
  EventReward,
  EventTrophy,       // its postcard is complete
  DiffProgressStar,  // of the stars: DiffProgressStar_1, DiffProgressStar_2 ...
};

// Uniformly from 0 up to, not including, a count.
std::size_t RandomIndex(std::size_t count);

}  // namespace ui
