/*
 * Runs the import of an earlier edition's database, from finding its file to letting the caller go
 * on. Migrate opens the edition and starts Run, which awaits DoSteps; each step passes through Do
 * and DoNow, on the worker or on the main thread. The steps share _import with its databases and
 * flags, while _issue, _isOver and _isDone carry a step's result back to the loop. At the end
 * Finish goes by whether the transaction was stored, and settles what becomes of the old file.
 */
#include "migration/migration_manager.h"

#include "core/container/project_context.h"
#include "engine/base/log.h"
#include "engine/device/system.h"
#include "migration/android/migration_manager_android.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/save/game_history.h"
#include "services/local/local_plugins.h"
#include "ui/windows/client_windows.h"

namespace migration {

using core::Service;
using menus::DataTransferWindowController;
using puzzle::SudokuAnalytics;

namespace {

constexpr int OpeningStage = 5;

// Whether the modules have something to bring, each when it is made.
void SetStates(int state, bool isForNewOnly) {
  auto& data = Service<core::IDataProvider>();
  using namespace puzzle::PrefsConsts;
  // An opened edition sets all four keys back to 0. Otherwise 1 is written only where a key is
  // absent, so a 0 that a failed module import left stays and is tried again.
  for (const char* key : {DailyChallengeMigrationState, LiveopsMigrationState, AwardsMigrationState,
                          AwardsChallengesMigrationState})
    if (!isForNewOnly || !data.HasKey(key)) data.SetValue(key, state);
}

}  // namespace

// Raised first, so that a step still on the worker can notice it. _worker is declared last and
// therefore destroyed first, while what the step uses still exists.
MigrationManager::~MigrationManager() { _import.Watch.IsCancelled = true; }

void MigrationManager::Migrate(std::function<void()> onFinished) {
  SudokuAnalytics::SendMigrationStartEvent(OpeningStage);
  _files = std::make_unique<OldFiles>(
      Service<services::LocalPlugins>().Settings().Address("earlier_edition"),
      Service<core::IDataProvider>());
  // Kept in a constant, because a failing Open marks the file as done, and HasDatabase would then
  // deny it.
  const bool isThere = _files->HasDatabase();
  if (isThere) _edition = Open();
  SudokuAnalytics::SendMigrationEndEvent(OpeningStage, _edition || !isThere,
                                         isThere ? "" : "migration not needed");
  // A module that was kept from its part tries again.
  SetStates(_edition ? 0 : 1, !_edition);
  if (!_edition) return onFinished();
  // Set before Run starts, which calls it at the end; IsStarted goes by it, too.
  _onFinished = std::move(onFinished);
  Start(Run());
}

std::unique_ptr<OldEdition> MigrationManager::Open() {
  std::unique_ptr<OldEdition> edition;
  engine::Guard("opening the earlier edition's games", [&] {
    _import.Old = _files->OpenDatabase();
    _import.OldFile = _files->Database();
    _import.SaveFile = Service<puzzle::DbProvider>().FilePath();
    if (DbDataProviderOldAndroid::IsIn(*_import.Old))
      edition = std::make_unique<MigrationManagerAndroid>(
          _import, _files->Folder(),
          MigrationManagerAndroid::Services{Service<core::IDataProvider>(),
                                            Service<puzzle::GlobalSettings>(),
                                            Service<ui::IThemeManager>()});
  });
  if (edition) return edition;
  // Reached when something threw or IsIn said no. The mark keeps the same file from being tried at
  // every start.
  _import.Old.reset();
  _outcome = Result::Failed;
  _files->SetDone();
  return nullptr;
}

// The steps --------------------------------------------------------------------------------------

// Whatever happens, the game goes on.
engine::Routine MigrationManager::Run() {
  try {
    co_await DoSteps();
  } catch (...) {
    engine::LogCurrentException("an import");
  }
  // The member is emptied before the call, so IsStarted is already false while the callback runs.
  std::exchange(_onFinished, nullptr)();
}

engine::Routine MigrationManager::DoSteps() {
  constexpr int ManyGames = 1500;  // take a while
  auto& windows = ui::ClientWindows::Get();
  // Kept in a member, as the worker's task refers to its elements while this routine is suspended.
  _steps = _edition->Steps();
  for (const MigrationStep& step : _steps) {
    SudokuAnalytics::SendMigrationStartEvent(step.Stage);
    co_await Do(step);
    SudokuAnalytics::SendMigrationEndEvent(step.Stage, _issue.empty(), _issue);
    _import.HasProblems |= !_issue.empty();
    if (_isOver) break;
    // Asked after a step, since the steps do the counting: 1499 games open no window, 1500 do.
    if (!_window && _import.CompletedGames >= ManyGames)
      _window =
          dynamic_cast<DataTransferWindowController*>(windows.Open<DataTransferWindowController>());
    ShowProgress(_progress = step.Progress);
  }
  Finish();
  // A window does not close while it is still on its way in.
  while (windows.IsOpened<DataTransferWindowController>()) {
    windows.Close<DataTransferWindowController>();
    co_await engine::NextFrame();
  }
}

engine::Routine MigrationManager::Do(const MigrationStep& step) {
  if (step.On == MigrationStep::Thread::Main) {
    DoNow(step);
    co_return;
  }
  _isDone = false;
  _import.Watch.Written = 0;
  // The atomic flag is set after DoNow has returned, so the main thread reads _issue and _isOver
  // only when the worker has finished with them.
  _worker.Do([this, &step] {
    DoNow(step);
    _isDone = true;
  });
  while (!_isDone) {
    // From 0.2 towards a step's 0.6, with Written at 0.5, the window shows 0.4.
    ShowProgress(_progress + (step.Progress - _progress) * _import.Watch.Written);
    co_await engine::NextFrame();
  }
}

void MigrationManager::DoNow(const MigrationStep& step) {
  _issue.clear();
  try {
    step.Do();
  } catch (const std::exception& failure) {
    engine::LogCurrentException("an import");
    const auto* const refusal = dynamic_cast<const MigrationDbException*>(&failure);
    _issue = refusal ? refusal->Query : failure.what();
    // These two kinds end the import. Other exceptions are only noted, and the next step runs.
    _isOver = refusal || dynamic_cast<const puzzle::DbError*>(&failure);
  }
}

void MigrationManager::ShowProgress(float progress) {
  if (_window) _window->UpdateValue(progress);
}

// What was not stored is gone with its transaction, and the next start begins anew.
void MigrationManager::Finish() {
  const bool isStored = _import.IsStored;
  // Saves works on SaveDb and goes before it; Old goes before BackupDb renames its files. After
  // Store these three are already empty.
  _import.Saves.reset();
  _import.SaveDb.reset();
  _edition.reset();
  _import.Old.reset();
  if (!isStored) {
    _outcome = Result::Failed;
    // After a failure that ended the steps early the file stays unmarked, so the next start finds
    // it again.
    if (!_isOver) _files->SetDone();
    return SudokuAnalytics::SendMigrationFailEvent(
        1, engine::system_info::Model(), engine::system_info::AppVersion(),
        engine::system_info::FreeDiskBytes(_files->Folder()));
  }
  // A renamed file is no longer found by HasDatabase; where renaming fails, the mark has to do
  // that.
  if (!_files->BackupDb()) _files->SetDone();
  Service<core::IDataProvider>().SetValue(puzzle::PrefsConsts::MainMigrationState, 1);
  Service<puzzle::GameHistory>().TakeImported();
  if (_import.HasImported) _outcome = Result::Done;
}

}  // namespace migration
