#pragma once
#include "awards/screen/awards_screen_view.h"
#include "awards/screen/awards_toast_controller.h"
#include "ui/windows/windows.h"

namespace awards {

struct AwardsScreenData {
  bool IsBackButtonType = false;  // an arrow leads back, not "Done"; a whole screen has the arrow
  ui::WindowTransition CloseTransition = {};  // none: it goes as it came
};

// The cupboard with all that the player has won.
class AwardsScreen : public ui::AbstractWindowController<AwardsScreenView>,
                     public ui::IOpen<AwardsScreenData> {
 public:
  void Open(AwardsScreenData data) override { _data = std::move(data); }
  static AwardsScreenData Example() { return {}; }
  const std::type_info& ViewType() const override;
  std::string ScreenId() const override { return "awards_screen"; }

 private:
  void OnInit() override;
  void OnShow(bool playAnimation, ui::Action onComplete) override;
  void OnSubscribe() override;
  void OnUnsubscribe() override { _toast.Unsubscribe(); }
  void OnHide(bool playAnimation, ui::Action onComplete) override;
  void OnViewChange(AwardsScreenView&, AwardsScreenView&) override { _isTurned = true; }

  void Select(AwardsTabType tab);
  void ShowNeighbours();
  void OpenMonth(const AwardChallenge& cup);
  void OnAwardResourceIdUpdated(const std::string& id);
  void Back();

  AwardsScreenData _data;
  AwardsTabType _tab = AwardsTabType::Challenges;
  bool _isTurned = false;  // what is hidden and shown now is the same visit
  AwardsToastController _toast;
  engine::Tween _refresh;
};

}  // namespace awards
