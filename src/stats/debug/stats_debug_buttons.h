#pragma once
#include "engine/ui/controls/button.h"
#include "stats/debug/main_screen_caster_provider.h"
#include "stats/record/stats_manager.h"

namespace stats {

// Buttons over everything else, for developers: all sentences that the win screen can say, pictures
// of them in every language, and what trends say of given numbers.
class StatsDebugButtons : public engine::Component {
 public:
  static void Make();
  // With numbers made up.
  static std::vector<StatsTrendText> AllTrends();

  void OnCreate() override;

 private:
  engine::Ref<engine::Button> _trendsButton, _sentencesButton, _namesButton, _picturesButton;
  MainScreenCasterProvider _caster;

 public:
  using Described =
      engine::Fields<&StatsDebugButtons::_trendsButton, &StatsDebugButtons::_sentencesButton,
                     &StatsDebugButtons::_namesButton, &StatsDebugButtons::_picturesButton>;
};
inline const bool StatsDebugButtonsKnown = engine::Know<StatsDebugButtons>();

}  // namespace stats
