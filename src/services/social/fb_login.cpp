/*
 * Passes login, logout and the request for user data on to the Facebook plug-in, and brings its
 * answers to the caller's callback. A call first goes through IsAllowed, which refuses it before
 * Initialize or under the age limit. Otherwise the callback is stored, the plug-in is called, and
 * OnMessage later picks the callback by the message's name.
 */
#include "services/social/fb_login.h"

#include "engine/base/json.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/lumo_native_android.h"

namespace services {
namespace {

constexpr const char* PluginClass = "com.orvane.facebook.login.engine.FacebookLoginPlugin";

enum class LoginCallbacks {
  Facebook_LoginFinished,
  Facebook_LoginFailed,
  Facebook_LoginCancelled,
  Facebook_UserDataFinished,
  Facebook_UserDataFailed
};

// Read from JSON such as {"code":5,"error":"x"}; the field names are the keys.
struct FacebookLoginError {
  std::string error;
  int code = 0;
  using Described = engine::Fields<&FacebookLoginError::error, &FacebookLoginError::code>;
};

// Data that cannot be read still counts as success, with empty fields, so a callback must be ready
// for an empty id.
void Succeed(const FbLoginResultDelegate& callback, const std::string& data) {
  if (callback)
    callback(FacebookResultType::Success, {},
             engine::FromJson<FbUserData>(data).value_or(FbUserData()));
}
void Fail(const FbLoginResultDelegate& callback, const std::string& data) {
  // An unreadable error becomes code 0 with no message; the result is Failed all the same.
  const auto error = engine::FromJson<FacebookLoginError>(data).value_or(FacebookLoginError());
  if (callback) callback(FacebookResultType::Failed, {error.code, error.error}, {});
}

}  // namespace

void FbLogin::Initialize(bool isRestrictedByAge) {
  // Sets the flag and tests its old value in one step. A second call changes nothing, not even the
  // age restriction.
  if (std::exchange(_isInitialized, true)) return;
  _isRestrictedByAge = isRestrictedByAge;
  LumoDispatcherAndroid::RegisterListener<&FbLogin::OnMessage>(this);
  LumoNativeAndroid::CallClass(PluginClass, "FacebookLoginInit", "{\"logs\":\"False\"}");
}

bool FbLogin::IsAllowed(const FbLoginResultDelegate& callback) const {
  if (_isInitialized && !_isRestrictedByAge) return true;
  // The restriction is set in Initialize alone, so before it the answer is -1, whatever the
  // player's age.
  const FbLoginError error =
      _isRestrictedByAge ? FbLoginError{-2, "age gate"} : FbLoginError{-1, "not initialized"};
  if (callback) callback(FacebookResultType::Failed, error, {});
  return false;
}

void FbLogin::Login(FbLoginResultDelegate callback) {
  if (!IsAllowed(callback)) return;
  // Stored before the call, so that an early answer finds it. One is held at a time: a later Login
  // takes the place of an earlier callback.
  _loginCallback = std::move(callback);
  LumoNativeAndroid::CallClass(PluginClass, "Facebook_Login");
}
void FbLogin::Logout() {
  // Asks first, so the plug-in gets no logout when nobody is logged in.
  if (IsLoggedIn()) LumoNativeAndroid::CallClass(PluginClass, "Facebook_Logout");
}
bool FbLogin::IsLoggedIn() const {
  // With no callback a refusal stays silent, and the plug-in is not asked.
  return IsAllowed(nullptr) &&
         LumoNativeAndroid::CallClass<bool>(PluginClass, "Facebook_IsLoggedIn");
}
void FbLogin::RequestUserData(FbLoginResultDelegate callback) {
  if (!IsAllowed(callback)) return;
  _userDataCallback = std::move(callback);
  LumoNativeAndroid::CallClass(PluginClass, "Facebook_UserData");
}

void FbLogin::OnMessage(const std::string& name, const std::string& data) {
  const auto callback = engine::EnumFrom<LoginCallbacks>(name);
  if (callback == LoginCallbacks::Facebook_LoginFinished)
    Succeed(_loginCallback, data);
  else if (callback == LoginCallbacks::Facebook_LoginFailed)
    Fail(_loginCallback, data);
  else if (callback == LoginCallbacks::Facebook_UserDataFinished)
    Succeed(_userDataCallback, data);
  else if (callback == LoginCallbacks::Facebook_UserDataFailed)
    Fail(_userDataCallback, data);
  else if (callback == LoginCallbacks::Facebook_LoginCancelled && _loginCallback)
    _loginCallback(FacebookResultType::Canceled, {}, {});
}

}  // namespace services
