#pragma once
#include <string>

namespace core {

// What the content service is told of the player's machine; what is empty, or 0, is not sent.
class IRequestsHeadersProvider {
 public:
  virtual ~IRequestsHeadersProvider() = default;
  virtual std::string KAID() const = 0;
  virtual std::string KUID() const = 0;
  virtual int RAM() const = 0;  // megabytes
  virtual std::string Platform() const = 0;
  virtual std::string AppVersion() const = 0;
  virtual std::string ScreenResolution() const = 0;  // "1080x2340"
  virtual std::string Locale() const = 0;
};

}  // namespace core
