#pragma once
#include <string>

#include "engine/base/event.h"

namespace services {

// Whether the player must still see a short notice on privacy, and in which form.
enum class EPrivacyState { None, Notification, Popup };

class IEPrivacy {
 public:
  virtual ~IEPrivacy() = default;
  engine::Event<EPrivacyState> PrivacyPendingChange;

  virtual EPrivacyState IsEPrivacyNeedToShow() const = 0;
  // What the player did with the notice, and that it was seen at all.
  virtual void SeeMoreClick() = 0;
  virtual void SkipClick() = 0;
  virtual void AcceptClick() = 0;
  virtual void Impression() = 0;
};

// The consent plug-in decides it.
class EPrivacy : public engine::Trackable, public IEPrivacy {
 public:
  void Initialize();  // hears of changes from now on

  EPrivacyState IsEPrivacyNeedToShow() const override;
  void SeeMoreClick() override;
  void SkipClick() override;
  void AcceptClick() override;
  void Impression() override;

 private:
  void OnMessage(const std::string& name, const std::string& data);
  bool _isInitialized = false;
};

}  // namespace services
