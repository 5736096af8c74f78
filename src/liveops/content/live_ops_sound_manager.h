#pragma once
#include <string>

#include "engine/base/event.h"

namespace liveops {

enum class AudioPlacement { None, ButtonClick, WinSound, TrophySound };

// Events say when they want to be heard; the game plays one of its sounds, by its id.
class LiveOpsSoundManager {
 public:
  engine::Event<const std::string&> SoundRequest;

  void RequestSound(AudioPlacement placement) {
    switch (placement) {
      case AudioPlacement::None:
        return;
      case AudioPlacement::ButtonClick:
        return SoundRequest.Raise("Button");
      case AudioPlacement::WinSound:
        return SoundRequest.Raise("EventReward");
      case AudioPlacement::TrophySound:
        return SoundRequest.Raise("EventTrophy");
    }
  }
};

}  // namespace liveops
