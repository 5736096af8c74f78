#include "engine/app/app.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/device/auto_rotation.h"
#include "engine/device/folders.h"
#include "engine/device/notifier.h"
#include "engine/device/only_copy.h"
#include "engine/device/preferences.h"
#include "engine/draw/renderer.h"
#include "engine/sound/mixer.h"
#include "engine/ui/components.h"  // makes all of them known to templates
#include "engine/ui/input/input.h"

namespace engine {
namespace {

App* current = nullptr;
constexpr double FrameSeconds = 1.0 / 60;

}  // namespace

// The window, and how its pixels relate to the world's units.
struct App::Window {
  SDL_Window* Handle = nullptr;

  explicit Window(const DeviceProfile& profile) {
    if (SDL_Init(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");

    // As large as the device at ordinary density, or as the desktop allows.
    const Vec2 units = Vec2{float(profile.Width), float(profile.Height)} / profile.PixelsPerUnit;
    SDL_Rect desktop{0, 0, 1920, 1080};
    SDL_GetDisplayUsableBounds(0, &desktop);
    const float room = std::min({1.0f, desktop.w * 0.96f / units.X, desktop.h * 0.92f / units.Y});
    Handle = SDL_CreateWindow("Cage Grid", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              int(units.X * room), int(units.Y * room),
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!Handle) throw std::runtime_error(SDL_GetError());
    SDL_SetWindowMinimumSize(Handle, int(units.X / 3), int(units.Y / 3));
  }
  ~Window() {
    if (Handle) SDL_DestroyWindow(Handle);
    SDL_Quit();
  }

  void ComeToFront() {
    if (SDL_GetWindowFlags(Handle) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(Handle);
    SDL_RaiseWindow(Handle);
  }

  Vec2 Pixels() const {
    int width = 0, height = 0;
    SDL_GetWindowSizeInPixels(Handle, &width, &height);
    return {float(width), float(height)};
  }
  // A mouse position (window points, from the top) as a point of the world.
  Vec2 ToWorld(float x, float y, const engine::World& world) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(Handle, &width, &height);
    const Vec2 screen = world.ScreenSize();
    return {x / float(width) * screen.X, (1 - y / float(height)) * screen.Y};
  }
};

std::optional<AppOptions> AppOptions::Parse(int count, char** arguments, std::string* message) {
  AppOptions options;
  for (int i = 1; i < count; ++i) {
    const std::string argument = arguments[i];
    const bool hasValue = argument == "--device" || argument == "--data";
    if (!hasValue) {
      options.Rest.push_back(argument);
      continue;
    }
    if (++i == count) {
      *message = argument + " needs a value";
      return std::nullopt;
    }
    if (argument == "--data") options.Data = std::filesystem::absolute(arguments[i]);
    else options.Device = arguments[i];
  }
  if (DeviceProfile::Named(options.Device)) return options;
  *message = "--device is phone, tablet or tablet-portrait, not " + options.Device;
  return std::nullopt;
}

std::optional<std::string> AppOptions::Find(const std::string& name) const {
  const auto found = std::ranges::find(Rest, name);
  if (found == Rest.end() || found + 1 == Rest.end()) return std::nullopt;
  return *(found + 1);
}

App& App::Get() {
  if (!current) throw std::logic_error("the program has not started");
  return *current;
}

App::App(const AppOptions& options) : _options(options) {
  current = this;
  const DeviceProfile profile = DeviceProfile::Named(options.Device).value();
  DeviceProfile::Choose(profile);
  Folders::Get() = Folders::For(options.Data);
  Preferences::Get() = Preferences(Folders::Get().Persistent / "preferences.json");
  if (options.HasWindow) _window = std::make_unique<Window>(profile);
  _pictureSize = {float(profile.Width), float(profile.Height)};
  AutoRotation::SetOn(true);
  AutoRotation::Changed.Add<&App::FitScreen>(this);
  _world = std::make_unique<engine::World>();
  FitScreen();
}

App::~App() {
  Expire();  // what ends now must not move the window any more
  _world.reset();
  _renderer.reset();
  _window.reset();
  Preferences::Get() = {};
  current = nullptr;
}

engine::Renderer& App::Renderer() {
  if (!_renderer)
    _renderer = std::make_unique<engine::Renderer>(_window ? _window->Handle : nullptr);
  return *_renderer;
}

void App::FitScreen() {
  const Vec2 pixels = _window ? _window->Pixels() : _pictureSize;
  DeviceProfile device = DeviceProfile::Current();
  // A tablet turns with its window.
  const bool isTurned = device.IsLandscape() != (pixels.X > pixels.Y);
  if (isTurned && device.Turns && AutoRotation::IsOn()) {
    device = device.Turned();
    DeviceProfile::Choose(device);
  }
  // A window of another shape shows more of the screen's background, never less of the game.
  const Vec2 units = Vec2{float(device.Width), float(device.Height)} / device.PixelsPerUnit;
  _world->SetScreen(pixels, std::min(pixels.X / units.X, pixels.Y / units.Y));
}

int App::Run() {
  double next = Clock::Get().PlaySeconds();
  while (!_isQuitting) {
    if (_window && WasCalled()) _window->ComeToFront();
    TakeEvents();
    Frame();
    // Drawing waits for the screen by itself; a frame without it sleeps until the next is due, or until
    // the player does something.
    next = std::max(next + FrameSeconds, Clock::Get().PlaySeconds());
    const double rest = next - Clock::Get().PlaySeconds();
    if (rest > 0.001) SDL_WaitEventTimeout(nullptr, int(rest * 1000));
  }
  End();
  return 0;
}

void App::End() {
  _world->Quit();
  Preferences::Get().Save();
}

void App::Frame() {
  Clock::Get().NextFrame();
  Notifier::Get().Update();
  if (Mixer::Get().IsSilent) Mixer::Get().AdvanceSilently(Clock::Get().UnscaledDelta());
  _world->Update();
  if (!_isMinimised && _world->TakeRedraw()) Draw();
  _world->EndFrame();
  Preferences::Get().Update();
  Input::Get().NextFrame();
  ++_counted.Frames;
}

void App::Draw() {
  ++_counted.DrawnFrames;
  // Without a window nobody looks until a picture is asked for.
  if (!_window) return;
  Renderer().Prepare();
  Renderer().Present();
}

void App::TakeEvents() {
  Input& input = Input::Get();
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT: Quit(); break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP: {
        if (event.button.button != SDL_BUTTON_LEFT) break;
        const Vec2 place = _window->ToWorld(float(event.button.x), float(event.button.y), *_world);
        if (event.type == SDL_MOUSEBUTTONDOWN) input.Press(0, place);
        else input.Release(0, place);
        break;
      }
      case SDL_MOUSEMOTION:
        input.Move(0, _window->ToWorld(float(event.motion.x), float(event.motion.y), *_world));
        break;
      case SDL_MOUSEWHEEL: {
        int x = 0, y = 0;
        SDL_GetMouseState(&x, &y);
        input.Wheel(_window->ToWorld(float(x), float(y), *_world),
                    {event.wheel.preciseX, event.wheel.preciseY});
        break;
      }
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
      case SDL_FINGERUP: {
        const Vec2 place = Vec2{event.tfinger.x, 1 - event.tfinger.y} * _world->ScreenSize();
        const int finger = 1 + int(event.tfinger.fingerId % 1000);
        if (event.type == SDL_FINGERDOWN) input.Press(finger, place);
        else if (event.type == SDL_FINGERUP) input.Release(finger, place);
        else input.Move(finger, place);
        break;
      }
      case SDL_KEYDOWN:
        if (!event.key.repeat) input.Key(SDL_GetKeyName(event.key.keysym.sym), true);
        break;
      case SDL_KEYUP: input.Key(SDL_GetKeyName(event.key.keysym.sym), false); break;
      case SDL_TEXTINPUT: input.Type(event.text.text); break;
      case SDL_WINDOWEVENT:
        switch (event.window.event) {
          case SDL_WINDOWEVENT_SIZE_CHANGED: FitScreen(); break;
          case SDL_WINDOWEVENT_EXPOSED: _world->Redraw(); break;
          case SDL_WINDOWEVENT_FOCUS_GAINED: Focus(true); break;
          case SDL_WINDOWEVENT_FOCUS_LOST: Focus(false); break;
          case SDL_WINDOWEVENT_MINIMIZED: Minimise(); break;
          case SDL_WINDOWEVENT_RESTORED: Restore(); break;
        }
        break;
    }
  }
}

void App::Minimise() {
  if (std::exchange(_isMinimised, true)) return;
  Focus(false);  // always first; desktops tell the two in any order
  if (_window && !(SDL_GetWindowFlags(_window->Handle) & SDL_WINDOW_MINIMIZED))
    SDL_MinimizeWindow(_window->Handle);
  Input::Get().Cancel();
  _world->Pause(true);
  Preferences::Get().Save();
}

void App::Restore() {
  if (!std::exchange(_isMinimised, false)) return;
  _world->Pause(false);
  if (!_window || (SDL_GetWindowFlags(_window->Handle) & SDL_WINDOW_INPUT_FOCUS)) Focus(true);
  _world->Redraw();
}

void App::Focus(bool focused) {
  if (std::exchange(_isFocused, focused) == focused) return;
  if (!focused) Input::Get().Cancel();
  _world->Focus(focused);
  if (!focused) Preferences::Get().Update(true);
}

void App::Resize(Vec2 size) {
  if (_window) SDL_SetWindowSize(_window->Handle, int(size.X), int(size.Y));
  else _pictureSize = size;
  FitScreen();
}

void App::Turn() {
  if (!DeviceProfile::Current().Turns) return;
  if (!_window) return Resize({_pictureSize.Y, _pictureSize.X});
  int width = 0, height = 0;
  SDL_GetWindowSize(_window->Handle, &width, &height);
  Resize({float(height), float(width)});
}

}  // namespace engine
