/*
 * Gives a change in a figure its colours, its arrow and its text. One call to SetProgress() sets
 * all of them from the same flag, so that they can't disagree, and then fits the width to the new
 * text.
 */
#pragma once
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layout_element.h"

namespace stats {

// By how much a value is better or worse than before: up is better, also for times. It takes the
// room that it needs.
class StatsProgressBadge : public engine::Component {
 public:
  // The flag alone decides between gain and loss. The text is shown as it comes and is not
  // searched for a sign, so the caller must make the two agree: "5%" with false gets the loss
  // arrow and ink.
  void SetProgress(const std::string& difference, bool isUp) {
    const engine::Paint& ink = isUp ? gain : loss;
    _ground->SetPaint(isUp ? gainGround : lossGround);
    _arrow->SetPaint(ink);
    _arrow->SetSprite(engine::Sprite::Named(isUp ? "icons/gain" : "icons/loss"));
    _score->SetPaint(ink);
    _score->SetText(difference);
    // The width is asked for after SetText(), as before that it would be the width of the old
    // difference.
    Owner().Get<engine::LayoutElement>()->SetMin({_score->PreferredSize().X, -1});
  }

 private:
  engine::Ref<engine::Graphic> _ground;
  engine::Ref<engine::Image> _arrow;
  engine::Ref<engine::Text> _score;
  engine::Paint gain = engine::Paint::Named("positive"), loss = engine::Paint::Named("error");
  engine::Paint gainGround = engine::Paint::Named("positive", 0.12f);
  engine::Paint lossGround = engine::Paint::Named("error", 0.12f);

 public:
  using Described = engine::Fields<&StatsProgressBadge::_ground, &StatsProgressBadge::_arrow,
                                   &StatsProgressBadge::_score, &StatsProgressBadge::gain,
                                   &StatsProgressBadge::loss, &StatsProgressBadge::gainGround,
                                   &StatsProgressBadge::lossGround>;
};
inline const bool StatsProgressBadgeKnown = engine::Know<StatsProgressBadge>();

}  // namespace stats
