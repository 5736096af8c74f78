/*
 * Boils the state of the preferences, the saves, the game data, the levels and the import down to
 * one line of text. Each event or poll changes a field and then calls Update, which picks a single
 * key anew from all of them. SecondsUntilDue tells when OnUpdate next has something to do, so the
 * two must agree on what counts as a change.
 */
#include "app/notice.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "engine/base/files.h"
#include "engine/device/folders.h"
#include "engine/device/preferences.h"
#include "engine/device/system.h"
#include "engine/scene/template.h"
#include "migration/migration_manager.h"
#include "puzzle/save/db_provider.h"

namespace app {

using puzzle::DbTrouble;

void Notice::Make() {
  engine::Template::Named("app/notice")
      ->Instantiate<Notice>(&engine::World::Get().Persistent().Root());
}

void Notice::ShowNoLevels() {
  if (!_instance) return;
  _instance->_hasLevels = false;
  _instance->Update();
}

void Notice::OnCreate() {
  _instance = this;
  _saves = &core::Service<puzzle::DbProvider>();
  _saves->TroubleChanged.Add<&Notice::Update>(this);
  LookAgainLater();
  _line->Clicked.Add<&Notice::OnClicked>(this);
  using migration::MigrationManager;
  const auto import = core::Service<MigrationManager>().Outcome();
  if (import == MigrationManager::Result::Done) _import = "notice_import_done";
  if (import == MigrationManager::Result::Failed) _import = "notice_import_failed";
  Update();
}

double Notice::SecondsUntilDue() const {
  // A refusal that began or ended since the last update makes this due at once. OnUpdate then
  // brings _refusal in line, which ends the hurry.
  if (engine::Preferences::Get().IsRefused() != (_refusal != nullptr)) return 0;
  if (_saves->Trouble() == DbTrouble::None) return engine::Never;
  return std::max(0.0, _lookAgainAt - engine::Clock::Get().PlaySeconds());
}

// Damage is found at the start, or when the player opens something.
void Notice::OnUpdate() {
  if (_saves->Trouble() != DbTrouble::None && engine::Clock::Get().PlaySeconds() >= _lookAgainAt) {
    _saves->LookAgain();
    LookAgainLater();
  }
  const bool isRefused = engine::Preferences::Get().IsRefused();
  // Reads and clears the flag in one step, so that each finding is handled once and one that
  // arrives meanwhile is not lost.
  const bool hasFoundDamage = engine::HasFoundDamage.exchange(false);
  if (isRefused == (_refusal != nullptr) && !hasFoundDamage) return;
  // Once there is room again, it takes a while until that is noticed.
  if (!isRefused)
    _refusal = nullptr;
  else if (!_refusal)
    _refusal = engine::system_info::IsDiskFull(engine::Folders::Get().Persistent)
                   ? "notice_disk_full"
                   : "notice_saves_not_writable";
  _isDamageTold |= hasFoundDamage;
  Update();
}

// As often as a level is saved that nobody plays.
void Notice::LookAgainLater() { _lookAgainAt = engine::Clock::Get().PlaySeconds() + 20; }

void Notice::OnClicked() {
  _isDamageTold = false;
  _import = nullptr;
  Update();
}

void Notice::Update() {
  // Later checks override earlier ones. With an import done and damage found, the damage is told;
  // if the saves are also in use, that is told instead, and it stays after a click, which clears
  // only the first two.
  const char* key = _import;
  if (_isDamageTold) key = "notice_data_damaged";
  if (_refusal) key = _refusal;
  switch (_saves->Trouble()) {
    case DbTrouble::None:
      break;
    case DbTrouble::DiskFull:
      key = "notice_disk_full";
      break;
    case DbTrouble::InUse:
      key = "notice_saves_in_use";
      break;
    case DbTrouble::Damaged:
    case DbTrouble::NotWritable:
      key = "notice_saves_not_writable";
      break;
  }
  if (!_hasLevels) key = "notice_no_levels";
  _line->Owner().SetActive(key != nullptr);
  if (key) _text->SetKey(key);
}

}  // namespace app
