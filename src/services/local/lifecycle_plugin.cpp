/*
 * Turns the window's pausing and quitting into states of an app and its sessions. LifecycleInit
 * puts a WindowWatch under the persistent root and starts the first session; after that the watch
 * drives SetMinimised and Quit. The session number is kept in the preferences, so it goes on from
 * one run to the next.
 */
#include "services/local/lifecycle_plugin.h"

#include "engine/base/clock.h"
#include "engine/device/preferences.h"
#include "engine/scene/world.h"
#include "services/bridge/state_message.h"

namespace services {
namespace {

constexpr const char* SessionKey = "LifecyclePlugin.Session";

// Hears of the window.
struct WindowWatch : engine::Component {
  // The node belongs to the world and not to the plug-in, so each call asks first whether the
  // plug-in is there.
  engine::Ref<LifecyclePlugin> Plugin;
  void OnPause(bool isMinimised) override {
    if (Plugin) Plugin->SetMinimised(isMinimised);
  }
  void OnQuit() override {
    if (Plugin) Plugin->Quit();
  }
};

}  // namespace

LifecyclePlugin::LifecyclePlugin() {
  On("LifecycleInit", [this] {
    auto& node = engine::Node::Make("LifecyclePlugin", &engine::World::Get().Persistent().Root());
    node.Add<WindowWatch>().Plugin = this;
    Reply("ELApplicationStateChanged", SimpleStateMessage::Of("foreground"));
    StartSession();
  });
  On("GetCurrentSessionId",
     [] { return static_cast<int>(engine::Preferences::Get().GetInteger(SessionKey)); });
}

void LifecyclePlugin::StartSession() {
  auto& preferences = engine::Preferences::Get();
  // Counted before the reply, so whoever hears of the new session and asks for its id gets the new
  // number.
  preferences.SetInteger(SessionKey, preferences.GetInteger(SessionKey) + 1);
  Reply("ELSessionStateChanged", SimpleStateMessage::Of("started"));
}

// Whoever leaves is heard at once: there may be no later frame.
void LifecyclePlugin::SetMinimised(bool isMinimised) {
  // The exchange stores the new state and gives back the old. If they are equal nothing is sent,
  // and a repeated pause does not move _minimisedAt.
  if (std::exchange(_isInBackground, isMinimised) == isMinimised) return;
  if (isMinimised) {
    _minimisedAt = engine::Clock::Get().UtcNow();
    ReplyNow("ELApplicationStateChanged", SimpleStateMessage::Of("background"));
    ReplyNow("ELSessionStateChanged", SimpleStateMessage::Of("may_stop"));
    return;
  }
  Reply("ELApplicationStateChanged", SimpleStateMessage::Of("foreground"));
  // A break of exactly 30 seconds still continues the session; after 31 it is stopped and the next
  // one starts.
  if (engine::Clock::Get().UtcNow().SecondsSince(_minimisedAt) <= LongestBreak)
    return Reply("ELSessionStateChanged", SimpleStateMessage::Of("merged"));
  Reply("ELSessionStateChanged", SimpleStateMessage::Of("stopped"));
  StartSession();
}

void LifecyclePlugin::Quit() {
  // Sends "background" and "may_stop" first, unless the window is minimised already and they have
  // been sent.
  SetMinimised(true);
  ReplyNow("ELSessionStateChanged", SimpleStateMessage::Of("stopped"));
}

}  // namespace services
