/*
 * Shows the rewards it is given, each in a prepared item of its type, and leads back to the
 * event's screen when they are claimed. Open stores the settings and reports, ShowLogic fills the
 * items and starts the rays, and Claim reports, opens the next screen and then calls back.
 */
#include "liveops/screens/popups/event_reward_pop_up_vc.h"

#include "core/container/project_context.h"
#include "core/util/text_format.h"
#include "engine/base/log.h"
#include "liveops/events/live_ops_controller.h"
#include "liveops/screens/popups/live_ops_reward_popup_items.h"

namespace liveops {

using core::Service;

void EventRewardPopUpVc::Open(EventRewardPopupSettings settings) {
  _settings = std::move(settings);
  LiveOpsAnalytics::LiveOpsPopupOpen({_settings.EventName, _settings.EventId},
                                     PopupType::g_event_reward, _settings.Placement,
                                     _settings.SegmentId);
}

void EventRewardPopUpVc::ShowLogic(ui::Action onComplete) {
  EventRewardPopUpBase::ShowLogic({});
  ShowRewards();
  constexpr float FlySeconds = 1;
  // Set before the tween's first step, so the rays don't appear in full first; without animation
  // they are at their end at once.
  _rays->SetPart(_settings.IsAnimated ? 0 : 1);
  if (_settings.IsAnimated)
    engine::Tween::Value(_rays.Get(), 0, 1, FlySeconds,
                         [this](float part) { _rays->SetPart(part); })
        .Ease(engine::Ease::OutCubic)
        .Unscaled();
  auto& events = Service<LiveOpsController>();
  // The reward counts as visited as soon as it is shown, not when it is claimed.
  if (LiveOpsEvent* event = events.CurrentEvent()) event->VisitReward();
  events.SoundManager().RequestSound(AudioPlacement::WinSound);
  if (onComplete) onComplete();
}

// Each item takes one reward. With one item for medals and one for hints, a second medal finds
// none and is logged and skipped, while the others are still shown.
void EventRewardPopUpVc::ShowRewards() {
  std::vector<LiveOpsRewardPopupItem*> free = Owner().GetAllInChildren<LiveOpsRewardPopupItem>();
  const bool isAlone = _settings.Rewards.size() == 1;
  for (const LiveOpsRewardItem& reward : _settings.Rewards) {
    const auto item = std::ranges::find(
        free, reward.Type, [](const auto* candidate) { return candidate->RewardType(); });
    if (item == free.end()) {
      engine::LogError(core::Format("[liveops] LiveOpsRewardPopupItem for type: {0} is not found",
                                    engine::EnumName(reward.Type)));
      continue;
    }
    const auto look = reward.GetGraphicData();
    // There is one text for all rewards, so the last one with graphic data decides it.
    if (_rewardText && look) _rewardText->SetCondition(look->RewardValue);
    (*item)->Show(reward, isAlone, _settings.IsAnimated);
    // Comes last, as erasing makes the iterator invalid.
    free.erase(item);
  }
  // What no reward has taken may still show something from before.
  for (LiveOpsRewardPopupItem* item : free) item->Hide();
}

void EventRewardPopUpVc::OnSubscribe() {
  BackBy([this] { Claim(); }, _closeButton);
}

void EventRewardPopUpVc::Claim() {
  LiveOpsAnalytics::LiveOpsPopupClose({_settings.EventName, _settings.EventId},
                                      PopupType::g_event_reward, CloseAction::claim,
                                      _settings.SegmentId);
  // Moved to a local first, so it runs at most once and doesn't depend on what opening the next
  // screen does to this window.
  const auto onClosed = std::exchange(_settings.OnCloseCallback, {});
  _manager->Open<LiveOpsEventScreenBase>({.OpenPlacement = LiveOpsScreenPlacement::RewardPopup});
  if (onClosed) onClosed();
}

}  // namespace liveops
