/*
 * Starts kakuro levels, turns the combinations setting off and hides it on narrow screens, and
 * lets a hint through only when the selected cell takes digits.
 */
#include "board/variants/kakuro_board_controller.h"

#include "engine/device/device_profile.h"

namespace board {

void KakuroBoardController::Initialize(std::shared_ptr<puzzle::PlayedLevel> level,
                                       puzzle::ILevelDataBuilder& builder) {
  ModeBoardController::Initialize(std::move(level), builder);
  UpdateKakuroCombinations();
  // Handed over on wide and narrow screens alike, with nothing in it yet.
  InputController().SetCombinations(RunCombinations{});
}

void KakuroBoardController::OnHintPressed(bool areHintsAvailable) {
  if (TakesDigits(SelectedCell())) ModeBoardController::OnHintPressed(areHintsAvailable);
}

// Small screens have no room for them.
void KakuroBoardController::UpdateKakuroCombinations() {
  constexpr int Narrowest = 700;  // pixels
  constexpr auto Combinations = puzzle::SettingsItemType::KakuroCombinations;
  // A width of exactly 700 keeps the setting, 699 loses it.
  if (engine::DeviceProfile::Current().Width >= Narrowest) return;
  puzzle::LocalLevelSettingsBase& settings = *Data().LocalSettings;
  settings.SetHideInSettingsPanelValue(Combinations, true);
  settings.SetValue(Combinations, false);
}

}  // namespace board
