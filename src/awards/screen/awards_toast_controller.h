#pragma once
#include <set>

#include "awards/pictures/i_award_sprites.h"
#include "engine/scene/tween.h"
#include "ui/kit/toast_controller.h"

namespace awards {

// Says once for each time the screen is opened that pictures can't be had: those of the page that
// the player looks at.
class AwardsToastController : public engine::Trackable {
 public:
  // A screen that was turned has another toast, and what it has said is said.
  void OnShowScreen(ui::ToastController& toast, AwardType type, bool isTurned);
  void SetAwardType(AwardType type) { _awardTypes = {type}; }
  void AddAwardType(AwardType type) { _awardTypes.insert(type); }  // seen beside it
  void Subscribe();    // the screen takes input: a toast that was due comes now
  void Unsubscribe();  // and listens no more until it is opened again
  void OnHideScreen(bool animated);

 private:
  void OnAwardLoadFail(AwardType type, const std::string& id);
  void Show();

  engine::Ref<ui::ToastController> _toast;
  std::set<AwardType> _awardTypes;
  bool _isSubscribed = false, _isRequested = false, _isTold = false;
};

}  // namespace awards
