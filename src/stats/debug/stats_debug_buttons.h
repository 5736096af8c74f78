#pragma once
#include "engine/ui/controls/button.h"
#include "stats/debug/screen_caster.h"
#include "stats/record/stats_manager.h"

namespace stats {

// Buttons over everything else, for developers: all sentences that the win screen can say, and
// pictures of them in every language.
class StatsDebugButtons : public engine::Component {
 public:
  static void Make();
  // With numbers made up.
  static std::vector<StatsTrendText> AllTrends();

  void OnCreate() override;

 private:
  void TakePictures();

  engine::Ref<engine::Button> _sentencesButton, _namesButton, _picturesButton;
  std::unique_ptr<ScreenCaster> _caster;

 public:
  using Described =
      engine::Fields<&StatsDebugButtons::_sentencesButton, &StatsDebugButtons::_namesButton,
                     &StatsDebugButtons::_picturesButton>;
};
inline const bool StatsDebugButtonsKnown = engine::Know<StatsDebugButtons>();

}  // namespace stats
