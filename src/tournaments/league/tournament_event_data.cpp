/*
 * Keeps what the player has seen and done in a tournament. TournamentEventData loads its record
 * once, when it is made; its setters change that copy and store it whole through the collection.
 * The collection puts a record under a key of its own and lists the keys in use, and that list
 * decides what can be deleted. SetSeen has places to fill only after SetVisitedLeaderboards has
 * made them.
 */
#include "tournaments/league/tournament_event_data.h"

#include <algorithm>

#include "core/util/collection_extensions.h"

namespace tournaments {

std::optional<TournamentsEventProgress> TournamentsProgressCollection::GetProgress(
    const std::string& id) const {
  TournamentsEventProgress progress;
  const bool isThere = _data.Read(GetKey(id), progress) == core::Stored::Value;
  return isThere ? std::optional(std::move(progress)) : std::nullopt;
}

void TournamentsProgressCollection::SetProgress(const std::string& id,
                                                const TournamentsEventProgress& progress) {
  _data.SetValue(GetKey(id), progress);
  auto known = _data.GetValue<TournamentsDataIds>(IdsKey);
  // The list is written only when the key is new, so saving a known tournament again leaves it
  // alone.
  if (core::AddOnce(known.ids, GetKey(id))) _data.SetValue(IdsKey, known);
}

bool TournamentsProgressCollection::DeleteProgress(const std::string& id) {
  auto known = _data.GetValue<TournamentsDataIds>(IdsKey);
  // A key that is not listed counts as no record, and storage stays as it was.
  if (std::erase(known.ids, GetKey(id)) == 0) return false;
  _data.Delete(GetKey(id));
  _data.SetValue(IdsKey, known);
  return true;
}

// Seen ranks {4, -1} without scores get the scores {0, 0}, so that both lists are equally long.
TournamentEventData::TournamentEventData(std::string id, core::IDataProvider& data)
    : _id(std::move(id)), _all(data) {
  if (auto known = _all.GetProgress(_id)) _progress = std::move(*known);
  // Scores were not always kept.
  if (_progress.SeenPlayerScores.empty())
    _progress.SeenPlayerScores.resize(_progress.SeenPlayerRanks.size());
}

void TournamentEventData::SetVisitedLeaderboards(int count) {
  // A second call would append another set of entries behind those in use.
  if (_progress.VisitedLeaderboards) return;
  for (auto* seen : {&_progress.SeenPlayerRanks, &_progress.SeenPlayerScores})
    seen->insert(seen->end(), count, TournamentsEventProgress::NotSeen);
  // The flag changes here for certain, so Set also saves the entries just added.
  Set(&TournamentsEventProgress::VisitedLeaderboards, true);
}

void TournamentEventData::SetSeen(int leaderboard, int rank, int score) {
  const auto set = [&](std::vector<int>& seen, int value) {
    // A rank or score of -1, or a leaderboard outside the list, leaves what was seen before.
    if (value >= 0 && leaderboard >= 0 && leaderboard < std::ssize(seen)) seen[leaderboard] = value;
  };
  set(_progress.SeenPlayerRanks, rank);
  set(_progress.SeenPlayerScores, score);
  Save();
}

const SimpleKeyValue* TournamentEventData::Find(std::string_view key) const {
  const auto found = std::ranges::find(_progress.CustomValues, key, &SimpleKeyValue::Key);
  return found == _progress.CustomValues.end() ? nullptr : &*found;
}

bool TournamentEventData::NeedShowCalibration() const {
  const SimpleKeyValue* value = Find("NeedShowCalibration");
  // An empty value means no here, while the other flags mean yes by merely being there.
  return value && !value->Value.empty();
}

void TournamentEventData::SetCustomValue(std::string_view key, const std::string& value) {
  const SimpleKeyValue* known = Find(key);
  if (known && known->Value == value) return;
  // Erasing before adding keeps one entry for a key; it also ends the use of the pointer from
  // Find.
  std::erase_if(_progress.CustomValues, [&](const auto& entry) { return entry.Key == key; });
  _progress.CustomValues.push_back({std::string(key), value});
  Save();
}

}  // namespace tournaments
