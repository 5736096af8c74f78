/*
 * Mirrors a node for Arabic and restores it otherwise. OnCreate saves the template's scale, pivot
 * and position, and Apply starts from these, not from the node's present values, so that repeated
 * changes don't add up.
 */
#include "ui/localization/localized_scene_object.h"

#include "engine/scene/node.h"
#include "ui/localization/localization_controller.h"

namespace ui {

void LocalizedSceneObject::OnCreate() {
  auto* localization = LocalizationController::Instance;
  if (!localization || !needArabicScaleInverse) return;
  _defaultScale = Owner().Scale();
  _pivots = Owner().Pivot();
  _anchoredPosition = Owner().Position();
  localization->OnLanguageChange.Add<&LocalizedSceneObject::Apply>(this);
  Apply();
}

void LocalizedSceneObject::Apply() {
  const bool isArabic = LocalizationController::Instance->IsArabic();
  const float side = isArabic && needInversePosition ? -1 : 1;
  // The scale turns the node about its pivot; moving that from 0.25 to 0.75 keeps the covered
  // place.
  Owner().SetPivot(isArabic ? engine::Vec2{1 - _pivots.X, _pivots.Y} : _pivots);
  Owner().SetPosition(_anchoredPosition * engine::Vec2{side, 1});
  Owner().SetScale(_defaultScale * engine::Vec2{isArabic ? -1.0f : 1.0f, 1});
}

}  // namespace ui
