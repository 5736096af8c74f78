/*
 * Puts a won reward into its item of the reward pop-up. Show switches the item on and places it,
 * then OnShow fills in what is particular to the type.
 */
#include "liveops/screens/popups/live_ops_reward_popup_items.h"

#include "core/container/project_context.h"
#include "core/util/text_extensions.h"
#include "liveops/events/live_ops_controller.h"
#include "ui/localization/localized.h"

namespace liveops {

using core::Service;

void LiveOpsRewardPopupItem::Show(const LiveOpsRewardItem& item, bool isAlone, bool isAnimated) {
  Owner().SetActive(true);
  // Set on each call, as an item that once stood alone has to find its way back beside the others.
  Owner().SetPosition(isAlone ? engine::Vec2{} : _place);
  OnShow(item, isAnimated);
}

void LiveOpsHintsRewardPopupItem::OnShow(const LiveOpsRewardItem& item, bool isAnimated) {
  _hintsText->SetText("+" + ui::Localized(core::ParseInteger(item.Data).value_or(0)));
  // A counter still growing from an earlier call would go on changing the scale that is set next.
  engine::KillAll(this);
  Owner().SetScale(isAnimated ? 0.0f : 1.0f);
  if (isAnimated)
    ScaleTo(Owner(), 1, _showCounterDuration)
        .Delay(_showCounterDelay)
        .Ease(engine::Ease::OutQuad)
        .Unscaled()
        .Named(this);
}

void LiveOpsMedalRewardPopupItem::OnShow(const LiveOpsRewardItem& item, bool) {
  _image->SetSprite(Service<LiveOpsController>().GetSprite(item));
}

void LiveOpsPostcardRewardPopupItem::OnShow(const LiveOpsRewardItem& item, bool isAnimated) {
  LiveOpsMedalRewardPopupItem::OnShow(item, isAnimated);
  if (!_frameImage) return;
  const auto look = item.GetGraphicData();
  // Without graphic data an empty sprite clears the frame of an earlier postcard, and the line
  // below then hides the image.
  _frameImage->SetSprite(look ? Service<LiveOpsController>().GetFrame(look->FrameStyle)
                              : engine::Sprite());
  _frameImage->Owner().SetActive(static_cast<bool>(_frameImage->GetSprite()));
}

}  // namespace liveops
