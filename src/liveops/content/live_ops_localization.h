#pragma once
#include <memory>
#include <string>

#include "engine/base/type_info.h"
#include "liveops/content/live_ops_localization_settings.h"

namespace liveops {

// The texts that all events have, by their keys.
enum class LiveOpsLKeys {
  liveops_banner_active_event,
  liveops_banner_active_play,
  liveops_postcard_active_play,
  liveops_text_ends_in,
  liveops_postcard_tutorial_title,
  liveops_postcard_tutorial1,
  liveops_postcard_tutorial2,
  liveops_postcard_tutorial3,
  liveops_postcard_tutorial_nextbutton,
  liveops_postcard_tutorial_okbutton,
  liveops_postcard_rewads_title,
  liveops_postcard_rewads_text,
  liveops_postcard_rewads_button_ok,
  liveops_postcard_completed_button_ok,
  liveops_postcard_completed_title,
  liveops_postcard_completed_text,
  liveops_postcard_end_nexttime_title,
  liveops_postcard_end_nexttime_text1,
  liveops_postcard_end_nexttime_text2,
  liveops_postcard_end_nexttime_button,
  liveops_notiffication_start_body,
  liveops_notiffication_day_2_body,
  liveops_notiffication_5daysleft_title,
  liveops_notiffication_5daysleft_body,
  liveops_notiffication_3daysleft_title,
  liveops_notiffication_3daysleft_body,
  liveops_notiffication_1dayleft_title,
  liveops_notiffication_1dayleft_body,
  liveops_active_timer_d,
  liveops_active_timer_h,
  liveops_active_timer_m,
  liveops_active_timer_s,
  liveops_postcard_eventscrn_disabledtext,
  liveops_postcard_button_navigation_closed,
  liveops_postcard_button_navigation_solved,
  liveops_postcard_button_next,
  liveops_postcard_progress,
  liveops_title,
  liveops_notiffication_start_title,
  liveops_notiffication_day_2_title,
};

// The game's own texts, for keys that an event has none for; empty where it has none either.
class ILiveOpsLocalizationAdapter {
 public:
  virtual ~ILiveOpsLocalizationAdapter() = default;
  virtual std::string GetTranslation(const std::string& key) const = 0;
};

// The texts of the present event, in the player's language. They join those of the game, so
// templates name them like any other: <Text key="liveops_title"/>. Only for keys that begin with
// "liveops_" they go before the game's own there.
struct LiveOpsLocalization {
  using SettingsPtr = std::shared_ptr<const LiveOpsLocalizationSettings>;

  // With the event, and until it is over. Null is none.
  static void RegisterSettings(const SettingsPtr& settings);
  static void UnregisterSettings(const SettingsPtr& settings);

  static inline const ILiveOpsLocalizationAdapter* Adapter = nullptr;  // may be missing

  // The event's text, else the game's, else the key.
  static std::string GetTranslation(const std::string& key);
  static std::string GetTranslation(LiveOpsLKeys key) {
    return GetTranslation(std::string(engine::EnumName(key)));
  }

  // What is left of a time, in its two largest units: "3d 05h". Empty when it is over.
  static std::string FormatTimer(double seconds);
};

}  // namespace liveops
