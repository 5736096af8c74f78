#pragma once
#include <optional>
#include <string>
#include <vector>

#include "tournaments/league/tournaments_response.h"

namespace tournaments {

// The picture of a trophy: a resource.
struct AwardInfo {
  std::string resourceId;
  TrophyType type = TrophyType::None;
  LeaderboardType leaderboardType = LeaderboardType::None;

  using Described =
      engine::Fields<&AwardInfo::resourceId, &AwardInfo::type, &AwardInfo::leaderboardType>;
};

// "settings/tournaments.json". Keys are those of texts.
struct TournamentsSettings {
  bool UseSwipeForLeaderboards = false;  // their lists are pulled sideways
  std::string DefaultBundleDataName;     // the resource with the screens, where none is named
  std::string CalibrationFinishKey = "tournaments_calibration_finish_description_points";
  std::string CalibrationOneLevelLeftKey = "tournaments_calibration_description_1";
  std::string CalibrationManyLevelsLeftKey = "tournaments_calibration_description";
  std::string BannerDescKey = "tournaments_banner_score";
  std::string WidgetCalibrationSingleLevelKey = "tournaments_widget_calibration_1";
  std::string WidgetCalibrationLevelKey = "tournaments_widget_calibration";
  std::vector<std::string> TutorialDescKey{"tournaments_tutorial_description_1",
                                           "tournaments_tutorial_description_2_wordsearch",
                                           "tournaments_tutorial_description_3"};
  bool TutorialIsStars = true;  // its pages show stars, or else a cup
  bool UseSpecialIconOnPlayers = false;
  // Windows with an order lie over all that has a lower one.
  std::optional<int> PopUpSortingOrder, ScreenSortingOrder;
  std::vector<AwardInfo> CustomAwards;  // trophies that look different

  // Empty for what is no trophy.
  std::string GetAwardSpriteByType(TrophyType medal, LeaderboardType list) const;

  using Described = engine::Fields<
      &TournamentsSettings::UseSwipeForLeaderboards, &TournamentsSettings::DefaultBundleDataName,
      &TournamentsSettings::CalibrationFinishKey, &TournamentsSettings::CalibrationOneLevelLeftKey,
      &TournamentsSettings::CalibrationManyLevelsLeftKey, &TournamentsSettings::BannerDescKey,
      &TournamentsSettings::WidgetCalibrationSingleLevelKey,
      &TournamentsSettings::WidgetCalibrationLevelKey, &TournamentsSettings::TutorialDescKey,
      &TournamentsSettings::TutorialIsStars, &TournamentsSettings::UseSpecialIconOnPlayers,
      &TournamentsSettings::PopUpSortingOrder, &TournamentsSettings::ScreenSortingOrder,
      &TournamentsSettings::CustomAwards>;
};

}  // namespace tournaments
