#pragma once
#include "ui/localization/localization_controller.h"
#include "ui/localization/localization_listener.h"

namespace ui {

// Tells windows and modules of the language, without all that the controller can do.
class SudokuLocalizationListener : public ILocalizationListener, public engine::Trackable {
 public:
  explicit SudokuLocalizationListener(LocalizationController& controller) : Controller(controller) {
    controller.OnLanguageChange.Add<&SudokuLocalizationListener::Tell>(this);
  }

  LocalizationController& Controller;

  std::string GetLanguageCode() const override { return Controller.GetActual(); }
  std::string GetDefaultLanguageCode() const override { return Controller.GetDefault(); }
  bool IsArabic() const override { return Controller.IsArabic(); }

 private:
  void Tell() { LocalizationChanged.Raise(GetLanguageCode()); }
};

}  // namespace ui
