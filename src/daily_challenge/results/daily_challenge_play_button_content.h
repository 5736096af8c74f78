#pragma once
#include "engine/ui/controls/button.h"

namespace daily_challenge {

// For a content that has to hear of its button.
class DailyChallengePlayButtonAbstractContent : public engine::Component {
 public:
  virtual void OnClick() = 0;
};

// Stands in the row of a play button's text. What the module's settings name for the button comes
// after the text, as long as its level was not begun; as shipped they name nothing.
//
//   <node><HorizontalGroup spacing="8"/><DailyChallengePlayButtonContent placement="Banner"/>
//     <node id="_buttonText"> ... </node>
//   </node>
class DailyChallengePlayButtonContent : public engine::Component {
 public:
  enum class Placement { Banner, Calendar, LoseScreen };

  void OnCreate() override;
  void SetShown(bool isShown);

 private:
  Placement placement = Placement::Calendar;
  engine::Ref<engine::Button> _button;
  engine::Ref<engine::Node> _instance;

 public:
  using Described = engine::Fields<&DailyChallengePlayButtonContent::placement,
                                   &DailyChallengePlayButtonContent::_button>;
};
inline const bool DailyChallengePlayButtonContentKnown =
    engine::Know<DailyChallengePlayButtonContent>();

}  // namespace daily_challenge
