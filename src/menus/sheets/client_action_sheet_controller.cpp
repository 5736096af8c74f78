/*
 * Asks whether to begin anew, continue or cancel, and stands beside a target if it was given one.
 * Open keeps the settings, each button ends in Close, and AfterHide runs the closing action when
 * the sheet has gone. MoveToTarget works out the place afresh from where the target is now.
 */
#include "menus/sheets/client_action_sheet_controller.h"

#include "ui/windows/client_windows.h"

#include <algorithm>

#include "engine/scene/world.h"

namespace menus {
namespace {

constexpr float TopBar = 44;     // stays free
constexpr float Overlap = 2.8f;  // of the arrow and the sheet

}  // namespace

void ClientActionSheetController::Open(ClientActionSheetSettings settings) {
  _settings = std::move(settings);
  TargetRect = _settings.TargetRect;
  _tabletAnimation = static_cast<bool>(TargetRect);
  _arrow->SetActive(IsPopover());
  _back->SetPaint(IsPopover() ? engine::Paint(engine::Clear) : engine::Paint::Named("scrim"));
}

void ClientActionSheetController::OnSubscribe() {
  BackBy([this] { Close(); }, _cancelButton, _outside);
  _newGameButton->Clicked.Add(WhileSubscribed(), [this] { Close(_settings.NewGameAction); });
  _continueButton->Clicked.Add(WhileSubscribed(), [this] { Close(_settings.ContinueAction); });
}

// What is chosen leads to another scene: the window beneath does not come back before that.
void ClientActionSheetController::Close(const ui::Action& action) {
  // Copied because the argument can refer into _settings, which need not outlive the closing.
  const ui::Action chosen = action;
  _manager->CloseTopmost(false);
  if (chosen) chosen();
}

void ClientActionSheetController::AfterHide() {
  // Taken out before it is called, so it runs once at most for each opening.
  if (const ui::Action closed = std::exchange(_settings.ClosedAction, {})) closed();
}

void ClientActionSheetController::MoveToTarget() {
  if (!TargetRect || !TargetRect->IsActive()) return SheetMotion::MoveToTarget();
  // The bounds and sizes read below must be those of the current layout.
  engine::World::Get().LayOutNow();
  engine::Node& sheet = _content->Owner();
  const engine::Node& screen = *sheet.Parent();
  const engine::Vec2 target = screen.ToLocal(TargetRect->WorldBounds().Center());
  const float height = _ground->Size().Y, arrow = _arrow->Size().Y;
  const float above = target.Y + _settings.OffsetY + arrow;
  // With the target's centre at 320, an offset of 30 and an arrow 9 high, the sheet would begin at
  // 359. If it doesn't fit under the top bar, its upper edge goes to 287 instead: 320 - 15 - 18.
  const bool isAbove = above + height < screen.LocalRect().Top() - TopBar;
  const float below = target.Y - _settings.OffsetY / 2 - 2 * arrow - height;
  const float bottom = (isAbove ? above : below) - _ground->OffsetMin().Y;
  const float free = (screen.Size().X - sheet.Size().X) / 2;
  // On a screen 1000 wide, a sheet of 300 can move 350 to each side. For a target at 400 it stops
  // at 350, and the arrow moves the other 50. The sheet must not be wider than the screen, as
  // std::clamp needs its bounds in order.
  const float x = std::clamp(target.X, -free, free);
  sheet.SetWorldPosition(screen.ToWorld() *
                         engine::Vec2{x, bottom + sheet.Size().Y * sheet.Pivot().Y});

  // It points at the target.
  const float edge = isAbove ? 0 : 1;
  _arrow->SetAnchors({0.5f, edge}, {0.5f, edge});
  _arrow->SetPosition({target.X - x, (arrow / 2 - Overlap) * (isAbove ? -1.0f : 1.0f)});
  _arrow->SetRotation(isAbove ? 180 : 0);
}

void ContinueSheet::Open(ClientActionSheetSettings settings) {
  ui::ClientWindows::Get().Open<ClientActionSheetController>(std::move(settings), true);
}

}  // namespace menus
