/*
 * Fills one row of the card, where the place gives way to a sign when offline, and a change is
 * told by its size, its colour and an arrow.
 */
#include "tournaments/screens/card/widget_position_indicator.h"

#include <cstdlib>

#include "ui/localization/localized.h"

namespace tournaments {

void WidgetPositionIndicator::Show(const std::string& nameKey, int place, int delta,
                                   bool isOffline) {
  _name->SetKey(nameKey);
  _noInternetContainer->SetActive(isOffline);
  _position->Owner().SetActive(!isOffline);
  _position->SetText(ui::Localized(place));
  // Without a change the container is off, so the 0 written below is not seen.
  _container->SetActive(delta != 0);
  _delta->SetText(ui::Localized(std::abs(delta)));
  _delta->SetPaint(engine::Paint::Named(delta > 0 ? "tn_widget_asc" : "tn_widget_desc"));
  _up->SetActive(delta > 0);
  _down->SetActive(delta < 0);
}

}  // namespace tournaments
