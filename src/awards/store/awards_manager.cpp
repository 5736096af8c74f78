/*
 * Keeps one record of cups and events' awards in memory and writes it back through the data
 * provider. The constructor reads the record, lifts it to the present version, takes over what an
 * earlier edition left, and then listens to the two adapters. From there on their events drive it:
 * a handler changes the record, saves it and has CheckUnwatched compare the number of unseen
 * awards with the stored one. The screen gets pointers into the record's lists, which hold until
 * those lists grow or shrink.
 */
#include "awards/store/awards_manager.h"

#include <algorithm>
#include <ranges>
#include <set>
#include <sstream>

#include "core/util/text_format.h"
#include "core/util/time_extensions.h"
#include "engine/base/clock.h"
#include "puzzle/progress/game_constants.h"

namespace awards {

using engine::DateTime;

namespace {

constexpr const char* DataKey = "AwardsManager.Data";

// What was written by whom; a text that is no version counts as the first one.
std::pair<int, int> ParseVersion(const std::string& text) {
  int major = 0, minor = 0;
  char point = 0;
  // Reading stops at the first part that does not fit and leaves zeros: "1.1.9" gives 1 and 1,
  // "new" gives 0 and 0. "1.10.0" gives 1 and 10, which as numbers comes after 1.6; compared as
  // text it would come before.
  std::istringstream(text) >> major >> point >> minor;
  return {major, minor};
}

// Month before year, two digits of each: February 2028 is "0228".
std::string CupId(int year, int month) { return core::Format("{0:00}{1:00}", month, year % 100); }

int DaysInMonth(int year, int month) {
  // Measured from the first of this month to the first of the next, so leap years need no rule
  // here: February 2028 has 29 days.
  const DateTime first = DateTime::FromParts(year, month, 1);
  return static_cast<int>((first.AddMonths(1).Ticks - first.Ticks) / DateTime::TicksPerDay);
}

std::int64_t Now() { return core::ToSecondsPrecision(engine::Clock::Get().Now()); }

}  // namespace

// The record -------------------------------------------------------------------------------------

AwardsManager::AwardsManager(Setup setup, AwardsManagerSettings settings)
    : _setup(std::move(setup)), _settings(std::move(settings)) {
  Load();
  Upgrade();
  if (_data.Options != _settings.Options) {
    _data.Options = _settings.Options;
    Save();
  }
  Import();
}

void AwardsManager::Load() { _setup.DataProvider.ReadRecord(DataKey, _data); }

void AwardsManager::Save() const { _setup.DataProvider.SetValue(DataKey, _data); }

void AwardsManager::Upgrade() {
  // A blank record has no version, so a first start passes through all the steps as well, with
  // empty lists. The steps run from the oldest to the newest, and the version is written after
  // them.
  if (_data.VersionStr == Version) return;
  const auto version = ParseVersion(_data.VersionStr);
  if (version < std::pair(1, 2)) {
    for (AwardChallenge& cup : _data.MedalsChallenges) FindPicture(cup);
    for (AwardEvent& award : _data.MedalsEvents)
      if (award.EventType == AwardEventType::None) award.EventType = AwardEventType::LiveOps;
  }
  if (version < std::pair(1, 6)) {
    for (AwardChallenge& cup : _data.MedalsChallenges) cup.id = CupId(cup.Year, cup.Month);
    // An award that the record lacks is passed over: this step corrects awards and adds none.
    for (const auto& [id, type, resourceId] : _setup.AdapterEvents.MigrateLocalAwards())
      if (AwardEvent* award = FindEventAward(id)) {
        award->EventType = type;
        award->resource_id = resourceId;
      }
  }
  _data.VersionStr = Version;
  Save();
}

// Whether something was won in an earlier edition that the record does not have yet: it is new, or
// the games of that edition have come since.
bool AwardsManager::IsAwaited(bool& isMigrated, const char* stateKey) {
  // A missing key reads as 1, nothing to fetch. A 0 is turned into 1 here, so that what has come
  // is taken once.
  const bool hasCome = _setup.DataProvider.GetValue(stateKey, 1) == 0;
  if (hasCome) _setup.DataProvider.SetValue(stateKey, 1);
  // The exchange stands on the left so that it runs in any case; behind hasCome it could be
  // skipped. The flag changes in memory alone, and the caller's saving stores it.
  return !std::exchange(isMigrated, true) || hasCome;
}

// That comes first. Then the game tells how things stand. Cups that were there before are no news.
void AwardsManager::Import() {
  using namespace puzzle::PrefsConsts;
  IAwardsAdapterChallenges& challenges = _setup.AdapterChallenges;
  const bool isNew = IsAwaited(_data.IsChallengesMigrated, AwardsChallengesMigrationState);
  if (isNew) {
    for (const auto& month : challenges.Migrate()) OnChallengeAwardProgressChanged(month);
    // Stores the flag even when not one month was brought.
    Save();
  }
  challenges.OnProgressChanged.Add<&AwardsManager::OnChallengeAwardProgressChanged>(this);
  challenges.OnContentUpdated.Add<&AwardsManager::OnChallengeAwardsContentUpdated>(this);
  std::set<std::pair<int, int>> months;
  // A second listener notes which months are reported while the adapter gets ready. It refers to
  // the local set, so it has to be removed before this method ends.
  const auto token = challenges.OnProgressChanged.Add(
      this, [&](const auto& month) { months.emplace(month.Year, month.Month); });
  challenges.ReadyToListen();
  challenges.OnProgressChanged.Remove(token);
  // A clock that was wrong by years has brought cups of months that nobody can play.
  std::erase_if(_data.MedalsChallenges, [&](const AwardChallenge& cup) {
    return cup.CurrentValue == 0 && !months.contains({cup.Year, cup.Month});
  });
  if (isNew) SetTabWatched(AwardsTabType::Challenges);

  IAwardsAdapterEvents& events = _setup.AdapterEvents;
  if (IsAwaited(_data.IsEventsMigrated, AwardsMigrationState))
    OnEventAwardsChanged(events.Migrate());
  events.OnEventAwardChanged.Add<&AwardsManager::OnEventAwardChanged>(this);
  events.OnEventAwardsChanged.Add<&AwardsManager::OnEventAwardsChanged>(this);
}

// Cups -------------------------------------------------------------------------------------------

// The catalogue may not know a month any more: then its cup keeps the picture that it has.
void AwardsManager::FindPicture(AwardChallenge& cup) const {
  std::string id =
      _setup.AdapterChallenges.GetCupAssetIdForMonth(DateTime::FromParts(cup.Year, cup.Month, 1));
  if (!id.empty()) cup.resource_id = std::move(id);
}

// A cup that was won stays, even where the record of the days was lost and they count anew.
void AwardsManager::OnChallengeAwardProgressChanged(
    const IAwardsAdapterChallenges::MonthProgress& progress) {
  const auto [year, month, completedDays] = progress;
  auto cup = std::ranges::find_if(_data.MedalsChallenges, [&](const AwardChallenge& other) {
    return other.Year == year && other.Month == month;
  });
  // Days beyond the month are cut off: 31 reported for April count as 30 and win the cup.
  const int days = DaysInMonth(year, month), solved = std::min(completedDays, days);
  if (cup == _data.MedalsChallenges.end()) {
    AwardChallenge made;
    made.id = CupId(year, month);
    made.localization_key = core::Format("month_full_{0:00}", month);
    made.award_type = AwardType::Challenge;
    made.RequiredValue = days;
    made.Month = month;
    made.Year = year;
    FindPicture(made);
    // Here cup is the end, so this appends; the iterator that comes back is good even if the list
    // had to move. The new cup goes on below even with no day solved.
    cup = _data.MedalsChallenges.insert(cup, std::move(made));
  } else if (cup->CurrentValue == solved || cup->state == AwardState::Accepted) {
    // With 30 of 30 won and 2 reported later, both the count and the time of winning stay.
    return;
  }
  cup->CurrentValue = solved;
  if (solved == days) {
    cup->state = AwardState::Accepted;
    cup->received_timestamp = Now();
  } else {
    cup->state = AwardState::Locked;
    // An open cup loses its mark, so that winning it later counts as news.
    cup->is_watched = false;
  }
  Save();
  CheckUnwatched(false);
}

void AwardsManager::OnChallengeAwardsContentUpdated() {
  for (AwardChallenge& cup : _data.MedalsChallenges) FindPicture(cup);
  Save();
  // Goes by index and hands out a copy of the id, so a listener that adds cups leaves no dangling
  // iterator or text behind.
  for (std::size_t i = 0; i < _data.MedalsChallenges.size(); ++i)
    AwardResourceIdUpdated.Raise(std::string(_data.MedalsChallenges[i].id));
}

// Awards of events -------------------------------------------------------------------------------

void AwardsManager::OnEventAwardsChanged(const std::vector<AwardEvent>& awards) {
  for (const AwardEvent& award : awards) Merge(award);
  Save();
  CheckUnwatched(false);
  EventAwardsChanged.Raise();
}

const AwardEvent* AwardsManager::IsEventAwardContains(const std::string& id) const {
  const auto found = std::ranges::find(_data.MedalsEvents, id, &AwardEvent::id);
  return found == _data.MedalsEvents.end() ? nullptr : &*found;
}

AwardEvent* AwardsManager::FindEventAward(const std::string& id) {
  return const_cast<AwardEvent*>(IsEventAwardContains(id));
}

// A known one keeps when and how it was won.
void AwardsManager::Merge(const AwardEvent& award) {
  AwardEvent* known = FindEventAward(award.id);
  if (!known) return _data.MedalsEvents.push_back(award);
  // Type, state and flags follow the newcomer; the rest of its fields are ignored.
  known->EventType = award.EventType;
  // Shown again later, the award counts as unseen.
  if (award.state == AwardState::Hidden) known->is_watched = false;
  known->state = award.state;
  known->flags = award.flags;
}

void AwardsManager::ClearEventAwardsByType(const std::vector<AwardEventType>& types) {
  const auto isMeant = [&](const AwardEvent& award) {
    return std::ranges::find(types, award.EventType) != types.end();
  };
  // Forced, since dropping awards that were already seen leaves the count as it was, and the
  // shorter list would go unsaved.
  if (std::erase_if(_data.MedalsEvents, isMeant) > 0) CheckUnwatched(true);
}

// What was not looked at -------------------------------------------------------------------------

std::vector<AwardsTabType> AwardsManager::GetAllTabs() const {
  std::vector<AwardsTabType> tabs;
  // The value of a tab is also its bit in Options: 3 gives both tabs, 2 the events alone.
  // Renumbering the enum would change what the settings mean.
  for (const auto tab : {AwardsTabType::Challenges, AwardsTabType::Events})
    if (_data.Options & static_cast<int>(tab)) tabs.push_back(tab);
  return tabs;
}

std::vector<AwardMeta*> AwardsManager::GetAwards(AwardsTabType tab) {
  std::vector<AwardMeta*> awards;
  const auto add = [&](auto& list) {
    for (AwardMeta& award : list) awards.push_back(&award);
  };
  if (tab == AwardsTabType::Challenges) add(_data.MedalsChallenges);
  if (tab == AwardsTabType::Events) add(_data.MedalsEvents);
  return awards;
}

int AwardsManager::GetUnwatchedCountByTab(AwardsTabType tab) const {
  if (!_settings.ShowNewAwardsBadges) return 0;
  const auto count = [](const auto& awards) {
    return static_cast<int>(std::ranges::count_if(awards, &AwardMeta::IsUnwatched));
  };
  if (tab == AwardsTabType::Challenges) return count(_data.MedalsChallenges);
  return tab == AwardsTabType::Events ? count(_data.MedalsEvents) : 0;
}

int AwardsManager::GetTotalUnwatched() const {
  return GetUnwatchedCountByTab(AwardsTabType::Challenges) +
         GetUnwatchedCountByTab(AwardsTabType::Events);
}

void AwardsManager::SetTabWatched(AwardsTabType tab) {
  bool isChanged = false;
  for (AwardMeta* award : GetAwards(tab))
    if (award->IsUnwatched()) award->is_watched = isChanged = true;
  // Forced, because with badges off the count stays 0 and the new marks would not be saved. A
  // second call in a row finds nothing to mark and writes nothing.
  if (isChanged) CheckUnwatched(true);
}

void AwardsManager::CheckUnwatched(bool forceSave) {
  const int total = GetTotalUnwatched();
  // The last total is part of the record, so the first check after a start compares with the run
  // before.
  const bool isChanged = std::exchange(_data.TotalUnwatched, total) != total;
  if (isChanged || forceSave) Save();
  if (isChanged) UnwatchedCountChanged.Raise();
}

// What the screen shows --------------------------------------------------------------------------

AwardsManager::ByYears<AwardChallenge> AwardsManager::GetChallengesAwardsDictionary() const {
  ByYears<AwardChallenge> years;
  for (const AwardChallenge& cup : _data.MedalsChallenges)
    if (cup.state != AwardState::Hidden) years[cup.Year].push_back(&cup);
  for (auto& [year, cups] : years)
    std::ranges::stable_sort(cups, std::greater(), &AwardChallenge::Month);
  return years;
}

AwardsManager::ByYears<AwardEvent> AwardsManager::GetCollectedEventAwardsByYears() const {
  ByYears<AwardEvent> years;
  // The list runs from the first won to the last, so awards won in the order 1, 2, 3 of one year
  // come out as 3, 2, 1. The view owns the temporary list and keeps it alive through the loop.
  for (const AwardEvent* award : GetCollectedEventAwards() | std::views::reverse)
    years[core::FromSecondsPrecision(award->received_timestamp).Year()].push_back(award);
  return years;
}

std::vector<const AwardEvent*> AwardsManager::GetEventAwardsForSync() const {
  std::vector<const AwardEvent*> awards;
  // Awards in other states, such as Wait, are left out.
  for (const AwardEvent& award : _data.MedalsEvents)
    if (award.state == AwardState::Hidden || award.state == AwardState::Accepted)
      awards.push_back(&award);
  return awards;
}

std::vector<const AwardEvent*> AwardsManager::GetCollectedEventAwards() const {
  std::vector<const AwardEvent*> awards;
  for (const AwardEvent& award : _data.MedalsEvents)
    if (award.state == AwardState::Accepted) awards.push_back(&award);
  std::ranges::stable_sort(awards, std::less(), &AwardEvent::received_timestamp);
  return awards;
}

}  // namespace awards
