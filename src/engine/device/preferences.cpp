/*
 * Keeps typed values in a map and writes them as one JSON text, either at once through Save or
 * behind the program through Update. Every setter ends in Set, which notes the change; Update
 * gives it a due time and later hands a finished text to another thread. The map and the flags
 * belong to the caller's thread and have no lock. At most one write is under way, and its result
 * is collected by FinishWriting before the next begins.
 */
#include "engine/device/preferences.h"

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

namespace engine {

Preferences& Preferences::Get() {
  static Preferences preferences;
  return preferences;
}

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)) {
  std::error_code ignored;
  // A link that leads nowhere counts as no file too. Write needs to know this later, when a file
  // may have appeared there.
  _isNew = !std::filesystem::exists(_file, ignored);
  if (_isNew) return;
  std::string error = "it can't be read";
  const auto text = ReadText(_file);
  if (text && Read(*text, error)) return;
  LogError("The preferences in " + _file.string() + " are damaged and start afresh: " + error);
  SetAside(_file);
}

bool Preferences::Read(std::string_view text, std::string& error) {
  // Nothing is stored until the whole text has been parsed and found to be an object, so a damaged
  // file leaves no half of its entries.
  const auto json = Json::Parse(text, &error);
  if (!json) return false;
  const auto* entries = json->As<Json::Object>();
  if (!entries) {
    error = "an object expected";
    return false;
  }
  for (const auto& [key, value] : *entries) {
    if (const auto* words = value.As<std::string>())
      _values[key] = *words;
    else if (const auto* whole = value.As<std::int64_t>())
      _values[key] = *whole;
    else if (const auto* real = value.As<double>())
      _values[key] = *real;
    else
      LogWarning("The preference '" + key + "' is neither text nor number and is left out");
  }
  return true;
}

template <class T>
const T* Preferences::Find(std::string_view key) const {
  const auto found = _values.find(key);
  return found == _values.end() ? nullptr : std::get_if<T>(&found->second);
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) const {
  const auto* value = Find<std::string>(key);
  return value ? *value : std::string(otherwise);
}

std::int64_t Preferences::GetInteger(std::string_view key, std::int64_t otherwise) const {
  const auto* value = Find<std::int64_t>(key);
  return value ? *value : otherwise;
}

double Preferences::GetReal(std::string_view key, double otherwise) const {
  const auto* value = Find<double>(key);
  return value ? *value : otherwise;
}

void Preferences::SetText(std::string_view key, std::string_view value) {
  Set(key, std::string(value));
}
void Preferences::SetInteger(std::string_view key, std::int64_t value) { Set(key, value); }
void Preferences::SetReal(std::string_view key, double value) { Set(key, value); }

void Preferences::Set(std::string_view key, Value value) {
  const auto found = _values.find(key);
  // The comparison includes the kind: a whole 3 replaced by a real 3.0 is a change.
  if (found != _values.end() && found->second == value) return;
  // This has to come before the assignment, since it copies the old value out of the map.
  BeforeChange(key);
  _values.insert_or_assign(std::string(key), std::move(value));
  _isChanged = true;
}

bool Preferences::Has(std::string_view key) const { return _values.contains(key); }

void Preferences::Delete(std::string_view key) {
  const auto found = _values.find(key);
  if (found == _values.end()) return;
  BeforeChange(key);
  _values.erase(found);
  _isChanged = true;
}

void Preferences::DeleteAll() {
  _isChanged |= !_values.empty();
  _values.clear();
  _written.clear();
}

void Preferences::HoldBack(const std::function<void()>& changes) {
  _isHoldingBack = true;
  changes();
  _isHoldingBack = false;
}

void Preferences::Release() {
  // The held values are in the map already; forgetting their older versions is enough, but the
  // file must then be written again.
  _isChanged |= !_written.empty();
  _written.clear();
}

void Preferences::BeforeChange(std::string_view key) {
  if (!_isHoldingBack) return;
  const auto found = _values.find(key);
  // Only the first change to a key counts: from 3 to 4 to 5 while holding back, 3 is kept. An
  // empty optional means that the key did not exist.
  _written.try_emplace(std::string(key),
                       found == _values.end() ? std::nullopt : std::optional(found->second));
}

// Writing ---------------------------------------------------------------------------------------

std::string Preferences::ToText() const {
  auto values = _values;
  // Puts the older versions over a copy, so that readers of the store still see the new values. A
  // key that was new when held back is left out.
  for (const auto& [key, value] : _written)
    if (value)
      values[key] = *value;
    else
      values.erase(key);
  Json::Object entries;
  for (const auto& [key, value] : values)
    entries.emplace_back(key, std::visit([](const auto& held) { return Json{held}; }, value));
  return Json{std::move(entries)}.ToText(2) + "\n";
}

// A file that has come since the start, as with a disk that a link leads to, may be the one with
// all that the player has.
bool Preferences::Write(const std::filesystem::path& file, const std::string& text, bool isNew) {
  std::error_code ignored;
  if (isNew && std::filesystem::exists(file, ignored)) SetAside(file);
  return WriteWhole(file, text);
}

void Preferences::FinishWriting() {
  if (!_writing.valid()) return;
  // This waits for the thread and leaves the future invalid, so a result is counted once.
  const bool isWritten = _writing.get();
  _isNew &= !isWritten;
  // Changes made during the write have set the flag already; a success must not clear it.
  _isChanged |= !isWritten;
  _isRefused = !isWritten;
}

bool Preferences::Save() {
  // Comes first, so that two writes never overlap and a failed one is tried again here.
  FinishWriting();
  if (!HasToWrite()) return true;
  _isChanged = _isRefused = !Write(_file, ToText(), _isNew);
  _isNew &= _isRefused;
  return !_isRefused;
}

void Preferences::Update(bool isUrgent) {
  if (_writing.valid()) {
    // Asks without waiting, so that a slow disk does not hold up the frame.
    if (_writing.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    FinishWriting();
  }
  if (!HasToWrite()) return _due.reset();
  const double now = Clock::Get().PlaySeconds();
  // Later changes do not move the time: with one at 10 and another at 10.5, both are written at
  // 11. After a refusal it is 30 seconds.
  if (!_due) _due = now + (_isRefused ? 30 : 1);
  if (now < *_due && !isUrgent) return;
  _due.reset();
  // Cleared before the thread starts, so a change made while it writes sets it again. The thread
  // gets copies and touches no member.
  _isChanged = false;
  _writing = std::async(std::launch::async, [file = _file, text = ToText(), isNew = _isNew] {
    return Write(file, text, isNew);
  });
}

double Preferences::SecondsUntilDue() const {
  if (_writing.valid()) return 1;  // by then it is known how that went
  if (!HasToWrite()) return Never;
  // Without a due time the answer is 0, because the next Update has to set one.
  return _due ? std::max(0.0, *_due - Clock::Get().PlaySeconds()) : 0;
}

}  // namespace engine
