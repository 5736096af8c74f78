/*
 * Answers with the stored install date if there is one, and otherwise asks the base class and
 * stores its answer, so that later changes there no longer matter.
 */
#pragma once
#include "core/storage/data_provider.h"
#include "puzzle/progress/game_constants.h"
#include "services/session/lumo_app_controller.h"

namespace app {

// Keeps the first install date that it was told.
class SudokuAppController : public services::LumoAppController {
 public:
  explicit SudokuAppController(core::IDataProvider& data) : _dataProvider(data) {}

  engine::DateTime InstallDate() override {
    constexpr const char* Key = puzzle::PrefsConsts::InstallDateKey;
    const auto known = _dataProvider.GetValue<engine::DateTime>(Key);
    // A default date counts as nothing stored.
    if (known != engine::DateTime()) return known;
    const engine::DateTime date = LumoAppController::InstallDate();
    _dataProvider.SetValue(Key, date);
    return date;
  }

 private:
  core::IDataProvider& _dataProvider;
};

}  // namespace app
