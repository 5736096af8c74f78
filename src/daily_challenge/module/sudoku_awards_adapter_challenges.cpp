/*
 * Gives the awards what the daily challenges know of each month: its solved days, its cup and the
 * way to its calendar page. Changes arrive as events of the content and the sender and are raised
 * again as the adapter's own. Progress that was there before anybody listened is told by
 * ReadyToListen, and old cups are read from the database by Migrate.
 */
#include "daily_challenge/module/sudoku_awards_adapter_challenges.h"

#include "awards/store/receipt_time.h"
#include "core/container/project_context.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"

namespace daily_challenge {

using engine::DateTime;

SudokuAwardsAdapterChallenges::SudokuAwardsAdapterChallenges(
    const DailyChallengeDataController& progress, DailyChallengeResourceManager& content,
    SudokuDcAppStateSender& sender, puzzle::DbProvider& db)
    : _progress(progress), _content(content), _db(db) {
  // Subscribing goes through the parameter, since the member of the same name is a const
  // reference.
  content.OnContentUpdated.Add(this, [this] { OnContentUpdated.Raise(); });
  sender.MonthProgressChanged.Add<&SudokuAwardsAdapterChallenges::Tell>(this);
}

// It is only known when a cup was won. How many days of that month are solved follows.
std::vector<SudokuAwardsAdapterChallenges::MonthProgress> SudokuAwardsAdapterChallenges::Migrate() {
  if (!_db.Initialized()) return {};
  return _db.Ask([](puzzle::DbConnection& db) {
    std::vector<MonthProgress> months;
    auto rows = db.Select("SELECT receipt_time_unix FROM cups");
    // A row whose time cannot be read is skipped. Each other row gives its own entry with one
    // solved day, so two cups received in March 2024 give two entries of {2024, 3, 1}.
    while (rows.Next())
      if (const auto time = awards::ReceiptTime(rows.Text(0)))
        months.push_back({time->Year(), time->Month(), 1});
    return months;
  });
}

// Raises the same event as a later change does, once for each known month, so a listener has to
// subscribe before this call.
void SudokuAwardsAdapterChallenges::ReadyToListen() {
  for (const auto& [month, completedDays] : _progress.GetAllMonthProgress())
    Tell(month, completedDays);
}

// Any day of the month will do, as the day itself is dropped.
void SudokuAwardsAdapterChallenges::Tell(const DateTime& month, int completedDays) {
  OnProgressChanged.Raise({month.Year(), month.Month(), completedDays});
}

std::string SudokuAwardsAdapterChallenges::GetCupAssetIdForMonth(const DateTime& month) const {
  const DailyChallengeContent* content = _content.GetContentByDate(month);
  if (!content) return "";
  return core::Service<DailyChallengeSettings>().Graphics2DStyle ? content->award_asset_id_2d
                                                                 : content->award_asset_id;
}

bool SudokuAwardsAdapterChallenges::UseProgressBarForCups() const {
  return core::Service<DailyChallengeSettings>().EnabledStarsProgressFeature;
}

int SudokuAwardsAdapterChallenges::GetStarsProgressBarValue(int days, int daysInMonth) const {
  return DailyChallengeDataController::GetStarsProgressBarValue(days, daysInMonth);
}

// The calendar takes a date, so the first day stands for the month: 2024 and 3 open it at 1 March
// 2024.
bool SudokuAwardsAdapterChallenges::OpenCalendar(int year, int month) {
  core::Service<IDailyChallengeController>().OpenCalendar(ShowCalendarPlacement::awards,
                                                          DateTime::FromParts(year, month, 1));
  return true;
}

}  // namespace daily_challenge
