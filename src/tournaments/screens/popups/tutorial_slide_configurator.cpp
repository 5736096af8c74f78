/*
 * Sets the text and picture of a tutorial page from the settings when the page starts.
 */
#include "tournaments/screens/popups/tutorial_slide_configurator.h"

#include "tournaments/league/tournaments_controller.h"

namespace tournaments {

void TutorialSlideConfigurator::OnStart() {
  const TournamentsSettings& settings = TournamentsController::Instance().Data.Settings;
  const std::vector<std::string>& keys = settings.TutorialDescKey;
  const bool hasKey = _slideIndex >= 0 && _slideIndex < std::ssize(keys);
  // With three keys, an index of 3 or -1 sets nothing, and neither does an empty key.
  if (_text && hasKey && !keys[_slideIndex].empty()) _text->SetKey(keys[_slideIndex]);
  if (_image) _image->SetSprite(settings.TutorialIsStars ? _spriteStars : _spriteCup);
}

}  // namespace tournaments
