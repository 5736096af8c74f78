/*
 * Turns the statistics into one file and back. A write replaces the whole content: the serialized
 * statistics, then an end with the place, a checksum and a mark if a place is known. A read looks
 * at the end first and then deserializes; whatever fails on the way moves the file to the backups
 * and yields nothing, so the caller begins anew. Nothing is cached here: each call works on the
 * disk, and the two paths are fixed when the provider is made.
 */
#include "stats/record/stats_file.h"

#include <zlib.h>

#include "core/util/little_endian.h"
#include "core/util/text_format.h"
#include "engine/device/folders.h"
#include "stats/collector/stats_analytics.h"
#include "stats/record/stats_serializer.h"
#include "stats/record/stats_time.h"

namespace stats {

using enum StatsAnalyticsFileMode;

namespace {

constexpr std::uint32_t EndMark = 0x31304847;  // "GH01"
// Eight bytes, four and four. Behind 100 bytes of statistics the place is at 100, the checksum at
// 108 and the mark at 112, and the file has 116 bytes.
constexpr std::size_t EndLength = 16;          // the place, the checksum and the mark

std::uint32_t Checksum(const engine::Bytes& bytes, std::size_t length) {
  return static_cast<std::uint32_t>(crc32(0, bytes.data(), static_cast<uInt>(length)));
}

// What the end of the file says. An exception when the rest is not what was written.
std::optional<std::int64_t> ReadEnd(const engine::Bytes& bytes) {
  const std::size_t size = bytes.size();
  // The size is compared first, as size - 4 would wrap around in a shorter file. No mark means no
  // place, not damage; such a file is left to the deserializer to judge.
  if (size < EndLength || core::ReadLittleEndian<std::uint32_t>(bytes, size - 4) != EndMark)
    return std::nullopt;
  // The checksum covers the place as well as the statistics, all that stands before it.
  if (core::ReadLittleEndian<std::uint32_t>(bytes, size - 8) != Checksum(bytes, size - 8))
    throw std::runtime_error("the checksum is wrong");
  return static_cast<std::int64_t>(core::ReadLittleEndian<std::uint64_t>(bytes, size - EndLength));
}

// These numbers go into the reports, so a new name belongs at the end. The same number differs
// between reading and writing: 3 is CantParse in one and CantWrite in the other.
enum ReadError { CantRead = 1, IsEmpty, CantParse };
enum WriteError { NoFolder = 2, CantWrite, NoBackupFolder, CantMove };

}  // namespace

StatsSerializationFileStatsDataProvider::StatsSerializationFileStatsDataProvider()
    : _folder(engine::Folders::Get().Persistent / "Stats"), _file(_folder / "stats_data") {}

bool StatsSerializationFileStatsDataProvider::IsThere() const {
  std::error_code ignored;
  return std::filesystem::exists(_file, ignored);
}

std::optional<StatsSerializationFileStatsDataProvider::Value>
StatsSerializationFileStatsDataProvider::GetValue() const {
  if (!IsThere()) return std::nullopt;
  const auto fail = [this](int code, const std::string& why, std::size_t length) {
    StatsAnalytics::FileError(r, code, core::Format("{0}. len: {1}", why, length));
    // Out of the way before anybody saves, or the next write would replace the damaged file.
    MoveToBackup();
    engine::HasFoundDamage = true;
    return std::nullopt;
  };
  const auto bytes = engine::ReadBytes(_file);
  if (!bytes) return fail(CantRead, "the file can't be read", 0);
  // An empty file holds nothing worth a backup, so it is reported, stays where it is, and doesn't
  // count as found damage.
  if (bytes->empty()) {
    StatsAnalytics::FileError(r, IsEmpty, "");
    return std::nullopt;
  }
  try {
    const auto place = ReadEnd(*bytes);
    // The deserializer gets all bytes, the end included, and must put up with what follows the
    // statistics.
    auto data = StatsSerializer::Deserialize(*bytes);
    if (!data) throw std::runtime_error("the statistics are not whole");
    return Value{std::move(*data), place};
  } catch (const std::exception& damage) {
    return fail(CantParse, damage.what(), bytes->size());
  }
}

void StatsSerializationFileStatsDataProvider::SetValue(const Value& value) const {
  std::error_code error;
  std::filesystem::create_directories(_folder, error);
  if (error) return StatsAnalytics::FileError(w, NoFolder, error.message());
  engine::Bytes bytes = StatsSerializer::Serialize(value.Data);
  if (value.Place) {
    core::AppendLittleEndian(bytes, static_cast<std::uint64_t>(*value.Place));
    // The checksum is taken before it is appended itself, so the place has to be there already and
    // the mark must come later.
    core::AppendLittleEndian(bytes, Checksum(bytes, bytes.size()));
    core::AppendLittleEndian(bytes, EndMark);
  }
  if (!engine::WriteWhole(_file, bytes))
    StatsAnalytics::FileError(w, CantWrite, "the file can't be written");
}

// No file counts as success, since nothing is left in the way.
bool StatsSerializationFileStatsDataProvider::MoveToBackup() const {
  if (!IsThere()) return true;
  std::error_code error;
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
  // A rename may silently replace an existing file. Two backups within one second would share a
  // name, such as stats_data_20260509_070302, so a taken name is made an error and the older
  // backup stays.
  if (std::filesystem::exists(backup, error)) error = std::make_error_code(std::errc::file_exists);
  if (!error) std::filesystem::rename(_file, backup, error);
  return error ? fail(CantMove) : true;
}

// The backups lie in the same folder and go with it.
void StatsSerializationFileStatsDataProvider::DeleteAll() const {
  std::error_code error;
  std::filesystem::remove_all(_folder, error);
}

}  // namespace stats
