/*
 * Picks the words for a place without statistics and shows or hides its button.
 */
#include "stats/screens/overall/stats_stub.h"

namespace stats {

void StatsStub::Setup(bool hasAnyFinishes, bool hasButton) {
  // Finishes come first: where there are any, the text is that of the period, with or without a
  // button.
  _description->SetKey(hasAnyFinishes ? "stats_stub_desc_period"
                       : hasButton    ? "stats_stub_desc_all"
                                      : "stats_stub_desc_all_short");
  _playButton->Owner().SetActive(hasButton);
}

}  // namespace stats
