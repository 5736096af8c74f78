/*
 * Puts a question with two buttons before the player, calls the callback that belongs to the
 * answer and then goes back.
 */
#pragma once
#include "services/rate/rate_us_controller.h"
#include "ui/windows/windows.h"

namespace menus {

// Asks the player to rate the game. He has to answer: the back key does nothing here.
class RateUsWindowController : public ui::AbstractWindowViewController,
                               public ui::IOpen<services::RateUsWindowSettings> {
 public:
  std::string ScreenId() const override { return "rate_us"; }
  void Open(services::RateUsWindowSettings settings) override { _settings = std::move(settings); }
  static services::RateUsWindowSettings Example() {
    // Both are filled because Answer calls them unchecked, and an empty std::function throws.
    return {[] {}, [] {}};
  }

 private:
  void OnSubscribe() override {
    _manager->OnEscape = [] {};
    // The callback is read from the settings at the click, so it is that of the latest Open.
    _yesButton->Clicked.Add(WhileSubscribed(), [this] { Answer(_settings.OnYes); });
    _noButton->Clicked.Add(WhileSubscribed(), [this] { Answer(_settings.OnNo); });
  }
  void Answer(const std::function<void()>& answer) {
    // Runs while the window is still open; going back comes after it.
    answer();
    _manager->Back();
  }

  services::RateUsWindowSettings _settings;
  engine::Ref<engine::Button> _yesButton, _noButton;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &RateUsWindowController::_yesButton,
                      &RateUsWindowController::_noButton>;
};
inline const bool RateUsWindowControllerKnown = engine::Know<RateUsWindowController>();

}  // namespace menus
