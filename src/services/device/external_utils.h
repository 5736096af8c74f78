#pragma once
#include <string>

#include "engine/base/event.h"
#include "engine/base/fields.h"

namespace services {

// What a small game in the browser says of itself.
enum class MiniGameState { started, completed, continued, closed, no_connection, unknown };
struct MiniGameData {
  std::string State;  // a MiniGameState
  int Mistakes = 0;
  int Time_1s = 0;
  using Described =
      engine::Fields<&MiniGameData::State, &MiniGameData::Mistakes, &MiniGameData::Time_1s>;
};

// Links that open the game, small games in the browser, and other apps.
class IExternalUtils {
 public:
  virtual ~IExternalUtils() = default;
  engine::Event<const std::string&, const std::string&> MiniGameCallbackAndroid;  // message, data

  virtual std::string GetDeepLinkUrl() = 0;  // empty: there is none
  virtual void MiniGameShow(const std::string& url, const std::string& alertTitle,
                            const std::string& alertMessage, const std::string& alertAction) = 0;
  virtual bool IsApplicationInstalled(const std::string& url) = 0;
  virtual void OpenApp(const std::string& url, const std::string& storeUrl) = 0;
  virtual void OpenAppInStore(const std::string& url) = 0;
};

class ExternalUtilsController : public engine::Trackable, public IExternalUtils {
 public:
  ExternalUtilsController();

  std::string GetDeepLinkUrl() override;
  void MiniGameShow(const std::string& url, const std::string& alertTitle,
                    const std::string& alertMessage, const std::string& alertAction) override;
  bool IsApplicationInstalled(const std::string& url) override;
  void OpenApp(const std::string& url, const std::string& storeUrl) override;
  void OpenAppInStore(const std::string& url) override;

 private:
  void OnMessage(const std::string& message, const std::string& data);
};

}  // namespace services
