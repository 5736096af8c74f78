/*
 * Carries event records between copies of a player's state. MigrateToLumoLiveOps fills a store
 * that has no common record yet, GetSyncData writes out the common record and what belongs to the
 * current event, and MergeSyncData takes such a copy in: first the common record, then the
 * finished events, then the progress of the other copy's event.
 */
#include "liveops/events/live_ops_sync.h"

#include <algorithm>

#include "liveops/events/live_ops_controller_parts.h"

namespace liveops {
namespace {

template <class Record>
void Copy(const ILiveOpsProgressCollection& from, ILiveOpsProgressCollection& to, int eventId) {
  if (const auto record = from.GetProgress<Record>(eventId)) to.SetProgress(eventId, *record);
}

// False when the other copy has no such record.
template <class Record>
bool MergeRecord(const ILiveOpsProgressCollection& other, ILiveOpsProgressCollection& own,
                 int eventId) {
  const auto theirs = other.GetProgress<Record>(eventId);
  if (!theirs) return false;
  auto ours = own.GetProgress<Record>(eventId);
  // The record in hand is a copy, so a merge counts only once it is written back, which is skipped
  // when Merge reports no change.
  if (!ours)
    own.SetProgress(eventId, *theirs);
  else if (ours->Merge(*theirs))
    own.SetProgress(eventId, *ours);
  return true;
}

}  // namespace

void LiveOpsMigration::MigrateToLumoLiveOps(core::IDataProvider& data,
                                            ILiveOpsProgressCollection& collection) const {
  // The common record marks the migration as done, so a second run changes nothing.
  if (data.HasKey(LiveOpsCommonProgress::Key)) return;
  data.SetValue(LiveOpsCommonProgress::Key, Common);
  const int id = Common.CurrentEventId;
  if (id < 1) return;
  if (Event) collection.SetProgress(id, *Event);
  if (Postcards) collection.SetProgress(id, *Postcards);
  if (Map) collection.SetProgress(id, *Map);
}

void LiveOpsController::GetSyncData(core::IDataProvider& data,
                                    ILiveOpsProgressCollection& collection) const {
  const LiveOpsCommonProgress& common = *Started().Common;
  data.SetValue(LiveOpsCommonProgress::Key, common);
  if (common.CurrentEventId == -1) return;
  // Only kinds that exist are copied, so a map event leaves no postcard record.
  Copy<LiveOpsEventProgress>(*Progress(), collection, common.CurrentEventId);
  Copy<LiveOpsPostcardLevelsProgress>(*Progress(), collection, common.CurrentEventId);
  Copy<MapProgress>(*Progress(), collection, common.CurrentEventId);
}

void LiveOpsController::MergeSyncData(core::IDataProvider& data,
                                      ILiveOpsProgressCollection& collection) {
  LiveOpsCommonProgress other;
  if (data.Read(LiveOpsCommonProgress::Key, other) != core::Stored::Value) return;
  CommonData& common = Started().Common;
  common.Set([&](LiveOpsCommonProgress& own) {
    own.InstallDateLong = std::min(own.InstallDateLong, other.InstallDateLong);
    for (const LiveOpsEventType type : other.FinishedTutorials)
      if (std::ranges::find(own.FinishedTutorials, type) == own.FinishedTutorials.end())
        own.FinishedTutorials.push_back(type);
  });
  for (const LiveOpsFinishedEvent& event : other.FinishedEvents) {
    if (common->IsEventFinished(event.Id)) continue;
    // Added at once, so an event listed twice in the other copy is taken once.
    common.Set([&](LiveOpsCommonProgress& own) { own.FinishedEvents.push_back(event); });
    if (event.Id != CurrentEventId()) continue;
    SetEventFinished();
    UpdateState(false);
  }

  const int id = other.CurrentEventId;
  const auto progress = collection.GetProgress<LiveOpsEventProgress>(id);
  if (id < 1 || !progress) return;
  const auto event = _parts->Current.Shared();
  // An initialized event holds its levels in memory and would write them over records merged
  // behind its back, so it does the merge itself.
  if (event && event->Id() == id && event->IsInitialized()) {
    event->Merge(collection, *progress);
    return;
  }
  MergeRecord<LiveOpsEventProgress>(collection, *Progress(), id);
  // The answer tells whether the other copy had postcards, changed or not; only without them is a
  // map looked for.
  if (!MergeRecord<LiveOpsPostcardLevelsProgress>(collection, *Progress(), id))
    MergeRecord<MapProgress>(collection, *Progress(), id);
}

}  // namespace liveops
