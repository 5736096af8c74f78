/*
 * Keeps the devices that the window can stand for, and one copy of the device in use. Choose
 * overwrites that copy in place, so a reference taken from Current shows the new device from then
 * on.
 */
#include "engine/device/device_profile.h"

#include <utility>

namespace engine {
namespace {

// The densities give a phone of 5.8 inches and tablets of 9.7: the game tells one from the other by
// the diagonal and by the shape.
constexpr DeviceProfile Phone{
    .Name = "phone", .Width = 750, .Height = 1624, .DotsPerInch = 310, .PixelsPerUnit = 2};
// The diagonal of 2048 by 1536 pixels is 2560, and 2560 / 264 is 9.7 inches.
constexpr DeviceProfile Tablet{.Name = "tablet",
                               .Width = 2048,
                               .Height = 1536,
                               .DotsPerInch = 264,
                               .PixelsPerUnit = 2,
                               .Turns = true};
constexpr DeviceProfile TabletPortrait{.Name = "tablet-portrait",
                                       .Width = 1536,
                                       .Height = 2048,
                                       .DotsPerInch = 264,
                                       .PixelsPerUnit = 2,
                                       .Turns = true};

// Made at the first call, so other static objects can ask for it while they are being built.
DeviceProfile& Chosen() {
  static DeviceProfile chosen = Tablet;
  return chosen;
}

}  // namespace

const DeviceProfile& DeviceProfile::Current() { return Chosen(); }

// Only the two sides change places: the name and SafeArea stay as they were, so a turned "tablet"
// is not called "tablet-portrait".
DeviceProfile DeviceProfile::Turned() const {
  DeviceProfile turned = *this;
  std::swap(turned.Width, turned.Height);
  return turned;
}

void DeviceProfile::Choose(const DeviceProfile& profile) { Chosen() = profile; }

std::optional<DeviceProfile> DeviceProfile::Named(std::string_view name) {
  for (const DeviceProfile& profile : {Phone, Tablet, TabletPortrait})
    if (profile.Name == name) return profile;
  return std::nullopt;
}

}  // namespace engine
