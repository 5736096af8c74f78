#include "engine/app/app.h"

#include <SDL.h>

#include <algorithm>
#include <ctime>
#include <stdexcept>
#include <string_view>

#include "engine/app/key_name.h"
#include "engine/base/clock.h"
#include "engine/base/game_file.h"
#include "engine/base/game_name.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/device/auto_rotation.h"
#include "engine/device/compose_cache.h"
#include "engine/device/desktop_scale.h"
#include "engine/device/folders.h"
#include "engine/device/notifier.h"
#include "engine/device/only_copy.h"
#include "engine/device/preferences.h"
#include "engine/device/window_place.h"
#include "engine/device/x11/event_order.h"
#include "engine/device/x11/x_window.h"
#include "engine/draw/pictures/sprite_content.h"
#include "engine/draw/renderer.h"
#include "engine/sound/mixer.h"
#include "engine/ui/components.h"  // makes all of them known to templates
#include "engine/ui/input/input.h"

namespace engine {
namespace {

App* current = nullptr;
constexpr double FrameSeconds = 1.0 / 60;

// The parts of the screens that windows may cover; the first one is the player's main screen.
std::vector<Rect> Screens() {
  std::vector<Rect> screens;
  for (int i = 0; i < SDL_GetNumVideoDisplays(); ++i)
    if (SDL_Rect area; SDL_GetDisplayUsableBounds(i, &area) == 0 && area.w > 0 && area.h > 0)
      screens.push_back({float(area.x), float(area.y), float(area.w), float(area.h)});
  if (screens.empty()) screens.push_back({0, 0, 1280, 800});
  return screens;
}

}  // namespace

// The window, and how its pixels relate to the world's units.
struct App::Window {
  SDL_Window* Handle = nullptr;
  std::optional<WindowFollower> Follower;
  std::optional<EventOrder> Events;
  // There a window does not know where it stands, and is maximised only once it is seen.
  bool IsWayland = false;

  Window(const DeviceProfile& profile, const std::string& place) {
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    const ComposeCache cache;
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    // The click that brings the window to the front also means what it hits.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    setenv("SDL_VIDEO_X11_WMCLASS", DesktopName.c_str(), 0);  // for Wayland, too
    // Only those with somebody in front of them; SDL would also draw for nobody.
    SDL_SetHint(SDL_HINT_VIDEODRIVER,
                IsWaylandScaled() ? "wayland,x11,KMSDRM" : "x11,wayland,KMSDRM");
    if (SDL_Init(SDL_INIT_VIDEO) != 0)
      throw std::runtime_error(GameName + " needs a display, and there is none.");
    IsWayland = std::string_view(SDL_GetCurrentVideoDriver()) == "wayland";
    Events.emplace();

    const Vec2 units = Vec2{float(profile.Width), float(profile.Height)} / profile.PixelsPerUnit;
    const WindowPlace start = WindowPlace::ForStart(place, Screens(), units);
    Follower.emplace(start, !IsWayland);
    const int filling = start.IsFullScreen                ? SDL_WINDOW_FULLSCREEN_DESKTOP
                        : start.IsMaximised && !IsWayland ? SDL_WINDOW_MAXIMIZED
                                                          : 0;
    Handle = SDL_CreateWindow(
        GameName.c_str(), start.X, start.Y, start.Width, start.Height,
        SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN | filling);
    if (!Handle) throw std::runtime_error(GameName + " can't open a window: " + SDL_GetError());
    SDL_SetWindowMinimumSize(Handle, int(units.X / 3), int(units.Y / 3));
  }
  ~Window() {
    Events.reset();
    if (Handle) SDL_DestroyWindow(Handle);
    SDL_Quit();
  }

  // Keeps in mind where it stands, for the next start.
  void Follow() {
    const Uint32 flags = SDL_GetWindowFlags(Handle);
    if (flags & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED)) return;
    WindowPlace seen{.IsMaximised = (flags & SDL_WINDOW_MAXIMIZED) != 0,
                     .IsFullScreen = IsFullScreen()};
    SDL_GetWindowPosition(Handle, &seen.X, &seen.Y);
    SDL_GetWindowSize(Handle, &seen.Width, &seen.Height);
    // SDL 2 puts windows somewhere by the corner of their frame, SDL 3 means the window without.
    int top = 0, left = 0;
    if (!IsLayerOverSdl3()) SDL_GetWindowBordersSize(Handle, &top, &left, nullptr, nullptr);
    seen.X -= left;
    seen.Y -= top;
    Follower->Follow(seen, Clock::Get().PlaySeconds());
  }

  bool IsFullScreen() const { return SDL_GetWindowFlags(Handle) & SDL_WINDOW_FULLSCREEN; }
  void ToggleFullScreen() {
    if (!IsFullScreen()) {
      SDL_SetWindowFullscreen(Handle, SDL_WINDOW_FULLSCREEN_DESKTOP);
      MoveUnmanaged();
      return;
    }
    const bool isMaximised = Follower->Place().IsMaximised;
    // On Wayland one after the other: SDL mistakes the size, and some desktops end programs for it.
    if (isMaximised) IsWayland ? SDL_RestoreWindow(Handle) : SDL_MaximizeWindow(Handle);
    SDL_SetWindowFullscreen(Handle, 0);
    if (isMaximised && IsWayland) SDL_MaximizeWindow(Handle);
    MoveUnmanaged();
    ComeWithinReach();
  }
  // Without a window manager SDL takes a window for full screen that is as small as before.
  void MoveUnmanaged() const {
    const WindowPlace& kept = Follower->Place();
    SDL_Rect place{kept.X, kept.Y, kept.Width, kept.Height};
    if (IsFullScreen()) SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(Handle), &place);
    if (const auto window = XWindow::Of(Handle)) window->MoveUnmanaged(place);
  }
  // The screen it stood on may have been switched off.
  void ComeWithinReach() {
    const WindowPlace before = Follower->Place();
    const Vec2 size{float(before.Width), float(before.Height)};
    const WindowPlace place = WindowPlace::ForStart(ToJson(before), Screens(), size);
    if (place == before) return;
    SDL_SetWindowSize(Handle, place.Width, place.Height);
    SDL_SetWindowPosition(Handle, place.X, place.Y);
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

App& App::Get() {
  if (!current) throw std::logic_error("the program has not started");
  return *current;
}

App::App(const AppOptions& options) : _options(options) {
  const DeviceProfile profile = DeviceProfile::Named(options.Device).value();
  DeviceProfile::Choose(profile);
  Folders::Get() = Folders::For(options.Data);
  Folders::Get().MoveOldData();
  Preferences::Get() = Preferences(Folders::Get().Persistent / "preferences.json");
  AreAllGameFilesNeeded = options.HasWindow;
  if (options.HasWindow)
    _window = std::make_unique<Window>(profile, Preferences::Get().GetText(PlaceKey()));
  current = this;
  _pictureSize = {float(profile.Width), float(profile.Height)};
  AutoRotation::SetOn(true);
  AutoRotation::Changed.Add<&App::FitScreen>(this);
  Notifier::Get().Clicked.Add(this, [this](int) {
    if (_window) _window->ComeToFront();
  });
  MakeWorld();
}

void App::MakeWorld() {
  _world.reset();
  _world = std::make_unique<engine::World>();
  FitScreen();
}

App::~App() {
  Expire();  // what ends now must not move the window any more
  _world.reset();
  Mixer::Get().Close();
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

void App::SetIcon(const Sprite& icon) {
  if (!_window) return;
  constexpr int size = 128;
  icon.Content()->Load();
  Bitmap picture = icon.Content()->Make({size, size});
  for (Pixel& pixel : picture.Pixels) pixel = pixel.ToPlain();
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
      picture.Pixels.data(), picture.Width, picture.Height, 32, picture.Width * int(sizeof(Pixel)),
      SDL_PIXELFORMAT_RGBA32);
  if (surface) SDL_SetWindowIcon(_window->Handle, surface);
  SDL_FreeSurface(surface);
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

namespace {

// The system's waits know nothing shorter.
constexpr double Moment = 0.001;

// Waits for something to happen. False when the time has come without, give or take a moment.
bool WaitForEvent(double time) {
  constexpr double longest = 1e6;
  while (true) {
    const double rest = time - Clock::Get().PlaySeconds();
    if (rest < Moment) return false;
    if (SDL_WaitEventTimeout(nullptr, int(std::min(rest, longest) / Moment))) return true;
  }
}

}  // namespace

int App::Run() {
  Clock& clock = Clock::Get();
  while (!_isQuitting) {
    if (const auto errand = TakeErrand()) {
      if (_window) _window->ComeToFront();
      if (!errand->empty()) ErrandCame.Raise(*errand);
    }
    const double begun = clock.PlaySeconds();
    Frame();
    // The next frame comes at the pace of the screen: at once while there is nothing to be seen
    // yet, later while nothing moves and nothing happens.
    const double soonest = begun + (_isLoading ? 0 : FrameSeconds);
    const double due = std::max(soonest, begun + SecondsUntilDue() + Moment);
    WaitForEvent(due);
    const double rested = std::min(clock.PlaySeconds(), due) - soonest;
    if (rested > Moment && !_isMinimised) {
      // What waits has had its time before anything new begins.
      clock.Rest(rested);
      RunFrame();
    }
    // A mouse that moves is followed at that pace; what is pressed shows at once.
    bool isPressed = TakeEvents();
    while (!isPressed && WaitForEvent(soonest)) isPressed = TakeEvents();
  }
  End();
  return _status;
}

double App::SecondsUntilDue() const {
  if (_isQuitting) return 0;
  // Out of sight the game stands still; only word from outside comes through.
  const double untilMessage =
      std::min(Notifier::Get().SecondsUntilDue(), Preferences::Get().SecondsUntilDue());
  return _isMinimised ? untilMessage : std::min(untilMessage, _world->SecondsUntilDue());
}

void App::End() {
  _world->Quit();
  KeepPlace();
  Preferences::Get().Save();
}

std::string App::PlaceKey() const { return "window-" + _options.Device; }

void App::KeepPlace() {
  if (_window) Preferences::Get().SetText(PlaceKey(), ToJson(_window->Follower->Place()));
}

void App::Frame() {
  Clock::Get().NextFrame();
  RunFrame();
}

void App::RunFrame() {
  Notifier::Get().Update();
  Mixer::Get().AdvanceSilently(Clock::Get().UnscaledDelta());
  if (!_isMinimised) _world->Update();  // or something would come and go that nobody has seen
  _isLoading = _world->IsLoading();
  if (!_isMinimised && !_isLoading && _world->TakeRedraw()) Draw();
  _world->EndFrame();
  Preferences::Get().Update();
  Input::Get().NextFrame();
  ++_counted.Frames;
  if (const auto begin = std::exchange(_begin, {})) {
    MakeWorld();
    begin();
  }
}

void App::Draw() {
  ++_counted.DrawnFrames;
  // Without a window nobody looks until a picture is asked for.
  if (!_window) return;
  Renderer().Prepare();
  if (SDL_GetWindowFlags(_window->Handle) & SDL_WINDOW_HIDDEN) ComeWithFirstPicture();
  Renderer().Present();
}

// How large a window is that fills the screen, the desktop says when it shows it.
void App::ComeWithFirstPicture() {
  SDL_ShowWindow(_window->Handle);
  const WindowPlace& place = _window->Follower->Place();
  if (place.IsFullScreen) _window->MoveUnmanaged();
  if (_window->IsWayland && place.IsMaximised && !place.IsFullScreen) {
    Renderer().Present();
    SDL_MaximizeWindow(_window->Handle);
  }
  SDL_PumpEvents();
  if (_window->Pixels() == _world->ScreenPixels()) return;
  FitScreen();
  _world->LayOutNow();
  Renderer().Prepare();
}

bool App::TakeEvents() {
  Input& input = Input::Get();
  bool isPressed = false;
  SDL_Event event;
  while (_window->Events->Next(event)) {
    isPressed |= event.type == SDL_KEYDOWN || event.type == SDL_MOUSEBUTTONDOWN ||
                 event.type == SDL_FINGERDOWN;
    if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F11) {
      if (!event.key.repeat) _window->ToggleFullScreen();
      continue;
    }
    switch (event.type) {
      case SDL_QUIT:
        Quit();
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP: {
        if (event.button.button != SDL_BUTTON_LEFT) break;
        const Vec2 place = _window->ToWorld(float(event.button.x), float(event.button.y), *_world);
        if (event.type == SDL_MOUSEBUTTONDOWN)
          input.Press(0, place);
        else
          input.Release(0, place);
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
        if (event.type == SDL_FINGERDOWN)
          input.Press(finger, place);
        else if (event.type == SDL_FINGERUP)
          input.Release(finger, place);
        else
          input.Move(finger, place);
        break;
      }
      case SDL_KEYDOWN:
        if (const std::string key = KeyName(event.key.keysym); !key.empty()) {
          if (!event.key.repeat) input.Key(key, false);
          input.Key(key, true);
        }
        break;
      case SDL_KEYUP:
        event.key.keysym.mod = KMOD_NONE;
        input.Key(KeyName(event.key.keysym), false);
        break;
      case SDL_TEXTINPUT:
        input.Type(event.text.text);
        break;
      case SDL_WINDOWEVENT:
        _window->Follow();
        switch (event.window.event) {
          case SDL_WINDOWEVENT_SIZE_CHANGED:
            FitScreen();
            break;
          case SDL_WINDOWEVENT_EXPOSED:
            _world->Redraw();
            break;
          case SDL_WINDOWEVENT_LEAVE:
            input.Leave();
            break;
          case SDL_WINDOWEVENT_FOCUS_GAINED:
            Focus(true);
            break;
          case SDL_WINDOWEVENT_FOCUS_LOST:
            Focus(false);
            break;
          case SDL_WINDOWEVENT_MINIMIZED:
            OnMinimised();
            break;
          case SDL_WINDOWEVENT_RESTORED:
            Restore();
            break;
        }
        break;
    }
  }
  return isPressed;
}

void App::ShowFailure(const std::string& why) {
  LogError(why);
  // Nobody would answer it where there is no window.
  if (!current || current->_window)
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, GameName.c_str(), why.c_str(), nullptr);
}

// Some desktops minimise no windows: then it stays in sight, and the game goes on.
void App::Minimise() { _window ? SDL_MinimizeWindow(_window->Handle) : OnMinimised(); }

void App::OnMinimised() {
  if (std::exchange(_isMinimised, true)) return;
  Focus(false);  // always first; desktops tell the two in any order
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
  if (focused) tzset();  // the player may be in another time zone by now
  if (!focused) Input::Get().Cancel();
  _world->Focus(focused);
  if (focused) return;
  KeepPlace();
  Preferences::Get().Update(true);
}

void App::Resize(Vec2 size) {
  if (_window)
    SDL_SetWindowSize(_window->Handle, int(size.X), int(size.Y));
  else
    _pictureSize = size;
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
