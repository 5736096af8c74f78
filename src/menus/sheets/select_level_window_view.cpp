/*
 * Shows the rows of the difficulty sheet, moves the keyboard selection among them and places the
 * sheet beside its target. The controller sets TargetRect and the animation type, then the visible
 * rows and their states. MoveToTarget measures the sheet after a forced layout and keeps it inside
 * the margins, while the arrow goes on pointing at the target. Without an active target the base
 * class does the placing.
 */
#include "menus/sheets/select_level_window_view.h"

#include <algorithm>

#include "engine/scene/world.h"
#include "engine/ui/input/input.h"
#include "puzzle/progress/difficulty_name.h"
#include "ui/localization/localized.h"

namespace menus {
namespace {

constexpr float Margin = 14;       // to the edges of the screen
constexpr float Distance = 20;     // to the button; the arrow bridges it
constexpr float ArrowHeight = 58;  // above the lower edge, where there is room for that

// A node's place in another one's own coordinates, which may be mirrored.
engine::Rect PlaceIn(const engine::Node& space, const engine::Node& node) {
  const engine::Rect bounds = node.WorldBounds();
  // Mirroring swaps the corners: if the smallest world X becomes 30 here and the largest 10, the
  // rectangle must still run from 10 to 30.
  const engine::Vec2 a = space.ToLocal(bounds.Min()), b = space.ToLocal(bounds.Max());
  return engine::Rect::Between({std::min(a.X, b.X), std::min(a.Y, b.Y)},
                               {std::max(a.X, b.X), std::max(a.Y, b.Y)});
}

std::string GetDescriptionText(puzzle::LevelDifficulty difficulty, int neededLevels) {
  const std::string key = "simple_actionsheet_unlock_" + puzzle::LowerCaseName(difficulty);
  // One level has a text of its own, which takes no number.
  return neededLevels == 1 ? ui::Localized(key + "_1") : ui::Localized(key, neededLevels);
}

}  // namespace

void SelectLevelWindowView::SetAnimationType(bool isTabletAnimation) {
  _tabletAnimation = isTabletAnimation;
  _phoneAnimationObj->SetActive(!IsPopover());
  _tabletAnimationObj->SetActive(IsPopover());
  _back->SetPaint(IsPopover() ? engine::Paint::Named("shadow", 0.14f)
                              : engine::Paint::Named("scrim"));
}

void SelectLevelWindowView::SetActiveRestartButton(bool isActive) {
  _restartButton->Owner().SetActive(isActive);
  _separator->SetActive(isActive);
}

void SelectLevelWindowView::SetActiveDifficulties(
    const std::vector<puzzle::LevelDifficulty>& difficulties) {
  for (const auto& [difficulty, row] : _buttons)
    row->Owner().SetActive(std::ranges::find(difficulties, difficulty) != difficulties.end());
}

void SelectLevelWindowView::SetButtonsStates(const puzzle::IUnlockDifficulty& difficulties) {
  for (const auto& [difficulty, row] : _buttons)
    if (difficulties.IsDifficultyUnlocked(difficulty))
      row->SetState(ui::DifficultyState::unlocked, "");
    else
      row->SetState(
          ui::DifficultyState::locked,
          GetDescriptionText(difficulty, difficulties.LevelsToUnlockedDifficulty(difficulty)));
}

void SelectLevelWindowView::SetButtonsDifficulty() {
  for (const auto& [difficulty, row] : _buttons) row->SetDifficulty(difficulty);
}

void SelectLevelWindowView::UpdateIcons(bool isTest) {
  for (const auto& button : _buttons) button.row->UpdateIcon(isTest);
}

void SelectLevelWindowView::OnKey(const engine::KeyPress& key) {
  const int way = key.Name == "Up" ? -1 : key.Name == "Down" ? 1 : 0;
  if (way == 0 && key.Name != "Return") return;
  std::vector<ui::LumoButtonWithImage*> rows = Owner().GetAllInChildren<ui::LumoButtonWithImage>();
  // Hidden or disabled rows are dropped first, so that a step goes straight to the next row that
  // can be used.
  std::erase_if(rows, [](auto* row) { return !row->IsActive() || !row->IsInteractable(); });
  if (rows.empty()) return;

  engine::Input& input = engine::Input::Get();
  const int last = static_cast<int>(rows.size()) - 1;
  // With nothing selected, a key goes to the chosen row, or to the first if none is chosen,
  // without a step. From a selected row it moves by one and stops at the ends: in three rows, Down
  // on the third stays there. Return has a step of 0 and keeps the row.
  int next = 0;
  for (int i = 0; i <= last; ++i)
    if (rows[i]->IsChosen()) next = i;
  for (int i = 0; i <= last; ++i)
    if (&rows[i]->Owner() == input.Selected()) next = std::clamp(i + way, 0, last);
  input.Leave();  // or what the mouse rests on would look selected, too
  input.Select(&rows[next]->Owner());
}

void SelectLevelWindowView::MoveToTarget() {
  const bool hasTarget = TargetRect && TargetRect->IsActive();
  _arrow->SetActive(hasTarget);
  if (!hasTarget) return BaseActionSheetView::MoveToTarget();

  // The sizes and bounds read below would otherwise be those from before the latest changes to the
  // rows.
  engine::World::Get().LayOutNow();
  engine::Node& sheet = _content->Owner();
  const engine::Node& screen = *sheet.Parent();
  const engine::Rect room = screen.LocalRect().Shrunk({Margin, Margin, Margin, Margin});
  const engine::Rect button = PlaceIn(screen, *TargetRect);
  const float middle = button.Center().Y;
  // The sheet goes to the left of the button. With room from 14 to 1000 upwards, a sheet 400 wide
  // and 700 high, and a button at X 600 with its middle at 500, the corner is at X 180 (600 - 20 -
  // 400) and Y 300, since 442 would put the top outside. If the sheet doesn't fit, the left and
  // lower margins win.
  const engine::Vec2 corner{
      std::max(room.X, button.X - Distance - sheet.Size().X),
      std::max(room.Y, std::min(middle - ArrowHeight, room.Top() - sheet.Size().Y))};
  // The node is positioned by its pivot, so the pivot's offset is added to the corner.
  sheet.SetWorldPosition(screen.ToWorld() * (corner + sheet.Size() * sheet.Pivot()));
  // Measured from the sheet's lower edge. It equals ArrowHeight unless the margins moved the
  // sheet: in the example above it is 500 - 300 = 200.
  _arrow->SetY(middle - corner.Y);
}

}  // namespace menus
