#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"

namespace stats {

// Stands where there is nothing to tell: the last seven days as open columns, and a way to a game.
class StatsStub : public engine::Component {
 public:
  void Setup(bool hasAnyFinishes, bool hasButton);
  engine::Event<>& Played() { return _playButton->Clicked; }

 private:
  engine::Ref<engine::Text> _description;
  engine::Ref<engine::Button> _playButton;

 public:
  using Described = engine::Fields<&StatsStub::_description, &StatsStub::_playButton>;
};
inline const bool StatsStubKnown = engine::Know<StatsStub>();

}  // namespace stats
