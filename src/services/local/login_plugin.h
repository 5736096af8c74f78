#pragma once
#include "services/bridge/plugin.h"

namespace services {

// Nobody can be logged in to a social network from here: each try ends as if the player had left
// it.
struct LoginPlugin : Plugin {
  LoginPlugin() {
    On("FacebookLoginInit", [](const std::string&) {});
    On("Facebook_Login", [] { Reply("Facebook_LoginCancelled"); });
    On("Facebook_Logout", [] {});
    On("Facebook_IsLoggedIn", [] { return false; });
    On("Facebook_UserData",
       [] { Reply("Facebook_UserDataFailed", R"({"error":"nobody is logged in","code":0})"); });
  }
};

}  // namespace services
