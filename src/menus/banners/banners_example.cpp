/*
 * Lets each button turn the banner of its own index, then shows and subscribes the row.
 */
#include "menus/banners/banners_example.h"

namespace menus {

void BannersExample::OnStart() {
  for (std::size_t i = 0; i < _turnButton.size(); ++i)
    _turnButton[i]->Clicked.Add<&ui::gallery::BannerExample::Turn>(_banner.at(i).Get());
  _bannerController->ShowAll();
  _bannerController->Subscribe();
}

}  // namespace menus
