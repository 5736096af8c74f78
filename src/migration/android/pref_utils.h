#pragma once
#include <filesystem>
#include <map>
#include <optional>
#include <string>

#include "core/storage/data_provider.h"
#include "engine/base/date_time.h"

namespace migration {

// A file of settings of the earlier Android edition. Each kind of value finds only its own.
//
//   <map><boolean name="sound" value="false"/><string name="color_theme">SEPIA</string></map>
class PrefUtils {
 public:
  static constexpr const char* PreferencesFileName = "com.orvane.cagegrid.free_preferences";
  static constexpr const char* PreferenceDataFileName = "com.orvane.cagegrid.free_game_data";
  static constexpr const char* EngineFileName = "com.orvane.cagegrid.free.v2.kvstore";

  PrefUtils(const std::filesystem::path& folder, const std::string& preferencesFileName);

  // A time among the settings of the game itself, which came from that edition or lie in its file.
  static std::optional<engine::DateTime> EngineTime(const core::IDataProvider& data,
                                                    const std::filesystem::path& folder,
                                                    const std::string& key);

  bool PrefsFileExists() const { return _exists; }
  bool GetBoolean(const std::string& key, bool otherwise) const;
  int GetInt(const std::string& key, int otherwise) const;
  std::int64_t GetLong(const std::string& key, std::int64_t otherwise) const;
  std::optional<std::string> GetString(const std::string& key) const;

 private:
  // The texts of all values, by their kinds and names.
  std::map<std::pair<std::string, std::string>, std::string> _values;
  bool _exists = false;

  std::optional<std::int64_t> GetNumber(const char* kind, const std::string& key) const;
};

}  // namespace migration
