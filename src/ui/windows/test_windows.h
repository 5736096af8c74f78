#pragma once
#include "engine/device/device_profile.h"
#include "engine/scene/template_component.h"
#include "engine/ui/test_screen.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace ui {

// What the windows of a test write down, one word after the other.
struct Diary {
  static inline std::string Text;
  static void Say(const std::string& word) { Text += (Text.empty() ? "" : " ") + word; }
  static std::string Take() { return std::exchange(Text, {}); }
};

struct TestLanguage : ILocalizationListener {
  std::string Code = "en";
  std::string GetLanguageCode() const override { return Code; }
  std::string GetDefaultLanguageCode() const override { return "en"; }
  bool IsArabic() const override { return Code == "ar"; }
  void Change(std::string code) {
    Code = std::move(code);
    LocalizationChanged.Raise(Code);
  }
};

// A canvas with a windows manager, and windows whose templates stand in the test.
class WindowsTest : public engine::TestScreen {
 protected:
  WindowsTest() {
    Diary::Take();
    Turn({750, 1334});
    engine::Node& canvas = engine::Node::MakeRoot("canvas");
    canvas.Fill();
    manager = &canvas.Add<WindowsManager>();
  }
  ~WindowsTest() override {
    manager->Unload();
    engine::DeviceProfile::Choose(_usualDevice);
  }

  // Makes an entry for a catalogue, with what the template has on and in its root.
  static ViewData Entry(const std::string& type, const std::string& content = {},
                        LumoScreenOrientation orientation = LumoScreenOrientation::Everything) {
    std::string error;
    std::shared_ptr<const engine::Template> made = engine::Template::Parse(
        "<node fill=''><" + type + "/>" + content + "</node>", type, &error);
    EXPECT_EQ(error, "");
    return ViewData(type, std::move(made), orientation);
  }
  void Initialize(DeviceTemplates phone, DeviceTemplates tablet = {}) {
    settings = std::make_shared<UiSceneSettings>(std::move(phone), std::move(tablet));
    manager->Initialize({settings}, &language);
  }
  void Hold(const engine::DeviceProfile& device) {
    engine::DeviceProfile::Choose(device);
    world.SetScreen({float(device.Width), float(device.Height)}, device.PixelsPerUnit);
  }
  void Turn(engine::Vec2 pixels) {
    Hold({.Name = "test", .Width = int(pixels.X), .Height = int(pixels.Y), .PixelsPerUnit = 2});
  }
  void PressBack() {
    engine::Input::Get().Key("Escape", true);
    Frame();
    engine::Input::Get().Key("Escape", false);
  }

  TestLanguage language;
  std::shared_ptr<UiSceneSettings> settings;
  WindowsManager* manager;

 private:
  const engine::DeviceProfile _usualDevice = engine::DeviceProfile::Current();
};

}  // namespace ui
