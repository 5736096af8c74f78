/*
 * Holds the nodes of a banner's look, which its template fills in, and switches them to suit a
 * tournament.
 */
#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "tournaments/league/tournament_event.h"

namespace tournaments {

// A tournament on the start screen, as its bundle has it.
class TournamentsBannerView : public engine::Component {
 public:
  // A reference to the button's own event, so handlers added to it last no longer than the button.
  engine::Event<>& Clicked() { return _button->Clicked; }
  void Show(const TournamentEvent& tournament);

 private:
  // Part of Show, which sets the states and the badge itself.
  void UpdateDescription(const TournamentEvent& tournament);

  engine::Ref<engine::Button> _button;
  engine::Ref<engine::Text> _description;
  // A template may do without it, so it is tested before use.
  engine::OptionalRef<engine::Node> _descriptionAdditional;  // beside the player's points
  engine::Ref<engine::Node> _badgeContainer;                 // his place is another one
  // Show turns on exactly one of the two.
  engine::Ref<engine::Node> _activeState, _finishedState;

 public:
  using Described =
      engine::Fields<&TournamentsBannerView::_button, &TournamentsBannerView::_description,
                     &TournamentsBannerView::_descriptionAdditional,
                     &TournamentsBannerView::_badgeContainer, &TournamentsBannerView::_activeState,
                     &TournamentsBannerView::_finishedState>;
};
// Being inline, it is initialized once however many sources include this header.
inline const bool TournamentsBannerViewKnown = engine::Know<TournamentsBannerView>();

}  // namespace tournaments
