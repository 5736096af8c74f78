#pragma once
#include <map>

#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "engine/ui/canvas_group.h"

namespace stats {

// Shows how two difficulties are chosen, one after the other, and what the chart makes of them. It
// plays once, and ends as it is drawn.
class StatsTutorialStep2 : public engine::Component {
 public:
  void Play();

  void OnCreate() override;
  void OnEnable() override { Reset(); }

 private:
  using Parts = std::vector<engine::Ref<engine::Node>>;
  void Reset();
  void Press(engine::Sequence& play, engine::CanvasGroup& mark, const Parts& parts);

  engine::Ref<engine::CanvasGroup> _finger;
  engine::Ref<engine::CanvasGroup> _firstMark, _secondMark;  // of the two pills
  Parts _firstParts, _secondParts;                           // of the columns

  std::map<engine::Node*, engine::Vec2> _sizes;

 public:
  using Described =
      engine::Fields<&StatsTutorialStep2::_finger, &StatsTutorialStep2::_firstMark,
                     &StatsTutorialStep2::_secondMark, &StatsTutorialStep2::_firstParts,
                     &StatsTutorialStep2::_secondParts>;
};
inline const bool StatsTutorialStep2Known = engine::Know<StatsTutorialStep2>();

}  // namespace stats
