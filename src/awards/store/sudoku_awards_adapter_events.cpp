#include "awards/store/sudoku_awards_adapter_events.h"

#include <algorithm>

#include "awards/store/receipt_time.h"
#include "core/util/time_extensions.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/settings.h"
#include "puzzle/progress/game_constants.h"

namespace awards {

using liveops::LiveOpsGraphicReward, liveops::LiveOpsRewardType;

namespace {

// "settings/legacy_medals.json"
struct LegacyMedals {
  using Ids = std::map<std::string, int>;
  // The ids of the awards by the names of the medals, and those by the key of the event's title.
  std::map<std::string, Ids> Titles;
  // The same where medals are called after the event and a grade, 3 to 1, the best: "rio_3",
  // "rio_2", "rio_1". Here stands the id of the first; the others follow.
  std::map<std::string, Ids> Series;
  // How these titles begin, by the themes whose medals stand for theirs.
  std::map<std::string, std::vector<std::string>> Pictures;
  using Described =
      engine::Fields<&LegacyMedals::Titles, &LegacyMedals::Series, &LegacyMedals::Pictures>;

  // The award of a medal; nothing when there is none.
  std::optional<AwardEvent> Find(const std::string& medal) const {
    const AwardFrameType frame = FrameType(medal);
    if (auto award = Find(Titles, medal, frame)) return award;
    if (medal.size() < 3 || medal[medal.size() - 2] != '_') return std::nullopt;
    const int grade = medal.back() - '0';
    if (grade < 1 || grade > 3) return std::nullopt;
    return Find(Series, medal.substr(0, medal.size() - 2), frame, 3 - grade);
  }

 private:
  std::optional<AwardEvent> Find(const std::map<std::string, Ids>& titles, const std::string& name,
                                 AwardFrameType frame, int more = 0) const {
    for (const auto& [title, ids] : titles)
      if (const auto id = ids.find(name); id != ids.end()) {
        AwardEvent award;
        award.id = std::to_string(id->second + more);
        award.localization_key = title;
        award.resource_id = PictureOf(title, frame);
        return award;
      }
    return std::nullopt;
  }

  static AwardFrameType FrameType(std::string_view medal) {
    if (medal.ends_with("GOLD") || medal.ends_with("_1")) return AwardFrameType::Gold;
    if (medal.ends_with("SILVER") || medal.ends_with("_2")) return AwardFrameType::Silver;
    return medal.ends_with("BRONZE") || medal.ends_with("_3") ? AwardFrameType::Bronze
                                                              : AwardFrameType::None;
  }

  std::string PictureOf(const std::string& title, AwardFrameType frame) const {
    const std::string prefix = puzzle::LocalizationConstants::LiveOpsDescriptionPrefix;
    const auto isMeant = [&](const std::string& word) { return title.starts_with(prefix + word); };
    const auto theme = std::ranges::find_if(
        Pictures, [&](const auto& words) { return std::ranges::any_of(words.second, isMeant); });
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
  engine::Guard("reading what an award looks like",
                [&] { graphic = _json.FromJson<LiveOpsGraphicReward>(item.Data); });
  AwardEvent award;
  Collect(award, eventId, engine::Clock::Get().Now());
  award.id = std::to_string(item.Id);
  award.localization_key = "liveops_awards_events_" + graphic.LocalPrefix;
  award.FrameType = static_cast<AwardFrameType>(graphic.FrameStyle);
  award.IsPostcard = item.Type == LiveOpsRewardType::Postcard;
  OnEventAwardChanged.Raise(award);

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
      if (!medals)
        medals = engine::LoadSettings<LegacyMedals>("settings/legacy_medals.json")
                     .value_or(LegacyMedals());
      const auto time = ReceiptTime(rows.Text(0));
      auto award = medals->Find(rows.Text(2));
      if (!time || !award) continue;
      Collect(*award, static_cast<int>(rows.Integer(1)), *time);
      award->is_watched = true;
      award->flags = AwardMeta::CustomOffset;
      awards.push_back(std::move(*award));
    }
    return awards;
  });
}

}  // namespace awards
