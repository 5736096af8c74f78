/*
 * Declares the login and the types its answers come in. Login and user data have a callback each,
 * so both requests may be open at once.
 */
#pragma once
#include <functional>
#include <string>

#include "engine/base/fields.h"
#include "engine/base/ref.h"

namespace services {

enum class FacebookResultType { Success, Failed, Canceled };

// Refusals made here have negative codes, -1 and -2; others come from the plug-in. On success and
// cancellation it keeps its defaults.
struct FbLoginError {
  int Code = 0;
  std::string Message;
};

struct FbUserData {
  std::string id, name, url, email;
  using Described =
      engine::Fields<&FbUserData::id, &FbUserData::name, &FbUserData::url, &FbUserData::email>;
};

using FbLoginResultDelegate =
    std::function<void(FacebookResultType, const FbLoginError&, const FbUserData&)>;

// Logs the player in to a social network. Refused below its age.
class FbLogin : public engine::Trackable {
 public:
  void Initialize(bool isRestrictedByAge);  // once

  // When refused, the callback runs before this returns; otherwise it is kept until the plug-in
  // answers.
  void Login(FbLoginResultDelegate callback);
  void Logout();
  bool IsLoggedIn() const;
  void RequestUserData(FbLoginResultDelegate callback);

 private:
  bool IsAllowed(const FbLoginResultDelegate& callback) const;
  void OnMessage(const std::string& name, const std::string& data);

  FbLoginResultDelegate _loginCallback, _userDataCallback;
  bool _isInitialized = false;
  bool _isRestrictedByAge = false;
};

}  // namespace services
