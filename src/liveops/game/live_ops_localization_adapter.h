/*
 * Answers requests for event texts out of the game's own localization, which it refers to but
 * doesn't own, so that has to outlive the adapter.
 */
#pragma once
#include "liveops/content/live_ops_localization.h"
#include "ui/localization/localization_extension.h"

namespace liveops {

// What an event has no texts for.
class LiveOpsLocalizationAdapter : public ILiveOpsLocalizationAdapter {
 public:
  explicit LiveOpsLocalizationAdapter(const ui::LocalizationController& game) : _game(game) {}
  std::string GetTranslation(const std::string& key) const override {
    return ui::LocalizationExtension::GetLocalization(_game, key);
  }

 private:
  const ui::LocalizationController& _game;
};

}  // namespace liveops
