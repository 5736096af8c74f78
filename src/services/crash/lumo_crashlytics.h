#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/base/ref.h"

namespace services {

// Reports what was thrown and caught somewhere in the game: each fault once plainly, once more as
// one that comes again, and then no more.
class LumoCrashlytics : public engine::Trackable {
 public:
  explicit LumoCrashlytics(bool errorAsNonFatal = false);  // errors in the log, too
  ~LumoCrashlytics() override;

  // A message "What: why", and the calls that led there, if they are known.
  void LogException(const std::string& message, const std::string& stackTrace);

 private:
  void OnLog(engine::LogLevel level, std::string_view text);

  static constexpr int SpamCount = 2;  // the occurrence that is reported with a mark

  bool _errorAsNonFatal;
  // Made by the game's own thread; any other may only copy it.
  const engine::Ref<LumoCrashlytics> _me{this};
  int _listener;
  std::unordered_map<std::string, int> _seen;  // by the beginning of the trace, or of the message
};

}  // namespace services
