/*
 * Gives the back, background and done buttons of a panel their click sound for as long as the
 * panel is subscribed.
 */
#include "ui/controls/abstract_view_content.h"

#include "ui/sound/playback_controller.h"

namespace ui {

void AbstractViewContent::OnSubscribe() {
  // A panel may lack some of these buttons. OnUnsubscribe has to go through the same three.
  for (engine::Button* button : {_backButton.Get(), _backgroundBackButton.Get(), _doneButton.Get()})
    if (button) button->Clicked.Add<&AbstractViewContent::PlayButtonSound>(this);
}

void AbstractViewContent::OnUnsubscribe() {
  for (engine::Button* button : {_backButton.Get(), _backgroundBackButton.Get(), _doneButton.Get()})
    if (button) button->Clicked.Remove<&AbstractViewContent::PlayButtonSound>(this);
}

void AbstractViewContent::PlayButtonSound() {
  PlaybackController::Get().PlaySound(SoundType::Button);
}

}  // namespace ui
