#include "tournaments/screens/card/widget_position_indicator.h"

#include <cstdlib>

#include "ui/localization/localized.h"

namespace tournaments {

void WidgetPositionIndicator::Show(const std::string& nameKey, int place, int delta,
                                   bool isWaiting) {
  _name->SetKey(nameKey);
  _noInternetContainer->SetActive(isWaiting);
  _position->Owner().SetActive(!isWaiting);
  _position->SetText(ui::Localized(place));
  _container->SetActive(!isWaiting && delta != 0);
  _delta->SetText(ui::Localized(std::abs(delta)));
  _delta->SetPaint(engine::Paint::Named(delta > 0 ? "positive" : "error"));
  _up->SetActive(delta > 0);
  _down->SetActive(delta < 0);
}

}  // namespace tournaments
