/*
 * Shows a difficulty as a button that is locked or open. SetState comes before SetDifficulty,
 * which goes by the lock stored there.
 */
#include "ui/controls/lumo_button_with_image.h"

namespace ui {

void LumoButtonWithImage::SetState(DifficultyState state, std::string_view descriptionText) {
  _isLocked = state == DifficultyState::locked;
  SetInteractable(!_isLocked);
  _name->SetColor(_isLocked ? PaletteColors::ActionSheet_LockedColor
                            : PaletteColors::ActionSheet_Title);
  _descriptionText->SetText(descriptionText);
  _descriptionText->Owner().SetActive(_isLocked);
  _lockIcon->SetActive(_isLocked);
  _difficultyIcon->Owner().SetActive(!_isLocked);
  _best->Owner().SetActive(!_isLocked);
  // Only hides it: for an open difficulty, Initialize decides whether progress is seen.
  if (_isLocked) _diffProgressItem->Owner().SetActive(false);
}

void LumoButtonWithImage::SetDifficulty(puzzle::LevelDifficulty difficulty) {
  if (!_isLocked) _diffProgressItem->Initialize(difficulty);
}

void LumoButtonWithImage::UpdateIcon(bool isTest) {
  // Without a sprite of the wanted kind the present icon stays.
  if (const engine::Sprite& icon = isTest ? _specialIcon : _defaultIcon)
    _difficultyIcon->SetSprite(icon);
}

}  // namespace ui
