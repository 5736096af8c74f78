#pragma once
#include "core/container/project_context.h"
#include "daily_challenge/progress/daily_challenge_calendar_data_controller.h"
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/text.h"

namespace daily_challenge {

// The names of the days of the week, over the columns of a month.
class DailyChallengeWeek : public engine::Component {
 public:
  void OnCreate() override {
    int day = core::Service<DailyChallengeCalendarDataController>().GetFirstDayOfWeek();
    for (const auto& text : _dayShort) {
      text->SetKey("dc_short_" + std::to_string(day + 1));
      day = (day + 1) % 7;
    }
  }

 private:
  std::vector<engine::Ref<engine::Text>> _dayShort;

 public:
  using Described = engine::Fields<&DailyChallengeWeek::_dayShort>;
};
inline const bool DailyChallengeWeekKnown = engine::Know<DailyChallengeWeek>();

}  // namespace daily_challenge
