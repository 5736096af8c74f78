#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/fields.h"

namespace liveops {

enum class AudioPlacement { None, ButtonClick, WinSound, TrophySound };
enum class AudioType { None, Ui, Gfx };

// What is heard where: one of the game's sounds, by its id.
struct AudioData {
  AudioPlacement Placement = AudioPlacement::None;
  liveops::AudioType AudioType = liveops::AudioType::None;
  std::string Clip;

  using Described = engine::Fields<&AudioData::Placement, &AudioData::AudioType, &AudioData::Clip>;
};
using LiveOpsSoundSettings = std::vector<AudioData>;

// Events say when they want to be heard; the game plays it.
class LiveOpsSoundManager {
 public:
  explicit LiveOpsSoundManager(const LiveOpsSoundSettings& settings) : _settings(settings) {}

  engine::Event<AudioType, const std::string&, bool> SoundRequest;  // the clip; on or off

  void RequestSound(AudioPlacement placement, bool isOn = true) {
    const auto sound = std::ranges::find(_settings, placement, &AudioData::Placement);
    if (sound != _settings.end()) SoundRequest.Raise(sound->AudioType, sound->Clip, isOn);
  }

 private:
  const LiveOpsSoundSettings _settings;
};

}  // namespace liveops
