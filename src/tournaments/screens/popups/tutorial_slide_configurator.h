#pragma once
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"

namespace tournaments {

// On a page that explains tournaments: the settings say what its text is, and one picture of two.
class TutorialSlideConfigurator : public engine::Component {
 public:
  void OnStart() override;

 private:
  engine::OptionalRef<engine::Text> _text;
  int _slideIndex = 0;  // among the texts; where there is none for it the page has its own
  engine::OptionalRef<engine::Image> _image;
  engine::Sprite _spriteStars, _spriteCup;

 public:
  using Described =
      engine::Fields<&TutorialSlideConfigurator::_text, &TutorialSlideConfigurator::_slideIndex,
                     &TutorialSlideConfigurator::_image, &TutorialSlideConfigurator::_spriteStars,
                     &TutorialSlideConfigurator::_spriteCup>;
};
inline const bool TutorialSlideConfiguratorKnown = engine::Know<TutorialSlideConfigurator>();

}  // namespace tournaments
