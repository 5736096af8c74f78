#include "stats/record/stats_file.h"

#include "core/util/text_format.h"
#include "engine/device/folders.h"
#include "stats/collector/stats_analytics.h"
#include "stats/record/stats_serializer.h"
#include "stats/record/stats_time.h"

namespace stats {

using enum StatsAnalyticsFileMode;

namespace {

enum ReadError { CantRead = 1, IsEmpty, CantParse };
enum WriteError { NoFolder = 2, CantWrite, NoBackupFolder, CantMove };

}  // namespace

StatsSerializationFileStatsDataProvider::StatsSerializationFileStatsDataProvider()
    : _folder(engine::Folders::Get().Persistent / "Stats"), _file(_folder / "stats_data") {}

std::optional<StatsData> StatsSerializationFileStatsDataProvider::GetValue() const {
  std::error_code error;
  if (!std::filesystem::exists(_file, error)) return std::nullopt;
  const auto fail = [this](int code, const std::string& why, std::size_t length) {
    StatsAnalytics::FileError(r, code, core::Format("{0}. len: {1}", why, length));
    MoveToBackup();
    return std::nullopt;
  };
  const auto bytes = engine::ReadBytes(_file);
  if (!bytes) return fail(CantRead, "the file can't be read", 0);
  if (bytes->empty()) {
    StatsAnalytics::FileError(r, IsEmpty, "");
    return std::nullopt;
  }
  try {
    return StatsSerializer::Deserialize(*bytes);
  } catch (const std::exception& damage) {
    return fail(CantParse, damage.what(), bytes->size());
  }
}

void StatsSerializationFileStatsDataProvider::SetValue(const StatsData& data) const {
  std::error_code error;
  std::filesystem::create_directories(_folder, error);
  if (error) return StatsAnalytics::FileError(w, NoFolder, error.message());
  if (!engine::WriteWhole(_file, StatsSerializer::Serialize(data)))
    StatsAnalytics::FileError(w, CantWrite, "the file can't be written");
}

bool StatsSerializationFileStatsDataProvider::MoveToBackup() const {
  std::error_code error;
  if (!std::filesystem::exists(_file, error)) return true;
  const auto fail = [&](int code) {
    StatsAnalytics::FileError(w, code, error.message());
    return false;
  };
  const auto backups = _folder / "Backups";
  std::filesystem::create_directories(backups, error);
  if (error) return fail(NoBackupFolder);
  const engine::DateTime now = StatsTime::Now();
  const auto backup =
      backups / core::Format("stats_data_{0:0000}{1:00}{2:00}_{3:00}{4:00}{5:00}", now.Year(),
                             now.Month(), now.Day(), now.Hour(), now.Minute(), now.Second());
  if (std::filesystem::exists(backup, error)) error = std::make_error_code(std::errc::file_exists);
  if (!error) std::filesystem::rename(_file, backup, error);
  return error ? fail(CantMove) : true;
}

void StatsSerializationFileStatsDataProvider::DeleteAll() const {
  std::error_code error;
  std::filesystem::remove_all(_folder, error);
}

}  // namespace stats
