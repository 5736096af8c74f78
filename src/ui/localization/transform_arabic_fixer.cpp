/*
 * Mirrors its node whenever the direction of the language and the state of the node disagree.
 */
#include "ui/localization/transform_arabic_fixer.h"

#include "engine/scene/node.h"
#include "ui/localization/localization_controller.h"

namespace ui {

void TransformArabicFixer::OnCreate() {
  auto* localization = LocalizationController::Instance;
  if (!localization) return;
  localization->OnLanguageChange.Add<&TransformArabicFixer::OnLanguageChange>(this);
  OnLanguageChange();
}

void TransformArabicFixer::OnLanguageChange() {
  // Compared afresh each time: a hidden node that sees Arabic come and go again ends up clean and
  // is not turned.
  _isDirty = LocalizationController::Instance->IsArabic() != _alreadyReverted;
  if (_isDirty && Owner().IsActive()) UpdateTransform();
}

void TransformArabicFixer::OnEnable() {
  if (_isDirty) UpdateTransform();
}

void TransformArabicFixer::UpdateTransform() {
  _isDirty = false;
  OnUpdateTransform();
}

void TransformArabicFixer::OnUpdateTransform() {
  _alreadyReverted = !_alreadyReverted;
  // Multiplied, so the size survives: 0.5 becomes -0.5, and the next turn restores it.
  Owner().SetScale(Owner().Scale() * engine::Vec2{-1, 1});
}

}  // namespace ui
