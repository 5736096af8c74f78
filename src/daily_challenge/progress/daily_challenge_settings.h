#pragma once
#include <string>

#include "engine/base/fields.h"

namespace daily_challenge {

// Templates of what stands beside the text of a play button; empty for nothing.
struct DailyChallengePlayButtonContentSettings {
  std::string PlayButtonTemplate;  // in the calendar
  std::string PlayButtonLoseScreenTemplate;
  std::string BannerTemplate;

  using Described =
      engine::Fields<&DailyChallengePlayButtonContentSettings::PlayButtonTemplate,
                     &DailyChallengePlayButtonContentSettings::PlayButtonLoseScreenTemplate,
                     &DailyChallengePlayButtonContentSettings::BannerTemplate>;
};

// "settings/daily_challenge.json", with the address and the switch of online.json. Times are
// seconds.
struct DailyChallengeSettings {
  int AppId = 332244;  // by which the content service knows the game
  std::string Url;     // of the content service; empty where there is none

  // The first month of the calendar: so many before the player came, or always the same.
  int MonthBeforeInstallDate = 3;
  bool UseStaticData = false;
  int InstallDateYear = 2021;
  int InstallDateMonth = 1;

  int RequestTimeoutConfigs = 15;    // for the list of hosts
  int RequestServerTimeTimeout = 5;  // for the date
  int RequestTimeoutContent = 60;    // for the catalogue, and for each pack

  // The levels come from the game's own packs, and none are downloaded.
  bool UseLocalQpk = false;

  // A month earns stars on its way: for 5 solved days, for 15, and for all. The switch
  // "month_stars".
  bool EnabledStarsProgressFeature = false;
  // The cups are plain shapes. The switch "flat_cups".
  bool Graphics2DStyle = false;

  // A solved day shows its level, if the game has pictures of them.
  bool UseCustomImagesForDays = false;

  DailyChallengePlayButtonContentSettings PlayButtonContent = {};

  using Described = engine::Fields<
      &DailyChallengeSettings::AppId, &DailyChallengeSettings::Url,
      &DailyChallengeSettings::MonthBeforeInstallDate, &DailyChallengeSettings::UseStaticData,
      &DailyChallengeSettings::InstallDateYear, &DailyChallengeSettings::InstallDateMonth,
      &DailyChallengeSettings::RequestTimeoutConfigs,
      &DailyChallengeSettings::RequestServerTimeTimeout,
      &DailyChallengeSettings::RequestTimeoutContent, &DailyChallengeSettings::UseLocalQpk,
      &DailyChallengeSettings::UseCustomImagesForDays, &DailyChallengeSettings::PlayButtonContent>;
};

}  // namespace daily_challenge
