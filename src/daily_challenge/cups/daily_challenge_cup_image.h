#pragma once
#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/image.h"

namespace daily_challenge {

// The cup of a month, as soon as its picture is there.
class DailyChallengeCupImage : public engine::Component {
 public:
  engine::Event<DailyChallengeToastType> ToastRequest;
  engine::Event<bool> CupImageStateChanged;  // whether it is there

  void LoadCupSprite(const engine::DateTime& month, bool isLevelCompleted);
  void ClearCupSprite();
  void SetColor(const engine::Color& color) { _image->SetColor(color); }
  void SetCupObjectActive(bool isActive) { _image->Owner().SetActive(isActive); }

 private:
  engine::Ref<engine::Image> _image;
  engine::DateTime _month;

 public:
  using Described = engine::Fields<&DailyChallengeCupImage::_image>;
};
inline const bool DailyChallengeCupImageKnown = engine::Know<DailyChallengeCupImage>();

}  // namespace daily_challenge
