#pragma once
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace core {

// Names the tags that a class logs under, so that they can be listed:
//
//   static const ELogAttribute Tags{"[liveops]"};
class ELogAttribute {
 public:
  ELogAttribute(std::initializer_list<std::string_view> tags);
};

// The switches of the modules' detailed logging, one for each tag. A module asks before it puts a
// line together: if (ELog::IsLog("[liveops]")) ...
class ELog {
 public:
  // Players get no detailed logging, whatever the switches say. Set this to hunt a fault.
  static constexpr bool IsSwitchboardOn = false;

  static bool IsLog(std::string_view tag) {
    return IsSwitchboardOn && GetCurrent().IsLogEnabled(tag);
  }

  static ELog& GetCurrent();
  static void SetLog(std::string_view tag, bool enabled) {
    GetCurrent().SetLogEnabled(tag, enabled);
  }
  void SetLogEnabled(std::string_view tag, bool enabled) { _logs[std::string(tag)] = enabled; }
  bool IsLogEnabled(std::string_view tag) const;

  // Replaces the list by every tag that a class names, each once, in alphabetical order.
  static void UpdateLogTags(std::vector<std::string>& tags);

 private:
  std::map<std::string, bool, std::less<>> _logs;
};

}  // namespace core
