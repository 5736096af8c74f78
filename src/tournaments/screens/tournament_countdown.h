#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/text.h"

namespace tournaments {

// Beside a text: tells how long the present tournament still goes on, "3d 05h".
class TournamentCountdown : public engine::Component {
 public:
  void OnEnable() override { OnUpdate(); }
  void OnUpdate() override;
  double SecondsUntilDue() const override;

  using Described = engine::Fields<>;
};
inline const bool TournamentCountdownKnown = engine::Know<TournamentCountdown>();

}  // namespace tournaments
