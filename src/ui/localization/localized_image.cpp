/*
 * Sets one of two sprites by the controller's IsArabic, when the component is created and again on
 * OnLanguageChange. Without a controller the image stays as it is.
 */
#include "ui/localization/localized_image.h"

#include "ui/localization/localization_controller.h"

namespace ui {

void LocalizedImage::OnCreate() {
  auto* localization = LocalizationController::Instance;
  if (!localization) return;
  localization->OnLanguageChange.Add<&LocalizedImage::Apply>(this);
  Apply();
}

void LocalizedImage::Apply() {
  const bool isArabic = LocalizationController::Instance->IsArabic();
  if (auto* image = Owner().Get<engine::Image>())
    image->SetSprite(isArabic ? _arabicSprite : _defaultSprite);
}

}  // namespace ui
