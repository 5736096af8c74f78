/*
 * Builds the alerts that are shown when there is no level to play, each joined with the reason
 * under which events report it. Titles and texts are given as keys, and the buttons come with
 * empty actions.
 */
#pragma once
#include "daily_challenge/progress/daily_challenge_analytics.h"
#include "ui/kit/lumo_popup_data.h"

namespace daily_challenge {

// An alert, and what events call its reason.
struct DailyChallengeLumoPopupData : ui::LumoPopupData {
  PopupReason Reason = PopupReason::no_content;
};

// Why there is nothing to play. What the buttons do is up to whoever shows it.
struct DailyChallengeLumoPopupDataProvider {
  // The inner braces fill the base alert, and the reason follows them as the one field added to
  // it.
  static DailyChallengeLumoPopupData GetNoInternetPopupData() {
    return {{.TitleKey = "dc_no_internet_popup_title",
             .TextKey = "dc_no_internet_popup_text",
             .ScreenId = "dc_no_internet",
             .Button1Data = {"dc_tutorial_ok", {}}},
            PopupReason::no_internet};
  }
  // Of the three alerts only this one has a second button, so whoever shows it has two actions to
  // provide.
  static DailyChallengeLumoPopupData GetSmthWrongPopupData() {
    return {{.TitleKey = "dc_smth_wrong_popup_title",
             .TextKey = "dc_smth_wrong_popup_text",
             .ScreenId = "dc_download_error",
             .Button1Data = {"dc_tutorial_ok", {}},
             .Button2Data = ui::LumoPopupButtonData{"um_smth_wrong_popup_button", {}}},
            PopupReason::no_content};
  }
  static DailyChallengeLumoPopupData GetTimeErrorPopupData() {
    return {{.TitleKey = "um_date_and_time_popup_title",
             .TextKey = "um_date_and_time_popup_text",
             .ScreenId = "dc_wrong_time",
             .Button1Data = {"dc_tutorial_ok", {}}},
            PopupReason::incorrect_date};
  }
};

}  // namespace daily_challenge
