/*
 * Hands out ids by name from the preferences. Kept has RandomId make an id that is missing and
 * stores it, so later calls get the same one.
 */
#include "services/local/identification_plugin.h"

#include <random>

#include "engine/device/preferences.h"

namespace services {
namespace {

std::string RandomId() {
  std::random_device random;
  // One hexadecimal digit a round, 32 in all, which makes 128 bits.
  std::string id;
  while (id.size() < 32) id += "0123456789abcdef"[random() % 16];
  return id;
}

std::string Kept(const std::string& name) {
  auto& preferences = engine::Preferences::Get();
  const std::string key = "IdentificationPlugin." + name;
  if (!preferences.Has(key)) preferences.SetText(key, RandomId());
  return preferences.GetText(key);
}

}  // namespace

IdentificationPlugin::IdentificationPlugin() {
  On("GetKuid", [] { return Kept("Kuid"); });
  // Writes under the same key that Kept builds for "Kuid", so GetKuid returns this value from now
  // on; the two spellings have to agree.
  On("SetKuid", [](const std::string& kuid) {
    engine::Preferences::Get().SetText("IdentificationPlugin.Kuid", kuid);
  });
  On("GetLumoAppId", [] { return Kept("AppId"); });
  On("GetInstallationId", [] { return Kept("InstallationId"); });
  On("GetAdvertisingId", [] { return std::string(); });  // nobody advertises
}

}  // namespace services
