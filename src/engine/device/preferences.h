#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <future>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// Small values by key, each a text, a whole number or a real number, kept in one JSON file, which
// is always written whole.
class Preferences {
 public:
  // The program's own. While it runs they are "preferences.json" in the persistent folder.
  static Preferences& Get();

  // A store without a file: it lives in memory only.
  Preferences() = default;
  // Reads the file; a damaged one is set aside and leaves an empty store.
  explicit Preferences(std::filesystem::path file);

  // Each finds only an entry of its own kind; anything else gives the default.
  std::string GetText(std::string_view key, std::string_view otherwise = {}) const;
  std::int64_t GetInteger(std::string_view key, std::int64_t otherwise = 0) const;
  double GetReal(std::string_view key, double otherwise = 0) const;

  void SetText(std::string_view key, std::string_view value);
  void SetInteger(std::string_view key, std::int64_t value);
  void SetReal(std::string_view key, double value);

  bool Has(std::string_view key) const;
  void Delete(std::string_view key);
  void DeleteAll();

  // What the function changes tells of something that may not be stored elsewhere yet: until it is
  // released, the file keeps what was there before. All else is written as ever.
  void HoldBack(const std::function<void()>& changes);
  void Release();

  // Writes what changed since the last time; false when the disk refuses, and then it stays
  // pending.
  bool Save();
  // Whether the disk did not take them the last time.
  bool IsRefused() const { return _isRefused; }
  // Runs in every frame: what has changed is written a second later, or now when that is urgent, on
  // a thread of its own.
  void Update(bool isUrgent = false);
  double SecondsUntilDue() const;  // until it has something to write

 private:
  using Value = std::variant<std::string, std::int64_t, double>;
  template <class T>
  const T* Find(std::string_view key) const;
  void Set(std::string_view key, Value value);
  void BeforeChange(std::string_view key);
  bool Read(std::string_view text, std::string& error);
  std::string ToText() const;
  bool HasToWrite() const { return _isChanged && !_file.empty(); }
  void FinishWriting();  // waits for it
  static bool Write(const std::filesystem::path& file, const std::string& text, bool isNew);

  std::filesystem::path _file;
  std::map<std::string, Value, std::less<>> _values;
  // What the file keeps in place of what is held back.
  std::map<std::string, std::optional<Value>, std::less<>> _written;
  bool _isHoldingBack = false;
  bool _isNew = false;  // there was no file yet
  bool _isChanged = false;
  std::optional<double> _due;  // when the changes are written, in play time
  bool _isRefused = false;
  std::future<bool> _writing;
};

}  // namespace engine
