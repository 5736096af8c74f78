/*
 * Declares the items of the reward pop-up, one class for each kind of reward. The public Show of
 * the base does what they share and calls the private or protected OnShow of the kind, so callers
 * need only the base and RewardType.
 */
#pragma once
#include "engine/ui/components.h"
#include "liveops/contract/live_ops_reward_item.h"

namespace liveops {

// Something that was won, as the reward pop-up shows it. There is one of these for each type, in
// its place beside the others.
class LiveOpsRewardPopupItem : public engine::Component {
 public:
  virtual LiveOpsRewardType RewardType() const = 0;
  // One that is alone stands in the middle.
  void Show(const LiveOpsRewardItem& item, bool isAlone, bool isAnimated);
  void Hide() { Owner().SetActive(false); }

 protected:
  // Has to run before the first Show, which may move the node to the middle. A subclass with its
  // own OnCreate must call this one, or its place stays unset.
  void OnCreate() override { _place = Owner().Position(); }
  // Called by Show when the node is already active and in its place.
  virtual void OnShow(const LiveOpsRewardItem& item, bool isAnimated) = 0;

 private:
  engine::Vec2 _place;

 public:
  using Described = engine::Fields<>;
};

// Shows a number of hints, whose text can grow in from nothing.
class LiveOpsHintsRewardPopupItem : public LiveOpsRewardPopupItem {
 public:
  LiveOpsRewardType RewardType() const override { return LiveOpsRewardType::Hint; }

 private:
  void OnShow(const LiveOpsRewardItem& item, bool isAnimated) override;

  engine::Ref<engine::Text> _hintsText;
  // In seconds: an animated item starts to grow after 1 and has its full size at 1.6.
  float _showCounterDelay = 1, _showCounterDuration = 0.6f;

 public:
  using Described =
      engine::Extends<LiveOpsRewardPopupItem, &LiveOpsHintsRewardPopupItem::_hintsText,
                      &LiveOpsHintsRewardPopupItem::_showCounterDelay,
                      &LiveOpsHintsRewardPopupItem::_showCounterDuration>;
};
inline const bool LiveOpsHintsRewardPopupItemKnown = engine::Know<LiveOpsHintsRewardPopupItem>();

// Shows a single picture. OnShow is protected here so that the postcard can build on it.
class LiveOpsMedalRewardPopupItem : public LiveOpsRewardPopupItem {
 public:
  LiveOpsRewardType RewardType() const override { return LiveOpsRewardType::Medal; }

 protected:
  void OnShow(const LiveOpsRewardItem& item, bool isAnimated) override;

 private:
  engine::Ref<engine::Image> _image;

 public:
  using Described = engine::Extends<LiveOpsRewardPopupItem, &LiveOpsMedalRewardPopupItem::_image>;
};
inline const bool LiveOpsMedalRewardPopupItemKnown = engine::Know<LiveOpsMedalRewardPopupItem>();

// By class this is a medal item too, so items have to be told apart by RewardType and not by a
// cast.
class LiveOpsPostcardRewardPopupItem : public LiveOpsMedalRewardPopupItem {
 public:
  LiveOpsRewardType RewardType() const override { return LiveOpsRewardType::Postcard; }

 private:
  void OnShow(const LiveOpsRewardItem& item, bool isAnimated) override;

  engine::OptionalRef<engine::Image> _frameImage;  // for events whose postcards have one

 public:
  using Described =
      engine::Extends<LiveOpsMedalRewardPopupItem, &LiveOpsPostcardRewardPopupItem::_frameImage>;
};
inline const bool LiveOpsPostcardRewardPopupItemKnown =
    engine::Know<LiveOpsPostcardRewardPopupItem>();

}  // namespace liveops
