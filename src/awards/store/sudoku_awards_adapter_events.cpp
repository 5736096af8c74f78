/*
 * Turns rewards of live events, and medals that an earlier edition kept in its database, into
 * awards for the manager. Handle serves a reward at the moment it is won and raises events: first
 * the award itself, then the ones it hides. Migrate returns its list instead, matching each row of
 * the medal table with the legacy settings. Both fill the common fields through Collect and add id
 * and looks themselves.
 */
#include "awards/store/sudoku_awards_adapter_events.h"

#include <algorithm>

#include "awards/store/receipt_time.h"
#include "core/util/time_extensions.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/settings.h"

namespace awards {

using liveops::LiveOpsGraphicReward, liveops::LiveOpsRewardType;

namespace {

// "settings/legacy_medals.json"
struct LegacyMedals {
  // The ids of the awards by the names of the medals, and those by the key of the event's title.
  std::map<std::string, std::map<std::string, int>> Titles;
  // These titles by the themes whose medals stand for theirs.
  std::map<std::string, std::vector<std::string>> Pictures;
  using Described = engine::Fields<&LegacyMedals::Titles, &LegacyMedals::Pictures>;

  // The award of a medal; nothing when there is none.
  std::optional<AwardEvent> Find(const std::string& medal) const {
    // Titles are walked in the order of their keys, so a medal listed under two of them goes to
    // the first.
    for (const auto& [title, ids] : Titles)
      if (const auto id = ids.find(medal); id != ids.end()) {
        AwardEvent award;
        award.id = std::to_string(id->second);
        award.localization_key = title;
        award.resource_id = PictureOf(title, FrameType(medal));
        return award;
      }
    return std::nullopt;
  }

  static AwardFrameType FrameType(std::string_view medal) {
    // The endings must be in capitals; a medal with another ending gets no frame.
    if (medal.ends_with("GOLD")) return AwardFrameType::Gold;
    if (medal.ends_with("SILVER")) return AwardFrameType::Silver;
    return medal.ends_with("BRONZE") ? AwardFrameType::Bronze : AwardFrameType::None;
  }

 private:
  std::string PictureOf(const std::string& title, AwardFrameType frame) const {
    const auto theme = std::ranges::find_if(
        Pictures, [&](const auto& titles) { return std::ranges::count(titles.second, title) > 0; });
    // A title that no theme lists falls back to "valley". The number is at least 1, also for a
    // medal without a frame.
    return "medals/" + (theme == Pictures.end() ? "valley" : theme->first) + "_" +
           std::to_string(std::max(static_cast<int>(frame), 1));
  }
};

// Won, and the player's for good.
void Collect(AwardEvent& award, int eventId, const engine::DateTime& time) {
  award.award_type = AwardType::Event;
  award.state = AwardState::Accepted;
  award.EventState = AwardEventState::Collected;
  award.EventType = AwardEventType::LiveOps;
  award.EventId = eventId;
  award.received_timestamp = core::ToSecondsPrecision(time);
}

}  // namespace

// An award without a word on its looks is an award all the same.
void SudokuAwardsAdapterEvents::Handle(int eventId, const liveops::LiveOpsRewardItem& item) {
  LiveOpsGraphicReward graphic;
  // The result is assigned after a complete reading, so a failed one leaves the defaults: no
  // prefix and nothing to hide. The id comes from the item itself and is not affected.
  engine::Guard("reading what an award looks like",
                [&] { graphic = _json.FromJson<LiveOpsGraphicReward>(item.Data); });
  AwardEvent award;
  Collect(award, eventId, engine::Clock::Get().Now());
  award.id = std::to_string(item.Id);
  award.localization_key = "liveops_awards_events_" + graphic.LocalPrefix;
  award.FrameType = static_cast<AwardFrameType>(graphic.FrameStyle);
  award.IsPostcard = item.Type == LiveOpsRewardType::Postcard;
  OnEventAwardChanged.Raise(award);

  // Starts from copies of the new award and changes what differs. With 4 and 9 to hide, two
  // entries go out together; the manager changes the state of those it knows and stores the others
  // as hidden.
  std::vector<AwardEvent> hidden(graphic.IdsToHide.size(), award);
  for (std::size_t i = 0; i < hidden.size(); ++i) {
    hidden[i].id = std::to_string(graphic.IdsToHide[i]);
    hidden[i].state = AwardState::Hidden;
    hidden[i].EndDateLong = award.received_timestamp;
    hidden[i].EventType = AwardEventType::None;
  }
  if (!hidden.empty()) OnEventAwardsChanged.Raise(hidden);
}

std::vector<AwardEvent> SudokuAwardsAdapterEvents::Migrate() {
  if (!_db.Initialized()) return {};
  return _db.Ask([](puzzle::DbConnection& db) {
    std::vector<AwardEvent> awards;
    std::optional<LegacyMedals> medals;
    auto rows = db.Select("SELECT receipt_time_unix, seasonId, medal FROM season_medal");
    while (rows.Next()) {
      // Read at the first row, so a player without medals does not cause the file to be loaded. If
      // it cannot be loaded, the tables are empty and no medal finds its award.
      if (!medals)
        medals = engine::LoadSettings<LegacyMedals>("settings/legacy_medals.json")
                     .value_or(LegacyMedals());
      const auto time = ReceiptTime(rows.Text(0));
      auto award = medals->Find(rows.Text(2));
      // A row with an unreadable time or an unknown medal is left out, and the rest still come.
      if (!time || !award) continue;
      Collect(*award, static_cast<int>(rows.Integer(1)), *time);
      // Old medals raise no badge.
      award->is_watched = true;
      award->flags = AwardMeta::CustomOffset;
      awards.push_back(std::move(*award));
    }
    return awards;
  });
}

}  // namespace awards
