/*
 * Keeps the player's place among the packs in _data, stored under Key, and the ids of the present
 * pack in _levels. LoadData runs at start and after downloads; once SelectActualPackage finds a
 * pack with a level still to give, OnInitialized is raised. GetActualLevel then goes one level
 * further on each day it is asked, and moves to the next pack through SelectActualPackage when
 * _levels runs out. Progress and completion are read together with the date of the level, so they
 * count for that day alone.
 */
#include "todays_goals/goals/todays_goals_levels_provider.h"

#include <algorithm>

#include "engine/base/log.h"

namespace todays_goals {

TodaysGoalsLevelsProvider::TodaysGoalsLevelsProvider(core::IDataProvider& provider,
                                                     const core::IJsonProvider& json,
                                                     TodaysGoalsResourcesManager& content,
                                                     const TodaysGoalsTimeController& time,
                                                     const TodaysGoalsSegmentController& segments,
                                                     IGame& game)
    : _provider(provider), _json(json), _content(content), _time(time), _segments(segments) {
  provider.ReadRecord(Key, _data);
  using Self = TodaysGoalsLevelsProvider;
  content.ApplyUpdates.Add<&Self::OnApplyUpdates>(this);
  content.PackagesLoaded.Add<&Self::LoadData>(this);
  content.PackagesMaxSequenceChanged.Add<&Self::OnMaxSequenceChanged>(this);
  game.LevelStarted.Add<&Self::OnLevelStarted>(this);
  game.LevelCompleted.Add<&Self::OnLevelCompleted>(this);
  game.LevelProgressChanged.Add<&Self::OnLevelProgressChanged>(this);
}

void TodaysGoalsLevelsProvider::Initialize() {
  LoadData();
  // The first pack is enough to begin with, whatever becomes of the others.
  _content.Cache().LevelPackageSaved.Add(this, [this](int sequence) {
    if (!_isInitialized && sequence == _data.ActualSequence) LoadData();
  });
}

void TodaysGoalsLevelsProvider::LoadData() {
  // SelectActualPackage runs on every call, since the content may have changed, but the exchange
  // is reached only after it succeeds. So a failed try can be repeated, and OnInitialized comes
  // once.
  if (!SelectActualPackage() || std::exchange(_isInitialized, true)) return;
  OnInitialized.Raise();
}

// The packs --------------------------------------------------------------------------------------

void TodaysGoalsLevelsProvider::MoveTo(int sequence) {
  _data.ActualSequence = sequence;
  // The index is that of the level given last, so -1 makes the first level of the pack the next
  // one.
  _data.ActualLevelIndex = -1;
  _data.ActualProgress = 0;
  _data.IsLevelCompleted = _data.IsLevelStarted = false;
}

bool TodaysGoalsLevelsProvider::ParseLevelPackage() {
  // Emptied first, so that a pack that is missing or cannot be read leaves no ids of another one
  // behind.
  _levels.clear();
  const int sequence = _data.ActualSequence;
  if (!_content.Cache().IsPackageExist(sequence)) return false;
  const auto file = TodaysGoalsResourcesManager::LevelPackageQpkFiles::Content;
  const bool isRead = engine::Guard("reading secret levels", [&] {
    _levels = _json
                  .FromJson<TodaysGoalsLevelsPackContentModel>(
                      _content.GetLevelPackageFile(sequence, file))
                  .Content;
  });
  if (!isRead) {
    TodaysGoalsAnalytics::SendContentError(std::to_string(sequence), ContentType::levels);
    _content.Cache().DeletePackage(sequence);
  }
  return !_levels.empty();
}

// Reads the present pack, or the next one when its last level was given. False when it is not here.
bool TodaysGoalsLevelsProvider::SelectActualPackage() {
  // Copied, so that pack stays a valid iterator whatever the calls to _content below do to the
  // list.
  const std::vector<TodaysGoalsBackendContent> packs = _content.Packages().content;
  if (packs.empty()) return false;
  using Pack = TodaysGoalsBackendContent;
  auto pack = std::ranges::find(packs, _data.ActualSequence, &Pack::sequence);
  if (pack == packs.end()) {  // the service has it no more
    _content.Cache().DeletePackage(_data.ActualSequence);
    // With packs 2, 5 and 6 listed, a player in pack 3 goes on to 5, and one in pack 7 starts from
    // 2.
    const auto isLater = [this](int sequence) { return sequence > _data.ActualSequence; };
    pack = std::ranges::find_if(packs, isLater, &Pack::sequence);
    if (pack == packs.end()) pack = packs.begin();
    MoveTo(pack->sequence);
    SaveData();
  }
  if (!ParseLevelPackage()) return false;
  // Of 3 levels, index 1 leaves one to give; at index 2 the pack is done.
  if (_data.ActualLevelIndex + 1 < static_cast<int>(_levels.size())) return true;

  if (packs.size() == 1) {
    _data.WasLooped = true;
    MoveTo(pack->sequence);
    SaveData();
    return true;
  }
  _content.Cache().DeletePackage(_data.ActualSequence);
  if (++pack != packs.end()) {
    _data.SavedMaxSequence = std::max(_data.SavedMaxSequence, pack->sequence);
  } else {
    _data.WasLooped = true;
    // Taken before MoveTo, which overwrites the number of the pack just finished.
    _data.SavedMaxSequence = _data.ActualSequence;
    pack = packs.begin();
  }
  MoveTo(pack->sequence);
  SaveData();
  const bool isHere = ParseLevelPackage();
  _content.UpdatedPackagesContentList(_data.ActualSequence);
  return isHere;
}

void TodaysGoalsLevelsProvider::OnMaxSequenceChanged(const TodaysGoalsBackendContentModel& list) {
  // With 2 as the furthest pack played and 3 on offer, this passes on 3, whichever old pack is
  // being repeated.
  if (_data.WasLooped && _data.SavedMaxSequence < list.max_sequence)
    _content.UpdatedPackagesContentList(_data.SavedMaxSequence + 1);
}

// There is something new at last for whoever has played everything.
void TodaysGoalsLevelsProvider::OnApplyUpdates() {
  const TodaysGoalsBackendContentModel& list = _content.Packages();
  if (!_data.WasLooped || _data.SavedMaxSequence >= list.max_sequence || list.content.empty())
    return;
  _data.WasLooped = false;
  _data.ActualSequence = list.content.front().sequence;
  SaveData();
}

// The level --------------------------------------------------------------------------------------

std::string TodaysGoalsLevelsProvider::GetActualLevel() {
  const bool isNew = !IsFromToday();
  // Worked out anew at each use, since SelectActualPackage may move _data: with 3 levels and index
  // 2, a new day gives 3, which is past the end, and then 0 in the next pack.
  const auto index = [&] {
    return static_cast<std::size_t>(std::max(_data.ActualLevelIndex + (isNew ? 1 : 0), 0));
  };
  if (index() >= _levels.size() && !SelectActualPackage()) return "";
  if (index() >= _levels.size()) return "";
  if (isNew) _data.ActualProgress = 0;
  // Asking again on the same day keeps a finished level finished.
  if (isNew || !_data.IsLevelStarted) _data.IsLevelCompleted = false;
  _data.ActualLevelIndex = static_cast<int>(index());
  _data.IsLevelStarted = true;
  _data.LevelSetupDate = _time.TodayBinary();
  SaveData();
  return _levels[static_cast<std::size_t>(_data.ActualLevelIndex)];
}

std::string TodaysGoalsLevelsProvider::GetPackageId(int sequence) const {
  const TodaysGoalsBackendContent* pack = _content.FindPackage(sequence);
  return pack ? _content.Cache().GetFilePath(pack->url).string() : "";
}

void TodaysGoalsLevelsProvider::OnLevelStarted(const std::string& levelId,
                                               const std::string& difficulty) {
  if (!_isInitialized) return;
  TodaysGoalsAnalytics::SendSecretLevelStart(levelId, difficulty, _segments.SecondsLeft(),
                                             _segments.ActualSegmentIndex() + 1);
  _data.IsLevelStarted = true;
  SaveData();
}

void TodaysGoalsLevelsProvider::OnLevelCompleted(const std::string& levelId, int seconds,
                                                 const std::string& difficulty) {
  if (!_isInitialized) return;
  TodaysGoalsAnalytics::SendSecretLevelFinish(levelId, difficulty, _segments.SecondsLeft(), seconds,
                                              _segments.ActualSegmentIndex() + 1);
  CompleteActualLevel();
}

void TodaysGoalsLevelsProvider::CompleteActualLevel() {
  // Reached from the game's own report and from TodaysGoalsGameEvents::Take alike; the flag is
  // only read together with the date.
  _data.IsLevelCompleted = true;
  SaveData();
}

void TodaysGoalsLevelsProvider::OnLevelProgressChanged(const std::string&, float progress) {
  // Without a level given today, the progress would belong to an earlier day's.
  if (!IsFromToday()) return;
  _data.ActualProgress = progress;
  SaveData();
}

void TodaysGoalsLevelsProvider::SyncData(const TodaysGoalsLevelsProviderData& data) {
  _data = data;
  SaveData();
  // Parsed only: SelectActualPackage would take a pack missing from the list as withdrawn and move
  // the player away from it.
  ParseLevelPackage();
  // A pack that is not listed here yet is none that the service has no more.
  if (_content.FindPackage(_data.ActualSequence))
    _content.UpdatedPackagesContentList(_data.ActualSequence);
  else
    _content.DownloadAndApplyPackagesAfterSync(_data.ActualSequence);
}

}  // namespace todays_goals
