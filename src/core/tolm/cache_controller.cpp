/*
 * Keeps each downloaded resource as a file, with a companion file beside it that holds its
 * metadata as JSON. Writing, updating and the clean-up at the start run on the worker; clearing
 * and questions about a resource touch the disk on the caller's thread. The lock _disk keeps
 * changes to a resource and its companion from mixing. Content is read on the worker and handed
 * over through MainThreadDispatcher, where a Reading sees to it that the result and the timeout
 * don't both have their say.
 */
#include "core/tolm/cache_controller.h"

#include <unistd.h>

#include <algorithm>
#include <ranges>

#include "core/util/delayed_calls.h"
#include "core/util/main_thread_dispatcher.h"
#include "core/util/text_format.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/folders.h"

namespace core {
namespace {

using engine::DateTime;
using std::filesystem::path;

constexpr const char* MetaFormat = ".ovm";
constexpr const char* CoordFile = "coord";

// The ending is added, not exchanged: "a/b.png" has "a/b.png.ovm", so "a/b.jpg" keeps a companion
// of its own.
path MetaOf(const path& file) { return file.string() + MetaFormat; }

// Takes apart what WriteTime puts together, month first: "01/31/2024 13:05:09" is parsed as
// "2024-01-31T13:05:09". The two must change together. With fewer than six numbers there is no
// time.
std::optional<DateTime> ReadTime(const std::string& text) {
  int month, day, year, hour, minute, second;
  if (std::sscanf(text.c_str(), "%d/%d/%d %d:%d:%d", &month, &day, &year, &hour, &minute,
                  &second) != 6)
    return std::nullopt;
  return DateTime::Parse(Format("{0:0000}-{1:00}-{2:00}T{3:00}:{4:00}:{5:00}", year, month, day,
                                hour, minute, second));
}

// A file that is not there is no error for remove, so callers need not look first.
void Delete(const path& file) {
  std::error_code error;
  std::filesystem::remove(file, error);
  if (error) engine::LogWarning("Not deleted: " + file.string() + ": " + error.message());
}

}  // namespace

CacheController::CacheController(engine::Component& host, const IJsonProvider& json)
    : _host(host), _json(json), _folder(engine::Folders::Get().Persistent / "tolm_cache") {
  // _worker is the last member, so the folder and the lock exist before this job can start.
  _worker.Do([this] { ClearUnusedFiles(); });
}

std::string CacheController::WriteTime(const DateTime& time) {
  return Format("{0:00}/{1:00}/{2:0000} {3:00}:{4:00}:{5:00}", time.Month(), time.Day(),
                time.Year(), time.Hour(), time.Minute(), time.Second());
}

bool CacheController::IsValid(const std::string& resourceId) {
  const auto refuse = [](const char* why) {
    engine::LogError(why);
    return false;
  };
  if (resourceId.empty())
    return refuse("Validate resource id failed - resourceId is null or empty");
  // Such an id would name a companion: "a.ovm" belongs to the resource "a".
  if (resourceId.ends_with(MetaFormat)) return refuse("Resource can't have format .ovm");
  if (resourceId == CoordFile) return refuse("Resource id cant be equal to coords filename: coord");
  // Ids come from outside, and name files.
  if (resourceId.find('\\') != resourceId.npos || resourceId.find('\0') != resourceId.npos)
    return refuse("Resource id has characters that no file may have");
  // With a slash at both ends, one pattern finds a part wherever it stands: "../a" becomes
  // "/../a/". An id that starts with a slash shows up as "//"; as an absolute path it would
  // replace the cache's folder in PathOf instead of extending it.
  const std::string parts = "/" + resourceId + "/";
  if (parts.find("//") != parts.npos || parts.find("/../") != parts.npos)
    return refuse("Resource id leads out of the cache");
  return true;
}

// The servers ------------------------------------------------------------------------------------

std::optional<std::string> CacheController::GetCoordsContent() const {
  return engine::ReadText(_folder / CoordFile);
}
// The list is told anew at every start, and is hardly ever another one.
void CacheController::CacheCoord(const std::string& content) {
  _worker.Do([this, content] {
    if (GetCoordsContent() != content) engine::WriteWhole(_folder / CoordFile, content);
  });
}
void CacheController::ClearCoordsContent() { Delete(_folder / CoordFile); }

// Writing ----------------------------------------------------------------------------------------

void CacheController::CacheResource(const std::string& resourceId, engine::Bytes content,
                                    CachedResourceMeta meta) {
  if (!IsValid(resourceId)) return;
  // Finished entries are swept out only here, so the map does not grow with every resource ever
  // written.
  std::erase_if(_writing, [](const auto& entry) { return entry.second->IsDone.load(); });
  // The job shares the entry, because a later write of the same id puts another one in its place.
  // The map itself has no lock: the jobs touch only their own entry, and the methods that use the
  // map must be called from one thread.
  const auto writing = _writing[resourceId] = std::make_shared<Writing>();
  _worker.Do([this, writing, file = PathOf(resourceId), content = std::move(content),
              meta = std::move(meta)] {
    const std::lock_guard lock(_disk);
    // What is known follows what it is known of.
    if (writing->IsWanted && (!engine::WriteWhole(file, content) || !WriteMeta(file, meta)))
      Delete(MetaOf(file));
    // Says that the job is over, not that it succeeded; it is also set when the write was no
    // longer wanted.
    writing->IsDone = true;
  });
}

bool CacheController::IsCachingResource(const std::string& resourceId) const {
  const auto found = _writing.find(resourceId);
  return found != _writing.end() && !found->second->IsDone;
}

void CacheController::ClearCachedResource(const std::string& resourceId) {
  if (!IsValid(resourceId)) return;
  // Waits for a write in progress, whose files are then deleted below. One that has not begun
  // finds IsWanted false and writes nothing.
  const std::lock_guard lock(_disk);
  if (const auto found = _writing.find(resourceId); found != _writing.end())
    found->second->IsWanted = false;
  Delete(MetaOf(PathOf(resourceId)));
  Delete(PathOf(resourceId));
}

// What is known ----------------------------------------------------------------------------------

std::optional<CachedResourceMeta> CacheController::GetCachedResourceMeta(
    const std::string& resourceId) {
  return IsValid(resourceId) ? ReadMeta(PathOf(resourceId)) : std::nullopt;
}

// Tidies up as it reads: a companion that can't be read, or whose resource is gone, is deleted and
// counts as not there.
std::optional<CachedResourceMeta> CacheController::ReadMeta(const path& file) {
  std::error_code error;
  if (!std::filesystem::exists(MetaOf(file), error)) return std::nullopt;
  std::optional<CachedResourceMeta> meta;
  const auto text = engine::ReadText(MetaOf(file));
  // The resource is looked for before the JSON is read, so meta stays empty when the resource is
  // missing.
  const bool isWhole = text && std::filesystem::exists(file, error) &&
                       engine::Guard("reading what is known of a resource",
                                     [&] { meta = _json.FromJson<CachedResourceMeta>(*text); });
  if (!isWhole) Delete(MetaOf(file));
  return meta;
}

bool CacheController::WriteMeta(const path& file, const CachedResourceMeta& meta) {
  return engine::WriteWhole(MetaOf(file), _json.ToJson(meta));
}

void CacheController::UpdateResourceExpirationSeconds(const std::string& resourceId, int seconds) {
  _worker.Do([this, file = PathOf(resourceId), seconds] {
    // Held over reading and writing, so that no other change gets in between and is lost.
    const std::lock_guard lock(_disk);
    auto meta = ReadMeta(file);
    if (!meta) return;
    meta->ExpirationSeconds = seconds;
    WriteMeta(file, *meta);
  });
}

void CacheController::UpdateLastAccessTime(const std::string& resourceId) {
  _worker.Do([this, file = PathOf(resourceId), now = WriteTime(engine::Clock::Get().UtcNow())] {
    const std::lock_guard lock(_disk);
    // A resource without a companion gets one here. Its ExpirationSeconds is 0, so
    // ClearUnusedFiles leaves it alone.
    auto meta = ReadMeta(file).value_or(CachedResourceMeta());
    meta.LastAccessTimeUtc = now;
    WriteMeta(file, meta);
  });
}

// Reading ----------------------------------------------------------------------------------------

// Whoever is first, the file or the time, has the say. Touched on the main thread only.
struct CacheController::Reading {
  engine::Ref<engine::Component> Host;
  std::function<void(const engine::Bytes&)> OnSuccess;
  std::function<void()> OnFailed;
  bool IsOver = false;

  void Fail() {
    // The exchange sets the flag and returns its former value, so only the first to end the
    // reading gets a callback.
    if (!std::exchange(IsOver, true) && OnFailed) OnFailed();
  }
};

void CacheController::ProvideResourceAsBytesArray(
    const std::string& resourceId, int timeoutSeconds,
    std::function<void(const engine::Bytes&)> onSuccess, std::function<void()> onFailed) {
  if (!IsValid(resourceId)) return;
  // Here onFailed runs before this method returns; callers must be ready for that.
  if (!IsResourceCached(resourceId)) {
    if (onFailed) onFailed();
    return;
  }
  auto reading = std::make_shared<Reading>(&_host, std::move(onSuccess), std::move(onFailed));
  // With zero or less there is no time limit.
  if (timeoutSeconds > 0)
    InvokeAction(
        _host, [reading] { reading->Fail(); }, static_cast<float>(timeoutSeconds), true);
  // It goes to the worker and back, so that it ends where it began.
  _worker.Do([this, resourceId, file = PathOf(resourceId), reading = std::move(reading)]() mutable {
    auto content = engine::ReadBytes(file);
    MainThreadDispatcher::EnqueueStatic(
        [this, resourceId, content = std::move(content), reading = std::move(reading)] {
          // Once the host is gone, neither callback is called.
          if (!reading->Host) return;
          if (!content) return reading->Fail();
          if (!std::exchange(reading->IsOver, true) && reading->OnSuccess)
            reading->OnSuccess(*content);
          // The host is asked again, since the callback may have ended it. A read that came after
          // the timeout still counts as an access.
          if (reading->Host) UpdateLastAccessTime(resourceId);
        });
  });
}

std::optional<std::string> CacheController::ProvideResourcePath(
    const std::string& resourceId) const {
  std::error_code error;
  // Only a regular file counts: the id "a/b" makes a folder "a", which is no resource.
  if (!IsValid(resourceId) || !std::filesystem::is_regular_file(PathOf(resourceId), error))
    return std::nullopt;
  return PathOf(resourceId).string();
}

// What nobody needs any more ---------------------------------------------------------------------

void CacheController::ClearUnusedFiles() {
  // Collects everything first and deletes afterwards, so that the walk does not run over a folder
  // that is changing.
  const DateTime now = engine::Clock::Get().UtcNow();
  std::vector<path> files, folders;
  std::error_code error, ignored;
  std::filesystem::recursive_directory_iterator entry(
      _folder, std::filesystem::directory_options::skip_permission_denied, error);
  for (; entry != end(entry); entry.increment(error)) {
    const std::string name = entry->path().filename();
    if (entry->is_directory(ignored))
      folders.push_back(entry->path());
    else if (!name.ends_with(CoordFile) && !name.ends_with(MetaFormat))
      files.push_back(entry->path());
  }
  for (const path& file : files) {
    // Taken anew for each file, so that other work on the cache can get in between.
    const std::lock_guard lock(_disk);
    const auto meta = ReadMeta(file);
    if (!meta || meta->ExpirationSeconds <= 0) continue;
    const auto used = ReadTime(meta->LastAccessTimeUtc);
    // With 3600 seconds, a file used 3599 seconds ago stays and one used 3600 seconds ago goes.
    // Without a readable time it stays too.
    if (!used || now.SecondsSince(*used) < meta->ExpirationSeconds) continue;
    Delete(file);
    Delete(MetaOf(file));
  }
  // Those within others come later. Only empty ones can be removed.
  for (const path& folder : folders | std::views::reverse) rmdir(folder.c_str());
}

}  // namespace core
