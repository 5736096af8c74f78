#pragma once
#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "engine/scene/template_component.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/image.h"
#include "ui/controls/stars_progress_bar.h"

namespace daily_challenge {

// The cup of a month. Until its picture is there a pale one fills up in its place; when it can't be
// had, that has a mark. It is asked for again whenever that may help.
class DailyChallengeCupImage : public engine::Component {
 public:
  engine::Event<DailyChallengeToastType> ToastRequest;  // the player should hear why there is none

  // With a level that was completed just now the cup keeps the stars it had before, until that is
  // taken back.
  void LoadCupSprite(const engine::DateTime& month, bool isLevelCompleted);
  void UpdateIsLevelCompletedState(bool isLevelCompleted);
  void ClearCupSprite();
  // A cup that is still to be won is pale, with open stitches: 0. It gains its colour up to 1.
  void SetColor(float part);

  ui::StarsProgressBar& CupProgressBar() { return *_cupProgressBar; }

  void OnCreate() override;
  void OnEnable() override { FollowNetwork(); }
  void OnDisable() override { FollowNetwork(); }

 private:
  void Load();
  void ShowCup(const engine::Sprite& sprite);
  void Sharpen(const engine::Sprite& sprite);
  void FadeFromPlaceholder();

  void FollowNetwork();
  void OnNetworkChanged(bool);
  bool IsAwaited() const { return _month.Ticks && !_image->IsEnabled(); }
  void ShowPlaceholder();
  void ShowMissing(DailyChallengeToastType why);
  void StopPlaceholder();

  void ShowStars() const;

  bool _useHighres = false;  // where it is larger than in the calendar
  engine::Ref<engine::Image> _image;
  engine::Ref<engine::CanvasGroup> _color;
  engine::Ref<engine::Image> _openCup;
  engine::Ref<engine::CanvasGroup> _cupPlaceholder;
  engine::Ref<engine::Image> _cupPlaceholderLoader;
  engine::Ref<engine::Image> _offlineIcon;
  engine::Ref<ui::StarsProgressBar> _cupProgressBar;

  engine::DateTime _month;  // none: the start of time
  bool _isLevelCompleted = false;
  int _request = 0;     // the latest: what comes for another one is late
  engine::Tween _wait;  // for the picture
  engine::Tween _fade;

 public:
  using Described = engine::Fields<
      &DailyChallengeCupImage::_useHighres, &DailyChallengeCupImage::_image,
      &DailyChallengeCupImage::_color, &DailyChallengeCupImage::_openCup,
      &DailyChallengeCupImage::_cupPlaceholder, &DailyChallengeCupImage::_cupPlaceholderLoader,
      &DailyChallengeCupImage::_offlineIcon, &DailyChallengeCupImage::_cupProgressBar>;
};
inline const bool DailyChallengeCupImageKnown = engine::Know<DailyChallengeCupImage>();

}  // namespace daily_challenge
