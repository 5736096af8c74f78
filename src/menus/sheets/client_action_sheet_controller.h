/*
 * Declares the window that asks about a begun level, and the small ContinueSheet through which
 * callers open it knowing only the contract and its settings.
 */
#pragma once
#include "menus/contract/continue_sheet.h"
#include "ui/controls/sheet_animation.h"
#include "ui/windows/windows.h"

namespace menus {

// Asks whether a level that was begun goes on or begins anew.
class ClientActionSheetController : public ui::AbstractWindowViewController,
                                    public ui::SheetMotion,
                                    public ui::IOpen<ClientActionSheetSettings> {
 public:
  std::string ScreenId() const override { return ""; }
  void Open(ClientActionSheetSettings settings) override;

  // The target may have moved with the new layout, so the sheet is placed again.
  void OnSizeChanged() override { FollowTarget(); }

 private:
  void OnSubscribe() override;
  void AfterHide() override;
  // An empty action only closes, as cancelling does.
  void Close(const ui::Action& action = {});
  // Without an active target it leaves the placing to SheetMotion.
  void MoveToTarget() override;

  // Kept while the window is open, since the buttons read their actions from it when tapped and
  // MoveToTarget reads the offset.
  ClientActionSheetSettings _settings;
  engine::Ref<engine::Button> _newGameButton, _continueButton, _cancelButton, _outside;
  engine::Ref<engine::Node> _ground, _arrow;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &ClientActionSheetController::_back,
      &ClientActionSheetController::_content, &ClientActionSheetController::_newGameButton,
      &ClientActionSheetController::_continueButton, &ClientActionSheetController::_cancelButton,
      &ClientActionSheetController::_outside, &ClientActionSheetController::_ground,
      &ClientActionSheetController::_arrow>;
};
inline const bool ClientActionSheetControllerKnown = engine::Know<ClientActionSheetController>();

class ContinueSheet : public IContinueSheet {
 public:
  void Open(ClientActionSheetSettings settings) override;
};

}  // namespace menus
